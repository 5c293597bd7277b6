#include "citydata/addresses.h"

#include <algorithm>
#include <boost/geometry.hpp>
#include <boost/geometry/geometries/point_xy.hpp>
#include <boost/geometry/geometries/segment.hpp>
#include <boost/geometry/index/rtree.hpp>
#include <cstdlib>
#include <map>
#include <optional>
#include <set>

#include "citydata/lines.h"
#include "citydata/places.h"
#include "core/geo/streetaddress.h"

namespace citydata {
namespace {

constexpr long MOST_HOUSES = 99'999;  // of a street
constexpr double FARTHEST = 200;      // metres from a street to a made-up house

// A street, or a part of one that is cut off from the others.
struct Street {
  std::string name;
  Path line;
  bool isBridge;  // from end to end
};

struct Front {
  Building* house;
  double along;  // the street, from its beginning
  int side;      // 0 to its left, 1 to its right

  // 0 where it has none.
  int Number() const {
    return static_cast<int>(std::clamp(std::strtol(house->address.number.c_str(), nullptr, 10), 0L, MOST_HOUSES));
  }
};
using Fronts = std::vector<Front>;

std::vector<Street> NamedStreets(const Extract& extract) {
  std::map<std::string, Paths> ways;
  std::set<std::string> onLand;
  for (const Way& way : extract.ways)
    if (way.Has("name") && !corvantis::HasNoHouses(way["name"]) &&
        way.Is("highway", {"trunk", "primary", "secondary", "tertiary", "residential", "road", "unclassified",
                           "living_street", "pedestrian", "service"})) {
      ways[way["name"]].push_back(way.line);
      if (!way.IsBridge()) onLand.insert(way["name"]);
    }
  std::vector<Street> streets;
  for (auto& [name, lines] : ways)
    for (Path& line : Chain(std::move(lines), true)) streets.push_back({name, std::move(line), !onLand.contains(name)});
  return streets;
}

class StreetIndex {
 public:
  explicit StreetIndex(const std::vector<Street>& streets) : streets_(streets) {
    std::vector<Side> sides;
    for (size_t street = 0; street < streets.size(); ++street) {
      double length = 0;
      const Path& line = streets[street].line;
      for (size_t i = 1; i < line.size(); length += Distance(line[i - 1], line[i]), ++i)
        sides.push_back({{ToSpot(line[i - 1]), ToSpot(line[i])}, {street, i, length}});
      names_.insert(streets[street].name);
    }
    tree_ = Tree(sides);
  }

  // Puts the house on its own street where it has one, else on the nearest, and tells which.
  std::optional<size_t> Place(Building& house, std::vector<Fronts>& fronts, bool mayBeBridge = true) const {
    namespace index = boost::geometry::index;
    const std::string& name = house.address.street;
    const bool hasItsOwn = names_.contains(name);
    if (house.address.IsKnown() && !hasItsOwn) return std::nullopt;
    const auto accepts = [&](const Side& side) {
      const Street& street = streets_[side.second.street];
      return (!hasItsOwn || street.name == name) && (mayBeBridge || !street.isBridge);
    };
    const Point at = Middle(house.rings.front());
    const auto found = tree_.qbegin(index::nearest(ToSpot(at), 1) && index::satisfies(accepts));
    if (found == tree_.qend()) return std::nullopt;
    const auto [street, end, before] = found->second;
    const Point a = streets_[street].line[end - 1], b = streets_[street].line[end];
    if (house.isMadeUp && Distance(at, Nearest(at, a, b)) * GroundMeters(at) > FARTHEST) return std::nullopt;
    const bool isRight = (b.X - a.X) * (at.Y - a.Y) > (b.Y - a.Y) * (at.X - a.X);
    fronts[street].push_back({&house, before + Distance(a, Nearest(at, a, b)), isRight});
    return street;
  }

 private:
  struct Part {
    size_t street, end;
    double before;  // the length of the street up to here
  };
  using Spot = boost::geometry::model::d2::point_xy<double>;
  using Side = std::pair<boost::geometry::model::segment<Spot>, Part>;
  using Tree = boost::geometry::index::rtree<Side, boost::geometry::index::quadratic<16>>;

  static Spot ToSpot(Point p) { return {static_cast<double>(p.X), static_cast<double>(p.Y)}; }

  const std::vector<Street>& streets_;
  std::set<std::string> names_;
  Tree tree_;
};

// The numbers of all streets of one name.
class Numbers {
 public:
  void Take(const Front& front) {
    taken_.insert(front.house->address.number), highest_ = std::max(highest_, front.Number());
  }
  int Highest() const { return highest_; }

  // The next one on that side of the street. Where the map has no room for it, a letter tells the houses apart.
  std::string After(int& last) {
    while (true) {
      std::string number = std::to_string(last + 2);
      if (taken_.insert(number).second) {
        last += 2, highest_ = std::max(highest_, last);
        return number;
      }
      for (const char letter : {'a', 'b', 'c', 'd', 'e'})
        if (number = std::to_string(last) + letter; last > 0 && taken_.insert(number).second) return number;
      last += 2;
    }
  }

