// The borders of the districts on the map, and the light on the one that the player points at.
#pragma once
#include <memory>
#include <span>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class LineView;
class Mesh;
class MeshView;
}  // namespace engine

namespace corvantis {

class CityArea;
class District;

class DistrictOutlines final : public engine::Component {
 public:
  void Show(const CityArea& city);
  void Highlight(const District* district);  // null: none

 private:
  engine::Ref<engine::LineView> litBorder_;
  engine::Ref<engine::MeshView> litArea_;
};

// What lies inside an outline on the ground.
std::shared_ptr<engine::Mesh> MeshInside(std::span<const engine::Vector2> outline);

}  // namespace corvantis
