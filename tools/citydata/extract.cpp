/*
 * Answers questions about the tags and shapes of an extract. The lookups in Feature carry the
 * tests of Way and Area, while measuring and offsetting are left to the plane's helpers and
 * Clipper. Nothing here changes an extract.
 */
#include "citydata/extract.h"

#include <algorithm>
#include <cstdlib>

#include "citydata/lines.h"
#include "engine/base/ignorecase.h"

namespace citydata {

const std::string& Feature::operator[](std::string_view key) const {
  // Static, so that the returned reference stays valid when the tag is missing.
  static const std::string none;
  const auto tag = tags.find(key);
  return tag == tags.end() ? none : tag->second;
}

bool Feature::Is(std::string_view key, std::initializer_list<std::string_view> values) const {
  const auto tag = tags.find(key);
  return tag != tags.end() && std::find(values.begin(), values.end(), tag->second) != values.end();
}

std::set<std::string> Feature::Names() const {
  std::set<std::string> names;
  for (const auto& [key, value] : tags)
    if (key == "name" || key.starts_with("name:") || key == "int_name" || key == "alt_name") names.insert(value);
  return names;
}

bool Feature::IsCalled(const std::string& name) const {
  return std::ranges::any_of(Names(), [&](const std::string& own) { return engine::EqualIgnoringCase(own, name); });
}

double Feature::Number(std::string_view key, double otherwise) const {
  const std::string& text = (*this)[key];
  // strtod stops at the first character that is no part of a number: "12 m" gives 12. If it reads
  // nothing, end stays at the start and the default is returned.
  char* end = nullptr;
  const double number = std::strtod(text.c_str(), &end);
  return end == text.c_str() ? otherwise : number;
}

double Area::SquareMeters() const {
  // The scale is taken at the first point of the first ring, so there must be one. It counts twice
  // for an area: at 0.5 m per unit, 400 square units are 100 square metres.
  const double unit = GroundMeters(rings.front().front());
  return AreaOf(rings) * unit * unit;
}

bool Area::Contains(Point p) const { return IsInside(p, rings); }

bool Way::IsBridge() const { return Has("bridge") && !Is("bridge", {"no", "abandoned"}); }

bool Area::IsWater() const {
  return Is("natural", {"water"}) || Is("waterway", {"riverbank", "dock"}) || Is("landuse", {"reservoir", "basin"});
}

Paths LinesOf(const Extract& extract, const std::vector<int64_t>& ways) {
  // The lines come in the order of the extract, not in that of the list.
  const std::set<int64_t> wanted(ways.begin(), ways.end());
  Paths lines;
  for (const Way& way : extract.ways)
    if (wanted.contains(way.id)) lines.push_back(way.line);
  return lines;
}

Paths AroundStreets(const Extract& extract, double distance) {
  // The second argument is how far the rounded ends and corners may stray from a true arc: at a
  // distance of 100 units, 20. A larger share gives fewer points.
  ClipperLib::ClipperOffset offset(2, distance / 5);
  for (const Way& way : extract.ways)
    if (way.Is("highway", {"residential", "living_street"}))
      offset.AddPath(way.line, ClipperLib::jtRound, ClipperLib::etOpenRound);
  Paths land;
  offset.Execute(land, distance);
  return land;
}

}  // namespace citydata
