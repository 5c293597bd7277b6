/*
 * Supplies the functions with which a story module's scripts act on the game, from levels, mails
 * and money to unlocks and the director's scenes. Small adapters turn the floats and texts of a
 * script into what LevelDataHelper, ProgressData and StoryDirector take, and
 * DescribeStoryFunctions publishes them under their script names. Objectives reach them too, since
 * their closing actions run with a story module as invoker. A result of true mostly says that the
 * call was made, not that it changed something.
 */
#include "story/storyfunctions.h"

#include <algorithm>
#include <boost/algorithm/string/split.hpp>

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/scriptmoney.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/mails.h"
#include "level/playthrough.h"
#include "level/progressdata.h"
#include "level/story.h"
#include "mails/mailinstance.h"
#include "mails/mails.h"
#include "script/commonscriptfunctions.h"
#include "script/scriptvalues.h"
#include "story/freegame.h"
#include "story/storydirector.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

using LevelDataHelper::Level;
using Text = const std::string&;

// Writes straight into the level's field through the reference. The log shows the value as stored,
// which can differ from the fraction that the script gave.
bool Set(int& setting, float value, std::string_view logged) {
  setting = Truncated<int>(value);
  engine::Log(engine::Format(logged, setting));
  return true;
}
bool SetSMLevel(float level) { return Set(Level().currentSMLevel, level, "SetSMLevel Current SMLevel: {0}"); }
bool SetCallLevel(float level) { return Set(Level().currentCallLevel, level, "SetCallLevel Current CallLevel: {0}"); }
bool SetAnyCallLimit(float limit) {
  return Set(Level().anyCallLimit, limit, "SetAnyCallLimit Current AnyCallLimit: {0}");
}

bool UpSMLevel() {
  // Raised before it is logged, so going from 2 to 3 logs 3.
  engine::Log(engine::Format("UpSMLevel Current SMLevel{0}", ++Level().currentSMLevel));
  return true;
}

bool UpCallLevel() {
  ++Level().currentCallLevel;
  return true;
}

// The factory is a template argument, so each kind of mail becomes a function of the id alone,
// which is all that a script passes.
template <OptionalMail (*factory)(Text, const LevelData&)>
bool Send(Text mailId) {
  // The factory's result goes on unopened, so the script gets true even where there was no mail to
  // make.
  LevelDataHelper::AddMail(factory(mailId, Level()));
  return true;
}

template <void (*credit)(int), bool isReward>
bool Money(float money) {
  // Rounded to a whole amount first, then adapted by AmountForScript, which is told whether it is
  // a reward, and only then credited.
  credit(LevelDataHelper::AmountForScript(CommonScriptFunctions::RoundWithWarning(money, "money"), isReward));
  return true;
}

template <void (*credit)(int)>
bool CareerPoints(float points) {
  // Points are rounded like money but skip AmountForScript.
  credit(CommonScriptFunctions::RoundWithWarning(points, "careerPoints"));
  return true;
}

// The assignment's own value is the result. No function here turns the night off again.
bool SetNight() { return Level().isNight = true; }

float SetStage(float stage) {
  LevelDataHelper::SetStage(Truncated<int>(stage));
  return 0;
}

bool Promote() {
  LevelDataHelper::Promote();
  engine::Log("Promote()");
  return true;
}

// Only "promote" does something. Any other text is logged, and the result is 0 either way.
float Action(Text action) {
  if (action == "promote") LevelDataHelper::Promote();
  engine::Log(action == "promote" ? "Action promote executed" : "Action not recognized");
  return 0;
}

// "ve_a,ve_b", "ge_a", "stage_senior" or a feature.
bool Unlock(Text itemId) {
  constexpr std::string_view STAGE = "stage_";
  ProgressData& progress = *Level().progressData;
  std::vector<std::string> ids;
  // Split before the kind is known, but the start of the whole text decides the kind: "ve_a,ge_b"
  // would hand both ids to UnlockVehicles. So one call should hold ids of one kind.
  boost::split(ids, itemId, [](char c) { return c == ','; });
  // "stage_senior" is cut to "senior" and looked up as SENIOR. A stage that isn't found leaves
  // this empty, and the text is then tried as a feature before the error is logged.
  const auto stage = itemId.starts_with(STAGE)
                         ? engine::EnumeratorNamed<CareerStage>(engine::ToUpper(itemId.substr(STAGE.size())))
                         : std::nullopt;
  if (itemId.starts_with("ve_"))
    progress.UnlockVehicles(ids);
  else if (itemId.starts_with("ge_"))
    progress.UnlockGears(ids);
  else if (stage)
    progress.Unlock(*stage);
  else if (const auto feature = engine::EnumeratorNamed<ProgressUnlocks>(itemId))
    progress.Unlock(*feature);
  else
    engine::LogError("trying konwert itemId to ProgressUnlocks and fail itemId=" + itemId);
  return true;
}

