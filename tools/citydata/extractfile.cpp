/*
 * Reads an OpenStreetMap file or text with libosmium and turns it into an Extract. Oversized tags
 * are refused before the library parses anything; then all objects are held in memory, sorted, and
 * passed over twice, first to learn which ways the multipolygons need, then to collect spots,
 * ways, areas and boundaries. After that the box is settled, and the sea and the waters that the
 * extract cuts are added. Refusals travel as std::length_error until Read turns them into the
 * std::runtime_error that callers get.
 */
#include <expat.h>

#include <algorithm>
#include <cctype>
#include <memory>
#include <osmium/area/assembler_legacy.hpp>
#include <osmium/area/multipolygon_manager_legacy.hpp>
#include <osmium/handler/node_locations_for_ways.hpp>
#include <osmium/index/map/sparse_mem_array.hpp>
#include <osmium/io/gzip_compression.hpp>
#include <osmium/io/pbf_input.hpp>
#include <osmium/io/xml_input.hpp>
#include <osmium/object_pointer_collection.hpp>
#include <osmium/osm/object_comparisons.hpp>
#include <osmium/visitor.hpp>
#include <regex>
#include <set>
#include <string_view>
#include <unordered_map>

#include "citydata/bunzip2.h"
#include "citydata/extract.h"
#include "citydata/sea.h"

