/*
 * Builds a city from a map extract and turns it into the records that the game loads. The
 * constructor does the work in a fixed order: roads come first, districts grow on the road
 * network, made-up houses fill the tiles around them, and the survey of the land uses the
 * districts' grid. After that the const methods only read this state, to report on the city, to
 * describe its districts and to write one tile at a time. Throughout, a thing belongs to the
 * district or tile in which its middle lies.
 */
#include "citydata/city.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "citydata/burning.h"
#include "citydata/drives.h"
#include "citydata/guesses.h"
#include "citydata/homes.h"
#include "citydata/lines.h"
#include "citydata/outline.h"
#include "citydata/suburbs.h"
#include "citydata/triangles.h"
#include "engine/text/format.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/records/districtbounds.h"

namespace citydata {
namespace {

using corvantis::DistrictBounds;
using corvantis::DistrictsData;
using corvantis::OsmPolygon;
using corvantis::OsmShape;

// Appends to the shape, so each shape is to be filled only once. The length is that of the path as
// given: a ring counts its closing side only if its last point repeats the first.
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

constexpr int FIRST_SIDE_STREET = 35;  // as classes go; smaller roads than that are driven on only in districts
constexpr double LONGEST_DRIVE = 16;   // kilometres; farther away a scene is over before its squads come
constexpr size_t WORTH_TELLING = 100;  // roads that are cut off from the city
constexpr double LEAST_PIECE = 1000;   // units along the side; less comes off where smoothed borders touch

// All pieces share the one id. The area has a sign that depends on the direction of the ring,
// hence the absolute value. Holes are not subtracted: a piece of 2000 by 400 units has 800,000,
// which is less than 1,000,000, and is dropped.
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

// Unlike X, the larger Y goes before the smaller one.
corvantis::Bbox ToBbox(const Paths& rings) {
  Box box;
  box.Add(rings);
  return {static_cast<float>(Easting(box.min.X)), static_cast<float>(Easting(box.max.X)),
          static_cast<float>(Northing(box.max.Y)), static_cast<float>(Northing(box.min.Y))};
}

// The address stays empty unless both street and number are known, so houses must have been
// numbered before.
std::shared_ptr<corvantis::OsmBuilding> ToRecord(const Building& building, const std::string& country) {
  const auto record = std::make_shared<corvantis::OsmBuilding>();
  record->id = building.id;
  SetRings(building.rings, *record);
  record->height = static_cast<float>(building.height);
  record->address = building.address.In(country);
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

// A place without a name goes by its address, and has an empty name if that is incomplete too.
std::shared_ptr<corvantis::OsmPOI> ToRecord(const Place& place, const std::string& country) {
  const auto record = std::make_shared<corvantis::OsmPOI>();
  record->id = place.id;
  record->type = place.type;
  record->name = place.name.empty() ? place.address.In(country) : place.name;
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
  // The corners refer to points by their position. If triangulation has added or dropped points,
  // they would not fit the outline, and the record goes without triangles.
  if (triangles.points.size() == record->x.size())
    record->tri.assign(triangles.corners.begin(), triangles.corners.end());
  return record;
}

// Only makes the error; the caller throws it.
std::runtime_error TooSmall(int roads) {
  return std::runtime_error(engine::Format(
      "A city needs more than {0} connected roads, and this one has {1}. Take an extract of a larger area, or name a "
      "larger town.",
      ROADS_TO_START_ON, roads));
}

}  // namespace

// Counts of grid cells in one district. Homes weigh the districts against each other when the
// population is shared out: with 600 cells of housing but only 20 with houses, the weight is 1 +
// max(20, 100) = 101. The 1 keeps the sum of the weights above zero even where the map shows
// nothing.
struct City::Shares {
  int all = 0, business = 0, industry = 0, park = 0, housing = 0;
  int houses = 0;  // where people live

