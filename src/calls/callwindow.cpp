#include "calls/callwindow.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "calls/dialogueplayer.h"
#include "calls/scenarioconversations.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/calls/allcallsonce.h"
#include "content/incidents/incidenttype.h"
#include "core/update/waitbygameplaytime.h"
#include "engine/base/chance.h"
#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/conversation.h"
#include "incidents/live/conversationelement.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

using engine::Format;

constexpr float FIRST_RING = 0.5f;  // real seconds before the time to pick up begins to run

// Null before the call is picked up, and once its incident is over.
Incident* LiveIncidentOf(const Conversation& call) {
  return call.callIncident && !call.callIncident->HasEnded() ? call.callIncident.Get() : nullptr;
}

void LogDialogue(const Conversation& call, std::string action, std::string label) {
  Analytics::LogEvent({"DIALOGUE_" + call.id, std::move(action), std::move(label)});
}

int TimeoutPenalty() { return Config::instance().devConfig.incidents->callTimeoutPenalty; }

std::string IdOfLine(const ConversationElement* line) { return line ? line->id : ""; }

// A call that needed nobody sent, such as a prank, is settled by the talk alone.
void SolveIncidentIfNeed(Incident& incident) {
  bool solved = false;
  for (const auto& scene : std::vector(incident.scenesToSpawn)) {
    if (!scene->solveIfNotSpawned) continue;
    scene->Solve();
    incident.SetOpinionEffectForNotSpawnedScene(scene);
    solved = true;
  }
  if (solved)
    incident.AutoSolve(ForceFinishType::SOLVE_ALL);
  else
    incident.FinishIfNothingIsLeft();
}

}  // namespace

void CallWindow::Created() {
  dialogue = &engine::World::Current().Create("Dialogue", &Object()).Add<DialoguePlayer>();
  dialogue->Finished.Add(this, &CallWindow::EndConversation);
  dialogue->CallerGaveUp.Add(this, &CallWindow::LoseCaller);
  TimeController::HasConversation.Add(this, [this](bool& has) { has |= AnyCallIsPlaying(); });
  GameManager& game = *GameManager::instance;
  game.DutyStarted.Add(this, [this] { callsPlayedThisDuty.clear(); });
  game.DutyWouldEnd.Add(this, [this](bool& busy) { busy |= AnyCallIsPlaying() || IsSearching(); });
  game.DutyEnding.Add(this, &CallWindow::EndCalls);
}

void CallWindow::Update() {
  if (IsRollingConversation() && !GameManager::instance->gameStopped)
    currentConv->talkTime += engine::TheClock().FrameTime();
  for (const auto& call : std::vector(unmappedCalls)) SearchCaller(*call);
}

bool CallWindow::IsRollingConversation() const { return currentConv && currentConv->rolling; }

engine::Routine CallWindow::AwaitTurn() const {
  while (GameManager::instance->IsOnDuty() && (AnyCallIsPlaying() || schedule.TimeUntilDue() > 0))
    co_await WaitByGameplayTime(AnyCallIsPlaying() ? 0 : schedule.TimeUntilDue() + engine::RandomRange(0.0f, 0.5f));
}

engine::Routine CallWindow::TryStartCall(CallRequest request) {
  engine::Log(Format("trying call '{0}'", request.id));
  LevelDataHelper::Level().GetCallGenerator().Reserve(request.id);
  co_await AwaitTurn();
  co_await StartCall(std::move(request));
}

engine::Routine CallWindow::StartCall(CallRequest request) {
  while (AnyCallIsPlaying() || GameManager::instance->gameStopped) co_await engine::NextFrame();
  if (!GameManager::instance->IsOnDuty()) co_return engine::Log(Format("Skipping waiting call {0}", request.id));
  engine::Log(Format("starting call {0}", request.id));
  if (request.onStart) request.onStart(request.planedAnswered);
  schedule.CallStarted(request.planned);
  if (auto instance = Load(request); instance && MayStart(request.id)) Ring(std::move(instance), request);
}