namespace citydata {
namespace {

using Locations = osmium::index::map::SparseMemArray<osmium::unsigned_object_id_type, osmium::Location>;
using AreaMaker = osmium::area::MultipolygonManagerLegacy<osmium::area::AssemblerLegacy>;

// Bytes are counted in the library's unpacked buffers, not in the file.
constexpr size_t MOST_OBJECTS = 8'000'000, MOST_BYTES = 1'000'000'000;
constexpr size_t MOST_BYTES_OF_TAGS = 150'000'000;  // a large town has 10 million
constexpr size_t MOST_CUT_WATERS = 1000;
constexpr size_t MOST_POINTS = 2000;       // of a way; no map has more
constexpr double MOST_LINES = 10'000'000;  // metres that begin in a tile; dense towns have 500,000
constexpr int64_t MOST_TILES = 1200;
constexpr const char* ON_BOTH_SIDES =
    "This extract lies on both sides of the 180th meridian, where maps end. Cut out one side of it first, for example "
    "with \"osmium extract --bbox\".";
constexpr const char* TOO_LARGE =
    "This extract holds far more than a city. Cut one out of it first, some 30 km across at most, for example with "
    "\"osmium extract --bbox\".";

// The location must be valid, as lon() and lat() throw otherwise. Latitudes beyond 85 degrees are
// drawn back to 85.
Point ToPoint(osmium::Location location) {
  return FromDegrees(location.lon(), std::clamp(location.lat(), -85.0, 85.0));
}

// Some alleys are mapped with a bare number for a name, and some places with what there is: "playground, children".
bool HasCapital(const std::string& name) {
  // Bytes from 0x80 up belong to letters outside ASCII, so names in scripts without capitals are
  // kept. The unsigned type also keeps isupper defined for them.
  return std::ranges::any_of(name, [](unsigned char c) { return c >= 0x80 || std::isupper(c); });
}

// So are the signs on the grounds of stations and ports.
bool IsSign(const std::string& name) {
  static const std::regex sign("^(Stand [0-9]|Ferry to )| (Only|entrance)$");
  return std::regex_search(name, sign);
}

// Only the name is ever dropped, never the feature. The ending goes first, so that the tests see
// the name as it will be shown.
void CopyFeature(const osmium::OSMObject& from, Feature& to) {
  to.id = from.id();
  for (const auto& tag : from.tags()) to.tags.emplace(tag.key(), tag.value());
  const auto name = to.tags.find("name");
  if (name == to.tags.end()) return;
  constexpr std::string_view GONE = " (historical)";  // the school that an American house once was
  if (name->second.ends_with(GONE)) name->second.resize(name->second.size() - GONE.size());
  if (!HasCapital(name->second) || (to.Is("highway", {"service"}) && IsSign(name->second))) to.tags.erase(name);
}

template <class Nodes>
Path ToPath(const Nodes& nodes) {
  // Leaves out points that the extract lacks and those that fall on the same place as the one
  // before, so the result can be shorter than the list of nodes, or empty.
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
  // Clipper closes rings by itself, so the repeated first point goes. Outlines and holes are then
  // told apart by their direction alone. Callers still have to drop rings with fewer than three
  // points.
  if (ring.size() > 1 && ring.front() == ring.back()) ring.pop_back();
  if (ClipperLib::Orientation(ring) != outer) std::reverse(ring.begin(), ring.end());
  return ring;
}

bool IsMissing(const osmium::NodeRef& node) { return !node.location().valid(); }

// Takes objects from osmium::apply and fills the extract. Areas made from relations may arrive at
// any time until apply ends, so CutWaters is right only after that. The relations in shapes_ are
// pointers into the buffers of Objects, which must outlive the collector.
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
      // Compares ids rather than places, unlike ToPath, so that nodes and line keep the same
      // length and an index means the same point in both.
      if (!node.location().valid() || (!to.nodes.empty() && to.nodes.back() == node.ref())) continue;
      to.nodes.push_back(node.ref());
      to.line.push_back(ToPoint(node.location()));
    }
    // A closed way with missing points still becomes an area, its gaps bridged by straight lines.
    // Complete ones are left to the library.
    if (std::ranges::any_of(way.nodes(), IsMissing) && way.ends_have_same_id()) AddCutArea(way);
    if (to.nodes.size() > 1) extract_.ways.push_back(std::move(to));
  }

  // The library makes no area where the extract lacks a point of the outline.
  void AddCutArea(const osmium::Way& way) {
    Area area;
    CopyFeature(way, area);
    // The library's numbering keeps areas from ways and from relations apart: way 7 gives area 14,
    // relation 7 gives 15.
    area.id = osmium::object_id_to_area_id(way.id(), osmium::item_type::way);
    area.rings = {ToRing(way.nodes(), true)};
    if (area.rings.front().size() > 2) extract_.areas.push_back(std::move(area));
  }

  void relation(const osmium::Relation& relation) {
    if (relation.tags().has_tag("type", "multipolygon")) shapes_.push_back(&relation);
    if (!relation.tags().has_tag("type", "boundary")) return;
    Boundary& boundary = extract_.boundaries.emplace_back();
    CopyFeature(relation, boundary);
    for (const auto& member : relation.members())
      if (member.type() == osmium::item_type::way) boundary.ways.push_back(member.ref());
  }

  void area(const osmium::Area& area) {
    // Only relations are noted, since a way may bear the same number. This comes before thin rings
    // are dropped, so a relation whose rings all vanish doesn't count as cut.
    if (!area.from_way()) made_.insert(area.orig_id());
    Area to;
    CopyFeature(area, to);
    for (const auto& outer : area.outer_rings()) {
      to.rings.push_back(ToRing(outer, true));
      for (const auto& inner : area.inner_rings(outer)) to.rings.push_back(ToRing(inner, false));
    }
    std::erase_if(to.rings, [](const Path& ring) { return ring.size() < 3; });
    if (!to.rings.empty()) extract_.areas.push_back(std::move(to));
  }

  // Gathers the water relations that the library could make no area of, with those of their ways
  // that the extract holds. Members with the role "inner" are islands; any other role, even an
  // empty one, makes a shore.
  std::vector<CutWater> CutWaters() const {
    std::unordered_map<int64_t, const Path*> lines;
    for (const Way& way : extract_.ways) lines.emplace(way.id, &way.line);
    std::vector<CutWater> waters;
    for (const osmium::Relation* shape : shapes_) {
      Area tagged;
      CopyFeature(*shape, tagged);
      if (made_.contains(shape->id()) || !tagged.IsWater()) continue;
      tagged.id = osmium::object_id_to_area_id(shape->id(), osmium::item_type::relation);
      CutWater water{tagged, {}, {}};
      // Nodes, ways and relations are numbered separately, so a number found among the lines means
      // nothing until the member's type is checked.
      for (const auto& member : shape->members())
        if (const auto line = lines.find(member.ref()); member.type() == osmium::item_type::way && line != lines.end())
          (member.role() == std::string_view("inner") ? water.islands : water.shores).push_back(*line->second);
      if (!water.shores.empty() || !water.islands.empty()) waters.push_back(std::move(water));
    }
    if (waters.size() > MOST_CUT_WATERS) throw std::length_error(TOO_LARGE);
    return waters;
  }

 private:
  Extract& extract_;
  std::vector<const osmium::Relation*> shapes_;
  std::set<int64_t> made_;
};

