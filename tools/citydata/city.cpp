#include "citydata/city.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <stdexcept>

#include "city/records/districtbounds.h"
#include "citydata/burning.h"
#include "citydata/lines.h"
#include "citydata/outline.h"
#include "citydata/triangles.h"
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
  box.Add(rings);
  return {static_cast<float>(Easting(box.min.X)), static_cast<float>(Easting(box.max.X)),
          static_cast<float>(Northing(box.max.Y)), static_cast<float>(Northing(box.min.Y))};
}

std::shared_ptr<corvantis::OsmBuilding> ToRecord(const Building& building) {
  const auto record = std::make_shared<corvantis::OsmBuilding>();
  record->id = building.id;
  SetRings(building.rings, *record);
  record->height = static_cast<float>(building.height);
  record->address = building.address;
  record->amenity = building.amenity;
  return record;
}

std::shared_ptr<corvantis::OsmRoute> ToRecord(const Road& road) {
  const auto record = std::make_shared<corvantis::OsmRoute>();
  record->id = road.id;
  record->source = road.source;
  record->target = road.target;
  record->isOneWay = road.isOneWay;
  record->isBridge = road.isBridge;
  record->roadClass = road.roadClass;
  record->name = road.name;
  SetPoints(road.line, *record);
  return record;
}

std::shared_ptr<corvantis::OsmPOI> ToRecord(const Place& place) {
  const auto record = std::make_shared<corvantis::OsmPOI>();
  record->id = place.id;
  record->type = place.type;
  record->name = place.name;
  record->isBuilding = place.isBuilding;
  SetPoints(place.outline, *record);
  return record;
}

// Of a construction area, whose triangles the game spreads cranes over.
std::shared_ptr<OsmPolygon> ToRecord(const Area& site) {
  const auto record = std::make_shared<OsmPolygon>();
  record->id = site.id;
  SetPoints(site.rings.front(), *record);
  const Triangles triangles = Triangulate({site.rings.front()});
  if (triangles.points.size() == record->x.size())
    record->tri.assign(triangles.corners.begin(), triangles.corners.end());
  return record;
}

}  // namespace

struct City::Shares {
  int all = 0, business = 0, industry = 0, park = 0, housing = 0;
  int houses = 0;  // where people live
};

City::City(const Extract& extract, const CitySettings& settings)
    : settings_(settings), buildings_(FindBuildings(extract)), places_(FindPlaces(extract)) {
  const Path outline = FindOutline(extract, settings.boundary);
  const std::vector<Suburb> suburbs = FindSuburbs(extract, outline);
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
  for (const District& district : districts_.list) box.Add(district.rings);
  tiles = TilesOf(box);
}

// Those of each district first, then the ones that the settings don't name.
std::vector<Suburb> City::FindSuburbs(const Extract& extract, const Path& outline) {
  std::vector<Suburb> suburbs;
  std::set<int64_t> known;
  const auto add = [&](int64_t id, Point at) {
    if (!ClipperLib::PointInPolygon(at, outline)) throw std::runtime_error("a district lies outside the boundary");
    const int district = static_cast<int>(centers_.size()) - 1;
    known.insert(id);
    suburbs.push_back({at, district});
  };
  const auto find = [&](const std::string& name) {
    for (const Spot& spot : extract.spots)
      if (spot.Has("place") && spot["name"] == name && ClipperLib::PointInPolygon(spot.at, outline)) return spot;
    throw std::runtime_error("no place \"" + name + "\" inside the boundary");
  };
  for (const DistrictSettings& district : settings_.districts) {
    Spot center;
    center.id = district.id;
    center.at = FromDegrees(district.longitude, district.latitude);
    if (!district.id) center = find(district.name);
    ids_.push_back(center.id);
    centers_.push_back(center.at);
    add(center.id, center.at);
    for (const std::string& name : district.suburbs) {
      const Spot suburb = find(name);
      add(suburb.id, suburb.at);
    }
  }
  for (const Spot& spot : extract.spots)
    if (spot.Is("place", {"suburb", "quarter", "neighbourhood", "village", "hamlet"}) &&
        ClipperLib::PointInPolygon(spot.at, outline) && !known.count(spot.id))
      suburbs.push_back({spot.at, -1});
  return suburbs;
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

std::shared_ptr<DistrictBounds> City::MakeDistrict(size_t index, const Shares& shares) const {
  const District& grown = districts_.list[index];
  const auto district = std::make_shared<DistrictBounds>();
  district->id = ids_[index];
  district->name = settings_.districts[index].name;
  district->isoCode = settings_.isoCode;
  district->country = settings_.country;
  district->region = settings_.region;
  district->lon = static_cast<float>(Longitude(centers_[index]));
  district->lat = static_cast<float>(Latitude(centers_[index]));
  district->bounds = ToPolygons(ids_[index], grown.rings);
  district->bbox = ToBbox(grown.rings);
  double size = 0;
  for (const Path& ring : grown.rings) size += ClipperLib::Area(ring);
  district->sqrKm = static_cast<float>(std::abs(size) * std::pow(GroundMeters(centers_[index]) / 1000, 2));
  district->roads = grown.roads;
  const auto percent = [&](int cells) { return 100.0f * cells / std::max(1, shares.all); };
  district->percBuisness = percent(shares.business);
  district->percIndustrial = percent(shares.industry);
  district->percPark = percent(shares.park);
  district->percResidential = percent(shares.housing);
  district->races = settings_.races;
  return district;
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
    const auto district = data.areas.emplace_back(MakeDistrict(i, shares[i]));
    district->population =
        static_cast<int32_t>(std::lround(settings_.population * shares[i].houses / std::max(1.0, houses)));
    const size_t stage = std::max(0, settings_.districts[i].stage);
    if (data.stagesDistricts.size() <= stage) data.stagesDistricts.resize(stage + 1);
    data.stagesDistricts[stage].list.push_back(district->id);
    whole.AddPaths(districts_.list[i].rings, ClipperLib::ptSubject, true);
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
  for (const Building& building : buildings_)
    if (box.Contains(Middle(building.rings.front()))) tile->buildings.push_back(ToRecord(building));
  for (const Road& road : roads_)
    if (box.Contains(Middle(road.line))) tile->highways.push_back(ToRecord(road));
  for (const Place& place : places_)
    if (box.Contains(Middle(place.outline))) tile->poi.push_back(ToRecord(place));
  for (const Area& site : sites_)
    if (box.Contains(Middle(site.rings.front()))) tile->constructionAreas.push_back(ToRecord(site));
  tile->minigridData = std::make_shared<corvantis::MinigridData>(FuelOf(land_, column, row));
  for (size_t i = 0; i < districts_.list.size(); ++i)
    if (!Cut(districts_.list[i].rings, box).empty()) tile->intersectingAreas.push_back(ids_[i]);
  return tile;
}

}  // namespace citydata
