#pragma once
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "scenarios/events/disasters/disasterstate.h"
#include "scenarios/finalchasescore.h"
#include "scenarios/screening.h"
#include "story/storydirector.h"

namespace corvantis {

class GameManager;
class Location;
class ScenarioEvent;
struct ShakeConfig;

// What the story does in a game beyond the work of its single modules, and what these ask for.
class DutyStory final : public engine::Subscriber, public StoryDirector {
 public:
  explicit DutyStory(GameManager& game);

  // After the modules have started their events: random calls fill the duty up, and all are spread over it.
  void ScheduleCalls();
  // After the modules have heard of the duty's end.
  void ChooseNextModules();

  bool CanSpawnIncident(const DutyObjectSpecification& entry) const override;
  bool CanSpawnCall(const DutyObjectSpecification& entry) const override;
  bool CanStartEvent(const DutyObjectSpecification& entry) const override;
  bool Suits(const DutyObjectSpecification& incident, const DutyConditions& duty) const override;
  std::shared_ptr<RunningEvent> StartEvent(const DutyObjectSpecification& entry) override;
  std::shared_ptr<RunningEvent> StartCalls(const Entries& calls) override;
  std::shared_ptr<RunningEvent> StartIncidents(const Entries& incidents) override;
  int CorrectAnswersIn(const std::string& callId) const override;
  bool IsPresidentDead() const override { return finalChase.IsPresidentDead(); }
  bool AreRunAwaysSolved() const override { return finalChase.AreRunAwaysSolved(); }
  void HideManagement() override { HidingAsked(); }
  void SkipManagement() override;
  void OpenCampaign() override;
  void ShowCredits() override { CreditsAsked(); }

  engine::Event<> HidingAsked, DutyAsked;  // of the management: it hides, or starts the duty at once
  engine::Event<> CreditsAsked;            // a story is over: the game is left
  engine::Event<const ShakeConfig&> ShakeAsked;
  engine::Event<> BigFireAsked;  // by a call's script: the fire that an event holds ready is to be lit
  Screening films, cutscenes;
  FinalChaseScore finalChase;
  DisasterState disasters;
  std::shared_ptr<Location> convoyStart, convoyEnd;  // of the last one: callers name them

 private:
  void StopAnyCalls();

  GameManager& game_;
  std::shared_ptr<ScenarioEvent> anyCalls_;
};

}  // namespace corvantis