// Includes EXPERT, which ranks above HARD.
bool IsHard() { return Level().dificulty >= Dificulty::HARD; }

bool CheckStoryModuleActiveByUser(Text id) {
  const bool isActive = std::ranges::any_of(Level().storyModulesList, [&](const auto& module) {
    // A module without a free play specification doesn't count as active here, even if it is in
    // the list. The pointer is checked before userHasDeactivated is read.
    return module->id == id && module->freegameSpecification && !module->freegameSpecification->userHasDeactivated;
  });
  engine::Log(engine::Format("CheckStoryModuleActiveByUser return {0}", isActive ? "true" : "false"));
  return isActive;
}

// Since the last letter whose id begins like this; 0 where none has come.
float DutiesSinceMail(Text begin) {
  const auto& mails = Level().mails;  // newest first
  // As the newest come first, the first match is the latest letter.
  const auto last = std::ranges::find_if(mails, [&](const auto& mail) { return mail->id.starts_with(begin); });
  // A letter from duty 5 gives 3 in duty 7. One from the current duty gives 1, which keeps 0 free
  // for no letter at all.
  return last == mails.end() ? 0 : static_cast<float>(Level().dutyNumber + 1 - (*last)->dutyNr);
}

bool FreegameActivateStoryModules() {
  Freegame::FreegameActivateStoryModules(Level());
  return true;
}

// The wish is a pointer to a virtual member, so the call reaches the override of the current
// director. A playthrough must be running.
template <void (StoryDirector::*wish)()>
bool Ask() {
  (Playthrough::current->Director().*wish)();
  return true;
}

}  // namespace

void DescribeStoryFunctions(engine::Members<StoryModule>& m) {
  // Scripts find the functions by these texts, so a C++ function can be renamed freely but its
  // text can't.
  const auto offer = [&](std::string_view name, auto function) { m.Function(name, function, engine::CALLABLE); };
  offer("ActivateStoryModule", LevelDataHelper::ActivateStoryModule);
  offer("EndStoryModule", LevelDataHelper::EndStoryModule);
  offer("CheckStoryModuleActiveByUser", CheckStoryModuleActiveByUser);
  offer("DutiesSinceMail", DutiesSinceMail);
  offer("IsHard", IsHard);
  offer("FreegameActivateStoryModules", FreegameActivateStoryModules);
  offer("HideManagement", Ask<&StoryDirector::HideManagement>);
  offer("SkipManagement", Ask<&StoryDirector::SkipManagement>);
  // The script name differs from the director's: this one opens the campaign.
  offer("ShowWalkinCutscene", Ask<&StoryDirector::OpenCampaign>);
  offer("ShowCredits", Ask<&StoryDirector::ShowCredits>);
  offer("SetNight", SetNight);
  offer("SetStage", SetStage);
  offer("Action", Action);
  offer("Promote", Promote);
  offer("Unlock", Unlock);
  offer("SendMail", &Send<Mails::MailFromId>);
  offer("SendMailFromRandomTeamMember", &Send<Mails::MailFromRandomTeamMember>);
  offer("SendMailFromRandomDispatcher", &Send<Mails::MailFromRandomDispatcher>);
  offer("UpSMLevel", UpSMLevel);
  offer("SetSMLevel", SetSMLevel);
  offer("UpCallLevel", UpCallLevel);
  offer("SetCallLevel", SetCallLevel);
  offer("SetAnyCallLimit", SetAnyCallLimit);
  offer("AddMoney", &Money<LevelDataHelper::AddMoney, false>);
  // MoneyReward in GenericObjective searches completion scripts for this very name to tell the
  // player the amount, so both have to change together. It is also the only one credited as a
  // reward.
  offer("AddMoneyReward", &Money<LevelDataHelper::AddMoneyReward, true>);
  offer("TakeMoney", &Money<LevelDataHelper::TakeMoney, false>);
  offer("SetCareerPoints", &CareerPoints<LevelDataHelper::SetCareerPoints>);
  offer("AddCareerPoints", &CareerPoints<LevelDataHelper::AddCareerPoints>);
}

}  // namespace corvantis
