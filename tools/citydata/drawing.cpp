/*
 * Turns an extract into drawings of map tiles at two levels of detail, near and far. The
 * constructor does the work that concerns the whole city once: it sorts areas and ways by feature,
 * thins them, joins lines, picks the street names and stores each shape with its box. OfTile only
 * reads that store; it picks the shapes whose boxes overlap the tile, cuts them to it and writes
 * points as offsets from the tile's corner. Tolerances are given in metres and converted to map
 * units through GroundMeters.
 */
#include "citydata/drawing.h"

#include <algorithm>
#include <map>
#include <optional>
#include <stdexcept>

#include "citydata/lines.h"
#include "citydata/triangles.h"

namespace citydata {
namespace {

using corvantis::MapFeature;
using corvantis::TileDrawing;

// Points are written as offsets from the corner of a TILE_SIZE tile, so both sizes must agree or
// the drawing would be scaled wrongly.
static_assert(TileDrawing::SIZE == TILE_SIZE);

// On the ground, in metres.
constexpr double FAR_TOLERANCE = 3.5;
constexpr double FAR_LEAST_SIDE = 25;  // areas smaller than a square of this side vanish
constexpr double NEAR_TOLERANCE = 0.3;
constexpr double STREET_REACH = 40;   // of the houses along a street
constexpr double NAME_DISTANCE = 40;  // between the two lanes of a street, which need one name

constexpr double SHARPEST_JOIN = -0.3;  // as a cosine: the two lanes of a street are not one line

constexpr size_t MOST_POINTS = 60000;  // so that 16 bits count them

// The first match wins: an area tagged as both a building and a park is a building, while
// building=no goes on to the later tests. An empty result means that the area isn't drawn.
std::optional<MapFeature> FeatureOf(const Area& area) {
  if (area.Has("building") && area["building"] != "no") return MapFeature::BUILDING;
  if (area.IsWater()) return MapFeature::WATER;
  if (area.Is("landuse", {"forest"}) || area.Is("natural", {"wood"})) return MapFeature::FOREST;
  if (area.Is("leisure", {"pitch", "track", "stadium"})) return MapFeature::PITCH;
  if (area.Is("leisure", {"park", "garden", "golf_course", "playground"}) ||
      area.Is("landuse", {"grass", "village_green", "cemetery", "allotments", "recreation_ground"}) ||
      area.Is("natural", {"scrub", "wetland", "grassland", "heath"}))
    return MapFeature::GREEN;
  if (area.Is("landuse", {"farmland", "farm", "meadow", "orchard", "vineyard"})) return MapFeature::FIELD;
  if (area.Is("landuse", {"residential", "commercial", "retail", "industrial", "garages", "farmyard", "railway"}))
    return MapFeature::BUILT_UP;
  return {};
}

// Links rank one step below their road, so a motorway_link is drawn as PRIMARY. The highway tag is
// looked at first, so a street with tram rails on the same way stays a street.
std::optional<MapFeature> FeatureOf(const Way& way) {
  static const std::map<std::string, MapFeature, std::less<>> ROADS = {
      {"motorway", MapFeature::MOTORWAY},
      {"trunk", MapFeature::MOTORWAY},
      {"motorway_link", MapFeature::PRIMARY},
      {"trunk_link", MapFeature::PRIMARY},
      {"primary", MapFeature::PRIMARY},
      {"primary_link", MapFeature::SECONDARY},
      {"secondary", MapFeature::SECONDARY},
      {"secondary_link", MapFeature::TERTIARY},
      {"tertiary", MapFeature::TERTIARY},
      {"tertiary_link", MapFeature::RESIDENTIAL},
      {"residential", MapFeature::RESIDENTIAL},
      {"unclassified", MapFeature::RESIDENTIAL},
      {"living_street", MapFeature::RESIDENTIAL},
      {"road", MapFeature::RESIDENTIAL},
      {"service", MapFeature::SERVICE},
      {"pedestrian", MapFeature::SERVICE},
      {"track", MapFeature::PATH},
      {"path", MapFeature::PATH},
      {"footway", MapFeature::PATH},
      {"cycleway", MapFeature::PATH},
      {"bridleway", MapFeature::PATH},
      {"steps", MapFeature::PATH},
  };
  if (const auto road = ROADS.find(way["highway"]); road != ROADS.end()) return road->second;
  if (way.Is("railway", {"rail", "light_rail", "tram"})) return MapFeature::RAIL;
  if (way.Is("waterway", {"river", "stream", "canal", "drain", "ditch"}) && !way.Has("tunnel"))
    return MapFeature::STREAM;
  return {};
}

bool ShowsFromAfar(MapFeature feature) {
  return feature != MapFeature::BUILDING && feature != MapFeature::BUILDING_EDGE && feature != MapFeature::STREAM &&
         feature != MapFeature::PATH && feature != MapFeature::SERVICE;
}

// The box is computed once here, so that OfTile can skip shapes far from a tile without looking at
// their points.
Drawing::Shape MakeShape(MapFeature feature, Paths paths) {
  Drawing::Shape shape{feature, std::move(paths), {}};
  shape.box.Add(shape.paths);
  return shape;
}

// Drops rings below leastArea, in square map units, and those left with fewer than three corners.
// This holds for holes too, so a small hole is filled in.
Paths ThinRings(const Paths& rings, double tolerance, double leastArea) {
  Paths thinned;
  for (const Path& ring : rings) {
    // Clipper's area is signed by the direction of the ring, and holes run the other way, so only
    // the absolute value can be compared.
    if (std::abs(ClipperLib::Area(ring)) < leastArea) continue;
    // The ring is closed for thinning so that its last side counts as well; the repeated point
    // comes off again afterwards.
    Path line = Thin(Closed(ring), tolerance);
    line.pop_back();
    if (line.size() > 2) thinned.push_back(std::move(line));
  }
  return thinned;
}

Paths CloseAll(const Paths& rings) {
  Paths lines;
  for (const Path& ring : rings) lines.push_back(Closed(ring));
  return lines;
}

// Lines are cut as open paths, so no side is added along the edge of the tile. Those wholly inside
// are copied as they are, and those whose box misses the tile are dropped, which leaves Clipper
// only the ones near the edge.
Paths CutLines(const std::vector<const Drawing::Shape*>& shapes, const Box& tile) {
  ClipperLib::Clipper clipper;
  Paths lines;
  for (const Drawing::Shape* shape : shapes)
    for (const Path& line : shape->paths) {
      Box box;
      box.Add(line);
      if (tile.Contains(box.min) && tile.Contains(box.max))
        lines.push_back(line);
      else if (tile.Overlaps(box))
        clipper.AddPath(line, ClipperLib::ptSubject, false);
    }
  clipper.AddPath(tile.Outline(), ClipperLib::ptClip, true);
  // Clipper gives back open paths only through a PolyTree; executing into plain paths fails when
  // the subject has open ones.
  ClipperLib::PolyTree tree;
  clipper.Execute(ClipperLib::ctIntersection, tree);
  Paths cut;
  ClipperLib::OpenPathsFromPolyTree(tree, cut);
  lines.insert(lines.end(), cut.begin(), cut.end());
  return lines;
}

template <class Number>
void AddPoints(const Path& path, const Box& tile, std::vector<Number>& points) {
  // Names aren't cut to their tile, so their offsets can be negative or larger than TILE_SIZE, and
  // the number type of the vector has to hold that.
  for (const Point& p : path) {
    points.push_back(static_cast<Number>(p.X - tile.min.X));
    points.push_back(static_cast<Number>(p.Y - tile.min.Y));
  }
}

// Packs many pieces of one feature into few parts, each with at most MOST_POINTS points, because
// triangles refer to points by 16-bit numbers.
void AddAreas(MapFeature feature, const Paths& rings, const Box& tile, TileDrawing::Detail& detail) {
  std::shared_ptr<TileDrawing::Areas> part;
  for (const Paths& piece : Pieces(rings)) {
    const Triangles triangles = Triangulate(piece);
    // A single piece is never split between parts, so one that is too large on its own can't be
    // stored.
    if (triangles.points.size() > MOST_POINTS) throw std::length_error("an area with too many corners for one tile");
    // There are two numbers per point, hence the halving. A part with 59,000 points that should
    // take 2,000 more would exceed the limit, so a new part begins.
    if (!part || part->points.size() / 2 + triangles.points.size() > MOST_POINTS) {
      part = detail.areas.emplace_back(std::make_shared<TileDrawing::Areas>());
      part->feature = feature;
    }
    // The corners of each piece count from 0, so they are shifted by the points that the part
    // already holds. This must be read before AddPoints appends more.
    const size_t first = part->points.size() / 2;
    for (const int corner : triangles.corners) part->triangles.push_back(static_cast<uint16_t>(first + corner));
    AddPoints(triangles.points, tile, part->points);
  }
}

// Without the care that shapes need which may touch.
void AddHouses(const Paths& houses, const Box& tile, TileDrawing::Detail& detail) {
  std::shared_ptr<TileDrawing::Areas> part;
  for (const Path& house : houses) {
    // Looking at one corner is enough, since AddHouse puts a house on this list only if all its
    // corners lie in the same tile.
    if (!tile.Contains(house.front())) continue;
    if (!part || part->points.size() / 2 + house.size() > MOST_POINTS) {
      part = detail.areas.emplace_back(std::make_shared<TileDrawing::Areas>());
      part->feature = MapFeature::BUILDING;
    }
    // Splits the house along the diagonal from corner 0 to corner 2. This relies on four corners
    // in order around a convex shape.
    for (const int corner : {0, 1, 2, 0, 2, 3})
      part->triangles.push_back(static_cast<uint16_t>(part->points.size() / 2 + corner));
    AddPoints(house, tile, part->points);
  }
}

void AddLines(MapFeature feature, const Paths& lines, const Box& tile, TileDrawing::Detail& detail) {
  // The box of a line can overlap the tile though the line itself misses it. Then nothing is left
  // after the cut, and no empty part is made.
  if (lines.empty()) return;
  const auto part = detail.lines.emplace_back(std::make_shared<TileDrawing::Lines>());
  part->feature = feature;
  for (const Path& line : lines) {
    // All lines of a part share one list of points; the counts tell where each ends.
    part->counts.push_back(static_cast<uint16_t>(line.size()));
    AddPoints(line, tile, part->points);
  }
}

// The cosine of the turn at b.
double Straightness(const Point& a, const Point& b, const Point& c) {
  // Gives 1 for straight on, 0 for a right angle and -1 for a full turn back. From (0,0) over
  // (10,0) to (10,10) the product is 0. The lower bound of 1 below avoids a division by zero where
  // points coincide.
  const double dot = static_cast<double>(b.X - a.X) * (c.X - b.X) + static_cast<double>(b.Y - a.Y) * (c.Y - b.Y);
  return dot / std::max(Distance(a, b) * Distance(b, c), 1.0);
}

// Joins pieces that meet at their ends, each with the one that goes on most straight. The longest line comes first.
Paths JoinLines(const Paths& pieces) {
  // Each piece is entered under both of its ends, because pieces may have been drawn in either
  // direction. Ends must match exactly to meet, and each piece needs at least two points.
  std::multimap<std::pair<int64_t, int64_t>, size_t> ends;
  for (size_t i = 0; i < pieces.size(); ++i)
    for (const Point& end : {pieces[i].front(), pieces[i].back()}) ends.insert({{end.X, end.Y}, i});
  std::vector<bool> used(pieces.size());
  const auto extend = [&](Path& line) {
    Path best;
    size_t bestIndex = 0;
    const auto straightness = [&](const Path& piece) {
      return Straightness(line[line.size() - 2], line.back(), piece[1]);
    };
    for (auto [at, last] = ends.equal_range({line.back().X, line.back().Y}); at != last; ++at) {
      if (used[at->second]) continue;
      Path piece = pieces[at->second];
      if (piece.front() != line.back()) std::reverse(piece.begin(), piece.end());
      // The first candidate has to beat SHARPEST_JOIN, which rules out turns of more than about
      // 107 degrees; later ones have to beat the best so far.
      if (straightness(piece) > (best.empty() ? SHARPEST_JOIN : straightness(best)))
        best = piece, bestIndex = at->second;
    }
    if (best.empty()) return false;
    used[bestIndex] = true;
    // The first point of the piece is the last of the line, so it is left out.
    line.insert(line.end(), best.begin() + 1, best.end());
    return true;
  };
  Paths joined;
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (used[i]) continue;
    used[i] = true;
    Path& line = joined.emplace_back(pieces[i]);
    while (extend(line)) continue;
    // extend only adds at the back, so the line is turned around to grow at its other end. Each
    // success uses up a piece, so both loops end.
    std::reverse(line.begin(), line.end());
    while (extend(line)) continue;
  }
  // FindNames relies on this order: it keeps the longer of two parallel lines.
  std::stable_sort(joined.begin(), joined.end(), [](const Path& a, const Path& b) { return Length(a) > Length(b); });
  return joined;
}

bool RunsAlong(const Path& line, const Path& other, double distance) {
  const Point middle = line[line.size() / 2];
  for (size_t i = 1; i < other.size(); ++i)
    if (Distance(middle, Nearest(middle, other[i - 1], other[i])) < distance) return true;
  return false;
}

std::vector<Drawing::Name> FindNames(const Extract& extract) {
  std::map<std::pair<std::string, MapFeature>, Paths> streets;
  for (const Way& way : extract.ways) {
    const std::optional<MapFeature> feature = FeatureOf(way);
    // An empty optional compares less than any value, so ways without a feature drop out here.
    // Which features get names depends on the order of the MapFeature values.
    if (feature >= MapFeature::SERVICE && way.Has("name")) streets[{way["name"], *feature}].push_back(way.line);
  }
  std::vector<Drawing::Name> names;
  for (const auto& [street, pieces] : streets) {
    Paths lines;
    for (Path& line : JoinLines(pieces)) {
      const double lanes = NAME_DISTANCE / GroundMeters(line.front());
      if (std::any_of(lines.begin(), lines.end(), [&](const Path& known) { return RunsAlong(line, known, lanes); }))
        continue;
      // A twentieth of 40 metres, so names follow their street to within 2 metres. The unthinned
      // line is kept for comparison with the next ones.
      names.push_back({street.first, street.second, Thin(line, lanes / 20)});
      lines.push_back(std::move(line));
    }
  }
  return names;
}

}  // namespace

