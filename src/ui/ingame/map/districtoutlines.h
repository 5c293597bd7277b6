// The borders of the districts on the map, with a bright one around the district that the player points at, and a
// light on the selected one.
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

 private:
  // Null: none.
  void Outline(const District* district);
  void Light(std::shared_ptr<engine::Mesh> area);
  void LightForStatistics(District* district);  // null: all

  engine::Ref<engine::LineView> litBorder_;
  engine::Ref<engine::MeshView> litArea_;
  std::shared_ptr<engine::Mesh> wholeCity_;
};

// What lies inside an outline on the ground.
std::shared_ptr<engine::Mesh> MeshInside(std::span<const engine::Vector2> outline);

}  // namespace corvantis
