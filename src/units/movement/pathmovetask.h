#pragma once
#include <span>

#include "units/movement/movetask.h"

namespace corvantis {

struct CityPointNode;

// A point of a route: a node of the road graph, or just a place.
struct MaybeGraphNode {
  engine::Vector3 position;
  const CityPointNode* node = nullptr;

  bool operator==(const MaybeGraphNode&) const = default;
};

// Goes from point to point, past several in one frame where it is fast enough.
class PathMoveTask : public MoveTask {
 public:
  using Route = std::vector<MaybeGraphNode>;

  // It keeps to its old route, backwards if need be, up to a point that the new one has too.
  void UpdatePath(const Route& route);
  std::vector<engine::Vector3> RouteAhead() const override;
  // The point that it heads for from now on.
  void SetCurrentIndex(int index) { current_ = index; }

 protected:
  using MoveTask::MoveTask;
  engine::Routine Move() override;
  // How far it gets in this frame.
  virtual float GetSpeed();
  // It has reached the point before this one.
  virtual void OnNewPathNode(const MaybeGraphNode&) {}

  Route route_;

 private:
  bool Advance(float distance);

  size_t current_ = 0;  // the point that it heads for
};

// Along plain places, as on a stage. Nobody draws its way.
class Vector3MoveTask final : public PathMoveTask {
 public:
  Vector3MoveTask(TaskExecuter& executer, const std::vector<engine::Vector3>& points);
};

}  // namespace corvantis