std::shared_ptr<IncidentInstance> CallWindow::Load(const CallRequest& request) const {
  auto instance = GameManager::instance->conversations->LoadConversationByID(request.id, request.forceReload);
  Conversation* call = instance ? instance->conversation.get() : nullptr;
  if (call) call->start = call->GetElementByID(request.firstElementId).get();
  if (call && call->start && call->incidentScene) return instance;
  engine::LogWarning(Format("Failed to load call: '{0}'", request.id) +
                     (instance ? ": it needs a caller's scene and the line " + request.firstElementId : ""));
  return nullptr;
}

bool CallWindow::MayStart(const std::string& callId) const {
  StartCallEventArgs args;
  CallStarting(callId, args);
  if (!args.canStart) engine::Log(Format("Call {0} not started", callId));
  return args.canStart;
}

void CallWindow::Ring(std::shared_ptr<IncidentInstance> instance, const CallRequest& request) {
  instance_ = std::move(instance);
  instance_->callWindow = this;
  request_ = request;
  currentConv = instance_->conversation;
  if (request.onLoaded) request.onLoaded(*currentConv);
  pickUpProgress_ = 0;
  LevelDataHelper::Level().GetCallGenerator().MarkPlayed(request.id);
  instance_->StartDialogTimers();
  if (!request.test) deadline_ = StartRoutine(AwaitPickUp());
  CallStarted();
  if (currentConv) TimeController::SetCallSpeed();  // last: a listener closes the screen that holds the clock
}

engine::Routine CallWindow::AwaitPickUp() {
  co_await engine::Seconds(FIRST_RING);
  for (float elapsed = 0; elapsed < currentConv->timeToExpired; elapsed += TimeController::GameTimeDelta()) {
    pickUpProgress_ = elapsed / currentConv->timeToExpired;
    co_await engine::NextFrame();
  }
  if (!currentConv->forceStart) co_return MissCall();
  while (engine::Input::Current().IsWriting()) co_await engine::NextFrame();  // perhaps the last call's report
  OnCallForced();
  StartConversation();
}

void CallWindow::MissCall() {
  currentConv->incidentScene->opinionOnIgnore = TimeoutPenalty();
  IgnoreCallIncident(*currentConv);
  OnCallPickUpDeadline();
}

void CallWindow::StartConversation() {
  if (!IsRinging()) return;
  const auto instance = instance_;
  const auto call = currentConv;
  StopRoutine(deadline_);
  lastConversation = nullptr;
  TimeController::SetCallSpeed();
  call->rolling = true;
  LogDialogue(*call, "STARTED", "STARTED WITH " + call->start->id);
  unmappedCalls.push_back(call);
  callsPlayedThisDuty.push_back(call);
  callIncident = call->callIncident = GameManager::instance->incidentSpawner->SpawnIncident(instance);
  CallPickedUp();
  if (instance->type->isLocationSet) SetLocation(*call, true, SetLocationType::UNKNOWN);
  if (call->rolling) dialogue->Play(instance, request_);
}

void CallWindow::SearchCaller(Conversation& call) {
  if (!LiveIncidentOf(call)) return Forget(call);
  if (call.timeLeftToSetLocation <= 0) return;
  call.timeLeftToSetLocation -= TimeController::GameTimeDelta();
  if (call.timeLeftToSetLocation > 0) return;
  Analytics::LogScreen("Conversation located automatically " + call.id);
  LogDialogue(call, "AUTO-LOCATED", IdOfLine(dialogue->currentConvEle));
  SetLocation(call, &call == currentConv.get(), SetLocationType::BTS_SEARCH);
}

// The duty goes on during a search, since the caller whom it will find still needs help.
bool CallWindow::IsSearching() const {
  return std::ranges::any_of(unmappedCalls, [](const auto& call) { return call->timeLeftToSetLocation > 0; });
}

void CallWindow::Forget(const Conversation& call) {
  std::erase_if(unmappedCalls, [&](const auto& unmapped) { return unmapped.get() == &call; });
}

Scene* CallWindow::SetLocation(Conversation& call, bool centerCamera, SetLocationType type) {
  Scene* scene = SpawnCallersScene(call);
  if (!scene) return nullptr;
  Forget(call);
  if (&call == currentConv.get()) currentConversationScene = scene;
  if (type == SetLocationType::CALL) call.incidentScene->AddAarFormat("aar_set_caller_location_dialogue");
  if (type == SetLocationType::BTS_SEARCH) call.incidentScene->AddAarFormat("aar_set_caller_location_bts");
  if (centerCamera && !(currentConv && request_.test)) scene->OnClick({.showInfoPanel = true});
  call.OnSetLocation();
  CallerLocated(call, *scene);
  return scene;
}

