/*
 * Turns the bytes of a tile into a CityData and back, and refuses those whose parts contradict
 * each other. One Visit per record names its keys for both ways: ReadKeys starts it with a reader,
 * WriteKeys with a writer, and a derived shape hands itself on to its base for the rest. Reading
 * ends with the Check functions, which drop null entries before they follow pointers and throw at
 * the first mismatch. JSON comes in through engine::ReadRecord instead, but passes the same
 * checks.
 */
#include "map/data/citydatafile.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/geo/mercator.h"
#include "engine/data/json.h"
#include "map/data/fixedmodel.h"
#include "map/data/minigriddata.h"
#include "map/data/msgpackkeys.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {
namespace {

// Stands as the reverse cost of a one-way road; on reading, this value or more makes a road
// one-way.
constexpr float ONE_WAY_COST = 10000;

// Not used by the game, but a tile that has them wrong is damaged.
struct TrafficData {
  float emission = 0, attraction = 0;
};
struct TrafficSummary : OsmShape {
  std::shared_ptr<TrafficData> totalTraffic;
};

}  // namespace

// Has to be in corvantis itself: KeyReader and KeyWriter find Visit through the namespaces of its
// arguments, and for these shapes that leaves out the unnamed one.
template <class Keys>
void Visit(Keys& keys, OsmShape& shape) {
  keys("id", shape.id)("x", shape.x)("y", shape.y)("tri", shape.tri)("lengthM", shape.lengthM);
}

template <class Keys>
void Visit(Keys& keys, FixedModel& model) {
  keys("modelName", model.modelName);
  // The cast picks the overload of the base; without it the function would call itself without
  // end.
  Visit(keys, static_cast<OsmShape&>(model));
}

template <class Keys>
void Visit(Keys& keys, OsmPolygon& polygon) {
  keys("meta", polygon.meta)("holes", polygon.holes);
  Visit(keys, static_cast<OsmShape&>(polygon));
}

template <class Keys>
void Visit(Keys& keys, OsmRoute& route) {
  // The route keeps no costs. The writer leaves zeros out, so c is never written and rc only for
  // one-way roads; an rc of 35 reads as two-way, one of 10000 as one-way.
  float cost = 0, reverseCost = route.isOneWay ? ONE_WAY_COST : 0;
  int64_t roadClass = route.roadClass;
  keys("s", route.source)("t", route.target)("c", cost)("rc", reverseCost)("b", route.isBridge)("r", roadClass);
  keys("n", route.name)("meta", route.meta);
  route.isOneWay = reverseCost >= ONE_WAY_COST;
  route.roadClass = static_cast<int16_t>(roadClass);
  Visit(keys, static_cast<OsmShape&>(route));
}

template <class Keys>
void Visit(Keys& keys, OsmBuilding& building) {
  keys("h", building.height)("a", building.address)("am", building.amenity);
  Visit(keys, static_cast<OsmPolygon&>(building));
}

template <class Keys>
void Visit(Keys& keys, OsmPOI& poi) {
  keys("name", poi.name)("type", poi.type)("isBuilding", poi.isBuilding);
  Visit(keys, static_cast<OsmPolygon&>(poi));
}

template <class Keys>
void Visit(Keys& keys, TrafficData& data) {
  keys("emission", data.emission)("attraction", data.attraction);
}

template <class Keys>
void Visit(Keys& keys, TrafficSummary& summary) {
  keys("totalTraffic", summary.totalTraffic);
  Visit(keys, static_cast<OsmShape&>(summary));
}

template <class Keys>
void Visit(Keys& keys, MinigridData& data) {
  keys("r", data.resolution)("f", data.fireFuel)("i", data.fireInitEnergy)("hasWater", data.hasWater);
}

