/*
 * Carries one objective from activation to its end. Scripts do the measuring: Exec offers them an
 * ObjectiveFuncLibrary tied to this objective, the script's assignment fills currentValue, and
 * library calls may write a count back through SetCount. IsMet, CantBeReached and Count work from
 * those stored results without measuring again, so they are only as fresh as the last
 * CalculateProgress. At a duty's end CheckSuccess measures once more and, where the objective is
 * decided, goes on to End.
 */
#include "story/objectives/genericobjective.h"

#include <algorithm>
#include <utility>

#include "core/collections/saturate.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "core/text/notifications.h"
#include "engine/text/number.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/stats/statistics.h"
#include "script/parser.h"
#include "script/script.h"
#include "script/scripterror.h"
#include "script/scriptvalues.h"
#include "story/objectives/objectivefunclibrary.h"
#include "story/storymodule.h"

namespace corvantis {

using State = ObjectiveCompletionState;

constexpr float NOTICE_SECONDS = 3;

REGISTER_TYPE(GenericObjective);

void GenericObjective::Describe(engine::Members<GenericObjective>& m) {
  using C = GenericObjective;
  m.Base<ScriptContext>()("properties", &C::properties)("id", &C::id);
  SpellPriorityInXml(m("priority", &C::priority));
  m("dutiesToComplete", &C::dutiesToComplete)("startDutyNumber", &C::startDutyNumber);
  m("actionOnComplete", &C::actionOnComplete)("actionOnFail", &C::actionOnFail);
  m("isHidden", &C::isHidden)("showAfterComplete", &C::showAfterComplete)("hasProgressBar", &C::hasProgressBar);
  m("progressCheckFunction", &C::progressCheckFunction);
  m("goalDefinition", &C::goalDefinition)("goalModifier", &C::goalModifier);
  m("possibleToFailEarly", &C::possibleToFailEarly)("possibleToFinishEarly", &C::possibleToFinishEarly);
  m("lessThanGoalToComplete", &C::lessThanGoalToComplete);
  // SetTargetValue and CalculateProgress spell currentValue and targetValue inside script text, so
  // these names and those strings have to stay the same.
  m("seen", &C::seen)("currentValue", &C::currentValue)("targetValue", &C::targetValue);
  // countedFailed isn't described, so after loading it is 0, and a share isn't held to be out of
  // reach before the next measurement.
  m("counted", &C::counted)("countedOf", &C::countedOf);
  m("startedOnDutyNumber", &C::startedOnDutyNumber)("CompletionState", &C::completionState);
  m.Property("DutiesSinceStart", &C::DutiesSinceStart).Property("DutyLeftToComplete", &C::DutyLeftToComplete);
}

void GenericObjective::Activate() {
  // A repeated activation is logged but still carried out, with a new start duty and a new goal.
  if (completionState != State::UNKNOWN) engine::LogError("Objective " + id + " was activated before");
  if (!isHidden)
    Notifications::Show(LXManager::GetFormat("text.descriptions.notif_new_mission", Title()), NotificationType::INFO,
                        NOTICE_SECONDS);
  completionState = State::IN_PROGRESS;
  // Set before the goal, because goalDefinition may call library functions that sum the duties
  // from this number on.
  startedOnDutyNumber = LevelDataHelper::DutyNumber();
  SetTargetValue();
}

void GenericObjective::Reset() {
  completionState = State::UNKNOWN;
  seen = false;
}

void GenericObjective::SetTargetValue() {
  // The modifier runs second and works on the result: a definition of 5 and a modifier that
  // doubles targetValue give 10.
  Exec(this, "targetValue = " + goalDefinition);
  Exec(this, goalModifier);
}

float GenericObjective::CalculateProgress(bool forDisplay) {
  // Cleared first, so that an expression that reports no count, such as one over CheckBudget,
  // doesn't leave an older one in the description.
  counted = -1;
  Exec(this, "currentValue = " + progressCheckFunction);
  // Turned over for an upper limit: 20 against a limit of 10 gives 0.5, and 5 gives 2. A value of
  // 0 would divide by zero and is simply full.
  if (lessThanGoalToComplete) return currentValue == 0 ? 1 : targetValue / currentValue;
  if (targetValue != 0) return currentValue / targetValue;
  if (currentValue != 0) return 0;
  // A goal of 0 still holds here. For display, 2 of 5 duties give 0.4; without the cast the
  // integer division would give 0.
  return forDisplay && dutiesToComplete != 0 ? static_cast<float>(DutiesSinceStart()) / dutiesToComplete : 1;
}

bool GenericObjective::IsMet() const {
  // A goal of 0 asks for exactly 0, since any count from 0 up would pass the >= below.
  if (targetValue == 0) return currentValue == 0;
  return lessThanGoalToComplete ? currentValue <= targetValue : currentValue >= targetValue;
}

void GenericObjective::SetCount(const SuccessShare& share) {
  // With 5 resolved, 1 failed and 9 in all, this keeps 5 of 6 and 3 running. Adding as double
  // keeps the sum from overflowing before it is limited.
  countedOf = Saturated(double(share.resolved) + share.failed);
  counted = countedOf ? share.resolved : -1;
  countedFailed = share.failed;
  countedRunning = std::max(share.of, countedOf) - countedOf;
}

bool GenericObjective::WillBeCompleted() const {
  if (completionState != State::IN_PROGRESS) return completionState == State::WILL_FINISH_WITH_SUCCESS;
  // In the last duty a count that has reached its goal can't drop below it again. With an upper
  // limit or a goal of 0 one more event could still spoil it, so those don't qualify.
  const bool staysMet = IsCount() && targetValue > 0 && !lessThanGoalToComplete && DutyLeftToComplete() <= 1;
  return IsMet() && (possibleToFinishEarly || staysMet);
}

bool GenericObjective::CantBeReached() const {
  if (completionState != State::IN_PROGRESS || counted < 0) return false;
  // Only a goal of the full share is lost with one failure; 0.8 could still be reached by later
  // successes.
  if (countedOf) return targetValue >= 1 && countedFailed > 0;
  return (lessThanGoalToComplete || targetValue == 0) && counted > targetValue;
}

void GenericObjective::CheckSuccess() {
  const float progress = CalculateProgress(false);
  engine::Log(engine::Format("{0} progress = {1}", id, progress));
  // What still runs when the duty is judged joins the total without a success: 5 of 6 with 3
  // running becomes 5 of 9. This changes only what is told, not currentValue.
  countedOf += std::exchange(countedRunning, 0);
  // A met goal ends early only with possibleToFinishEarly, an unmet one only with
  // possibleToFailEarly. Otherwise the result waits for the last duty: 3 duties started on duty 4
  // are used up when the number reads 7.
  const bool isMet = IsMet();
  if (completionState == State::WILL_FINISH_WITH_SUCCESS)
    Complete();
  else if ((isMet ? possibleToFinishEarly : possibleToFailEarly) || DutyLeftToComplete() <= 0)
    End(isMet);
}

void GenericObjective::Complete() { End(true); }
void GenericObjective::Fail() { End(false); }

void GenericObjective::End(bool success) {
  // Comes before the check of isHidden, so that a hidden objective that shows itself at the end
  // also gives its notice.
  if (showAfterComplete) isHidden = false;
  completionState = success ? State::COMPLETED : State::FAILED;
  engine::Log(" OBJECTIVE " + id + " " + engine::NameOf(completionState));
  if (!isHidden) {
    const char* key = success ? "text.descriptions.notif_mission_success" : "text.descriptions.notif_mission_fail";
    Notifications::Show(LXManager::GetFormat(key, Title()),
                        success ? NotificationType::SUCCESS : NotificationType::FAILURE, NOTICE_SECONDS);
  }
  // Functions such as AddMoneyReward are described on StoryModule, so a module has to be the
  // invoker, not this objective.
  const auto& modules = LevelDataHelper::Level().storyModulesList;
  Exec(modules.empty() ? nullptr : modules.front().get(), success ? actionOnComplete : actionOnFail);
}

void GenericObjective::Exec(ScriptContext* invoker, const std::string& script) {
  const auto library = std::make_shared<ObjectiveFuncLibrary>(Shared(this));
  ExecScript({engine::Value::Of(library), engine::Value::Of(invoker)}, script, "objective", id);
}

Statistics GenericObjective::Duties() const {
  return LevelDataHelper::GetStatsFromLastDuties(DutiesSinceStart(), true);
}

int GenericObjective::DutiesSinceStart() const { return LevelDataHelper::DutyNumber() - startedOnDutyNumber; }
std::string GenericObjective::Title() const { return LXManager::Get("text.names." + id); }

std::string GenericObjective::Description() const {
  const auto money = [](double amount) { return CurrencyCharacters::GetFormattedAmount(Saturated(amount)); };
  const std::string key = "text.descriptions." + id;
  std::string text = LXManager::GetFormat(key, targetValue, money(MoneyReward()), money(targetValue), Count(),
                                          money(3.0 * LevelDataHelper::BillOfDuty().baseIncome));
  // The raw text is checked, as {3} is already replaced in the formatted one. A text of a single
  // line has no line break to cut at and stays whole.
  if (counted < 0 && LXManager::Get(key).ends_with("{3}")) text = text.substr(0, text.rfind('\n'));
  return CantBeReached() ? text + "\n" + LXManager::Get("text.info.objectiveOutOfReach") : text;
}

std::string GenericObjective::Count() const {
  if (counted < 0) return {};
  if (!countedOf) return engine::ToText(counted);
  // 8 of 9 gives 888 and is shown as 0.888. The long long factor keeps large counts from
  // overflowing.
  const int tenths = static_cast<int>(1000LL * counted / countedOf);  // rounded up, a goal just missed would look met
  const std::string count = LXManager::GetFormat("text.info.countOf", counted, countedOf, tenths / 1000.0);
  return countedRunning ? LXManager::GetFormat("text.info.countGoesOn", count, countedRunning) : count;
}

int GenericObjective::MoneyReward() const try {
  // Looks the amount up in the parsed script without running it, so describing an objective pays
  // nothing.
  const engine::Value amount = ParseScript(actionOnComplete)->ConstantFor("AddMoneyReward");
  return amount.IsNone() ? 0 : Truncated<int>(ToNumber(amount));
} catch (const ScriptError&) {
  return 0;  // it will pay nothing either
}

bool GenericObjective::ComesBefore(const GenericObjective& a, const GenericObjective& b) {
  // Pairs compare by state first, which relies on the order of the enumerators, then by the fewest
  // duties left. Objectives in the other states share the last group, where one started 5 duties
  // ago (-5) precedes one started 2 ago (-2).
  const auto place = [](const GenericObjective& objective) {
    const State state = objective.completionState;
    return state == State::IN_PROGRESS || state == State::COMPLETED || state == State::FAILED
               ? std::pair(state, objective.DutyLeftToComplete())
               : std::pair(State::WILL_FINISH_WITH_SUCCESS, -objective.DutiesSinceStart());
  };
  return place(a) < place(b);
}

}  // namespace corvantis
