// What an incident has and does only as a call.
#include "calls/callwindow.h"
#include "calls/conversation.h"
#include "calls/dialogueplayer.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "duty/gamemanager.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentfunclibrary.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "model/stats/achievementsgranter.h"
#include "script/scripterror.h"

namespace corvantis {
namespace {

bool CityDials911() {
  const GameManager* game = GameManager::instance;
  if (!game || !game->cityArea) return false;
  const std::string& country = game->cityArea->districts.front()->CountryIso();
  return country == "US" || country == "CA";
}

void UseLocalEmergencyNumber(ConversationElement& line) {
  const bool is911 = CityDials911(), isGreeting = line.id == "1";
  if (is911 ? !line.possibilityToUse911
            : !line.possibilityToUse112 && !(isGreeting && IsCallFrom911(line.conversation.id)))
    return;
  const std::string_view foreign = is911 ? "112" : "911", local = is911 ? "911" : "112";
  for (size_t at = 0; (at = line.text.find(foreign, at)) != line.text.npos; at += local.size())
    line.text.replace(at, foreign.size(), local);
  if (!isGreeting) return;
  line.voice = is911 ? ResourcesLoader::Load911WhatsYourEmergency() : ResourcesLoader::Load112WhatsYourEmergency();
  line.audioResponse.reset();
}

std::shared_ptr<Conversation> NewConversation(const IncidentType& type, const IncidentDialog& dialog) {
  const auto conversation = std::make_shared<Conversation>(type.id);
  conversation->timeToSetLocation = conversation->timeLeftToSetLocation = type.timeToSetLocation;
  conversation->forceStart = type.forceStart;
  conversation->isLocationSet = type.isLocationSet;
  conversation->timeToExpired = type.timeToExpired;
  conversation->loadedFromPath = type.loadPath;
  conversation->LoadFrom(dialog);
  return conversation;
}

}  // namespace

void IncidentInstance::CreateConversation() {
  dialog = std::make_shared<IncidentDialog>(*type->dialog);
  conversation = NewConversation(*type, *dialog);
  const bool isFrom911 = type->id.find("c_911") != type->id.npos;
  if (isFrom911 && scenes.empty())
    engine::LogError("instance.conversation.id=" + type->id + "false instance.Scenes.Count > 0");
  else if (isFrom911)
    scenes.front()->isCallerScene = true;
  if (const auto caller = std::ranges::find(scenes, true, &IncidentScene::isCallerScene); caller != scenes.end())
    conversation->incidentScene = *caller;
  for (const GenericIncidentElementTemplate& source : type->dialog->dialogTimers) {
    dialogTimers.push_back(std::make_shared<DialogTimer>());
    dialogTimers.back()->TakeIdAndActions(source);
    Exec(engine::Value::Of(dialogTimers.back()), source.properties);
  }
  for (const IncidentDialogOptionTemplate& option : type->dialog->options) {
    const auto line = conversation->GetElementByID(option.id, true);
    AddIdMapping(option.id, engine::Value::Of(line));
    Exec(engine::Value::Of(line), option.properties);
    UseLocalEmergencyNumber(*line);
  }
}

CallWindow& IncidentFuncLibrary::Window() const {
  if (!incident_.callWindow) throw ScriptError("{0} is no call that has rung", incident_.type->id);
  return *incident_.callWindow;
}

// Timers and scenes run their scripts after the talk too, when somebody else may be calling.
bool IncidentFuncLibrary::IsOnTheLine() const { return Window().currentConv == incident_.conversation; }

int IncidentFuncLibrary::Action(Text action) {
  const auto is = [&](std::string_view name) { return engine::EqualIgnoringCase(action, name); };
  if (is("setlocation") || (is("hangupwithsetlocation") && !IsOnTheLine()))
    Window().SetLocation(*incident_.conversation, IsOnTheLine(), SetLocationType::CALL);
  else if (is("hangupwithsetlocation"))
    Window().EndConversationWithSetLocation();
  else if (is("hangup"))
    HangUp();
  else if (is("increasecorrectanswer"))
    IncreaseCorrectAnswer();
  else if (is("achievementsmile"))
    AchievementsGranter::GrantAchivSmile();
  else if (is("quitduty"))
    IncidentInstance::QuitDutyAsked();
  else
    engine::LogError(incident_.type->where + ": Unknown action called! " + action);
  return 0;
}

void IncidentFuncLibrary::HangUp() {
  if (IsOnTheLine()) Window().EndConversation();
}

int IncidentFuncLibrary::DeactivateTimer(Text id) {
  const auto timer = std::ranges::find_if(incident_.dialogTimers,
                                          [&](const auto& one) { return engine::EqualIgnoringCase(one->id, id); });
  if (timer != incident_.dialogTimers.end()) (*timer)->isActive = false;
  return 0;
}

int IncidentFuncLibrary::FailDuty(Text reasonKey) {
  HangUp();
  GameManager::instance->ForceFinishDuty(ForceFinishType::IGNORE_ALL, true, reasonKey);
  return 0;
}

bool IncidentFuncLibrary::IncreaseCorrectAnswer() {
  if (!incident_.conversation || !incident_.conversation->rolling) {
    engine::LogError("There is no conversation displayed");
    return false;
  }
  ++incident_.conversation->amountOfCorrectAnswer;
  AchievementsGranter::GrantAchivLifesaving();
  return true;
}

int IncidentFuncLibrary::PlayBackgroundSound(Text sound) {
  if (IsOnTheLine()) Window().dialogue->SetBackgroundSound(sound);
  return 0;
}

int IncidentFuncLibrary::SetBackgroundSound(Text lineId, Text sound) {
  const auto line = incident_.conversation ? incident_.conversation->GetElementByID(lineId) : nullptr;
  if (!line) throw ScriptError("There is no line '{0}'", lineId);
  line->bgsound = sound;
  return 0;
}

}  // namespace corvantis
