// The scenes by which the player sees and fights the city fire. Each stands at the heart of the cells nearest to it;
// they split where a fire stretches, merge where fires meet, and are solved when their cells are out.
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class BigFireGrid;
class District;
class Incident;
class Scene;

class BigFireScenes {
 public:
  static constexpr const char* INCIDENT_ID = "rep_bigfire";
  static constexpr float MERGE_DISTANCE = 1, SPLIT_DISTANCE = 2.5f;

  explicit BigFireScenes(BigFireGrid& grid) : grid_(grid) {}

  // A new incident with its first scene; null where none could be made.
  Incident* StartIncident(engine::Vector3 position);
  // After each step of the fire.
  void Update();

  // Squads have put a scene out, in that dispatcher's district.
  engine::Event<const std::shared_ptr<District>&> Contained;

  // Null where there is none.
  Scene* Nearest(engine::Vector3 position) const;
  Scene* OfIncident(const Incident* incident) const;

  // The middle of the nearest burning cell that isn't banned; where all are, of the nearest.
  engine::Vector3 GetNearestBurningCell(engine::Vector3 position, std::span<const engine::Vector2Int> banned) const;
  // Of the scene's own cells; where all are banned, its place.
  engine::Vector3 GetNearestCellForScene(const Scene& scene, engine::Vector2Int cell,
                                         std::span<const engine::Vector2Int> banned) const;
  // Either of them: the second once it has cells.
  engine::Vector3 GetNearestBurningCellFromScene(const Scene& scene, engine::Vector3 position,
                                                 std::span<const engine::Vector2Int> banned) const;

 private:
  struct Cluster {
    engine::Ref<Scene> scene;
    engine::Vector3 center;
    std::vector<engine::Vector2Int> cells = {};
    double fire = 0;

    bool IsLive() const;
  };
  struct Split {
    engine::Ref<Incident> incident;
    engine::Vector3 position;
  };

  std::span<const engine::Vector2Int> OwnCellsOf(const Scene& scene) const;
  void Adopt(Scene& scene, engine::Vector3 position);
  Scene* AddScene(Incident& incident, engine::Vector3 position);
  void AssignCells();
  void MoveToHeart(Cluster& cluster) const;
  std::vector<Split> FindSplits() const;
  void SolveQuenched();
  void ReportContained(const Scene& scene);
  std::vector<Cluster> TakeGroupOf(size_t first);
  void Merge(const std::vector<Cluster>& group);

  BigFireGrid& grid_;
  std::vector<Cluster> clusters_;
  double quietUntil_ = 0;  // real seconds; nothing is told of being contained
};

}  // namespace corvantis