  // Many maps have streets without their houses.
  double Homes() const { return 1 + std::max<double>(houses, housing / 6.0); }
};

City::City(const Extract& extract, const CitySettings& settings)
    : settings_(settings), buildings_(FindBuildings(extract)), places_(FindPlaces(extract)) {
  // Each step needs the ones before it: roads use the places, districts the roads, made-up houses
  // the tiles and cells of the districts, and the land their grid.
  FindRoads(extract);
  FindDistricts(extract);
  AddHouses(extract);
  land_ = SurveyLand(extract, districts_.grid);
  for (const Area& area : extract.areas)
    if (area.Is("landuse", {"construction"}) || area.Is("building", {"construction"})) sites_.push_back(area);
}

void City::AddHouses(const Extract& extract) {
  MakeUpHouses(extract, BoxOf(tiles), buildings_);
  // Numbers run along whole streets, so this comes before houses beyond the districts are removed.
  // It also takes away made-up houses that get no number.
  NumberHouses(extract, buildings_);
  // Collected between the two removals: it has only houses with an address, but also those outside
  // the districts.
  for (const Building& building : buildings_)
    if (building.isMadeUp) madeUpHouses.push_back(building.rings.front());
  // Houses from the map stay even outside the districts; only made-up ones go.
  std::erase_if(buildings_,
                [&](const Building& building) { return building.isMadeUp && !IsHere(Middle(building.rings.front())); });
}

void City::FindRoads(const Extract& extract) {
  std::vector<Point> parks;
  for (const Place& place : places_)
    if (place.type == "park") parks.push_back(Middle(place.outline));
  roads_ = MakeRoads(extract, parks);
  NameAccessRoads(roads_);
  NameAfterPlaces(extract, roads_);
  const auto lacksName = [](const Road& road) { return road.roadClass > 0 && road.name.empty(); };
  // The unnamed roads with a class are held against all roads: 51 of 100 are enough, 50 are not.
  lacksNames = 2 * std::ranges::count_if(roads_, lacksName) > std::ssize(roads_);
}

void City::FindDistricts(const Extract& extract) {
  std::vector<Network> networks = NetworksOf(roads_);
  // The code below takes the first network without asking, so there has to be one, even if empty.
  if (networks.empty()) networks.emplace_back();
  const std::string& name = settings_.name.empty() ? settings_.fileName : settings_.name;
  // A boundary given by its id goes before a name that was asked for; without either, the outline
  // is chosen by the first network.
  const Outline outline = settings_.boundary     ? OutlineOf(extract, settings_.boundary)
                          : settings_.isAskedFor ? OutlineNamed(extract, networks, name)
                                                 : ChooseOutline(extract, networks.front(), name);
  // This stays a reference because FindCutOff tells the city's own network by its address. The
  // list of networks must not change from here on.
  const Network& streets = outline.streets ? *outline.streets : MostInside(networks, outline.rings);
  const std::vector<Suburb> suburbs = settings_.districts.empty()
                                          ? SuburbsByMap(extract, outline.rings, streets)
                                          : SuburbsBySettings(extract, outline.rings, settings_);
  if (!suburbs.empty()) districts_ = GrowDistricts(extract, streets, outline.rings, suburbs);
  // Without suburbs nothing has grown, and the list is empty here as well.
  if (districts_.list.empty()) throw TooSmall(districts_.mostRoads);
  RenameStations(extract, districts_.list);
  if (settings_.leftOut.empty()) streetsOutside = CountOutside(streets, outline.rings);
  FindCutOff(extract, networks, streets);
  standIn = outline.standIn;
  Box box;
  for (const District& district : districts_.list) box.Add(district.rings);
  // Saved games may still have what has been left out since.
  if (!settings_.leftOut.empty()) box.Add(outline.rings);
  // AddHouses, IsDriven and SettledLand rely on these tiles.
  tiles = TilesOf(box);
  FillIn(settings_, extract, outline);
  center_ = CenterOf(extract, outline, settings_.name);
  // From here on the boundary is never the one asked for but the one found, or the first
  // district's id where the outline has none. MakeDistricts passes it on as the initial id.
  settings_.boundary = outline.boundary ? outline.boundary->id : districts_.list.front().heart.id;
}

// Larger networks are another town's.
void City::FindCutOff(const Extract& extract, const std::vector<Network>& networks, const Network& streets) {
  size_t own = 0;
  for (const District& district : districts_.list) own += district.roads;
  for (const Network& network : networks) {
    // With 900 roads in the districts, networks of 100 to 900 roads are told; smaller ones are
    // trifles.
    if (&network == &streets || network.size() < WORTH_TELLING || network.size() > own) continue;
    const Path starts = StartsOf(network);
    const Point middle = Middle(starts);
    // Coordinates stand for the name until a town is found.
    CutOff part{engine::Format("{0:0.000}, {1:0.000}", Latitude(middle), Longitude(middle)), false, network.size()};
    Box box;
    box.Add(starts);
    // The box may also take in towns on other networks, so each is checked against its own. The
    // first that fits gives the name.
    for (const Spot* town : TownsIn(extract, {{box.Outline()}}))
      if (!part.isTown && &NetworkAt(networks, town->at) == &network) part.place = (*town)["name"], part.isTown = true;
    cutOff.push_back(part);
  }
}

// Gives -1 both beyond the grid and in a cell that no district has.
int City::DistrictAt(Point at) const {
  const int cell = districts_.grid.IndexAt(at);
  return cell >= 0 ? districts_.cells[cell] : -1;
}

bool City::IsDriven(const Road& road) const {
  const Point middle = Middle(road.line);
  // Classes 1 to 34 count all over the tiles, even between districts, and are decided here for
  // good.
  if (road.roadClass > 0 && road.roadClass < FIRST_SIDE_STREET) return BoxOf(tiles).Contains(middle);
  // A side street of class 35 or more also counts if just one end lies in a district. Those of
  // class 0 or below need their middle there.
  return IsHere(middle) || (road.roadClass > 0 && (IsHere(road.line.front()) || IsHere(road.line.back())));
}

std::vector<City::FarDistrict> City::FarDistricts() const {
  std::vector<Road> streets = roads_;
  // Class 0 stays in; only negative classes and roads that are not driven on are left out.
  std::erase_if(streets, [&](const Road& road) { return road.roadClass < 0 || !IsDriven(road); });
  const std::vector<double> drives =
      LongestDrives(streets, places_, districts_.list.size(), [&](Point at) { return DistrictAt(at); });
  std::vector<FarDistrict> far;
  // The drives are in the order of the districts, so one index serves both lists.
  for (size_t i = 0; i < drives.size(); ++i)
    if (drives[i] > LONGEST_DRIVE) far.push_back({districts_.list[i].heart.name, drives[i]});
  return far;
}

// But for those along the outline, whose cells may lie beyond it.
int City::CountOutside(const std::vector<Road>& streets, const Paths& outline) const {
  return static_cast<int>(std::ranges::count_if(streets, [&](const Road& street) {
    const Point middle = Middle(street.line);
    bool isNearby = false;
    // One cell of a district nearby is enough to leave the street out of the count.
    districts_.grid.VisitAround(middle, 50, [&](int cell) { isNearby |= districts_.cells[cell] >= 0; });
    return !isNearby && IsInside(middle, outline);
  }));
}

std::vector<std::pair<std::string, int>> City::CountPlaces() const {
  const auto count = [&](std::initializer_list<std::string_view> types) {
    return static_cast<int>(std::ranges::count_if(places_, [&](const Place& place) {
      return std::ranges::count(types, place.type) && IsHere(Middle(place.outline));
    }));
  };
  // Counts every building whose middle is in a district, whatever its use, with the made-up ones.
  const auto houses =
      std::ranges::count_if(buildings_, [&](const Building& building) { return IsHere(Middle(building.rings[0])); });
  return {{"houses", static_cast<int>(houses)},
          {"restaurants", count({"restaurant", "bar", "pub", "cafe"})},
          {"banks", count({"bank"})},
          {"parks", count({"park"})}};
}

Box City::SettledLand() const {
  Box land;
  for (const Building& building : buildings_)
    if (const Point middle = Middle(building.rings[0]); IsHere(middle)) land.Add(middle);
  // A driven road adds its whole line, so the box may reach beyond the districts.
  for (const Road& road : roads_)
    if (IsDriven(road)) land.Add(road.line);
  return land;
}

std::vector<int> City::Stages() const {
  std::vector<int> stages = StagesOutward(districts_.list, center_);
  // Settings are matched to districts by their position. A negative stage leaves the computed one,
  // and 5 becomes 3.
  for (size_t i = 0; i < settings_.districts.size(); ++i)
    if (settings_.districts[i].stage >= 0) stages[i] = std::min(settings_.districts[i].stage, 3);
  return stages;
}

std::vector<City::Shares> City::CountShares() const {
  std::vector<Shares> all(districts_.list.size());
  for (size_t cell = 0; cell < districts_.cells.size(); ++cell) {
    if (districts_.cells[cell] < 0) continue;
    Shares& shares = all[districts_.cells[cell]];
    // The land was surveyed on the districts' grid, so the same cell index fits both.
    const Land land = land_.land[cell];
    ++shares.all;
    shares.business += land == Land::BUSINESS;
    shares.industry += land == Land::INDUSTRIAL;
    shares.park += land == Land::GREEN || land == Land::FOREST;
    shares.housing += land == Land::RESIDENTIAL;
    // A cell with buildings counts once, however many stand in it, and not at all on industrial
    // land.
    shares.houses += land != Land::INDUSTRIAL && land_.built[cell];
  }
  return all;
}

std::shared_ptr<DistrictBounds> City::MakeDistrict(size_t index, const Shares& shares) const {
  const District& grown = districts_.list[index];
  const auto district = std::make_shared<DistrictBounds>();
  district->id = grown.heart.id;
  district->name = grown.heart.name;
  district->isoCode = settings_.isoCode;
  district->country = settings_.country;
  district->region = settings_.region;
  district->lon = static_cast<float>(Longitude(grown.heart.center));
  district->lat = static_cast<float>(Latitude(grown.heart.center));
  district->bounds = ToPolygons(grown.heart.id, grown.rings);
  district->bbox = ToBbox(grown.rings);
  // The factor turns map units into kilometres at the district's centre; it is squared because
  // this is an area.
  district->sqrKm = static_cast<float>(AreaOf(grown.rings) * std::pow(GroundMeters(grown.heart.center) / 1000, 2));
  district->roads = grown.roads;
  // A district without cells gets 0 percent instead of a division by zero; 30 of 120 cells give
  // 25.
  const auto percent = [&](int cells) { return 100.0f * cells / std::max(1, shares.all); };
  district->percBuisness = percent(shares.business);
  district->percIndustrial = percent(shares.industry);
  district->percPark = percent(shares.park);
  district->percResidential = percent(shares.housing);
  district->races = settings_.races;
  return district;
}

DistrictsData City::MakeDistricts(const std::string& id) const {
  DistrictsData data;
  data.name = settings_.name;
  data.otherNames = settings_.otherNames;
  data.climate = settings_.climate;
  data.countryIncidents = settings_.countryIncidents;
  data.lon = static_cast<float>(Longitude(center_));
  data.lat = static_cast<float>(Latitude(center_));
  const std::vector<Shares> shares = CountShares();
  double houses = 0;
  for (const Shares& share : shares) houses += share.Homes();
  const std::vector<int> stages = Stages();
  ClipperLib::Clipper whole;
  for (size_t i = 0; i < districts_.list.size(); ++i) {
    const auto district = data.areas.emplace_back(MakeDistrict(i, shares[i]));
    // Of 100,000 people, weights of 101 and 299 get 25,250 and 74,750. Each share is rounded by
    // itself, so the sum may be off by a few.
    district->population = static_cast<int32_t>(std::lround(settings_.population * shares[i].Homes() / houses));
    district->city = id;
    // A district without a stage is still among the areas, but in no stage's list.
    if (stages[i] != NO_STAGE) {
      // The list grows up to the stage needed: stage 2 in an empty list makes three, of which the
      // first two may stay empty.
      if (std::ssize(data.stagesDistricts) <= stages[i]) data.stagesDistricts.resize(stages[i] + 1);
      data.stagesDistricts[stages[i]].list.push_back(district->id);
    }
    whole.AddPaths(districts_.list[i].rings, ClipperLib::ptSubject, true);
  }
  Paths outline;
  // The union dissolves the borders between neighbouring districts and leaves the outline of them
  // all.
  whole.Execute(ClipperLib::ctUnion, outline, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  data.bbox = ToBbox(outline);
  data.initialId = settings_.boundary;
  data.initialBounds = ToPolygons(settings_.boundary, outline);
  return data;
}

std::shared_ptr<corvantis::CityData> City::MakeTile(int64_t column, int64_t row) const {
  auto tile = std::make_shared<corvantis::CityData>();
  const Box box = TileBox(column, row);
  // Things go whole into the tile that has their middle and are not cut at its edge, so a long
  // road may reach far out of it.
  for (const Building& building : buildings_)
    if (box.Contains(Middle(building.rings.front()))) tile->buildings.push_back(ToRecord(building, settings_.isoCode));
  for (const Road& road : roads_)
    if (box.Contains(Middle(road.line))) tile->highways.push_back(ToRecord(road));
  for (const Place& place : places_)
    if (box.Contains(Middle(place.outline))) tile->poi.push_back(ToRecord(place, settings_.isoCode));
  for (const Area& site : sites_)
    if (box.Contains(Middle(site.rings.front()))) tile->constructionAreas.push_back(ToRecord(site));
  tile->minigridData = std::make_shared<corvantis::MinigridData>(FuelOf(land_, column, row));
  // Districts, in contrast, are listed in every tile that they reach into, even with a corner.
  for (size_t i = 0; i < districts_.list.size(); ++i)
    if (!Cut(districts_.list[i].rings, box).empty()) tile->intersectingAreas.push_back(districts_.list[i].heart.id);
  return tile;
}

}  // namespace citydata
