// What the interface lays over the map of the city: the districts with their names, the stations, and a label for
// whichever of them the player points at.
#pragma once
#include <memory>
#include <vector>

#include "city/poi/station.h"
#include "engine/scene/component.h"

namespace corvantis {

class CityArea;
class District;
class DistrictOutlines;
class PointerLabel;

class CityMarks final : public engine::Component {
 public:
  static constexpr const char* typeName = "CityMarks";
  static void Describe(engine::Members<CityMarks>& members);

  void Show(CityArea& city);

 private:
  struct Marker {
    Station station;
    engine::Ref<engine::SceneObject> object;
  };
  void Update() override;
  void KeepNamesClear();
  void AddMarker(const Station& station);
  void RemoveMarker(const Station& station);
  const Marker* MarkerAt(engine::Vector2 screen) const;
  void Point(const Marker* marker, District* district);

  engine::Ref<CityArea> city_;
  std::vector<Marker> markers_;
  std::vector<engine::Ref<engine::SceneObject>> names_;
  engine::Ref<DistrictOutlines> outlines_;
  engine::Ref<engine::SceneObject> pointedMarker_;
  engine::Ref<District> pointedDistrict_;

  engine::Ref<engine::SceneObject> districtName_, policeStation_, hospital_, fireStation_;  // templates
  engine::Ref<PointerLabel> label_;
};

}  // namespace corvantis