// Opens the input anew, so the check reads from the beginning and takes nothing from the Reader
// that follows.
std::unique_ptr<osmium::io::Decompressor> Unpack(const osmium::io::File& file) {
  const auto& known = osmium::io::CompressionFactory::instance();
  if (file.buffer()) return known.create_decompressor(file.compression(), file.buffer(), file.buffer_size());
  return known.create_decompressor(file.compression(), osmium::io::detail::open_for_reading(file.filename()));
}

// With every megabyte the parser begins anew at the tag that isn't whole yet, and never comes to the end of a long one.
void CheckTags(const osmium::io::File& file) {
  constexpr int64_t LONGEST_TAG = 4 << 20, MOST_TEXT = 3'000'000'000;
  if (file.format() != osmium::io::file_format::xml) return;
  const auto text = Unpack(file);
  const std::unique_ptr<XML_ParserStruct, void (*)(XML_Parser)> parser(XML_ParserCreate(nullptr), XML_ParserFree);
  int64_t read = 0;
  for (std::string part = text->read(); !part.empty(); part = text->read()) {
    read += static_cast<int64_t>(part.size());
    const bool isXml = XML_Parse(parser.get(), part.data(), static_cast<int>(part.size()), false) == XML_STATUS_OK;
    if (!isXml) return;  // told by who reads the objects
    // The byte index is where the parser's current tag begins, so the difference is text that it
    // can't finish yet. With 10,000,000 bytes read and the parser at 5,000,000, the rest exceeds
    // 4,194,304 and the extract is refused. Both numbers count unpacked text.
    if (read > MOST_TEXT || read - XML_GetCurrentByteIndex(parser.get()) > LONGEST_TAG)
      throw std::length_error(TOO_LARGE);
  }
}

bool IsEndless(const osmium::OSMObject& object) {
  return object.type() == osmium::item_type::way &&
         static_cast<const osmium::Way&>(object).nodes().size() > MOST_POINTS;
}

// All objects of a file, each once and in order, whatever order the file has.
struct Objects {
  explicit Objects(const osmium::io::File& file) {
    osmium::io::Reader reader(file, osmium::osm_entity_bits::nwr, osmium::io::read_meta::no);
    box = reader.header().joined_boxes();
    size_t bytes = 0, tags = 0;
    while (osmium::memory::Buffer buffer = reader.read()) {
      bytes += buffer.committed();
      for (auto& object : buffer.select<osmium::OSMObject>()) {
        tags += object.tags().byte_size();
        if (!IsEndless(object)) sorted.osm_object(object);
      }
      // The sorted collection holds pointers into these buffers. Moving a buffer leaves its memory
      // in place, but dropping one would leave the pointers dangling.
      buffers.push_back(std::move(buffer));
      // Tested after each buffer, so that reading stops soon after a limit is passed instead of at
      // the end of the file.
      if (sorted.size() > MOST_OBJECTS || bytes > MOST_BYTES || tags > MOST_BYTES_OF_TAGS)
        throw std::length_error(TOO_LARGE);
    }
    // Closed explicitly, because an error that comes up this late would be lost in the destructor.
    reader.close();
    // Nodes come before ways and ways before relations, which the passes in Collect need. Sorting
    // also brings copies of an object together, and unique removes only neighbours.
    sorted.sort(osmium::object_order_type_id_reverse_version());
    sorted.unique(osmium::object_equal_type_id());
  }

  osmium::Box box;
  std::vector<osmium::memory::Buffer> buffers;
  osmium::ObjectPointerCollection sorted;
};

std::vector<CutWater> Collect(Objects& objects, Extract& extract) {
  osmium::area::AssemblerLegacy::config_type rules;
  // A relation whose rings can't be closed must yield no area at all, or CutWaters would take it
  // for complete.
  rules.create_empty_areas = false;
  AreaMaker areas(rules);
  // The first pass only learns the relations and their members; the lookup must be prepared before
  // the second pass asks for them.
  osmium::apply(objects.sorted.begin(), objects.sorted.end(), areas);
  areas.prepare_for_lookup();

  Locations locations, ofNegativeIds;  // editors number what is new downwards
  osmium::handler::NodeLocationsForWays<Locations, Locations> locate(locations, ofNegativeIds);
  // Ways that reach beyond the extract lack some nodes, and without this the first of them would
  // throw.
  locate.ignore_errors();
  Collector collector(extract);
  // The order of the handlers matters: locate writes the points into each way before the collector
  // and the area maker read them.
  osmium::apply(objects.sorted.begin(), objects.sorted.end(), locate, collector,
                areas.handler([&](const osmium::memory::Buffer& made) { osmium::apply(made, collector); }));
  return collector.CutWaters();
}

