// Keeps a mark and the lines for each unit of the game, and has the camera follow one that is chosen from afar.
#pragma once
#include <optional>
#include <vector>

#include "core/update/scenesingleton.h"

namespace corvantis {

class Unit;
class UnitTag;

class UnitMarks final : public SceneSingleton<UnitMarks> {
 public:
  static constexpr const char* typeName = "UnitMarks";
  static void Describe(engine::Members<UnitMarks>& members);

  UnitTag* TagOf(const Unit& unit) const;
  // What the marks of the units that stand still cover, on the canvas, and those of the others.
  const std::vector<engine::Rect>& Parked() const { return parked_; }
  const std::vector<engine::Rect>& Driving() const { return driving_; }
  // The middle of the one that a lesson points at.
  const std::optional<engine::Vector2>& Taught() const { return taught_; }
  std::vector<engine::Vector2> stations;  // their marks, on the canvas: parked units leave them in sight
  // Marks look for new places meanwhile. At one scale they keep them, so that none slides away from a player who takes
  // aim.
  bool ChangesScale() const { return changesScale_; }

 private:
  void InitializeSingleton() override;
  void LateUpdate() override;
  std::vector<UnitTag*> Tags() const;  // the one on top is the last
  void AddTag(Unit& unit);
  void RemoveTag(Unit& unit);

  std::vector<engine::Rect> parked_, driving_;
  std::optional<engine::Vector2> taught_;
  float cameraHeight_ = 0;
  bool changesScale_ = false;
  double settledAt_ = 0;
  engine::Ref<engine::SceneObject> unitTag_;
  engine::Ref<engine::SceneObject> routes_;  // in the world
};

}  // namespace corvantis
