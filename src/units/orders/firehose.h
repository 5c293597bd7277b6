#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class CityFire;
class Unit;

// A unit's work on the city fire from where it stands: it puts out its own cell and the four beside it, and soaks
// them so that they don't catch again at once. The grid knows of the cells for as long as this lives.
class FireHose {
 public:
  FireHose(Unit& unit, CityFire& fire);
  ~FireHose();
  FireHose(const FireHose&) = delete;
  FireHose& operator=(const FireHose&) = delete;

  bool HasWork() const { return !cells_.empty(); }
  void Spray(float gameSeconds);

 private:
  void ChooseCells();
  void Aim(engine::Vector2Int cell, bool isTarget);
  void SprayCell(engine::Vector2Int cell, float amount);
  void SecureOwnCell(float gameSeconds);

  Unit& unit_;
  const engine::Ref<CityFire> fire_;
  const engine::Vector2Int ownCell_;
  const float rate_;        // fire a game second, over all cells
  float timeToSecure_ = 5;  // game seconds
  std::vector<engine::Vector2Int> cells_;
};

}  // namespace corvantis