 private:
  std::set<std::string> taken_;
  int highest_ = 0;
};

bool IsNumbered(const Front& front) { return front.Number() > 0; }

// The number before the first one of that side.
int StartOf(const Fronts& side, int parity, int least) {
  const auto known = std::ranges::find_if(side, IsNumbered);
  if (known != side.end()) least = std::max<int>(1, known->Number() - 2 * (known - side.begin()));
  return least + (least % 2 != parity) - 2;
}

// Whether one more house fits before the next number that the map tells.
bool HasRoom(Fronts::const_iterator front, Fronts::const_iterator end, int last) {
  int drawn = 0;
  for (; front != end && !front->house->address.IsKnown(); ++front) drawn += !front->house->isMadeUp;
  return front == end || front->Number() <= last || last + 2 * (drawn + 1) < front->Number();
}

void NumberStreet(Fronts fronts, Numbers& numbers) {
  std::ranges::stable_sort(fronts, {}, &Front::along);
  Fronts known;
  std::ranges::copy_if(fronts, std::back_inserter(known), IsNumbered);
  if (!known.empty() && known.front().Number() > known.back().Number()) std::ranges::reverse(fronts);
  const auto isOddLeft = [](const Front& front) { return front.Number() % 2 != front.side; };
  const int oddSide = 2 * std::ranges::count_if(known, isOddLeft) >= std::ssize(known) ? 0 : 1;
  const int least = known.empty() ? numbers.Highest() + 1 : std::ranges::min(known, {}, &Front::Number).Number();
  for (const int side : {0, 1}) {
    Fronts along;
    std::ranges::copy_if(fronts, std::back_inserter(along), [&](const Front& front) { return front.side == side; });
    int last = StartOf(along, side == oddSide, least);
    for (auto front = along.begin(); front != along.end(); ++front)
      if (front->house->address.IsKnown())
        last = IsNumbered(*front) ? front->Number() : last;
      else if (!front->house->isMadeUp || HasRoom(front, along.end(), last))
        front->house->address.number = numbers.After(last);
  }
}

// Those that only stand below one.
Fronts TakeFromBridges(const std::vector<Street>& streets, std::vector<Fronts>& fronts) {
  Fronts below;
  for (size_t i = 0; i < streets.size(); ++i)
    if (streets[i].isBridge)
      std::erase_if(fronts[i], [&](const Front& front) {
        if (!front.house->address.IsKnown()) below.push_back(front);
        return !front.house->address.IsKnown();
      });
  return below;
}

// A latecomer takes a number after that of its neighbour.
void NumberBesideOthers(Building& house, const Street& street, const Fronts& fronts, Numbers& numbers) {
  const Front& own = fronts.back();
  const auto gap = [&](const Front& other) {
    return std::pair(other.side != own.side, std::abs(other.along - own.along));
  };
  const auto neighbour = std::ranges::min_element(fronts.begin(), fronts.end() - 1, {}, gap);
  int last = neighbour == fronts.end() - 1 ? 0 : neighbour->Number();
  house.address = {street.name, numbers.After(last)};
}

}  // namespace

std::string Address::In(const std::string& country) const {
  return IsKnown() ? corvantis::StreetAddress(country, street, number) : "";
}

// Of a house with several numbers, such as "17,19", people say the first. Some mappers have written more into the
// number: the street, as in "12 High", High Street, or an apartment, as in "4 1855".
Address AddressOf(const Feature& feature) {
  const std::string& street = feature[feature["addr:street"].empty() ? "addr:place" : "addr:street"];
  std::string number = feature["addr:housenumber"];
  number.resize(std::min(number.find_first_of(",;"), number.size()));
  const size_t space = std::min(number.find(' '), number.size());
  const bool isApartment = number.find_first_not_of("0123456789 ") == std::string::npos && space + 1 < number.size();
  if (isApartment) return {street, number.substr(space + 1)};
  if ((street + ' ').starts_with(number.substr(space).erase(0, 1) + ' ')) number.resize(space);
  return {street, number};
}

void NumberHouses(const Extract& extract, std::vector<Building>& houses) {
  const std::vector<Street> streets = NamedStreets(extract);
  const StreetIndex index(streets);
  std::vector<Fronts> fronts(streets.size());
  for (Building& house : houses) index.Place(house, fronts);
  const Fronts below = TakeFromBridges(streets, fronts);
  std::map<std::string, Numbers> numbers;
  for (size_t i = 0; i < streets.size(); ++i)
    for (const Front& front : fronts[i])
      if (front.house->address.IsKnown()) numbers[streets[i].name].Take(front);
  for (size_t i = 0; i < streets.size(); ++i) {
    for (const Front& front : fronts[i]) front.house->address.street = streets[i].name;
    NumberStreet(fronts[i], numbers[streets[i].name]);
  }
  for (const Front& front : below)
    if (const auto i = index.Place(*front.house, fronts, false))
      NumberBesideOthers(*front.house, streets[*i], fronts[*i], numbers[streets[*i].name]);
  std::erase_if(houses, [](const Building& house) { return house.isMadeUp && !house.address.IsKnown(); });
}

}  // namespace citydata
