#include "units/search/search.h"

#include <algorithm>

#include "config/config.h"
#include "config/incidentsconfig.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "facilities/facilitiesmanager.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/sceneplacement.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/transporttopoitask.h"
#include "units/radio/radiomessage.h"
#include "units/search/searchgrids.h"
#include "units/tasks/itaskwithdestination.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

float SearchSkillOf(const SearchGrids::Units& units) {
  float skill = 0;
  for (const auto& unit : units)
    if (unit)
      for (const auto& member : unit->squad->members) skill += member->GetSearchSkill();
  return skill;
}

// The stage has let it go to follow another order, and not only to take its passengers away.
bool WasCalledAway(const Unit& unit, const Scene& scene) {
  return unit.solvingScene != &scene && !unit.GetTaskExecuter().Current<TransportToPOITask>();
}

// What was queued comes after it.
void SendOn(Unit& unit, Scene& found) {
  const auto queued = unit.GetTaskExecuter().TakeQueue();
  GameManager::instance->unitOrders->MoveUnitsToScene({&unit}, found, {}, false);
  for (const auto& task : queued) unit.TryEnqueueTask(task);
}

}  // namespace

void Search::CheckSearch(Scene& scene, SearchGrids& grids) {
  IncidentScene& data = *scene.incidentScene;
  if (data.searchArea <= 0 || data.searchWork <= 0 || scene.HasEnded()) return;
  const auto cells = grids.GetCellsForIncident(static_cast<int>(std::min(data.searchArea, 10'000.f)), scene.Position(),
                                               scene.GetIncidentId());
  if (cells.empty()) return engine::LogError("The search of " + scene.GetIncidentId() + " lies outside the map");
  Search& search = scene.Object().Add<Search>();
  search.scene_ = &scene;
  search.grids_ = &grids;
  search.AssignSearchCells(cells);
  grids.searches.push_back(grids.activeSearch = scene.search = &search);
  scene.Ending.Add(&search, &Search::End);
  data.searchesEnded.Add(&scene, [&scene] { scene.incident->EndAllSearches(SolveType::SOLVED); });
}

void Search::AssignSearchCells(std::span<const engine::Vector2Int> cells) {
  for (const engine::Vector2Int cell : cells) cells_.push_back({cell, scene_->incidentScene->searchWork});
  GridResolver& target = cells_[engine::RandomRange(0, static_cast<int>(cells_.size()))];
  target.containsTarget = true;
  searchScenePosition_ = WithinReach(grids_->RoadPositionFor(target.cell));
  ShowOnStage();
}

void Search::ChangeTimeForCells(float amount) {
  for (GridResolver& resolver : cells_) resolver.remainedSearchWork += amount;
}

void Search::SetTimeForCells(float work) {
  for (GridResolver& resolver : cells_) resolver.remainedSearchWork = work;
}

void Search::SetDefaultTimeForCells() {
  SetTimeForCells(Config::instance().devConfig.incidents->defaultSearchWorkAmount);
}

void Search::TurnOffSearch() {
  for (GridResolver& resolver : cells_) resolver.containsTarget = false;
}

void Search::Work(float gameSeconds) {
  if (cells_.empty()) return;
  const Units atScene = UnitsAtScene();
  mainSceneIsResolving_ = !atScene.empty();
  const float fromScene = SearchSkillOf(atScene) / static_cast<float>(cells_.size());
  for (GridResolver& resolver : cells_) WorkCell(resolver, gameSeconds, fromScene);

  const auto isWorkedOff = [](const GridResolver& resolver) { return resolver.remainedSearchWork < 0; };
  const auto target = std::ranges::find(cells_, true, &GridResolver::containsTarget);
  if (target != cells_.end() && isWorkedOff(*target)) return Found(*target);
  std::erase_if(cells_, isWorkedOff);
  ShowOnStage();
}

// Each unit makes a pass with the skill of all, and wins the scene that time.
void Search::WorkCell(GridResolver& resolver, float gameSeconds, float efficiencyFromScene) {
  const Units& units = grids_->UnitsInGrid(resolver.cell);
  const auto passes = static_cast<float>(units.size());
  const float onTheSpot = passes * SearchSkillOf(units) + FacilitiesManager::instance->SearchEfficiencyOver(
                                                              grids_->CenterOf(resolver.cell), grids_->GridSize() / 2);
  resolver.isSearched = onTheSpot > 0;
  resolver.remainedSearchWork -= (onTheSpot + efficiencyFromScene) * gameSeconds;
  scene_->timeToReact += passes * gameSeconds;
}

// This keeps the squads at the scene busy for as long as the search lasts.
void Search::ShowOnStage() const {
  float left = 0;
  for (const GridResolver& resolver : cells_) left += resolver.remainedSearchWork;
  for (const auto& work : scene_->incidentScene->ItemsOf<IncidentSearchWork>()) work->workAmount = left;
}

void Search::Found(const GridResolver& target) {
  const Units& there = grids_->UnitsInGrid(target.cell);
  const Units finders = there.empty() ? UnitsAtScene() : there;
  if (!finders.empty() && finders.front()) finders.front()->TellOnRadio(RadioLine::FINISH_SEARCH);
  scene_->incidentScene->AddAarFormat("aar_search_map");
  scene_->incidentScene->Solve();
}

// Whoever has solved the scene finds what was searched for.
void Search::End(SolveType outcome) {
  if (outcome == SolveType::SOLVED && !scene_->incidentInstance->skipSearchSceneId) Reveal();
  ClearActiveSearch();
}

void Search::Reveal() {
  const std::string id = std::exchange(scene_->incidentScene->searchSceneId, {});
  if (id.empty() || GameManager::instance->EndDutyFromCode()) return;
  const engine::Ref<Scene> found = scene_->incident->SpawnSceneById(id, searchScenePosition_, true);
  if (!found) return engine::LogError("Couldn't spawn search scene with id: " + id);
  // By then the stage has let its squads go.
  scene_->OnSceneFinished.Add(this, [this, found, atScene = UnitsAtScene(), around = UnitsAround()](SolveType) {
    for (const auto& unit : atScene)
      if (unit && found && !WasCalledAway(*unit, *scene_)) SendOn(*unit, *found);
    for (const auto& unit : around)
      if (unit && found) SendOn(*unit, *found);
  });
}

Search::Units Search::UnitsAtScene() const {
  Units units = GameManager::instance->unitList;
  std::erase_if(units, [&](const Unit* unit) { return unit->solvingScene.Get() != scene_; });
  return units;
}

// Who only passes through with an errand of their own keeps it. A drive to one of the cells was for the search.
bool Search::CanJoinTheFind(const Unit& unit) const {
  if (!unit.TakesOrders() || !unit.squad->Passengers().empty()) return false;
  const TaskExecuter& executer = unit.GetTaskExecuter();
  const auto* drive = executer.Order<MoveTask>() ? executer.Order<ITaskWithDestination>() : nullptr;
  const auto goal = drive ? drive->GetDestination() : std::nullopt;
  return !unit.IsBusy() || (goal && std::ranges::count(cells_, grids_->CellAt(*goal), &GridResolver::cell) > 0);
}

Search::Units Search::UnitsAround() const {
  Units units = scene_->unitsOnWay;
  for (const GridResolver& resolver : cells_)
    for (const auto& unit : grids_->UnitsInGrid(resolver.cell))
      if (unit && CanJoinTheFind(*unit)) units.push_back(unit);
  return units;
}

void Search::ClearActiveSearch() {
  cells_.clear();
  if (grids_) std::erase_if(grids_->searches, [&](const auto& search) { return !search || search.Get() == this; });
}

void Search::Destroyed() { ClearActiveSearch(); }

}  // namespace corvantis
