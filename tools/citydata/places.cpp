/*
 * Collects the buildings and places of a city from the areas and spots of an extract.
 * FindBuildings takes the areas first, gives those without an address one from the spots in them,
 * and then adds small blocks for addresses that are still new. FindPlaces goes through areas from
 * the biggest down, then spots, then shores; TypeOf decides what counts, and Add merges stations
 * that stand close together. The order matters in both, since what comes first keeps later
 * duplicates out.
 */
#include "citydata/places.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "citydata/grid.h"
#include "citydata/lines.h"
#include "engine/text/utf8.h"

namespace citydata {
namespace {

constexpr double LEAST_BUILDING = 40;   // square metres
constexpr double LEAST_PARK = 2000;     // square metres
constexpr double LEAST_LAKE = 20000;    // square metres
constexpr double SHORE_STEP = 250;      // metres from one place on a shore to the next
constexpr double SAME_STATION = 150;    // metres; closer ones are entrances or offices of one
constexpr double STOREY = 3, ROOF = 2;  // metres

double Meters(Point at, double units) { return units * GroundMeters(at); }
// By number of storeys where it is known, else as such buildings mostly are.
double HeightOf(const Area& area) {
  // A told height wins over storeys, and these over the kind of building: 4 levels give 4 * 3 + 2
  // = 14, and a building of no listed kind gets 8.
  if (area.Has("height")) return area.Number("height");
  if (area.Has("building:levels")) return area.Number("building:levels") * STOREY + ROOF;
  if (area.Is("building", {"church", "cathedral"})) return 25;
  if (area.Is("man_made", {"tower", "water_tower", "chimney"})) return 35;
  if (area.Is("building", {"apartments", "hospital", "hotel", "office"})) return 5 * STOREY + ROOF;
  if (area.Is("building", {"industrial", "warehouse", "retail", "supermarket", "commercial"})) return 9;
  return 2 * STOREY + ROOF;
}

std::string AmenityOf(const Area& area) {
  if (area.Has("amenity")) return area["amenity"];
  return area.Is("building", {"church", "hospital", "school", "kindergarten", "university", "college"})
             ? area["building"]
             : std::string();
}

// Finds what lies in an area without looking at everything.
class SpotIndex {
 public:
  explicit SpotIndex(const Extract& extract) : grid_(Grid::OverTiles(extract.box, 32)), cells_(grid_.Count()) {}

  void Add(const Spot& spot) {
    // A spot off the grid has a negative index and is left out. The index keeps pointers, so the
    // extract has to outlive it.
    if (const int cell = grid_.IndexAt(spot.at); cell >= 0) cells_[cell].push_back(&spot);
  }
  std::vector<const Spot*> AllIn(const Area& area) const {
    std::vector<const Spot*> found;
    Box box;
    box.Add(area.rings);
    // The box of the area can reach past the grid, hence the limits. Cells and box are coarse, so
    // each spot is tested against the area itself.
    for (int y = std::max(0, grid_.Row(box.min.Y)); y <= std::min(grid_.height - 1, grid_.Row(box.max.Y)); ++y)
      for (int x = std::max(0, grid_.Column(box.min.X)); x <= std::min(grid_.width - 1, grid_.Column(box.max.X)); ++x)
        for (const Spot* spot : cells_[grid_.Index(x, y)])
          if (area.Contains(spot->at)) found.push_back(spot);
    return found;
  }