template <class Keys>
void Visit(Keys& keys, CityData& data) {
  // Read only so that values of a wrong type are noticed; on writing the list is empty, which
  // leaves its key out.
  std::vector<std::shared_ptr<TrafficSummary>> trafficSummaryPoints;
  keys("b", data.buildings)("h", data.highways)("c", data.constructionAreas)("p", data.poi)("mg", data.minigridData);
  keys("trafficSummaryPoints", trafficSummaryPoints)("i", data.intersectingAreas);
}

namespace {

void Require(bool holds, const char* what) {
  if (!holds) throw std::runtime_error(std::string("map data: ") + what);
}

// Not so for what is no number.
bool FitsTheGlobe(float metres) { return std::abs(metres) <= MercatorProjection::ORIGIN_SHIFT; }

void Check(const OsmShape& shape, size_t pointsOfHoles = 0) {
  Require(shape.x.size() == shape.y.size(), "a shape with unequal coordinates");
  Require(std::ranges::all_of(shape.x, FitsTheGlobe) && std::ranges::all_of(shape.y, FitsTheGlobe),
          "a point off the globe");
  // Corners may also name points of the holes: with 4 points in the outline and 3 in holes, 0 to 6
  // are allowed and 7 throws.
  const size_t points = shape.x.size() + pointsOfHoles;
  Require(shape.tri.size() % 3 == 0, "a triangle with a missing corner");
  for (const int32_t corner : shape.tri)
    Require(corner >= 0 && static_cast<size_t>(corner) < points, "a triangle with a corner that isn't there");
}

template <class T>
void DropMissing(std::vector<std::shared_ptr<T>>& list) {
  // A nil in a list is read as a null pointer, which the checks would otherwise follow.
  std::erase(list, nullptr);
}

void Check(OsmPolygon& polygon) {
  DropMissing(polygon.holes);
  size_t points = 0;
  for (const auto& hole : polygon.holes) {
    Check(*hole);
    points += hole->x.size();
  }
  // The second argument picks the overload for plain shapes; with the polygon alone this would
  // recurse.
  Check(polygon, points);
}

void Check(const MinigridData& data) {
  // An empty array fits any resolution, since the writer leaves it out; otherwise a resolution of
  // 2 needs 2 rows of 2. A negative one counts as 0, so only empty arrays pass.
  const auto fits = [&](const auto& rows) {
    const size_t side = static_cast<size_t>(std::max(0, data.resolution));
    return rows.empty() || (rows.size() == side &&
                            std::all_of(rows.begin(), rows.end(), [&](auto& row) { return row.size() == side; }));
  };
  Require(fits(data.fireFuel) && fits(data.fireInitEnergy) && fits(data.hasWater), "a grid of another size than told");
}

void Check(CityData& data) {
  const auto check = [](auto& list) {
    DropMissing(list);
    for (const auto& shape : list) Check(*shape);
  };
  check(data.buildings);
  // The globe's limit serves for heights too, as NaN and infinity fail it.
  for (const auto& building : data.buildings) Require(FitsTheGlobe(building->height), "a building of no real height");
  check(data.highways);
  check(data.constructionAreas);
  check(data.poi);
  if (data.minigridData) Check(*data.minigridData);
}

}  // namespace

std::shared_ptr<CityData> ReadCityData(std::string_view bytes) {
  auto data = ReadKeys<CityData>(bytes);
  Check(*data);
  return data;
}

std::shared_ptr<CityData> ReadCityDataJson(std::string_view text) {
  auto data = engine::ReadRecord<CityData>(text);
  Require(data != nullptr, "nothing there");
  Check(*data);
  return data;
}

// The lists must hold no null entries, because KeyWriter follows each pointer; a null minigridData
// is simply left out.
std::string WriteCityData(const CityData& data) { return WriteKeys(data); }

std::shared_ptr<FixedModel> ReadFixedModel(std::string_view bytes) {
  auto model = ReadKeys<FixedModel>(bytes);
  Check(*model);
  return model;
}

std::string WriteFixedModel(const FixedModel& model) { return WriteKeys(model); }

}  // namespace corvantis