Drawing::Drawing(const Extract& extract, const Box& box, const Paths& houses) : names_(FindNames(extract)) {
  // Map units per metre, taken at one corner for the whole city. If a unit were half a metre, this
  // would be 2, and the least area 625 * 4 = 2500 square units.
  const double meter = 1 / GroundMeters(box.min);
  const double leastArea = FAR_LEAST_SIDE * FAR_LEAST_SIDE * meter * meter;
  Box wide = box;
  wide.Grow(TILE_SIZE / 8);  // keeps the sides of the cut out of sight

  std::map<MapFeature, Paths> areas;
  // Streets make a place look built up where the extract doesn't say so.
  areas[MapFeature::BUILT_UP] = AroundStreets(extract, STREET_REACH * meter);
  for (const Area& area : extract.areas) {
    const std::optional<MapFeature> feature = FeatureOf(area);
    if (feature == MapFeature::BUILDING) {
      AddBuilding(area.rings);
    } else if (feature) {
      Paths& all = areas[*feature];
      all.insert(all.end(), area.rings.begin(), area.rings.end());
    }
  }
  for (const Path& house : houses) AddHouse(house);
  for (const auto& [feature, paths] : areas) {
    const auto add = [feature = feature](const Paths& rings, Detail& detail) {
      for (const Paths& piece : Pieces(rings)) {
        detail.areas.push_back(MakeShape(feature, piece));
        // The shore is taken from the piece before any tile cuts it. Outlining the cut areas
        // instead would draw a shore along every tile edge that crosses water.
        if (feature == MapFeature::WATER) detail.lines.push_back(MakeShape(MapFeature::SHORE, CloseAll(piece)));
      }
    };
    // A least area of 0 keeps small areas up close; only the far version, thinned further from
    // this one, drops them.
    const Paths near = ThinRings(Cut(paths, wide), NEAR_TOLERANCE * meter, 0);
    add(near, near_);
    if (ShowsFromAfar(feature)) add(ThinRings(near, FAR_TOLERANCE * meter, leastArea), far_);
  }
  AddWays(extract, meter);
}

