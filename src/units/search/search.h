// The cells around a scene that are combed for somebody, who is in one of them. It lives on the scene's object.
#pragma once
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "incidents/solvetype.h"

namespace corvantis {

class Scene;
class SearchGrids;
class Unit;

// What is left to do in one cell, for one search.
struct GridResolver {
  engine::Vector2Int cell;
  float remainedSearchWork = 0;
  bool containsTarget = false;
  bool isSearched = false;  // a unit or a facility is at it right there
};

class Search final : public engine::Component {
 public:
  // Lays out the cells, if the scene asks for search work. It belongs to its incident already.
  static void CheckSearch(Scene& scene, SearchGrids& grids);

  // Those still to be searched; none after its end.
  std::span<const GridResolver> Cells() const { return cells_; }
  bool MainSceneIsResolving() const { return mainSceneIsResolving_; }
  void ChangeTimeForCells(float amount);
  void SetTimeForCells(float work);
  void SetDefaultTimeForCells();
  // No cell holds the target any more: only the end of the scene reveals it.
  void TurnOffSearch();

  // Solves the scene when the target's cell is worked off.
  void Work(float gameSeconds);

 private:
  using Units = std::vector<engine::Ref<Unit>>;
  void Destroyed() override;
  void AssignSearchCells(std::span<const engine::Vector2Int> cells);
  void WorkCell(GridResolver& resolver, float gameSeconds, float efficiencyFromScene);
  void ShowOnStage() const;
  void Found(const GridResolver& target);
  void Reveal();
  Units UnitsAtScene() const;
  bool CanJoinTheFind(const Unit& unit) const;
  Units UnitsAround() const;
  void End(SolveType outcome);
  void ClearActiveSearch();

  Scene* scene_ = nullptr;
  engine::Ref<SearchGrids> grids_;
  std::vector<GridResolver> cells_;
  engine::Vector3 searchScenePosition_;
  bool mainSceneIsResolving_ = false;  // a squad at the scene itself works all cells
};

}  // namespace corvantis
