// A scripted happening of a duty. A subclass fills the queue:
//   auto& call = Enqueue<StartCallEventAction>("c_op_bus");
//   call.delayBeforeExecution = 30;
//   Enqueue<WaitForResponseObjectEventAction<engine::Ref<Incident>>>(call.incident);
// and gets a row in eventfactory.cpp.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "calls/callrequest.h"
#include "scenarios/actions/ieventaction.h"
#include "scenarios/events/incidentset.h"
#include "story/dutyspecifications.h"
#include "story/storydirector.h"

namespace corvantis {

class GameManager;
class IncidentInstance;

class ScenarioEvent : public RunningEvent, public std::enable_shared_from_this<ScenarioEvent> {
 public:
  // In this order: places, check, answers, then InitParams or StartEvent, which fill the queue, and the run.
  virtual void FindPositions() {}
  virtual bool CheckPrerequisites() { return true; }
  // The check of one that gets parameters: if they name cells, one must be on the map.
  virtual bool CheckParams(const std::vector<EventParam>& parameters);
  virtual void OverrideAnswers(const std::vector<EventParam>& answers);
  virtual void InitParams(const std::vector<EventParam>&) {}
  virtual void StartEvent() {}
  // Parameters for a story that gives none, while the event's testing switch is on.
  virtual std::vector<EventParam> TestingParams() const { return {}; }
  // Works off the queue. It must be called again for actions that were added after the queue ran empty.
  void RunScenarioEvent();
  void StopScenarioEvent() override;
  int GetCallCount() const override { return totalCallsCount_; }

  void EnqueueEvent(std::shared_ptr<IEventAction> action);
  void EnqueueEvents(const std::vector<std::shared_ptr<IEventAction>>& actions);
  // The action lives as long as the event.
  template <class Action, class... Arguments>
  Action& Enqueue(Arguments&&... arguments) {
    const auto action = std::make_shared<Action>(std::forward<Arguments>(arguments)...);
    EnqueueEvent(action);
    return *action;
  }

 protected:
  // Where the player answers no calls, the event's call is loaded as `eventCall`.
  explicit ScenarioEvent(std::string eventId = {}, const std::string& callId = {});
  virtual void OnStopScenario() {}

  // Those tagged with the event's id and the suffix.
  IncidentSet IncidentsToSpawn(const std::string& suffix = {}) const { return IncidentsTagged(eventId + suffix); }
  std::string ChooseFromAnswersOrRandom(const std::string& question, const std::vector<EventParam>& answers) const;
  static std::string ChooseFromAnswersOrPredefined(const std::string& question, const std::vector<EventParam>& answers,
                                                   std::string predefined);

  std::map<std::string, std::vector<std::string>> possibleOutcome;  // by question: what the caller may answer
  PlannedAnswers planedAnswered;
  GameManager& game;  // the one that runs; it outlives its events
  const bool answerCalls;
  std::shared_ptr<IncidentInstance> eventCall;

 private:
  // They hold the event, which may be dropped by what an action does.
  engine::Routine RunQueue(std::shared_ptr<ScenarioEvent> self);
  static engine::Routine RunAction(std::shared_ptr<ScenarioEvent> self, IEventAction* action);

  std::vector<std::shared_ptr<IEventAction>> actions_;
  size_t next_ = 0;
  int totalCallsCount_ = 0;
  int stops_ = 0;
  engine::Routines::Id routine_ = 0;
  std::vector<engine::Routines::Id> actionRoutines_;
};

}  // namespace corvantis
