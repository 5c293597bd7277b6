/*
 * Chooses named centres inside a city's outline, either from the settings, filled up with places
 * of the map, or from the map alone. In the second way roads go to their nearest centre, and the
 * largest share is halved again and again until it is small enough or the splits run out. Once
 * districts have been formed, a last pass can replace the names of stations. Roads are held by
 * pointer, so the caller's vector must stay unchanged during the call.
 */
#include "citydata/suburbs.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <stdexcept>

#include "citydata/lines.h"
#include "engine/text/utf8.h"

namespace citydata {
namespace {

constexpr size_t MOST_ROADS = 1400;      // around one centre; halves of more can each be started on
constexpr double LEAST_LANDMARK = 3000;  // square metres
constexpr double AROUND_LANDMARK = 600;  // metres

using Streets = std::vector<const Road*>;

// The middle entry of the list, not the point halfway along: of two points it is the second. The
// line must not be empty.
Point PlaceOf(const Road* road) { return road->line[road->line.size() / 2]; }

Point MiddleOf(const Streets& streets) {
  Path places;
  for (const Road* street : streets) places.push_back(PlaceOf(street));
  return Middle(places);
}

// Some maps call them neighbourhoods.
bool IsAllotmentGarden(const Spot& place) {
  // In capitals, because the name is raised to them before the search. The blank that ends two of
  // the words keeps them from matching the beginning of a longer word.
  static constexpr std::string_view WORDS[] = {"ALLOTMENT",   "GARTENVEREIN", "GARTENANLAGE", "KLEINGARTEN",
                                               "KLEINGÄRTEN", "SCHREBER",     "KGA ",         "KGV ",
                                               "СНТ",         "САДОВОДЧ"};
  const std::string name = engine::ToUpper(place["name"]);
  return std::ranges::any_of(WORDS, [&](std::string_view word) { return name.find(word) != name.npos; });
}

std::vector<Suburb> PlacesIn(const Extract& extract, const Paths& outline,
                             std::initializer_list<std::string_view> kinds) {
  // The -1 stands for a place that no district of the settings has claimed.
  std::vector<Suburb> places;
  for (const Spot& spot : extract.spots)
    if (spot.Is("place", kinds) && spot.Has("name") && !IsAllotmentGarden(spot) && IsInside(spot.at, outline))
      places.push_back({spot.at, -1, spot.id, spot["name"]});
  return places;
}

// The name must match to the letter, while any kind of place will do. Of several with the same
// name, the first in the extract wins.
Suburb FindPlace(const Extract& extract, const Paths& outline, const std::string& name, int district) {
  for (const Spot& spot : extract.spots)
    if (spot.Has("place") && spot["name"] == name && IsInside(spot.at, outline))
      return {spot.at, district, spot.id, name};
  throw std::runtime_error("The city has no place \"" + name +
                           "\". Mend its name in the settings, or tell its position there.");
}

// Squares, stations and parks by whose names people tell where they live.
std::vector<Suburb> LandmarksOf(const Extract& extract) {
  std::vector<Suburb> landmarks;
  const auto add = [&](const Feature& place, Point at) {
    const bool isKnown =
        place.Is("place", {"square"}) || place.Is("railway", {"station"}) || place.Is("leisure", {"park"});
    if (isKnown && place.Has("name"))
      landmarks.push_back(
          {.center = at, .id = place.id, .name = place["name"], .isStation = place.Is("railway", {"station"})});
  };
  for (const Spot& spot : extract.spots) add(spot, spot.at);
  // Only areas are judged by size: a square of 50 by 50 metres is passed over as an area, yet
  // taken as a spot.
  for (const Area& area : extract.areas)
    if (area.SquareMeters() > LEAST_LANDMARK) add(area, Middle(area.rings.front()));
  return landmarks;
}

// Null if no landmark with a free name is near enough. The result points into the landmarks, so it
// lasts only as long as they do.
const Suburb* NearestLandmark(Point at, const std::vector<Suburb>& landmarks, const std::vector<Suburb>& others) {
  const Suburb* found = nullptr;
  // Turns metres into the map's units, in which Distance measures. Each find then lowers this
  // limit.
  double nearest = AROUND_LANDMARK / GroundMeters(at);
  for (const Suburb& landmark : landmarks) {
    if (Distance(landmark.center, at) >= nearest || std::ranges::count(others, landmark.name, &Suburb::name)) continue;
    found = &landmark;
    nearest = Distance(landmark.center, at);
  }
  return found;
}

// On the street nearest to their middle. Named after a landmark, else after the longest street whose name is free.
Suburb AmidStreets(const Streets& streets, const std::vector<Suburb>& others, const std::vector<Suburb>& landmarks) {
  const Point middle = MiddleOf(streets);
  // Needs at least one street, as there is no least element of nothing.
  const Road* central =
      std::ranges::min(streets, {}, [&](const Road* street) { return Distance(PlaceOf(street), middle); });
  if (const Suburb* landmark = NearestLandmark(middle, landmarks, others))
    return {.center = PlaceOf(central), .id = central->id, .name = landmark->name, .isStation = landmark->isStation};
  // A street is often mapped in several pieces, so the lengths of those with the same name are
  // added up.
  std::map<std::string, double> lengths;
  for (const Road* street : streets)
    if (street->roadClass >= PRIMARY && street->roadClass < SERVICE && !street->isNumbered)
      lengths[street->name] += Length(street->line);
  // Nameless pieces have all been added up under the empty name, which could otherwise win.
  lengths.erase("");
  for (const Suburb& other : others) lengths.erase(other.name);
  // With no names left this is the end of the map, so it is read only if there are some. Otherwise
  // a number serves: after four others comes "District 5".
  const auto longest = std::ranges::max_element(lengths, {}, [](const auto& street) { return street.second; });
  return {PlaceOf(central), -1, central->id,
          lengths.empty() ? "District " + std::to_string(others.size() + 1) : longest->first};
}

// A large town does this for a hundred suburbs a hundred times, so no roots are drawn.
std::vector<Streets> ShareOut(const Streets& streets, const std::vector<Suburb>& suburbs) {
  // Shares run parallel to the suburbs, and SuburbsByMap uses an index into one for the other.
  // There must be at least one suburb.
  std::vector<Streets> shares(suburbs.size());
  for (const Road* street : streets) {
    // Squares keep the order of distances: offsets of 3 and 4 give 25, which is nearer than 5 and
    // 1 with 26.
    const auto nearest = std::ranges::min_element(suburbs, {}, [at = PlaceOf(street)](const Suburb& suburb) {
      const int64_t x = suburb.center.X - at.X, y = suburb.center.Y - at.Y;
      return x * x + y * y;
    });
    shares[nearest - suburbs.begin()].push_back(street);
  }
  return shares;
}

// Across their longer side; the half that lies farther from the point comes second.
std::pair<Streets, Streets> Halves(Streets streets, Point from) {
  Box box;
  for (const Road* street : streets) box.Add(PlaceOf(street));
  const bool isWide = box.max.X - box.min.X > box.max.Y - box.min.Y;
  std::ranges::stable_sort(streets, {},
                           [&](const Road* street) { return isWide ? PlaceOf(street).X : PlaceOf(street).Y; });
  // Cuts by number and not by position, so 1501 streets become 750 and 751 however unevenly they
  // lie.
  const auto middle = streets.begin() + streets.size() / 2;
  std::pair<Streets, Streets> halves{{streets.begin(), middle}, {middle, streets.end()}};
  if (Distance(MiddleOf(halves.first), from) > Distance(MiddleOf(halves.second), from))
    std::swap(halves.first, halves.second);
  return halves;
}

// One for its own centre, and one for each place that belongs to it.
std::vector<Suburb> SuburbsOf(const DistrictSettings& district, int position, const Extract& extract,
                              const Paths& outline) {
  std::vector<Suburb> suburbs;
  const Point at = FromDegrees(district.longitude, district.latitude);
  // Zero for both means that no position was given, so the district is looked up by name. A
  // position without an id gets one made from its coordinates, since SuburbsBySettings tells
  // places apart by id.
  if (district.longitude == 0 && district.latitude == 0)
    suburbs.push_back(FindPlace(extract, outline, district.name, position));
  else if (IsInside(at, outline))
    suburbs.push_back({at, position, district.id ? district.id : at.X * WORLD_SIZE + at.Y, district.name});
  else
    throw std::runtime_error("The district \"" + district.name +
                             "\" lies outside the city. Mend its position in the settings.");
  for (const std::string& name : district.suburbs) suburbs.push_back(FindPlace(extract, outline, name, position));
  return suburbs;
}

}  // namespace

std::vector<Suburb> SuburbsBySettings(const Extract& extract, const Paths& outline, const CitySettings& settings) {
  std::vector<Suburb> suburbs;
  int position = 0;
  // The position goes up once per district, so all suburbs of one share it. After three districts,
  // numbered 0 to 2, everything left out gets 3.
  for (const DistrictSettings& district : settings.districts)
    std::ranges::copy(SuburbsOf(district, position++, extract, outline), std::back_inserter(suburbs));
  for (const DistrictSettings& land : settings.leftOut)
    for (Suburb& suburb : SuburbsOf(land, position, extract, outline))
      suburb.isLeftOut = true, suburbs.push_back(std::move(suburb));
  // Compared by id, so a second place with a name already used still joins.
  for (const Suburb& place : PlacesIn(extract, outline, {"suburb", "quarter", "neighbourhood", "village", "hamlet"}))
    if (!std::ranges::count(suburbs, place.id, &Suburb::id)) suburbs.push_back(place);
  return suburbs;
}

std::vector<Suburb> SuburbsByMap(const Extract& extract, const Paths& outline, const std::vector<Road>& roads) {
  Streets streets;
  for (const Road& road : roads)
    if (IsInside(PlaceOf(&road), outline)) streets.push_back(&road);
  // The steps below pick a street from the middle of others, which takes at least one.
  if (streets.empty()) return {};
  std::vector<Suburb> suburbs = PlacesIn(
      extract, outline, {"city", "town", "borough", "suburb", "quarter", "neighbourhood", "village", "hamlet"});
  // Suburbs before this index come from the map and keep their name and centre. Those from it on
  // were made here and may be replaced.
  const size_t mapped = suburbs.size();
  const std::vector<Suburb> landmarks = LandmarksOf(extract);
  if (suburbs.empty()) suburbs.push_back(AmidStreets(streets, {}, landmarks));
  // Each round adds one suburb. The count bounds the work, as a new centre doesn't ensure that the
  // share shrinks below the limit.
  for (size_t splits = streets.size() / ROADS_TO_START_ON; splits > 0; --splits) {
    const std::vector<Streets> shares = ShareOut(streets, suburbs);
    const size_t largest = std::ranges::max_element(shares, {}, &Streets::size) - shares.begin();
    if (shares[largest].size() <= MOST_ROADS) break;
    const auto [near, far] = Halves(shares[largest], suburbs[largest].center);
    // A made suburb gives way to one amid the nearer half, and is erased first so that its name is
    // free again. A mapped one stays, and only the farther half gets a new centre. Either way the
    // shares are out of date and are worked out anew in the next round.
    if (largest >= mapped)
      suburbs.erase(suburbs.begin() + largest), suburbs.push_back(AmidStreets(near, suburbs, landmarks));
    suburbs.push_back(AmidStreets(far, suburbs, landmarks));
  }
  return suburbs;
}

void RenameStations(const Extract& extract, std::vector<District>& districts) {
  // Looks at the names as they are now, so a name given to one district earlier in the loop isn't
  // given to another.
  const auto isFree = [&](const Suburb& place) {
    return std::ranges::none_of(districts, [&](const District& other) { return other.heart.name == place.name; });
  };
  for (District& district : districts) {
    if (!district.heart.isStation) continue;
    // Of the free places in the district, the one nearest to this point gives the name. If there
    // is none, the station's name stays.
    const Point middle = Middle(district.rings.front());
    double nearest = WORLD_SIZE;
    for (const Suburb& place : PlacesIn(extract, district.rings, {"suburb", "quarter", "village"}))
      if (Distance(place.center, middle) < nearest && isFree(place))
        nearest = Distance(place.center, middle), district.heart.name = place.name;
  }
}

}  // namespace citydata
