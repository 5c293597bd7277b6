// A small map of a district with its streets, outlined in the graphic's own colour among its neighbours.
#pragma once
#include <memory>
#include <vector>

#include "engine/ui/graphic.h"

namespace engine {
class Mesh;
}

namespace corvantis {

class CityArea;
class District;

class DistrictPicture final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "DistrictPicture";
  static void Describe(engine::Members<DistrictPicture>& members);

  DistrictPicture() : Graphic(false) {}

  void Show(const CityArea& city, const District& district);
  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  using Outline = std::vector<engine::Vector2>;

  engine::Color fill_, others_, street_;
  std::vector<Outline> outlines_, otherOutlines_, streets_;
  std::shared_ptr<const engine::Mesh> area_;
  engine::Rect box_;
};

}  // namespace corvantis
