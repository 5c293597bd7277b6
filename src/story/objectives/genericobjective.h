#pragma once
#include <memory>
#include <string>

#include "engine/base/enumerators.h"
#include "script/scriptcontext.h"
#include "story/priority.h"

namespace corvantis {

class Statistics;
struct SuccessShare;

enum class ObjectiveCompletionState { UNKNOWN, IN_PROGRESS, COMPLETED, FAILED, WILL_FINISH_WITH_SUCCESS };
ENUMERATORS(ObjectiveCompletionState, UNKNOWN, IN_PROGRESS, COMPLETED, FAILED, WILL_FINISH_WITH_SUCCESS)

// A goal that a story module sets the player. Scripts over ObjectiveFuncLibrary say how it is measured.
class GenericObjective : public ScriptContext {
 public:
  static constexpr const char* typeName = "GenericObjective";
  static void Describe(engine::Members<GenericObjective>& members);

  void Activate();
  void Reset();  // its story comes again
  void SetTargetValue();
  // Measures anew and gives the share of the goal. For display, the bar of a goal of 0 fills with the duties.
  float CalculateProgress(bool forDisplay);
  // What the progress was measured by. A share is told of what has ended, and of what hasn't once the duty is judged.
  void SetCount(int count) { counted = count, countedOf = countedFailed = countedRunning = 0; }
  void SetCount(const SuccessShare& share);
  // At the end of a duty, once its statistics are archived.
  void CheckSuccess();
  void Complete();
  void Fail();

  // By what was measured last. Where it may end early or has only this duty left, the duty's end decides that.
  bool WillBeCompleted() const;
  bool HasEnded() const {
    return completionState == ObjectiveCompletionState::COMPLETED ||
           completionState == ObjectiveCompletionState::FAILED;
  }
  Statistics Duties() const;  // summed from its start on
  int DutiesSinceStart() const;
  int DutyLeftToComplete() const { return dutiesToComplete - DutiesSinceStart(); }
  std::string Title() const;
  // Its text is given the goal as {0} and as money {2}, the money that it pays as {1}, what was counted last as {3},
  // and what three duties pay as {4}. A last line that ends with {3} waits until something was counted.
  std::string Description() const;
  // The order of the lists: running, completed, failed, the rest.
  static bool ComesBefore(const GenericObjective& a, const GenericObjective& b);

  std::string properties;
  std::string id;
  Priority priority = Priority::UNKNOWN;
  int dutiesToComplete = 0;
  std::string actionOnComplete, actionOnFail;  // scripts of the level's first story module
  bool isHidden = false;
  bool showAfterComplete = false;
  std::string progressCheckFunction, goalDefinition;  // expressions
  std::string goalModifier;                           // a script that may change targetValue
  bool possibleToFailEarly = false;
  bool possibleToFinishEarly = false;
  bool lessThanGoalToComplete = false;
  bool hasProgressBar = true;
  int startDutyNumber = 0;  // counted from the start of its module

  bool seen = false;
  float currentValue = 0;
  int counted = -1, countedOf = 0;            // "8 of 9"; below 0 there is nothing to tell, and of 0 it is no share
  int countedFailed = 0, countedRunning = 0;  // not saved
  int startedOnDutyNumber = 0;
  float targetValue = 0;
  ObjectiveCompletionState completionState = ObjectiveCompletionState::UNKNOWN;

 private:
  bool IsMet() const;
  bool IsCount() const { return counted >= 0 && countedOf == 0; }  // it never falls
  // More has happened, or failed, than it allows.
  bool CantBeReached() const;
  std::string Count() const;
  int MoneyReward() const;
  void End(bool success);
  void Exec(ScriptContext* invoker, const std::string& script);
};

}  // namespace corvantis
