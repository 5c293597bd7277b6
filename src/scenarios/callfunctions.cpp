// What only the scripts of a call may do.
#include <algorithm>

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "level/stats/achievementsgranter.h"
#include "scenarios/incidentfunclibrary.h"
#include "script/scripterror.h"

namespace corvantis {

// IsOnTheLine comes through here too, so for an incident without a window HangUp throws a
// ScriptError instead of quietly doing nothing.
CallWindow& IncidentFuncLibrary::Window() const {
  if (!incident_.callWindow) throw ScriptError("{0} is no call that has rung", incident_.type->id);
  return *incident_.callWindow;
}

// Timers and scenes run their scripts after the talk too, when somebody else may be calling.
bool IncidentFuncLibrary::IsOnTheLine() const { return Window().currentConv == incident_.conversation; }

struct IncidentFuncLibrary::NamedAction {
  std::string_view name;
  void (*run)(IncidentFuncLibrary&);
};

// Matched without regard to case. `run` is a plain function pointer, so the lambdas can't capture
// and get the library as their argument.
const IncidentFuncLibrary::NamedAction IncidentFuncLibrary::ACTIONS[] = {
    {"setlocation", [](IncidentFuncLibrary& call) { call.SetLocation(); }},
    {"hangupwithsetlocation", [](IncidentFuncLibrary& call) { call.HangUpWithSetLocation(); }},
    {"hangup", [](IncidentFuncLibrary& call) { call.HangUp(); }},
    {"increasecorrectanswer", [](IncidentFuncLibrary& call) { call.IncreaseCorrectAnswer(); }},
    {"achievementsmile", [](IncidentFuncLibrary&) { AchievementsGranter::GrantAchivSmile(); }},
    {"quitduty", [](IncidentFuncLibrary&) { IncidentInstance::QuitDutyAsked(); }}};

const IncidentFuncLibrary::NamedAction* IncidentFuncLibrary::FindAction(std::string_view name) {
  const auto found =
      std::ranges::find_if(ACTIONS, [&](const auto& action) { return engine::EqualIgnoringCase(action.name, name); });
  return found == std::end(ACTIONS) ? nullptr : found;
}

// An unknown name is logged and the script carries on, unlike the ScriptError of
// SetBackgroundSound. The result is 0 either way.
int IncidentFuncLibrary::Action(Text action) {
  if (const NamedAction* known = FindAction(action))
    known->run(*this);
  else
    engine::LogError(incident_.type->where + ": Unknown action called! " + action);
  return 0;
}

// Works after the talk as well, since the window is told whether this call is still on the line.
void IncidentFuncLibrary::SetLocation() {
  Window().SetLocation(*incident_.conversation, IsOnTheLine(), SetLocationType::CALL);
}

// Off the line it must not end the conversation, which may be somebody else's; the location is
// still set.
void IncidentFuncLibrary::HangUpWithSetLocation() {
  if (IsOnTheLine())
    Window().EndConversationWithSetLocation();
  else
    SetLocation();
}

void IncidentFuncLibrary::HangUp() {
  if (IsOnTheLine()) Window().EndConversation();
}

// Switches off the first timer with that id, ignoring case; an unknown id changes nothing.
int IncidentFuncLibrary::DeactivateTimer(Text id) {
  const auto timer = std::ranges::find_if(incident_.dialogTimers,
                                          [&](const auto& one) { return engine::EqualIgnoringCase(one->id, id); });
  if (timer != incident_.dialogTimers.end()) (*timer)->isActive = false;
  return 0;
}

// The line is cleared before the duty ends. If HangUp throws for want of a window, the duty is not
// ended.
int IncidentFuncLibrary::FailDuty(Text reasonKey) {
  HangUp();
  GameManager::instance->ForceFinishDuty(ForceFinishType::IGNORE_ALL, true, reasonKey);
  return 0;
}

// Counts while the conversation is rolling; otherwise it logs and returns false, which the ACTIONS
// table discards. DutyStory::CorrectAnswersIn reads the count.
bool IncidentFuncLibrary::IncreaseCorrectAnswer() {
  if (!incident_.conversation || !incident_.conversation->rolling) {
    engine::LogError("There is no conversation displayed");
    return false;
  }
  ++incident_.conversation->amountOfCorrectAnswer;
  AchievementsGranter::GrantAchivLifesaving();
  return true;
}

// Ignored off the line, so that another caller's background stays as it is.
int IncidentFuncLibrary::PlayBackgroundSound(Text sound) {
  if (IsOnTheLine()) Window().dialogue->SetBackgroundSound(sound);
  return 0;
}

// Writes to the line itself, so the call needn't be on the line. A missing conversation gives the
// same error as an unknown line.
int IncidentFuncLibrary::SetBackgroundSound(Text lineId, Text sound) {
  const auto line = incident_.conversation ? incident_.conversation->GetElementByID(lineId) : nullptr;
  if (!line) throw ScriptError("There is no line '{0}'", lineId);
  line->bgsound = sound;
  return 0;
}

}  // namespace corvantis
