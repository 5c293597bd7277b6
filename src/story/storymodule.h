#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "script/scriptcontext.h"
#include "story/dutyspecifications.h"
#include "story/freegamespecification.h"
#include "story/priority.h"

namespace corvantis {

class GenericObjective;
class RunningEvent;

enum class CompletionState { UNKNOWN, IN_PROGRESS, COMPLETED, FAILED };
ENUMERATORS(CompletionState, UNKNOWN, IN_PROGRESS, COMPLETED, FAILED)

// A piece of story. While it is active it follows the duties of the game and does what it has scheduled for each.
class StoryModule : public ScriptContext, public engine::Subscriber {
 public:
  static constexpr const char* typeName = "StoryModule";
  static void Describe(engine::Members<StoryModule>& members);

  // False where it runs already or may not start now.
  bool Activate();
  bool CheckPrerequisites() const;
  // Whether free play may offer it.
  bool ExecuteActiveIf();
  void TryToEndStoryModule();
  void Success();
  void Fail();

  // Activation does this; a loaded level needs it for the modules that are in progress.
  void SetupHandlers();
  void UnsetHandlers();

  bool IsInProgress() const { return completionState == CompletionState::IN_PROGRESS; }
  std::optional<bool> WantsNight(int dutyNumber) const;  // none: it isn't running, or doesn't care
  // The calls that it has scheduled for the running duty.
  int GetCallCount() const;
  // For developers: "event_vip [corvantis::VipEvent, c:1]".
  std::vector<std::string> GetEventRunningNames() const;
  void ExecuteActions(const std::string& actions);

  std::string id;
  Priority priority = Priority::UNKNOWN;
  bool terminal = false;  // completing it wins the game
  std::string actionOnStart, actionOnSuccess, actionOnFail;
  std::vector<std::shared_ptr<GenericObjective>> objectives;
  std::vector<DutyObjectSpecification> mailSpecification, incidentSpecification, callSpecification, eventSpecification;
  std::vector<DutyWeatherSpecification> weatherSpecification;
  std::vector<DutyScriptSpecification> execSpecification;
  std::optional<FreegameSpecification> freegameSpecification;
  std::vector<TimeOfDaySpecification> timeOfDaySpecification;

  int startedOnDutyNumber = 0;
  int preparedDuty = -1;  // the last whose management it has set up: a save that is loaded holds what came of it
  CompletionState completionState = CompletionState::UNKNOWN;

 private:
  void DutyStart();
  void DutyEnd();
  void ManagementStarted(int dutyNumberToStart);
  void LoadingFinished(int dutyNumberToStart);
  void StopDutyEvent();
  void CheckSuccessOnDutyEnd();

  int Offset() const;
  void ResetObjectives();
  void ActivateObjectives(int offset);
  void RunScripts(ScriptedEventMode mode, int offset);
  bool IsWeatherFree() const;
  void End(CompletionState state, const char* outcome, const std::string& actions);

  std::vector<std::shared_ptr<RunningEvent>> runningScenarioEvents_;
};

}  // namespace corvantis
