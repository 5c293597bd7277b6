// Where an element of a layout stands in space. Below a <Place> every element has one instead of a Rectangle, down to
// the next <Canvas>:
//   <Place layer="22"><Solid at="0 0.7 2" turn="0 90 0" size="2 0.05 1" color="card"/></Place>
#pragma once
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class Place final : public Component {
 public:
  static constexpr const char* typeName = "Place";
  static void Describe(Members<Place>& members);

  // Within the parent.
  Vector3 at;
  Vector3 turn;  // degrees
  Vector3 scale{1, 1, 1};

  void MembersChanged() override;

 private:
  void Created() override;

  std::optional<int> layer_;  // none: the parent's
};

}  // namespace engine
