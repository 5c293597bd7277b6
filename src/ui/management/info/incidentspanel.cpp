/*
 * Lists incident figures by category, with a line for each type inside its category. The district
 * to show comes from the selection when the panel is enabled, or from the update event later. Both
 * ways go through UpdateIncidentStatsList, which stores it for the next Refresh.
 */
#include "ui/management/info/incidentspanel.h"

#include <algorithm>

#include "calls/scenarioconversations.h"
#include "city/district.h"
#include "core/text/localformat.h"
#include "duty/categorystats.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/toggle.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

// Only all of them are 100 %.
std::string SuccessText(const IncidentFigures& figures) {
  // Without occurrences there is nothing to divide by, so the share is shown as zero.
  if (figures.occurrences == 0) return PercentText(0);
  const double percent = 100.0 * figures.resolved / figures.occurrences;
  // With 199 of 200 resolved the share is 99.5, which rounding could turn into 100, so it is held
  // at 99. With 1 of 2 it stays 50.
  return PercentText(figures.resolved < figures.occurrences ? std::min(percent, 99.0) : percent);
}

void FillFigures(engine::SceneObject& row, const std::string& title, const IncidentFigures& figures) {
  SetText(row, "title", title);
  SetText(row, "popularity", PercentText(figures.popularity));
  SetText(row, "occurrences", std::to_string(figures.occurrences));
  SetText(row, "resolved", std::to_string(figures.resolved));
  SetText(row, "efficiency", SuccessText(figures));
}

void FillCategory(engine::SceneObject& row, const IncidentsTypeCategory& category) {
  // A category carries the same figures as a type, so it is passed as its own figures.
  FillFigures(Part(row, "category"), "text.descriptions." + category.id, category);
  // A category without types has nothing to open.
  Part<engine::Toggle>(row, "category").SetInteractable(!category.incidentsInCategory.empty());
  // The filler captures nothing, so it does not depend on the locals of this call.
  RepeatBitByBit(Part(row, "typeTemplate"), category.incidentsInCategory,
                 [](engine::SceneObject& line, const IncidentFigures& type) {
                   FillFigures(line, GameManager::instance->conversations->TitleOf(type.id), type);
                 });
}

}  // namespace

void IncidentsPanel::Describe(engine::Members<IncidentsPanel>& m) {
  m.Base<Component>()("categoryTemplate", &IncidentsPanel::categoryTemplate_);
}
REGISTER_TYPE(IncidentsPanel);

void IncidentsPanel::Created() {
  // Added directly because the event brings a district id, which has to be stored before the
  // refresh.
  LevelDataHelper::IncidentStatsListUpdate.Add(this, &IncidentsPanel::UpdateIncidentStatsList);
}

void IncidentsPanel::Enabled() {
  const District* district = ViewData::SelectedDistrictStatistic();
  UpdateIncidentStatsList(district ? std::optional(district->Id()) : std::nullopt);
}

void IncidentsPanel::UpdateIncidentStatsList(std::optional<int64_t> districtId) {
  districtId_ = districtId;
  RequestRefresh();
}

void IncidentsPanel::Refresh() {
  if (LevelDataHelper::GetLevelData())
    Repeat(*categoryTemplate_, GetIncidentsListByCategory(districtId_), FillCategory);
}

}  // namespace corvantis
