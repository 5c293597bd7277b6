// The lines of one unit: the route that it drives, the one that it would take, and the way through its queued orders.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "ui/ingame/units/pathline.h"

namespace corvantis {

class MoveTask;
class Unit;
struct Path;

class UnitRoutes final : public engine::Component {
 public:
  // Below `holder`, which stands at the world's origin.
  static UnitRoutes& For(Unit& unit, engine::SceneObject& holder);
  UnitRoutes(Unit& unit, engine::SceneObject& own);

  // The way to where the player drags it, or where it will go from its stage. None takes it away.
  void Plan(std::optional<engine::Vector3> target);

 private:
  void LateUpdate() override;
  void ShowRoute();
  void DrawRoute(const MoveTask& move);
  bool FollowRoute(const MoveTask& move);
  PathLineType RouteType() const;
  void ShowPlan();
  void ShowQueue();

  const engine::Ref<Unit> unit_;
  PathLine route_, plan_, queue_;

  engine::Ref<MoveTask> drawnMove_;
  std::vector<engine::Vector3> points_;
  size_t next_ = 0;                      // the point that it heads for
  float upToNext_ = 0;                   // the length of the line
  std::shared_ptr<const Path> planned_;  // until it is drawn
};

}  // namespace corvantis
