#include "simulation/fire/bigfirescenes.h"

#include <algorithm>
#include <ranges>

#include "city/district.h"
#include "city/location.h"
#include "core/collections/lists.h"
#include "engine/base/clock.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "map/fire/bigfiregrid.h"

namespace corvantis {
namespace {

constexpr double QUIET_AFTER_NEW_SCENE = 10, QUIET_AFTER_REPORT = 30;  // real seconds

bool WasFought(const Incident& fire) {
  return std::ranges::any_of(fire.incidentInstance->scenes,
                             [](const auto& scene) { return !scene->allSquadsWhichVisitedOnSite.empty(); });
}

std::vector<engine::Vector2Int> Allowed(std::span<const engine::Vector2Int> cells,
                                        std::span<const engine::Vector2Int> banned) {
  std::vector<engine::Vector2Int> allowed(cells.begin(), cells.end());
  std::erase_if(allowed, [=](engine::Vector2Int cell) { return std::ranges::count(banned, cell) > 0; });
  return allowed;
}

}  // namespace

bool BigFireScenes::Cluster::IsLive() const { return scene && !scene->HasEnded(); }

Incident* BigFireScenes::StartIncident(engine::Vector3 position) {
  Incident* incident = GameManager::instance->incidentSpawner->SpawnIncidentAt(INCIDENT_ID, position);
  Scene* scene = incident ? incident->FindScene(IncidentScene::BIG_FIRE_ID) : nullptr;
  if (!scene) return nullptr;
  Adopt(*scene, position);
  return incident;
}

// Each has data of its own, since each ends in its own way.
Scene* BigFireScenes::AddScene(Incident& incident, engine::Vector3 position) {
  if (incident.HasEnded()) return nullptr;
  const auto data =
      incident.incidentInstance->AddSceneFrom(incident.incidentInstance->type, IncidentScene::BIG_FIRE_ID);
  Scene* scene = GameManager::instance->incidentSpawner->SpawnScene(data, incident, position);
  if (scene) Adopt(*scene, position);
  return scene;
}

void BigFireScenes::Adopt(Scene& scene, engine::Vector3 position) {
  clusters_.push_back({&scene, position});
  quietUntil_ = std::max(quietUntil_, engine::TheClock().Time() + QUIET_AFTER_NEW_SCENE);
}

void BigFireScenes::Update() {
  std::erase_if(clusters_, [](const Cluster& cluster) { return !cluster.IsLive(); });
  if (clusters_.empty()) return;
  AssignCells();
  SolveQuenched();
  for (Cluster& cluster : clusters_) MoveToHeart(cluster);
  const std::vector<Split> splits = FindSplits();
  for (size_t i = 0; i < clusters_.size(); ++i) Merge(TakeGroupOf(i));
  for (const Split& split : splits)
    if (split.incident) AddScene(*split.incident, split.position);
}

void BigFireScenes::AssignCells() {
  for (Cluster& cluster : clusters_) cluster.cells.clear(), cluster.fire = 0;
  for (const engine::Vector2Int cell : grid_.BurningTiles()) {
    const engine::Vector3 place = grid_.CenterOf(cell);
    Cluster& nearest = *std::ranges::min_element(
        clusters_, {}, [&](const Cluster& cluster) { return (cluster.center - place).SquaredLength(); });
    nearest.cells.push_back(cell);
    nearest.fire += grid_[cell].fire;
    if (!grid_.CountAsBurned(cell)) continue;
    Scene& scene = *nearest.scene;
    ++scene.burnedGridsCount;
    if (scene.amountOfGridsThatCanBeBurn == 0) scene.amountOfGridsThatCanBeBurn = grid_.CountReachableCells(cell);
  }
}

// A cell that was put out a moment ago may be lit again within the step, so its scene waits until it has left the list.
void BigFireScenes::SolveQuenched() {
  for (const Cluster& cluster : clusters_)
    if (cluster.cells.empty() && cluster.IsLive()) {
      if (!WasFought(*cluster.scene->incident)) {
        cluster.scene->incidentScene->TimeOut();
        continue;
      }
      ReportContained(*cluster.scene);
      cluster.scene->incidentScene->Solve();
    }
  std::erase_if(clusters_, [](const Cluster& cluster) { return !cluster.IsLive(); });
}

void BigFireScenes::ReportContained(const Scene& scene) {
  const auto district = scene.incidentScene->location->district.lock();
  if (!district || !district->GetDispatcher() || scene.incidentInstance->opinionEffect < 0 ||
      engine::TheClock().Time() < quietUntil_)
    return;
  quietUntil_ = engine::TheClock().Time() + QUIET_AFTER_REPORT;
  Contained(district);
}

void BigFireScenes::MoveToHeart(Cluster& cluster) const {
  if (cluster.fire <= 0) return;
  cluster.center = {};
  for (const engine::Vector2Int cell : cluster.cells)
    cluster.center += grid_.CenterOf(cell) * static_cast<float>(grid_[cell].fire / cluster.fire);
  cluster.scene->Object().SetPosition(cluster.center);
}

// At the far cell that caught fire last.
std::vector<BigFireScenes::Split> BigFireScenes::FindSplits() const {
  std::vector<Split> splits;
  for (const Cluster& cluster : clusters_) {
    const auto far = std::find_if(cluster.cells.rbegin(), cluster.cells.rend(), [&](engine::Vector2Int cell) {
      return Distance(grid_.CenterOf(cell), cluster.center) > SPLIT_DISTANCE;
    });
    if (far != cluster.cells.rend()) splits.push_back({cluster.scene->incident, grid_.CenterOf(*far)});
  }
  return splits;
}

// That one and the later ones that are close to it or to each other. The later ones leave the list.
std::vector<BigFireScenes::Cluster> BigFireScenes::TakeGroupOf(size_t first) {
  std::vector<Cluster> group{{clusters_[first].scene, clusters_[first].center}};
  for (size_t member = 0; member < group.size(); ++member)
    for (size_t other = clusters_.size() - 1; other > first; --other)
      if (Distance(group[member].center, clusters_[other].center) < MERGE_DISTANCE) {
        group.push_back(std::move(clusters_[other]));
        clusters_.erase(clusters_.begin() + other);
      }
  return group;
}

// The first scene stays, so that the player's orders and selection do too.
void BigFireScenes::Merge(const std::vector<Cluster>& group) {
  Scene& kept = *group.front().scene;
  for (const Cluster& member : group | std::views::drop(1)) {
    if (!member.IsLive()) continue;
    Scene& scene = *member.scene;
    kept.burnedGridsCount += std::exchange(scene.burnedGridsCount, 0);
    for (const auto& squad : scene.incidentScene->allSquadsWhichVisitedOnSite)
      AddDistinct(kept.incidentScene->allSquadsWhichVisitedOnSite, squad);
    kept.amountOfGridsThatCanBeBurn = std::max(kept.amountOfGridsThatCanBeBurn, scene.amountOfGridsThatCanBeBurn);
    scene.incidentScene->Merge();
  }
}

Scene* BigFireScenes::Nearest(engine::Vector3 position) const {
  auto live = clusters_ | std::views::filter(&Cluster::IsLive);
  const auto nearest =
      std::ranges::min_element(live, {}, [&](const Cluster& cluster) { return Distance(cluster.center, position); });
  return nearest == live.end() ? nullptr : nearest->scene.Get();
}

Scene* BigFireScenes::OfIncident(const Incident* incident) const {
  for (const Cluster& cluster : clusters_)
    if (cluster.IsLive() && cluster.scene->incident.Get() == incident) return cluster.scene;
  return nullptr;
}

std::span<const engine::Vector2Int> BigFireScenes::OwnCellsOf(const Scene& scene) const {
  const auto own = std::ranges::find(clusters_, &scene, [](const Cluster& cluster) { return cluster.scene.Get(); });
  return own == clusters_.end() ? std::span<const engine::Vector2Int>() : own->cells;
}

engine::Vector3 BigFireScenes::GetNearestBurningCell(engine::Vector3 position,
                                                     std::span<const engine::Vector2Int> banned) const {
  std::vector<engine::Vector2Int> cells = Allowed(grid_.BurningTiles(), banned);
  if (cells.empty()) cells = grid_.BurningTiles();
  const auto gap = [&](engine::Vector2Int cell) { return (grid_.CenterOf(cell) - position).SquaredLength(); };
  return grid_.CenterOf(cells.empty() ? engine::Vector2Int() : std::ranges::min(cells, {}, gap));
}

engine::Vector3 BigFireScenes::GetNearestCellForScene(const Scene& scene, engine::Vector2Int cell,
                                                      std::span<const engine::Vector2Int> banned) const {
  const std::vector<engine::Vector2Int> cells = Allowed(OwnCellsOf(scene), banned);
  const auto gap = [&](engine::Vector2Int other) {
    const engine::Vector2Int way = other - cell;
    return way.x * way.x + way.y * way.y;
  };
  return cells.empty() ? scene.Position() : grid_.CenterOf(std::ranges::min(cells, {}, gap));
}

engine::Vector3 BigFireScenes::GetNearestBurningCellFromScene(const Scene& scene, engine::Vector3 position,
                                                              std::span<const engine::Vector2Int> banned) const {
  return OwnCellsOf(scene).empty() ? GetNearestBurningCell(scene.Position(), banned)
                                   : GetNearestCellForScene(scene, grid_.CellAt(position), banned);
}

}  // namespace corvantis
