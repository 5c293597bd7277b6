// A made-up town, laid out piece by piece in world units.
#pragma once
#include <gtest/gtest.h>

#include <map>

#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/spawnpoints.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "support/citymodel.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"

namespace corvantis {

// The functions that add something change the plan alone, and a model exists only after Build. A
// test may go on adding and build again. References to added shapes stay valid meanwhile, because
// the lists hold pointers and the shapes themselves don't move when a list grows.
class TestTown : public testing::Test {
 protected:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;

  // Named "D" and its id, which counts from 1; worth no career points.
  DistrictBounds& AddDistrict(const std::vector<Vector2>& outline) {
    DistrictBounds& bounds = *plan.districts->areas.emplace_back(std::make_shared<DistrictBounds>());
    bounds.id = std::ssize(plan.districts->areas);
    bounds.name = "D" + std::to_string(bounds.id);
    bounds.SetCareerPoints(0);
    Add(bounds.bounds, outline);
    return bounds;
  }
  // From the map's top edge 10 units down.
  DistrictBounds& AddDistrict(float west, float east) {
    return AddDistrict({{west, 0}, {east, 0}, {east, -10}, {west, -10}});
  }

  // Roads that end at the same point meet there.
  OsmRoute& AddRoad(Vector2 from, Vector2 to, int16_t roadClass = 10) {
    // Add has filled in the shape by now; the ends are registered as junctions so that roads can
    // be joined into ways.
    OsmRoute& road = Add(plan.data->highways, {from, to});
    road.source = Junction(from), road.target = Junction(to);
    road.roadClass = roadClass;
    return road;
  }
  // In pieces of a quarter unit, 5 units below the top edge unless told otherwise.
  void AddStreet(float west, float east, float z = -5) {
    // From 1 to 9 this makes 32 pieces. Quarters are exact as floats, so one piece ends precisely
    // where the next begins.
    for (float x = west; x < east; x += 0.25f) AddRoad({x, z}, {x + 0.25f, z});
  }
  OsmPOI& AddPlace(const std::string& type, Vector2 at, const std::string& name = "") {
    OsmPOI& poi = Add(plan.data->poi, {at});
    poi.type = type, poi.name = name;
    return poi;
  }
  OsmBuilding& AddBuilding(Vector2 at, const std::string& address = "") {
    OsmBuilding& building = Add(plan.data->buildings, {at});
    building.address = address;
    return building;
  }
  // Lays a shape out from points in world units. They are first turned into map coordinates, as
  // real map data has them, and the world coordinates are then worked out from those. The shape
  // has its position as soon as this returns, before any build.
  template <class Shape>
  Shape& Add(std::vector<std::shared_ptr<Shape>>& list, const std::vector<Vector2>& points) {
    Shape& shape = *list.emplace_back(std::make_shared<Shape>());
    // One counter serves all kinds of shapes, so an id is not used twice within a town.
    shape.id = ++lastId_;
    for (Vector2 point : points) {
      const Vector2 mercator = plan.mapper.ToWorldSpace(point);
      shape.x.push_back(mercator.x), shape.y.push_back(mercator.y);
    }
    WorldCoordinatesCreator::createWorldCoordinates(shape, 0, plan.mapper);
    return shape;
  }

  // Again with what the last one saved.
  CityArea& Build() {
    // Copied out first, because emplace destroys the old model before it makes the new one. To
    // start without earlier places, a test resets the model.
    SpawnedPois saved = model ? model->spawnedPois : SpawnedPois();
    return *model.emplace(plan, std::move(saved)).city;
  }
  // Needs a model, so Build has to come first; an index past the last district throws.
  District& DistrictAt(size_t index) const { return *model->city->districts.at(index); }
  AreaPOI& Store(size_t index = 0) const { return *DistrictAt(index).poi; }

  static std::vector<std::string> Addresses(const MapObjects& objects) {
    std::vector<std::string> addresses;
    for (const MapObject& object : objects) addresses.push_back(object->GetAddress());
    return addresses;
  }
  // The second coordinate of the expected point is compared with z, at a height of 0. The small
  // tolerance takes up the rounding on the way through map coordinates.
  static testing::AssertionResult IsAt(std::optional<Vector3> actual, Vector2 expected) {
    if (!actual) return testing::AssertionFailure() << "nothing";
    return testing::AssertionResult(Distance(*actual, Vector3{expected.x, 0, expected.y}) < 0.002f)
           << actual->x << ", " << actual->z;
  }

  // As the first member it is made before the model and destroyed after it.
  KeepSettings keep;
  DevConfig& settings = Config::instance().devConfig;
  LogRecord log;
  CityPlan plan;
  std::optional<CityModel> model;

 private:
  // Gives a point the next number, from 1 on, or the number it already has. Points are compared
  // exactly, so two roads meet only if their ends are the very same floats.
  int64_t Junction(Vector2 at) { return junctions_.try_emplace({at.x, at.y}, junctions_.size() + 1).first->second; }

  std::map<std::pair<float, float>, int64_t> junctions_;
  int64_t lastId_ = 0;
};

}  // namespace corvantis
