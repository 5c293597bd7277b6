/*
 * Stages an incident with or without a phone call. StartEvent makes sure of a location and then
 * queues one of two paths: a ringing call, or a timed wait followed by the setting of the
 * location. On both, PrepareCall shapes the scene first, and CallerLocated publishes the incident
 * and reports its scene once the location is set. Planned answers are handed to the call as it
 * starts.
 */
#include "scenarios/events/callevent.h"

#include "calls/scenarioconversations.h"
#include "city/location.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "scenarios/actions/callactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/events/eventplaces.h"

namespace corvantis {

// The base reads `call.id` before the parameter is moved from, since bases are initialised ahead
// of members.
CallEvent::CallEvent(std::string eventId, Call call, std::vector<EventParam> answers)
    : ScenarioEvent(std::move(eventId), call.id), call(std::move(call)), answers(std::move(answers)) {}

// The outcomes are stored first because the choice below is given just the question and the
// answers. Planning a question again overwrites its answer.
const std::string& CallEvent::Plan(const std::string& question, std::vector<std::string> outcomes) {
  possibleOutcome[question] = std::move(outcomes);
  return planedAnswered[question] = ChooseFromAnswersOrRandom(question, answers);
}

std::shared_ptr<Location> CallEvent::FindLocation() { return EventPlaces::InCity(); }

bool CallEvent::CheckPrerequisites() {
  if (!location) FindPositions();
  return location && !location->unknown && game.conversations->CanSpawnCall(call.id);
}

void CallEvent::InitParams(const std::vector<EventParam>& cells) {
  if (const auto given = EventPlaces::AtFirstCell(cells)) location = given;
  StartEvent();
}

void CallEvent::StartEvent() {
  if (!CheckPrerequisites()) return;
  if (location) EventPlaces::PlaceCall(call.id, location);
  if (answerCalls)
    EnqueueCall();
  else
    EnqueueIncidentWithoutCall();
}

void CallEvent::EnqueueCall() {
  auto& ring = Enqueue<StartCallEventAction>(call.id, call.waitForEnd);
  ring.delayBeforeExecution = call.delay;
  ring.useScheduling = call.useScheduling;
  ring.request.firstElementId = call.firstElementId;
  // CallStarts comes first, so that answers planned there are still in the copy handed over.
  ring.request.onStart = [this](PlannedAnswers& planned) {
    CallStarts();
    planned = planedAnswered;
  };
  ring.request.onLoaded = [this](Conversation& conversation) {
    PrepareCall(conversation);
    // `alive` keeps this event in existence while the handler is held, as the location may be set
    // after the queue is done.
    conversation.OnSetLocation.Add(conversation.incidentScene->incident.lock().get(),
                                   [this, alive = shared_from_this(), &conversation] { CallerLocated(conversation); });
  };
}

void CallEvent::EnqueueIncidentWithoutCall() {
  if (!eventCall) return;
  Conversation& conversation = *eventCall->conversation;
  // The wait holds the queue, so the handler is in place before SetLocationForCall runs.
  Enqueue<WaitForSecondEventAction>(call.delay).actionOnEnd = [this, &conversation] {
    PrepareCall(conversation);
    // Nobody has told the player anything, so it shows its hints and needs.
    conversation.incidentScene->isCallerScene = false;
    conversation.incidentScene->delayedSpawn = true;
    conversation.OnSetLocation.Add(eventCall.get(), [this, &conversation] { CallerLocated(conversation); });
  };
  Enqueue<SetLocationForCall>(eventCall);
}

// The caller scene is chosen before `incidentScene` is read, and the hints are made last, from the
// prepared scene.
void CallEvent::PrepareCall(Conversation& conversation) {
  if (const std::string sceneId = CallerSceneId(); !sceneId.empty()) conversation.SetCallerScene(sceneId);
  IncidentScene& scene = *conversation.incidentScene;
  if (location) scene.location = location;
  PrepareScene(scene);
  scene.sceneHints = std::make_shared<SceneHints>(scene);
  scene.sceneHints->Evaluate();
}

// The slot is filled before SceneAppeared runs, which can thus rely on it. If the incident lacks
// that scene, the step is skipped.
void CallEvent::CallerLocated(const Conversation& conversation) {
  callIncident.responseObject = conversation.callIncident;
  if (Scene* scene = conversation.callIncident->FindScene(conversation.incidentScene->id)) SceneAppeared(*scene);
}

}  // namespace corvantis
