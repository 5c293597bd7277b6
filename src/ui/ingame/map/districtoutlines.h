// The borders of the districts on the map, with a bright one around the district that the player points at, and a
// light on the selected one.
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace engine {
class LineView;
class Mesh;
class MeshView;
}  // namespace engine

namespace corvantis {

class CityArea;
class District;
class Polygon;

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

// The area on the ground, without its holes.
std::shared_ptr<engine::Mesh> MeshInside(const Polygon& area);

}  // namespace corvantis
