#include "scenarios/events/scenarioevent.h"

#include <algorithm>

#include "calls/scenarioconversations.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "level/leveldata.h"
#include "scenarios/events/eventplaces.h"

namespace corvantis {

ScenarioEvent::ScenarioEvent(std::string eventId, const std::string& callId)
    : RunningEvent(std::move(eventId)), game(*GameManager::instance), answerCalls(game.levelData->answerCalls) {
  if (callId.empty() || answerCalls) return;
  eventCall = game.conversations->LoadConversationByID(callId);
  const Conversation* call = eventCall ? eventCall->conversation.get() : nullptr;
  if (!call || !call->incidentScene) eventCall = nullptr;  // a mod may have put such a one in its place
  if (!eventCall) engine::LogWarning("Failed to load call: '" + callId + "'");
}

void ScenarioEvent::EnqueueEvent(std::shared_ptr<IEventAction> action) {
  totalCallsCount_ += action->GetCallCount();
  actions_.push_back(std::move(action));
}

void ScenarioEvent::EnqueueEvents(const std::vector<std::shared_ptr<IEventAction>>& actions) {
  for (const auto& action : actions) EnqueueEvent(action);
}

void ScenarioEvent::RunScenarioEvent() {
  if (!engine::World::Current().routines.Running(routine_)) routine_ = game.StartRoutine(RunQueue(shared_from_this()));
}

engine::Routine ScenarioEvent::RunQueue(std::shared_ptr<ScenarioEvent> self) {
  const int stops = stops_;
  engine::Routines& routines = engine::World::Current().routines;
  while (next_ < actions_.size()) {
    IEventAction* action = actions_[next_++].get();
    co_await action->delayBeforeExecution.Wait();
    const auto running = game.StartRoutine(RunAction(self, action));
    // An action that stops the event in its first step isn't listed yet.
    if (stops != stops_) co_return routines.Stop(running);
    actionRoutines_.push_back(running);
    while (action->waitForFinish && routines.Running(running)) co_await engine::NextFrame();
  }
}

engine::Routine ScenarioEvent::RunAction(std::shared_ptr<ScenarioEvent>, IEventAction* action) {
  co_await action->Execute();
}

void ScenarioEvent::StopScenarioEvent() {
  const auto self = shared_from_this();
  ++stops_;
  OnStopScenario();
  engine::Routines& routines = engine::World::Current().routines;
  routines.Stop(routine_);
  for (const auto running : std::exchange(actionRoutines_, {})) routines.Stop(running);
}

bool ScenarioEvent::CheckParams(const std::vector<EventParam>& parameters) {
  return !EventPlaces::AreAllOffTheMap(parameters);
}

void ScenarioEvent::OverrideAnswers(const std::vector<EventParam>& answers) {
  for (const EventParam& answer : answers)
    if (planedAnswered.contains(answer.name)) planedAnswered[answer.name] = answer.value;
}

std::string ScenarioEvent::ChooseFromAnswersOrRandom(const std::string& question,
                                                     const std::vector<EventParam>& answers) const {
  const auto outcomes = possibleOutcome.find(question);
  return ChooseFromAnswersOrPredefined(
      question, answers, outcomes == possibleOutcome.end() ? "" : RandomElementOrDefault(outcomes->second));
}

std::string ScenarioEvent::ChooseFromAnswersOrPredefined(const std::string& question,
                                                         const std::vector<EventParam>& answers,
                                                         std::string predefined) {
  const auto given = std::ranges::find(answers, question, &EventParam::name);
  return given == answers.end() ? predefined : given->value;
}

}  // namespace corvantis
