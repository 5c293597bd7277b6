#pragma once
#include <memory>
#include <vector>

#include "level/economy/shops.h"

namespace corvantis {

// A ready-made squad with the recruits that are for hire for its seats, and what all of that costs.
struct SquadOffer {
  SquadOffer() = default;
  explicit SquadOffer(std::shared_ptr<PredefinedSquad> squad);
  // An offer for each ready-made squad that the player has unlocked.
  static std::vector<SquadOffer> Available();

  bool IsComplete() const;  // a recruit was found for every seat

  std::shared_ptr<PredefinedSquad> squad;
  std::vector<PredefinedSquadTeamMember> crew;
  int price = 0;
};

}  // namespace corvantis
