#pragma once
#include <iosfwd>
#include <string>

#include "engine/base/event.h"

namespace corvantis {

class GameManager;
class IncidentScene;
class Scene;
struct RadioReport;

// Writes down all that a player reads in a duty, with the time: whoever reads it sees what can't be sooner than by
// playing.
class Chronicle : public engine::Subscriber {
 public:
  // It begins with the duty.
  Chronicle(GameManager& game, std::ostream& out);

 private:
  std::ostream& Line();
  void TellMails();
  void TellWeather(int slot);
  void TellScene(const Scene& scene);
  void TellStage(const IncidentScene& scene);
  void TellCall();
  void TellRadio(const RadioReport& report);

  GameManager& game_;
  std::ostream& out_;
};

}  // namespace corvantis
