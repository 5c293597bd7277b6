// A small map of a district with its streets, outlined in the graphic's own colour among its neighbours.
#pragma once
#include <vector>

#include "engine/ui/graphic.h"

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
  std::vector<Outline> otherOutlines_, streets_;
  Outline outline_;
  std::vector<uint32_t> triangles_;  // of that outline
  engine::Rect box_;
};

}  // namespace corvantis
