#pragma once
#include <memory>

#include "engine/base/event.h"
#include "scenarios/events/disasters/disasterstate.h"
#include "scenarios/finalchasescore.h"
#include "scenarios/screening.h"

namespace corvantis {

class GameManager;
class ScenarioEvent;
struct ShakeConfig;

// What the story does in a game beyond the work of its single modules.
class DutyStory : public engine::Subscriber {
 public:
  explicit DutyStory(GameManager& game);

  // After the modules have started their events: random calls fill the duty up, and all are spread over it.
  void ScheduleCalls();
  // After the modules have heard of the duty's end.
  void ChooseNextModules();

  engine::Event<> CreditsAsked;  // a story is over: the game is left
  engine::Event<const ShakeConfig&> ShakeAsked;
  engine::Event<> BigFireAsked;  // by a call's script: the fire that an event holds ready is to be lit
  Screening films, cutscenes;
  FinalChaseScore finalChase;
  DisasterState disasters;

 private:
  void StopAnyCalls();

  GameManager& game_;
  std::shared_ptr<ScenarioEvent> anyCalls_;
};

}  // namespace corvantis
