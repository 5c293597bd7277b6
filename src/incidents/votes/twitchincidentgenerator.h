// Lets the viewers of a player's stream choose incidents, outside the campaign. They vote at `voteServer`; the game
// opens the polls and reads their results.
#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

class TwitchIncidentGenerator final : public engine::Component {
 public:
  std::vector<std::string> IncidentIds = {"rep_holdup", "rep_caraccident", "rep_housefire"};  // the three options

 private:
  void Created() override;
  void StartTwitchFlow();
  engine::Routine HandleFlow();
  engine::Routine InitVoting();
  engine::Routine GetResultsAndSpawn();
};

}  // namespace corvantis
