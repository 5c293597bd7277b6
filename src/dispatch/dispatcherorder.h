#pragma once
#include <memory>

namespace corvantis {

class IncidentScene;
class Scene;
class Unit;

enum class OrderType { GO_TO_SCENE, GO_TO_ASSIGNED_POS, GO_TO_BASE, GO_TO_SCENE_AND_WAIT };

// An order that a dispatcher considers. It is valid for one action.
struct UnitSceneScore {
  Unit* unit;
  OrderType order;
  float score;
  Scene* scene = nullptr;
};

// An order as a dispatcher remembers it, after its scene has gone too.
struct GivenOrder {
  explicit GivenOrder(const UnitSceneScore& given);
  // To wait at a scene counts as to go there.
  bool operator==(const GivenOrder& other) const { return scene == other.scene && (scene || order == other.order); }

  OrderType order;
  std::shared_ptr<const IncidentScene> scene;
  bool failed = false;
};

}  // namespace corvantis