 private:
  // Stays declared before cells_, whose size the constructor takes from it.
  Grid grid_;
  std::vector<std::vector<const Spot*>> cells_;
};

bool IsStation(const std::string& type) { return type == "hospital" || type == "police" || type == "fire_station"; }

bool TakesEmergencies(const Feature& feature) {
  return feature.Is("amenity", {"hospital"}) && feature.Is("emergency", {"yes"});
}

bool HasAnyOf(std::initializer_list<std::string_view> words, const std::string& told) {
  // The words have to be in capitals, as the text is turned into them, and they match within
  // longer ones: REHA finds Rehabilitation.
  const std::string upper = engine::ToUpper(told);
  return std::ranges::any_of(words, [&](std::string_view word) { return upper.find(word) != upper.npos; });
}

// Maps call many houses hospitals to which no ambulance would go.
bool IsHomeOrClinic(const Feature& feature) {
  return feature.Has("social_facility") || feature.Is("emergency", {"no"}) ||
         HasAnyOf(
             {"NURSING",     "PSYCH",       "PSYK",       "PSIQ",   "PSICH",   "PSIHI",   "ПСИХ",       "MENTAL",
              "HOSPIC",      "HOSPIZ",      "REHA",       "PFLEGE", "SENIOR",  "GERIATR", "RETIREMENT", "CARE HOME",
              "HEALTH CENT", "HEALTH UNIT", "POLYCLINIC", "DENTAL", "VETERIN", "RUINS"},
             feature["name"] + " " + feature["healthcare:speciality"]);
}

// Nobody writes a math test there.
bool TeachesOneThing(const Feature& feature) {
  return HasAnyOf({"MUSIC", "MUSIK", "LANGUAGE", "OF ENGLISH", "MARTIAL", "DANCE", "TANZSCHUL", "FAHRSCHUL"},
                  feature["name"]);
}

std::string TypeOf(const Feature& feature) {
  // A hospital with emergency=yes passes whatever its name; another is dropped when its name or
  // tags speak against it. An empty type means that the feature is no place.
  if (feature.Is("amenity", {"hospital"}) && !TakesEmergencies(feature) && IsHomeOrClinic(feature)) return {};
  if (feature.Is("amenity", {"school"}) && TeachesOneThing(feature)) return {};
  if (feature.Is("amenity",
                 {"bank", "restaurant", "bar", "pub", "cafe", "school", "fire_station", "hospital", "police"}))
    return feature["amenity"];
  if (feature.Is("amenity", {"fast_food", "food_court"})) return "restaurant";
  if (feature.Is("amenity", {"biergarten", "nightclub"})) return "bar";
  if (feature.Is("leisure", {"park", "garden"}) || feature.Is("landuse", {"recreation_ground", "village_green"}))
    return "park";
  if (feature.Is("aeroway", {"aerodrome"})) return "airport";
  if (feature.Is("railway", {"level_crossing"})) return "rail_crossing";
  return {};
}

// A station's name stands on the map, where an address would puzzle.
Place ToPlace(const Feature& feature, const std::string& type, Path outline) {
  return {feature.id,
          type,
          feature[feature.Has("name") ? "name" : "operator"],
          feature.Has("building"),
          std::move(outline),
          IsStation(type) ? Address() : AddressOf(feature)};
}

// On the plot of a station that has none.
std::string NameOfHouse(const std::vector<std::pair<std::string, const Area*>>& areas, const Area& plot,
                        const std::string& type) {
  // FindPlaces has sorted the areas by size, so the biggest house of the type that has a name and
  // its middle on the plot gives it.
  for (const auto& [other, house] : areas)
    if (other == type && house->Has("name") && plot.Contains(Middle(house->rings.front()))) return (*house)["name"];
  return {};
}

// A station that is there already only gains the name that it lacked.
void Add(Place place, std::vector<Place>& places) {
  // The first of two close stations stays, so areas, which FindPlaces adds before spots, keep
  // their outlines. Other types are added without this test.
  if (IsStation(place.type)) {
    const Point at = Middle(place.outline);
    for (Place& known : places) {
      if (known.type != place.type || Meters(at, Distance(at, Middle(known.outline))) > SAME_STATION) continue;
      if (known.name.empty()) known.name = place.name;
      return;
    }
  }
  places.push_back(std::move(place));
}

// A small square at the door with the height and amenity of its block, but an id and address of
// its own. Doors with different ids stay apart: 7 becomes -14.
Building EntranceOf(const Building& block, const Spot& door) {
  constexpr int64_t SIDE = 50;  // about 3 metres
  const auto [x, y] = std::pair(door.at.X, door.at.Y);
  Building entrance = block;
  entrance.id = -2 * door.id;
  entrance.rings = {{{x, y}, {x + SIDE, y}, {x + SIDE, y + SIDE}, {x, y + SIDE}}};
  entrance.address = AddressOf(door);
  return entrance;
}

// Places along the shores of the sea, lakes and wide rivers.
void AddShores(const Extract& extract, std::vector<Place>& places) {
  for (const Area& area : extract.areas) {
    if (!area.IsWater() || area.SquareMeters() < LEAST_LAKE) continue;
    // Runs on over the rings of one area to keep the ids apart: area 7 gives 700000, 700001 and so
    // on.
    int64_t count = 0;
    for (const Path& ring : area.rings) {
      // Begins half a step in, so that a short ring can get a place as well. Places sit on points
      // of the ring: with points 100 metres apart, the first comes 200 metres along and the next
      // ones 300 apart.
      double way = SHORE_STEP / 2;
      for (size_t i = 1; i < ring.size(); ++i) {
        way += Meters(ring[i], Distance(ring[i - 1], ring[i]));
        if (way < SHORE_STEP) continue;
        way = 0;
        if (extract.box.Contains(ring[i]))
          places.push_back({area.id * 100000 + count++, "coastline", area["name"], false, {ring[i]}, {}});
      }
    }
  }
}

}  // namespace

std::vector<Building> FindBuildings(const Extract& extract) {
  SpotIndex addresses(extract);
  for (const Spot& spot : extract.spots)
    if (AddressOf(spot).IsKnown()) addresses.Add(spot);
  std::vector<Building> buildings, entrances;
  std::set<Address> known;
  for (const Area& area : extract.areas) {
    if (!area.Has("building") || area.SquareMeters() < LEAST_BUILDING) continue;
    if (area.Is("building", {"no", "garage", "garages", "shed", "carport", "roof", "greenhouse", "ruins", "demolished",
                             "construction", "entrance"}))
      continue;
    // The reference holds until the next emplace_back, so entrances gather in a vector of their
    // own.
    Building& building = buildings.emplace_back();
    building.id = area.id;
    building.rings = area.rings;
    building.height = HeightOf(area);
    building.amenity = AmenityOf(area);
    building.address = AddressOf(area);
    const std::vector<const Spot*> doors = addresses.AllIn(area);
    // A house without an address takes that of the first door found. With doors 1 and 3, both
    // become entrances, but the one whose address the house took is dropped below, and the other
    // becomes a small block.
    if (!building.address.IsKnown() && !doors.empty()) building.address = AddressOf(*doors.front());
    known.insert(building.address);
    for (const Spot* door : doors) entrances.push_back(EntranceOf(building, *door));
  }
  // Some maps have the addresses of houses and not their outlines.
  for (const Spot& spot : extract.spots)
    if (AddressOf(spot).IsKnown() && !spot.Has("amenity") && !spot.Has("shop"))
      entrances.push_back(EntranceOf({.height = 2 * STOREY + ROOF}, spot));
  // The insertion fails for an address that is already known, which leaves the entrance out. Doors
  // come before lone spots, so a spot that is in both groups keeps the height and amenity of its
  // building.
  for (Building& entrance : entrances)
    if (known.insert(entrance.address).second) buildings.push_back(std::move(entrance));
  return buildings;
}

std::vector<Place> FindPlaces(const Extract& extract) {
  std::vector<Place> places;
  // The biggest first: a school's houses are not further schools.
  std::vector<std::pair<std::string, const Area*>> areas;
  for (const Area& area : extract.areas) {
    const std::string type = TypeOf(area);
    // The least size holds for parks drawn as areas; one given as a spot has no size to test.
    if (!type.empty() && (type != "park" || area.SquareMeters() >= LEAST_PARK)) areas.emplace_back(type, &area);
  }
  std::stable_sort(areas.begin(), areas.end(),
                   [](const auto& a, const auto& b) { return a.second->SquareMeters() > b.second->SquareMeters(); });
  // Holds the type by reference, so the test must not outlive that string.
  const auto isPartOf = [](const std::string& type, Point p) {
    return [&type, p](const auto& known) { return known.first == type && known.second->Contains(p); };
  };
  for (auto area = areas.begin(); area != areas.end(); ++area) {
    const auto& [type, shape] = *area;
    // Looks at the areas before this one, which are at least as big. One that was itself skipped
    // still covers what lies in it.
    if (std::any_of(areas.begin(), area, isPartOf(type, Middle(shape->rings.front())))) continue;
    Place place = ToPlace(*shape, type, shape->rings.front());
    if (place.name.empty() && IsStation(type)) place.name = NameOfHouse(areas, *shape, type);
    Add(std::move(place), places);
  }
  // Where the real hospital is mapped with care, a mere point that is called one is a doctors' house.
  const bool hasRealHospital = std::ranges::any_of(extract.areas, TakesEmergencies);
  for (const Spot& spot : extract.spots) {
    const std::string type = TypeOf(spot);
    // A spot within an area of its own type marks the same place a second time.
    if (type.empty() || std::any_of(areas.begin(), areas.end(), isPartOf(type, spot.at))) continue;
    if (type == "hospital" && hasRealHospital && !TakesEmergencies(spot)) continue;
    Add(ToPlace(spot, type, {spot.at}), places);
  }
  AddShores(extract, places);
  return places;
}

}  // namespace citydata