// Without the few that lead far away.
Box AroundRoads(const Extract& extract) {
  std::vector<int64_t> xs, ys;
  for (const Way& way : extract.ways)
    if (way.Has("highway")) xs.push_back(way.line.front().X), ys.push_back(way.line.front().Y);
  if (xs.empty()) throw std::length_error("This extract has no roads. Take one that holds a town with its streets.");
  std::ranges::sort(xs), std::ranges::sort(ys);
  // A thousandth is cut from either end of each axis: of 5000 roads, 5 at each end, so the indexes
  // 5 to 4994 remain. Below 1000 nothing is cut. The added 1 keeps the box from being empty when
  // there is a single road.
  const size_t first = xs.size() / 1000, last = xs.size() - 1 - first;
  return {{xs[first], ys[first]}, {xs[last] + 1, ys[last] + 1}};
}

bool IsTooLarge(const Box& box) {
  const TileRange tiles = TilesOf(box);
  // First and last tile both count: columns 10 to 39 and rows 5 to 44 make 30 * 40 = 1200 tiles,
  // which still pass.
  return (tiles.lastColumn - tiles.firstColumn + 1) * (tiles.lastRow - tiles.firstRow + 1) > MOST_TILES;
}

// Its parts lie far apart on the map, but not on the globe.
bool LiesAcrossTheEdge(const Extract& extract) {
  Box west, east;
  for (const Way& way : extract.ways)
    for (const Point& p : way.line) (p.X < WORLD_SIZE / 2 ? west : east).Add(p);
  // A town in the middle of the map has points in both halves too, but close together. In a world
  // 1000 units wide, points at 490 and 510 are 20 apart, while those at 10 and 990 are 980 apart,
  // more than half.
  return west.max.X > 0 && east.max.X > 0 && east.min.X - west.max.X > WORLD_SIZE / 2;
}

// Where thousands of long lines run side by side, cutting them to shape hardly ever ends.
void CheckLines(const Extract& extract) {
  std::map<std::pair<int64_t, int64_t>, double> meters;
  for (const Way& way : extract.ways)
    for (size_t i = 1; i < way.line.size(); ++i) {
      const Point from = way.line[i - 1];
      // A piece counts in full for the tile it begins in, however many it crosses.
      double& ofTile = meters[{from.X / TILE_SIZE, from.Y / TILE_SIZE}];
      ofTile += Distance(from, way.line[i]) * GroundMeters(from);
      if (ofTile > MOST_LINES)
        throw std::length_error("No town has so many lines side by side: this extract is damaged. Take another one.");
    }
}

// Runs the steps in the order they depend on: CheckTags has to come before Objects, whose parser
// would get stuck on an overlong tag, and the box has to be small enough before the slower work on
// lines and sea.
Extract Read(const osmium::io::File& file) try {
  Extract extract;
  CheckTags(file);
  Objects objects(file);
  const std::vector<CutWater> waters = Collect(objects, extract);
  if (objects.box.valid()) extract.box.Add(Path{ToPoint(objects.box.bottom_left()), ToPoint(objects.box.top_right())});
  // A header may claim far more than the file holds, so a box that is too large gets a second
  // chance with the one around the roads. Only if that fails as well is the extract refused.
  if (!objects.box.valid() || IsTooLarge(extract.box)) extract.box = AroundRoads(extract);
  if (IsTooLarge(extract.box)) throw std::length_error(LiesAcrossTheEdge(extract) ? ON_BOTH_SIDES : TOO_LARGE);
  CheckLines(extract);
  AddSea(extract);
  for (const CutWater& water : waters) AddCutWater(water, extract);
  return extract;
} catch (const std::length_error& refusal) {
  throw std::runtime_error(refusal.what());
} catch (const std::exception& failure) {
  throw std::runtime_error(
      std::string("This is no map that can be read. Take an OpenStreetMap extract whose name ends in .osm.pbf, .osm, "
                  ".osm.gz or .osm.bz2. (") +
      failure.what() + ")");
}

}  // namespace

Extract ReadExtract(const std::filesystem::path& file) {
  RegisterBunzip2();
  // Made absolute, since the library would fetch a name that looks like an address.
  return Read(osmium::io::File(std::filesystem::absolute(file).string()));
}

// The File only points at the text, which therefore has to live until Read returns.
Extract ParseExtract(const std::string& xml) { return Read(osmium::io::File(xml.data(), xml.size(), "osm")); }

}  // namespace citydata