void Drawing::AddBuilding(const Paths& rings) {
  near_.areas.push_back(MakeShape(MapFeature::BUILDING, rings));
  // Edges are stored as lines of their own, so that a building cut by a tile gets no edge along
  // the cut.
  near_.lines.push_back(MakeShape(MapFeature::BUILDING_EDGE, CloseAll(rings)));
}

// A house within one tile needs no cutting and takes the short way through AddHouses. One that
// crosses into another tile is treated like any other building, so that each tile gets its share.
void Drawing::AddHouse(const Path& house) {
  const Point first = house.front();
  const Box tile = TileBox(first.X / TILE_SIZE, first.Y / TILE_SIZE);
  if (!std::ranges::all_of(house, [&](Point corner) { return tile.Contains(corner); })) return AddBuilding({house});
  houses_.push_back(house);
  near_.lines.push_back(MakeShape(MapFeature::BUILDING_EDGE, {Closed(house)}));
}

// Long lines draw faster than the pieces that an extract cuts them into, and their dashes run through.
void Drawing::AddWays(const Extract& extract, double meter) {
  std::map<MapFeature, Paths> near, far;
  for (const Way& way : extract.ways) {
    const std::optional<MapFeature> feature = FeatureOf(way);
    // Ways marked as areas are surfaces, and a line along their outline would look like a road.
    if (!feature || way["area"] == "yes") continue;
    near[*feature].push_back(way.line);
    // Sidings show only up close. Near and far lines are therefore joined separately, as the
    // pieces that meet can differ.
    const bool isSiding = feature == MapFeature::RAIL && way.Has("service");
    if (ShowsFromAfar(*feature) && !isSiding) far[*feature].push_back(way.line);
  }
  // Joining comes before thinning because it compares end points exactly, and thinning can then
  // also drop needless points at the joints.
  const auto add = [](const std::map<MapFeature, Paths>& ways, double tolerance, Detail& detail) {
    for (const auto& [feature, pieces] : ways)
      for (const Path& line : JoinLines(pieces)) detail.lines.push_back(MakeShape(feature, {Thin(line, tolerance)}));
  };
  add(near, NEAR_TOLERANCE * meter, near_);
  add(far, FAR_TOLERANCE * meter, far_);
}

