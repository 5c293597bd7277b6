/*
 * Connects the story to the running game: it answers whether incidents, calls and events can
 * occur, starts them, and hands the number of a duty's calls to the schedule. ScheduleCalls adds a
 * generator of further calls to those already counted; it is kept in `anyCalls_` and stopped when
 * a new schedule is made, when the duty's time is up or when the duty ends. StartCalls and
 * StartIncidents wrap their entries in an event that is already running when they return it.
 */
#include "scenarios/dutystory.h"

#include <algorithm>

#include "calls/callwindow.h"
#include "calls/scenarioconversations.h"
#include "content/calls/callstrategies.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/conversation.h"
#include "level/leveldata.h"
#include "level/levelevents.h"
#include "scenarios/events/disasters/blackoutevent.h"
#include "scenarios/events/dutyevents.h"
#include "scenarios/events/eventfactory.h"
#include "scenarios/events/setpieces/vipevent.h"
#include "story/freegame.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

template <class Event>
std::shared_ptr<RunningEvent> RunEntries(const StoryDirector::Entries& entries) {
  const auto event = std::make_shared<Event>(entries);
  event->RunScenarioEvent();
  return event;
}

}  // namespace

// Holds functions rather than text, so a name is fetched when it is needed and not at start-up,
// when the table is built. The words count from 1, the districts from 0: [[DISTRICT2]] asks for
// index 1.
const std::map<std::string, std::string (*)()> ConversationElement::wordsOfEvents = {
    {"[[DISTRICT1]]", [] { return BlackoutEvent::GetDistrictName(0); }},
    {"[[DISTRICT2]]", [] { return BlackoutEvent::GetDistrictName(1); }},
    {"[[DISTRICT3]]", [] { return BlackoutEvent::GetDistrictName(2); }},
    {"[[ADDRESS_START]]", VipEvent::GetStartAddress},
    {"[[ADDRESS_END]]", VipEvent::GetEndAddress}};

// If both events fire for one duty, StopAnyCalls finds nothing left to stop the second time.
DutyStory::DutyStory(GameManager& game) : game_(game) {
  game.DutyTimeElapsed.Add(this, &DutyStory::StopAnyCalls);
  game.DutyEnding.Add(this, &DutyStory::StopAnyCalls);
}

void DutyStory::ScheduleCalls() {
  StopAnyCalls();
  // Read before the generator's calls are added, as the schedule needs the sum: 6 here and 2 from
  // the generator make 8.
  const int calls = game_.levelData->GetCallCount();
  engine::Log(engine::Format("Calls count without additional any calls {0}", calls));
  const auto isInProgress = [](const auto& module) { return module->IsInProgress(); };
  if (game_.conversations && std::ranges::any_of(game_.levelData->storyModulesList, isInProgress))
    game_.conversations->customGenerator = std::make_shared<ScenarioConversationsGenerationStrategy_None>();
  anyCalls_ = std::make_shared<AnyCallGenerator>();
  anyCalls_->StartEvent();
  anyCalls_->RunScenarioEvent();
  const int allCalls = calls + anyCalls_->GetCallCount();
  engine::Log(engine::Format("Calls count with additional any calls {0}", allCalls));
  game_.callWindow->schedule.SetUpNextDuty(allCalls);
}

// The member is emptied before the event is stopped, so a repeated or nested call does nothing.
void DutyStory::StopAnyCalls() {
  if (const auto event = std::exchange(anyCalls_, nullptr)) event->StopScenarioEvent();
}

void DutyStory::ChooseNextModules() {
  if (!game_.levelData->campaignData.isCampaignPlay) Freegame::FreegameActivateStoryModules(*game_.levelData);
}

bool DutyStory::CanSpawnIncident(const DutyObjectSpecification& entry) const {
  return game_.incidentsGenerator->CanSpawnIncident(entry.id);
}
bool DutyStory::CanSpawnCall(const DutyObjectSpecification& entry) const {
  return game_.conversations->CanSpawnCall(entry.id);
}
bool DutyStory::CanStartEvent(const DutyObjectSpecification& entry) const { return CanStartScenarioEvent(entry); }
// An id without an incident type suits whatever the duty; the Has test comes first so that no type
// is looked up for it.
bool DutyStory::Suits(const DutyObjectSpecification& incident, const DutyConditions& duty) const {
  const IncidentTypes& types = *game_.incidentTypes;
  return !types.Has(incident.id) || !types.GetIncidentTypeByID(incident.id)->parsedTags.ForbidInRest(duty, 0);
}

std::shared_ptr<RunningEvent> DutyStory::StartEvent(const DutyObjectSpecification& entry) {
  return StartScenarioEvent(entry);
}
std::shared_ptr<RunningEvent> DutyStory::StartCalls(const Entries& calls) {
  return RunEntries<ConstructedDutyEventCalls>(calls);
}
std::shared_ptr<RunningEvent> DutyStory::StartIncidents(const Entries& incidents) {
  return RunEntries<ConstructedDutyEventIncidents>(incidents);
}

// 0 stands both for a call that wasn't played and for one without correct answers.
int DutyStory::CorrectAnswersIn(const std::string& callId) const {
  const auto& calls = game_.callWindow->callsPlayedThisDuty;
  const auto played = std::ranges::find(calls, callId, &Conversation::id);
  return played == calls.end() ? 0 : (*played)->amountOfCorrectAnswer;
}

// The game is put into management deployment before the listeners of DutyAsked are told.
void DutyStory::SkipManagement() {
  game_.StartInManagementDeployment(true);
  DutyAsked();
}

void DutyStory::OpenCampaign() {
  SkipManagement();
  films.Play("INTRO_V1");
  cutscenes.Play("cutscene_walkin");
}

}  // namespace corvantis
