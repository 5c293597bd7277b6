#include "citydata/city.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "citydata/burning.h"
#include "citydata/lines.h"
#include "citydata/triangles.h"
#include "flow/districtbounds.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace citydata {
namespace {

using corvantis::DistrictBounds;
using corvantis::DistrictsData;
using corvantis::OsmPolygon;
using corvantis::OsmShape;

void SetPoints(const Path& path, OsmShape& shape) {
  for (const Point& p : path) {
    shape.x.push_back(static_cast<float>(Easting(p.X)));
    shape.y.push_back(static_cast<float>(Northing(p.Y)));
  }
  shape.lengthM = static_cast<float>(Length(path) * MERCATOR_METERS);
}

// An outline and its holes.
void SetRings(const Paths& rings, OsmPolygon& polygon) {
  SetPoints(rings.front(), polygon);
  for (size_t i = 1; i < rings.size(); ++i)
    SetPoints(rings[i], *polygon.holes.emplace_back(std::make_shared<OsmShape>()));
}

constexpr double LEAST_PIECE = 1000;  // units along the side; less comes off where smoothed borders touch

std::vector<std::shared_ptr<OsmPolygon>> ToPolygons(int64_t id, const Paths& rings) {
  std::vector<std::shared_ptr<OsmPolygon>> polygons;
  for (const Paths& piece : Pieces(rings)) {
    if (std::abs(ClipperLib::Area(piece.front())) < LEAST_PIECE * LEAST_PIECE) continue;
    const auto polygon = polygons.emplace_back(std::make_shared<OsmPolygon>());
    polygon->id = id;
    SetRings(piece, *polygon);
  }
  return polygons;
}

corvantis::Bbox ToBbox(const Paths& rings) {
  Box box;
  for (const Path& ring : rings) box.Add(ring);
  return {static_cast<float>(Easting(box.min.X)), static_cast<float>(Easting(box.max.X)),
          static_cast<float>(Northing(box.max.Y)), static_cast<float>(Northing(box.min.Y))};
}

const Spot* FindPlace(const Extract& extract, const Path& outline, const std::string& name) {
  for (const Spot& spot : extract.spots)
    if (spot.Has("place") && spot["name"] == name && ClipperLib::PointInPolygon(spot.at, outline)) return &spot;
  return nullptr;
}

// What the extract covers, and the land around it on which streets lie close together.
Paths SettledLand(const Extract& extract) {
  const double meter = 1 / GroundMeters(extract.box.min);
  Paths land = AroundStreets(extract, 180 * meter);
  land.push_back(extract.box.Outline());
  // Shrinking it first loses the land along single roads.
  for (const double meters : {-240, 240}) {
    ClipperLib::ClipperOffset offset(2, 8 * meter);
    offset.AddPaths(land, ClipperLib::jtRound, ClipperLib::etClosedPolygon);
    offset.Execute(land, meters * meter);
  }
  return land;
}

// The part of the city that the extract covers.
Path FindOutline(const Extract& extract, int64_t boundary) {
  const auto smaller = [](const Path& a, const Path& b) {
    return std::abs(ClipperLib::Area(a)) < std::abs(ClipperLib::Area(b));
  };
  const Path whole = extract.OutlineOf(boundary);
  Paths parts = Cut({whole}, extract.box);
  if (parts.empty()) throw std::runtime_error("the boundary " + std::to_string(boundary) + " is not in the extract");
  const Path inside = *std::max_element(parts.begin(), parts.end(), smaller);
  if (2 * std::abs(ClipperLib::Area(inside)) > std::abs(ClipperLib::Area(whole))) return inside;
  // Where much is missing, the city ends where its streets do, and not at the straight sides of the extract.
  ClipperLib::Clipper clipper;
  clipper.AddPath(whole, ClipperLib::ptSubject, true);
  clipper.AddPaths(SettledLand(extract), ClipperLib::ptClip, true);
  clipper.Execute(ClipperLib::ctIntersection, parts, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return *std::max_element(parts.begin(), parts.end(), smaller);
}

}  // namespace

struct City::Shares {
  int all = 0, business = 0, industry = 0, park = 0, housing = 0;
  int houses = 0;  // where people live
};

City::City(const Extract& extract, const CitySettings& settings)
    : settings_(settings), buildings_(FindBuildings(extract)), places_(FindPlaces(extract)) {
  const Path outline = FindOutline(extract, settings.boundary);
  std::vector<Suburb> suburbs;
  std::vector<const Spot*> known;
  for (const DistrictSettings& district : settings.districts) {
    const int index = static_cast<int>(ids_.size());
    std::vector<std::string> names = district.suburbs;
    if (district.id) {
      ids_.push_back(district.id);
      centers_.push_back(FromDegrees(district.longitude, district.latitude));
      suburbs.push_back({centers_.back(), index});
    } else {
      names.insert(names.begin(), district.name);
    }
    for (const std::string& name : names) {
      const Spot* place = FindPlace(extract, outline, name);
      if (!place) throw std::runtime_error("no place \"" + name + "\" inside the boundary");
      known.push_back(place);
      suburbs.push_back({place->at, index});
      if (static_cast<int>(ids_.size()) > index) continue;
      ids_.push_back(place->id);
      centers_.push_back(place->at);
    }
  }
  for (const Spot& spot : extract.spots)
    if (spot.Is("place", {"suburb", "quarter", "neighbourhood", "village", "hamlet"}) &&
        ClipperLib::PointInPolygon(spot.at, outline) && !std::count(known.begin(), known.end(), &spot))
      suburbs.push_back({spot.at, -1});

  std::vector<Point> parks;
  for (const Place& place : places_)
    if (place.type == "park") parks.push_back(Middle(place.outline));
  roads_ = MakeRoads(extract, parks);
  NameAccessRoads(roads_);
  districts_ = GrowDistricts(extract, roads_, outline, suburbs);
  land_ = SurveyLand(extract, districts_.grid);
  for (const Area& area : extract.areas)
    if (area.Is("landuse", {"construction"}) || area.Is("building", {"construction"})) sites_.push_back(area);

  Box box;
  for (const District& district : districts_.list)
    for (const Path& ring : district.rings) box.Add(ring);
  tiles = TilesOf(box);
}

std::vector<City::Shares> City::CountShares() const {
  std::vector<Shares> all(districts_.list.size());
  for (size_t cell = 0; cell < districts_.cells.size(); ++cell) {
    if (districts_.cells[cell] < 0) continue;
    Shares& shares = all[districts_.cells[cell]];
    const Land land = land_.land[cell];
    ++shares.all;
    shares.business += land == Land::BUSINESS;
    shares.industry += land == Land::INDUSTRIAL;
    shares.park += land == Land::GREEN || land == Land::FOREST;
    shares.housing += land == Land::RESIDENTIAL;
    shares.houses += land != Land::INDUSTRIAL && land_.built[cell];
  }
  return all;
}

DistrictsData City::MakeDistricts() const {
  DistrictsData data;
  data.name = settings_.name;
  data.climate = settings_.climate;
  data.countryIncidents = settings_.countryIncidents;
  data.lon = static_cast<float>(Longitude(centers_.front()));
  data.lat = static_cast<float>(Latitude(centers_.front()));
  const std::vector<Shares> shares = CountShares();
  double houses = 0;
  for (const Shares& share : shares) houses += share.houses;
  ClipperLib::Clipper whole;
  for (size_t i = 0; i < districts_.list.size(); ++i) {
    const District& grown = districts_.list[i];
    const auto district = data.areas.emplace_back(std::make_shared<DistrictBounds>());
    district->id = ids_[i];
    district->name = settings_.districts[i].name;
    district->isoCode = settings_.isoCode;
    district->country = settings_.country;
    district->region = settings_.region;
    district->lon = static_cast<float>(Longitude(centers_[i]));
    district->lat = static_cast<float>(Latitude(centers_[i]));
    district->population = static_cast<int32_t>(std::lround(settings_.population * shares[i].houses / houses));
    district->bounds = ToPolygons(ids_[i], grown.rings);
    district->bbox = ToBbox(grown.rings);
    district->roads = grown.roads;
    double size = 0;
    for (const Path& ring : grown.rings) size += ClipperLib::Area(ring);
    district->sqrKm = static_cast<float>(std::abs(size) * std::pow(GroundMeters(centers_[i]) / 1000, 2));
    const auto percent = [&](int cells) { return 100.0f * cells / std::max(1, shares[i].all); };
    district->percBuisness = percent(shares[i].business);
    district->percIndustrial = percent(shares[i].industry);
    district->percPark = percent(shares[i].park);
    district->percResidential = percent(shares[i].housing);
    district->races = settings_.races;
    const size_t stage = std::max(0, settings_.districts[i].stage);
    if (data.stagesDistricts.size() <= stage) data.stagesDistricts.resize(stage + 1);
    data.stagesDistricts[stage].list.push_back(district->id);
    whole.AddPaths(grown.rings, ClipperLib::ptSubject, true);
  }
  Paths outline;
  whole.Execute(ClipperLib::ctUnion, outline, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  data.bbox = ToBbox(outline);
  data.initialId = settings_.boundary;
  data.initialBounds = ToPolygons(settings_.boundary, outline);
  return data;
}

std::shared_ptr<corvantis::CityData> City::MakeTile(int64_t column, int64_t row) const {
  auto tile = std::make_shared<corvantis::CityData>();
  const Box box = TileBox(column, row);
  for (const Building& building : buildings_) {
    if (!box.Contains(Middle(building.rings.front()))) continue;
    const auto to = tile->buildings.emplace_back(std::make_shared<corvantis::OsmBuilding>());
    to->id = building.id;
    SetRings(building.rings, *to);
    to->height = static_cast<float>(building.height);
    to->address = building.address;
    to->amenity = building.amenity;
  }
  for (const Road& road : roads_) {
    if (!box.Contains(Middle(road.line))) continue;
    const auto to = tile->highways.emplace_back(std::make_shared<corvantis::OsmRoute>());
    to->id = road.id;
    to->source = road.source;
    to->target = road.target;
    to->isOneWay = road.isOneWay;
    to->isBridge = road.isBridge;
    to->roadClass = road.roadClass;
    to->name = road.name;
    SetPoints(road.line, *to);
  }
  for (const Place& place : places_) {
    if (!box.Contains(Middle(place.outline))) continue;
    const auto to = tile->poi.emplace_back(std::make_shared<corvantis::OsmPOI>());
    to->id = place.id;
    to->type = place.type;
    to->name = place.name;
    to->isBuilding = place.isBuilding;
    SetPoints(place.outline, *to);
  }
  for (const Area& site : sites_) {
    if (!box.Contains(Middle(site.rings.front()))) continue;
    const auto to = tile->constructionAreas.emplace_back(std::make_shared<OsmPolygon>());
    to->id = site.id;
    SetRings({site.rings.front()}, *to);
    const Triangles triangles = Triangulate({site.rings.front()});
    if (triangles.points.size() == to->x.size()) to->tri.assign(triangles.corners.begin(), triangles.corners.end());
  }
  tile->minigridData = std::make_shared<corvantis::MinigridData>(FuelOf(land_, column, row));
  for (size_t i = 0; i < districts_.list.size(); ++i)
    if (!Cut(districts_.list[i].rings, box).empty()) tile->intersectingAreas.push_back(ids_[i]);
  return tile;
}

}  // namespace citydata
