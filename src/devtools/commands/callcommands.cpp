#include "calls/callwindow.h"
#include "calls/scenarioconversations.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/calls/allcallsonce.h"
#include "content/calls/callids.h"
#include "core/text/commonlanguages.h"
#include "core/text/lxmanager.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/commands/sheetimports.h"
#include "devtools/harness/callincidentsolver.h"
#include "devtools/ondemand.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"

namespace corvantis {
namespace {

struct CallToRetest final : OnDemand<CallToRetest> {
  std::string id, sheet = "conversations";
};

CallRequest RequestFor(const std::string& id) {
  Require(IsAnyCall(id) || CommandedGame().conversations->TryToLoadConversation(id, true), "there is no call " + id);
  CallToRetest::Get().id = id;
  return {.id = id, .planned = false};
}

void LetRing(CallRequest request) {
  CallWindow& line = *CommandedGame().callWindow;
  line.StartRoutine(line.StartCall(std::move(request)));
}

void StartCall(std::string id) { LetRing(RequestFor(id)); }

void StartCallTest(std::string id) {
  CallRequest request = RequestFor(id);
  request.test = true;
  request.onLoaded = [](Conversation& call) { CallIncidentSolver::Get().Watch(call); };
  LetRing(std::move(request));
}

engine::Routine RingAndPickUp(CallRequest request) {
  CallWindow& line = *CommandedGame().callWindow;
  co_await line.StartCall(std::move(request));
  line.StartConversation();
}

void CallTest(std::string id) {
  LXManager::SetCurrentLocSet(CommonLanguages::EN_US);
  LXManager::ShowMissingKeys = true;
  CommandedGame().callWindow->StartRoutine(RingAndPickUp(RequestFor(id)));
}

void ImportCallsFor(bool for911, const std::string& sheet) {
  ImportCallSheet(sheet, for911);
  CallToRetest::Get().sheet = sheet;
}

void RetestCall() {
  const CallToRetest& last = CallToRetest::Get();
  Require(!last.id.empty(), "No call to retest, use StartCall().");
  engine::Log(engine::Format("Retesting call {0} from sheet {1}.", last.id, last.sheet));
  if (HasSheetAccess()) ImportCallSheet(last.sheet, IsCallFrom911(last.id));
  StartCall(last.id);
}

std::string Enable911Calls() {
  LevelData& level = LevelDataHelper::Level();
  level.are991CallsEnable = true;
  for (const std::string& id : GetAllCallsIds(true))
    if (IsCallFrom911(id)) level.GetCallGenerator().AddCall(id);
  return "Enabled 911 calls";
}

std::string DisableCalls() {
  LevelDataHelper::Level().answerCalls = false;
  return "Calls disabled";
}

void SetSkipTime(float skipSpeed) {
  RequireBetween(skipSpeed, 0.01f, 1000);
  Config::instance().devConfig.incidents->skipSpeed = skipSpeed;
}

}  // namespace

GameCommands CallCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"StartCall callID", CHEAT, DUTY, "Reads this call anew and lets it ring.", StartCall},
      {"StartCallFrom911 call911ID", CHEAT, DUTY, "The same for a call of the 911 set.", StartCall},
      {"StartCallTest callID", DEV, DUTY, "Lets it ring for ever, and sends twelve squads to each of its scenes.",
       StartCallTest},
      {"CallTest callID", DEV, DUTY, "Picks it up at once, in English and with missing texts shown.", CallTest},
      {"RetestCall", DEV, DUTY, "Starts the last call again, from its spreadsheet where there is one.", RetestCall},
      {"ImportCalls sheetName", DEV, NOTHING, "Writes the calls of a spreadsheet's tab into the data folder.",
       [](std::string sheet) { ImportCallsFor(false, sheet); }},
      {"ImportCalls911 sheetName", DEV, NOTHING, "The same for the 911 set.",
       [](std::string sheet) { ImportCallsFor(true, sheet); }},
      {"Enable911Calls", CHEAT, GAME, "Adds the 911 set to this game's calls.", Enable911Calls},
      {"DisableCalls", CHEAT, GAME, "No calls come from the next duty on.", DisableCalls},
      {"SetSkipTime skipSpeed", DEV, NOTHING, "How fast a line of a call is skipped.", SetSkipTime},
  };
}

}  // namespace corvantis