Scene* CallWindow::SpawnCallersScene(Conversation& call) {
  const auto instance = call.incidentScene->incident.lock();
  if (call.isLocationSet || call.incidentScene->HasEnded() || !instance) return nullptr;
  IncidentSpawner& spawner = *GameManager::instance->incidentSpawner;
  if (!instance->callWindow) call.callIncident = spawner.SpawnIncident(instance);  // it never rang
  instance->callWindow = this;
  Incident* incident = LiveIncidentOf(call);
  if (!incident) return nullptr;
  call.isLocationSet = true;  // already for whoever hears of the new scene
  call.timeLeftToSetLocation = 0;
  Scene* scene = spawner.SpawnScene(call.incidentScene, *incident);
  call.isLocationSet = scene;
  return scene;
}

void CallWindow::LoseCaller() {
  currentConv->callerGaveUp = true;
  currentConv->incidentScene->AddAarFormat("aar_caller_gave_up", TimeoutPenalty());
  currentConv->incidentScene->ChargeForIgnoring(TimeoutPenalty());
  // Where no search will find the place, the caller leaves the address behind.
  const bool isToBeFound = currentConv->isLocationSet || currentConv->timeLeftToSetLocation > 0;
  if (isToBeFound)
    EndConversation();
  else
    EndConversationWithSetLocation();
}

void CallWindow::EndConversation() {
  if (!currentConv) return;
  if (currentConv->forceStart)
    EndConversationWithSetLocation();
  else
    HangUp();
}

void CallWindow::EndConversationWithSetLocation() {
  const auto call = currentConv;
  if (!call || std::exchange(call->settingLocation, true)) return;
  engine::Log("Ending conversation with set location");
  SetLocation(*call, true, SetLocationType::UNKNOWN);
  call->settingLocation = false;
  if (call == currentConv) HangUp();
}

void CallWindow::HangUp() {
  if (!currentConv) return;
  const auto instance = std::exchange(instance_, nullptr);
  const auto call = lastConversation = std::exchange(currentConv, nullptr);
  LogDialogue(*call, "ENDED", "ENDED WITH " + (call->rolling ? IdOfLine(dialogue->currentConvEle) : "PICKUP TIMEOUT"));
  call->rolling = false;
  StopRoutine(deadline_);
  dialogue->Stop();
  callIncident = nullptr;
  currentConversationScene = nullptr;
  if (Incident* incident = LiveIncidentOf(*call)) SolveIncidentIfNeed(*incident);
  if (!GameManager::instance->gameStopped) TimeController::SetTimeSpeed2();
  engine::Log("CALL ENDED");
  CallEnded();
}

void CallWindow::IgnoreCallIncident(Conversation& call) {
  IncidentScene& scene = *call.incidentScene;
  const auto instance = scene.incident.lock();
  const bool isCurrent = &call == currentConv.get(), isUnanswered = isCurrent && IsRinging();
  if (isCurrent) HangUp();
  if (!instance || scene.HasEnded()) return;
  engine::Log(Format("ignored call '{0}'", call.id));
  Forget(call);
  // The incident of an unanswered call counts in the statistics too.
  if (isUnanswered) call.callIncident = &GameManager::instance->incidentSpawner->AddIncident(instance);
  scene.ChargeForIgnoring(scene.opinionOnIgnore);
  if (Incident* incident = LiveIncidentOf(call)) {
    incident->AutoFail(&scene);  // the caller's scene has been charged above
    incident->Finish();
  }
  if (isUnanswered)
    scene.Miss();
  else
    scene.Ignore();
  if (lastConversation.get() == &call) lastConversation = nullptr;
  CallIgnored(call);
}

void CallWindow::EndCalls() {
  HangUp();
  for (const auto& incident : std::vector(GameManager::instance->incidentList))
    if (const auto call = incident ? incident->incidentInstance->conversation : nullptr; call && call->incidentScene)
      engine::Guarded([&] { IgnoreCallIncident(*call); });
  unmappedCalls.clear();
  lastConversation = nullptr;
}

}  // namespace corvantis
