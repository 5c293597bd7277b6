/*
 * Lists the story's objectives for the chosen tab, with status, progress and a mark on each row.
 * Enabling the panel marks the visible objectives as seen, tells listeners, goes back to the
 * current ones and asks for a refresh. Refresh filters the level's objectives by state and shows a
 * notice if none are left.
 */
#include "ui/management/info/objectivespanel.h"

#include <algorithm>
#include <ranges>

#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "story/objectives/genericobjective.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

using State = ObjectiveCompletionState;

// An objective that is sure to succeed still counts as running, so it stays on the first tab until
// its state becomes final.
bool IsRunning(const GenericObjective& objective) {
  return objective.completionState == State::IN_PROGRESS ||
         objective.completionState == State::WILL_FINISH_WITH_SUCCESS;
}

void FillObjective(engine::SceneObject& row, GenericObjective* objective) {
  constexpr float LEAST_FILLED = 0.1f;
  const bool isRunning = IsRunning(*objective), hasFailed = objective->completionState == State::FAILED;
  // Progress is calculated only while the objective is in progress; any other state counts as
  // full.
  const float progress = objective->completionState == State::IN_PROGRESS ? objective->CalculateProgress(true) : 1;
  const bool isReached = objective->WillBeCompleted();
  // Holds the share between 0 and 1. A progress that is not a number fails the comparison and
  // becomes 0 too.
  const float share = progress > 0 ? std::min(progress, 1.0f) : 0;
  SetText(row, "titleText", objective->Title());
  SetText(row, "objectiveText", objective->Description());
  // Reached is tested first because such an objective can still be running.
  SetText(row, "statusText",
          isReached   ? "text.info.objectiveReached"
          : isRunning ? "text.descriptions.InProgress"
          : hasFailed ? "text.descriptions.MissionFailed"
                      : "text.descriptions.Success");
  SetText(row, "dutiesLeftText",
          isReached   ? "text.info.countsAtDutyEnd"
          : isRunning ? LXManager::GetFormat("text.descriptions.DutiesLeft", objective->DutyLeftToComplete())
                      : "");
  // The cast cuts off the fraction, so 0.999 shows 99 and the full figure appears only at a share
  // of 1.
  SetText(row, "progressText", PercentText(static_cast<int>(share * 100)));
  // A small share still shows a piece of bar: 0.03 fills a tenth while the text says 3. Zero stays
  // empty.
  Part<engine::Bar>(row, "progressBar").SetFilled(share > 0 ? std::max(share, LEAST_FILLED) : 0);
  Part(row, "progress").SetActive(objective->hasProgressBar && !hasFailed);
  auto& mark = Part<engine::Icon>(row, "mark");
  // A reached objective already gets the check mark, but keeps the colour of a running one until
  // it is final.
  mark.SetName(hasFailed ? "close-circle" : isRunning && !isReached ? "flag-variant" : "check-circle");
  mark.SetColor(StyleColor(hasFailed ? "critical" : isRunning ? "text" : "quietText"));
}

}  // namespace

void ObjectivesPanel::Describe(engine::Members<ObjectivesPanel>& m) {
  using P = ObjectivesPanel;
  m.Base<Component>()("filters", &P::filters_)("objectiveTemplate", &P::objectiveTemplate_)("noObjectives",
                                                                                            &P::noObjectives_);
}
REGISTER_TYPE(ObjectivesPanel);

void ObjectivesPanel::Created() {
  RefreshOn(filters_->TabSelected, LevelDataHelper::GameObjectivesChanged, LevelDataHelper::MoneyUpdated);
}

void ObjectivesPanel::Enabled() {
  const LevelData* level = LevelDataHelper::GetLevelData();
  if (!level) return;
  // Hidden objectives stay unseen, so they can still count as new once they are revealed. Those
  // seen before stay seen.
  for (const auto& objective : level->allObjectives) objective->seen |= !objective->isHidden;
  // Raised after the marks are set, since listeners count the unseen ones.
  OnObjectivePanelShown();
  // The tab is changed without telling anyone, hence the explicit request below.
  filters_->SelectTab(CURRENT, engine::Tell::NOBODY);
  RequestRefresh();
}

void ObjectivesPanel::Refresh() {
  if (!LevelDataHelper::GetLevelData()) return;
  std::vector<GenericObjective*> shown;
  for (const auto& objective : LevelDataHelper::Level().allObjectives | std::views::reverse) {
    // Indexed by the selected tab, so the order has to match Filter. A failed objective fits
    // neither of the first two and appears only under the last.
    const bool fits[] = {IsRunning(*objective), objective->completionState == State::COMPLETED, true};
    if (!objective->isHidden && fits[filters_->SelectedIndex()]) shown.push_back(objective.get());
  }
  Repeat(*objectiveTemplate_, shown, FillObjective);
  noObjectives_->SetActive(shown.empty());
}

}  // namespace corvantis