TileDrawing Drawing::OfTile(int64_t column, int64_t row) const {
  const Box tile = TileBox(column, row);
  TileDrawing drawing;
  const auto fill = [&](const Detail& from, TileDrawing::Detail& to) {
    const auto touching = [&](const std::vector<Shape>& shapes) {
      std::map<MapFeature, std::vector<const Shape*>> found;
      for (const Shape& shape : shapes)
        if (shape.box.Overlaps(tile)) found[shape.feature].push_back(&shape);
      return found;
    };
    for (const auto& [feature, shapes] : touching(from.areas)) {
      Paths rings;
      // All rings of one feature are cut together, so that AddAreas can pack them into shared
      // parts.
      for (const Shape* shape : shapes) rings.insert(rings.end(), shape->paths.begin(), shape->paths.end());
      AddAreas(feature, Cut(rings, tile), tile, to);
    }
    for (const auto& [feature, shapes] : touching(from.lines)) AddLines(feature, CutLines(shapes, tile), tile, to);
  };
  fill(far_, drawing.far);
  fill(near_, drawing.near);
  AddHouses(houses_, tile, drawing.near);
  for (const Name& name : names_) {
    // A name goes whole to the tile that holds its middle point, so it isn't repeated in the
    // others that its line crosses.
    if (!tile.Contains(name.line[name.line.size() / 2])) continue;
    const auto to = drawing.names.emplace_back(std::make_shared<TileDrawing::Name>());
    to->text = name.text;
    to->feature = name.feature;
    AddPoints(name.line, tile, to->points);
  }
  return drawing;
}

}  // namespace citydata
