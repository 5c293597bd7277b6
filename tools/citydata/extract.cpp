#include "citydata/extract.h"

#include <algorithm>
#include <cstdlib>
#include <osmium/area/assembler_legacy.hpp>
#include <osmium/area/multipolygon_manager_legacy.hpp>
#include <osmium/handler/node_locations_for_ways.hpp>
#include <osmium/index/map/sparse_mem_array.hpp>
#include <osmium/io/pbf_input.hpp>
#include <osmium/io/xml_input.hpp>
#include <osmium/visitor.hpp>

namespace citydata {
namespace {

using Locations = osmium::index::map::SparseMemArray<osmium::unsigned_object_id_type, osmium::Location>;
using AreaMaker = osmium::area::MultipolygonManagerLegacy<osmium::area::AssemblerLegacy>;

Point ToPoint(osmium::Location location) { return FromDegrees(location.lon(), location.lat()); }

void CopyFeature(const osmium::OSMObject& from, Feature& to) {
  to.id = from.id();
  for (const auto& tag : from.tags()) to.tags.emplace(tag.key(), tag.value());
}

template <class Nodes>
Path ToPath(const Nodes& nodes) {
  Path path;
  for (const auto& node : nodes) {
    if (!node.location().valid()) continue;
    const Point point = ToPoint(node.location());
    if (path.empty() || path.back() != point) path.push_back(point);
  }
  return path;
}

Path ToRing(const osmium::NodeRefList& nodes, bool outer) {
  Path ring = ToPath(nodes);
  if (ring.size() > 1 && ring.front() == ring.back()) ring.pop_back();
  if (ClipperLib::Orientation(ring) != outer) std::reverse(ring.begin(), ring.end());
  return ring;
}

class Collector : public osmium::handler::Handler {
 public:
  explicit Collector(Extract& extract) : extract_(extract) {}

  void node(const osmium::Node& node) {
    if (node.tags().empty() || !node.location().valid()) return;
    Spot& spot = extract_.spots.emplace_back();
    CopyFeature(node, spot);
    spot.at = ToPoint(node.location());
  }

  void way(const osmium::Way& way) {
    Way to;
    CopyFeature(way, to);
    for (const auto& node : way.nodes()) {
      if (!node.location().valid() || (!to.nodes.empty() && to.nodes.back() == node.ref())) continue;
      to.nodes.push_back(node.ref());
      to.line.push_back(ToPoint(node.location()));
    }
    if (to.nodes.size() > 1) extract_.ways.push_back(std::move(to));
  }

  void relation(const osmium::Relation& relation) {
    if (!relation.tags().has_tag("type", "boundary")) return;
    Boundary& boundary = extract_.boundaries.emplace_back();
    CopyFeature(relation, boundary);
    for (const auto& member : relation.members())
      if (member.type() == osmium::item_type::way) boundary.ways.push_back(member.ref());
  }

  void area(const osmium::Area& area) {
    Area to;
    CopyFeature(area, to);
    for (const auto& outer : area.outer_rings()) {
      to.rings.push_back(ToRing(outer, true));
      for (const auto& inner : area.inner_rings(outer)) to.rings.push_back(ToRing(inner, false));
    }
    std::erase_if(to.rings, [](const Path& ring) { return ring.size() < 3; });
    if (!to.rings.empty()) extract_.areas.push_back(std::move(to));
  }

 private:
  Extract& extract_;
};

Extract Read(const osmium::io::File& file) {
  Extract extract;
  osmium::area::AssemblerLegacy::config_type rules;
  rules.create_empty_areas = false;
  AreaMaker areas(rules);
  osmium::relations::read_relations(file, areas);

  osmium::io::Reader reader(file);
  const osmium::Box box = reader.header().joined_boxes();
  if (box.valid()) {
    extract.box.Add(ToPoint(box.bottom_left()));
    extract.box.Add(ToPoint(box.top_right()));
  }
  Locations locations;
  osmium::handler::NodeLocationsForWays locate(locations);
  locate.ignore_errors();
  Collector collector(extract);
  osmium::apply(reader, locate, collector,
                areas.handler([&](const osmium::memory::Buffer& made) { osmium::apply(made, collector); }));
  reader.close();
  return extract;
}

}  // namespace

const std::string& Feature::operator[](std::string_view key) const {
  static const std::string none;
  const auto tag = tags.find(key);
  return tag == tags.end() ? none : tag->second;
}

bool Feature::Is(std::string_view key, std::initializer_list<std::string_view> values) const {
  const auto tag = tags.find(key);
  return tag != tags.end() && std::find(values.begin(), values.end(), tag->second) != values.end();
}

double Feature::Number(std::string_view key, double otherwise) const {
  const std::string& text = (*this)[key];
  char* end = nullptr;
  const double number = std::strtod(text.c_str(), &end);
  return end == text.c_str() ? otherwise : number;
}

double Area::SquareMeters() const {
  double size = 0;
  for (const Path& ring : rings) size += ClipperLib::Area(ring);
  const double unit = GroundMeters(rings.front().front());
  return size * unit * unit;
}

bool Area::Contains(Point p) const {
  int inside = 0;
  for (const Path& ring : rings) inside += ClipperLib::PointInPolygon(p, ring) != 0;
  return inside % 2 == 1;
}

bool Area::IsWater() const {
  return Is("natural", {"water"}) || Is("waterway", {"riverbank", "dock"}) || Is("landuse", {"reservoir", "basin"});
}

Path Extract::OutlineOf(int64_t id) const {
  const auto boundary = std::find_if(boundaries.begin(), boundaries.end(), [&](auto& b) { return b.id == id; });
  if (boundary == boundaries.end()) return {};
  Paths parts;
  for (const Way& way : ways)
    if (std::count(boundary->ways.begin(), boundary->ways.end(), way.id)) parts.push_back(way.line);
  Path outline;
  while (!parts.empty()) {
    const auto gap = [&](Point p) { return outline.empty() ? 0 : Distance(outline.back(), p); };
    const auto next = std::min_element(parts.begin(), parts.end(), [&](const Path& a, const Path& b) {
      return std::min(gap(a.front()), gap(a.back())) < std::min(gap(b.front()), gap(b.back()));
    });
    if (gap(next->back()) < gap(next->front())) std::reverse(next->begin(), next->end());
    outline.insert(outline.end(), next->begin(), next->end());
    parts.erase(next);
  }
  return outline;
}

Paths AroundStreets(const Extract& extract, double distance) {
  ClipperLib::ClipperOffset offset(2, distance / 5);
  for (const Way& way : extract.ways)
    if (way.Is("highway", {"residential", "living_street"}))
      offset.AddPath(way.line, ClipperLib::jtRound, ClipperLib::etOpenRound);
  Paths land;
  offset.Execute(land, distance);
  return land;
}

Extract ReadExtract(const std::filesystem::path& file) { return Read(osmium::io::File(file.string())); }

Extract ParseExtract(const std::string& xml) { return Read(osmium::io::File(xml.data(), xml.size(), "osm")); }

}  // namespace citydata
