/*
 * Works out the rings within which a city lies, from administrative boundaries or, where these
 * don't serve, from where streets lie close together. The lines of a boundary are chained to rings
 * and gaps closed with straight sides; the share that is guessed helps decide whether the boundary
 * is usable. OutlineNamed tries the strictest source first and falls back step by step, while
 * ChooseOutline weighs boundaries by the streets that start in them. Outlines point into the
 * extract and the networks, which have to outlive them.
 */
#include "citydata/outline.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "citydata/districts.h"
#include "citydata/guesses.h"
#include "citydata/lines.h"
#include "citydata/regions.h"
#include "engine/base/ignorecase.h"

namespace citydata {
namespace {

constexpr int SETTLED_CELLS = 32;  // along a tile
constexpr double AROUND_STREETS = 200;
constexpr double AROUND_PLACE = 1000;
constexpr double MOST_MISSING = 0.15;     // of the length of a boundary
constexpr double HARDLY_A_CORNER = 0.35;  // with more missing, it doesn't tell on which side the town lies
constexpr double NEARLY_AS_MANY = 0.9;

struct Rings {
  Paths rings;
  double missing = 1;  // the share of their length that is guessed
};

// Straight lines close the gaps, the shortest first. Returns their length.
double CloseGaps(Paths parts, Paths& rings) {
  double gaps = 0;
  for (Path ring; !parts.empty() || !ring.empty();) {
    // The ring grows at its back, towards the nearest loose end of a part. While it is empty the
    // distances are 0, so the first part starts it at no cost.
    const auto gap = [&](Point p) { return ring.empty() ? 0 : Distance(ring.back(), p); };
    const auto nearer = [&](const Path& part) { return std::min(gap(part.front()), gap(part.back())); };
    const auto next = std::ranges::min_element(parts, {}, nearer);
    // The ring closes once its own beginning is nearer than any other part, or no part is left.
    if (!ring.empty() && (parts.empty() || gap(ring.front()) < nearer(*next))) {
      gaps += gap(ring.front());
      rings.push_back(std::exchange(ring, {}));
      continue;
    }
    gaps += nearer(*next);
    if (gap(next->back()) < gap(next->front())) std::ranges::reverse(*next);
    ring.insert(ring.end(), next->begin(), next->end());
    parts.erase(next);
  }
  return gaps;
}

Rings RingsOfBoundary(const Extract& extract, const Boundary& boundary) {
  Paths lines = LinesOf(extract, boundary.ways);
  // The share missing stays 1 here, which UsableBoundaries refuses.
  if (lines.empty()) return {};
  double length = 0;
  for (const Path& line : lines) length += Length(line);
  Rings found;
  const double gaps = CloseGaps(Chain(std::move(lines), true), found.rings);
  // Lines of 900 with gaps of 100 give 0.1, which is within MOST_MISSING.
  found.missing = gaps / (gaps + length);
  // Even-odd makes a ring within a ring a hole that runs the other way, as AreaOf and Cut need it.
  ClipperLib::SimplifyPolygons(found.rings, ClipperLib::pftEvenOdd);
  return found;
}

// The cells within so many metres of one that has the value get it too.
void Spread(const Grid& grid, std::vector<uint16_t>& cells, uint16_t value, double meters) {
  // Reads from a copy, or cells set in this pass would spread in their turn and carry the value
  // too far.
  const std::vector<uint16_t> before = cells;
  for (int cell = 0; cell < grid.Count(); ++cell)
    if (before[cell] == value) grid.VisitAround(grid.Center(cell), meters, [&](int near) { cells[near] = value; });
}

// What people take for the end of a town.
std::vector<Path> EdgesOfLand(const Extract& extract) {
  std::vector<Path> edges;
  for (const Way& way : extract.ways)
    if (way.Is("highway", {"motorway", "trunk", "primary", "secondary", "tertiary", "unclassified", "track"}) ||
        way.Is("railway", {"rail"}) || way.Is("waterway", {"river", "stream", "canal"}))
      edges.push_back(way.line);
  for (const Area& area : extract.areas)
    if (area.IsWater() || area.Has("landuse") || area.Is("natural", {"wood"}))
      for (const Path& ring : area.rings) edges.push_back(Closed(ring));
  return edges;
}

struct Candidate {
  Outline outline;
  long roads;
};

// The boundaries that the extract holds nearly whole, the smallest first.
std::vector<Candidate> UsableBoundaries(const Extract& extract, const Path& roadStarts) {
  std::vector<Candidate> usable;
  for (const Boundary& boundary : extract.boundaries) {
    if (!boundary.Is("boundary", {"administrative"})) continue;
    const Rings whole = RingsOfBoundary(extract, boundary);
    if (whole.missing > MOST_MISSING) continue;
    Paths inside = Cut(whole.rings, extract.box);
    if (2 * AreaOf(inside) > AreaOf(whole.rings))
      usable.push_back({{inside, &boundary}, CountInside(roadStarts, inside)});
  }
  std::ranges::sort(usable, {}, [](const Candidate& candidate) { return AreaOf(candidate.outline.rings); });
  return usable;
}

Outline LandWithMost(const Extract& extract, const Paths& within, const Path& roadStarts) {
  const std::vector<Paths> pieces = BuiltUpLand(extract, within);
  if (pieces.empty()) return {within};
  return {std::ranges::max(pieces, {}, [&](const Paths& piece) { return CountInside(roadStarts, piece); })};
}

// Laxer than UsableBoundaries: any part in the extract will do, however small, and the caller sets
// how much may be guessed. A boundary without lines fails even at a limit of 1, as its cut is
// empty.
bool IsThere(const Extract& extract, const Boundary& boundary, double mostMissing) {
  const Rings whole = RingsOfBoundary(extract, boundary);
  return boundary.Is("boundary", {"administrative"}) && whole.missing <= mostMissing &&
         !Cut(whole.rings, extract.box).empty();
}

const Spot* PlaceCalled(const Extract& extract, const std::string& name) {
  const auto place = std::ranges::find_if(extract.spots, [&](const Spot& spot) {
    return spot.Has("place") && spot.IsCalled(name) && extract.box.Contains(spot.at);
  });
  return place == extract.spots.end() ? nullptr : &*place;
}

// The land that lies nearer to a place than to any other town.
Paths NearestTo(const Spot& place, const Extract& extract) {
  Paths land{extract.box.Outline()};
  for (const Spot& other : extract.spots) {
    // This also skips the place itself, whose distance of 0 would be divided by below. Its own
    // kind counts along, so a hamlet is bounded by other hamlets too.
    if (!other.Is("place", {"city", "town", "village", place["place"]}) || other.at == place.at) continue;
    const Point middle = Middle({place.at, other.at});
    // The vector (x, y) points from the other town towards the place, an eighth of the world long.
    // The rectangle stands on the line halfway between the two and reaches that far to the place's
    // side: with the place at X 10 and the other at X 0, land from X 5 on stays.
    const double scale = WORLD_SIZE / 8 / Distance(place.at, other.at);
    const int64_t x = std::llround((place.at.X - other.at.X) * scale),
                  y = std::llround((place.at.Y - other.at.Y) * scale);
    const Path half{{middle.X - y, middle.Y + x},
                    {middle.X + y, middle.Y - x},
                    {middle.X + y + x, middle.Y - x + y},
                    {middle.X - y + x, middle.Y + x + y}};
    land = Cut(land, {half});
  }
  return land;
}

Outline TownAround(const Spot& place, const Extract& extract, const std::vector<Network>& networks) {
  const Network& streets = NetworkAt(networks, place.at);
  // Comparing addresses works because NetworkAt returns an element of that vector. On the first
  // network other towns may share the streets, so the land is divided among them; a network apart
  // gets an outline chosen by its own streets.
  Outline town = &streets == &networks.front() ? LandWithMost(extract, NearestTo(place, extract), StartsOf(streets))
                                               : ChooseOutline(extract, streets, place["name"]);
  town.streets = &streets;
  return town;
}

}  // namespace

std::vector<Paths> BuiltUpLand(const Extract& extract, const Paths& within, double gap) {
  Box box = extract.box;
  box.Grow(TILE_SIZE);
  const Grid grid = Grid::OverTiles(box, SETTLED_CELLS);
  std::vector<uint16_t> isLand(grid.Count());
  for (const Way& way : extract.ways)
    if (way.Is("highway", {"residential", "living_street", "pedestrian"}))
      grid.VisitLine(way.line, [&](int cell) { isLand[cell] = 1; });
  // With a gap of 900 the land grows by 450, which joins streets 900 metres apart, and then gives
  // back 250, so it ends about 200 from the outer ones. A gap under 400 would make the second
  // distance negative.
  Spread(grid, isLand, 1, gap / 2);
  Spread(grid, isLand, 0, gap / 2 - AROUND_STREETS);
  std::vector<Border> borders = TraceBorders(grid, {isLand.begin(), isLand.end()});
  SmoothBorders(borders, grid, EdgesOfLand(extract), 0.3);
  std::vector<Paths> pieces = Pieces(Cut(RingsOf(1, borders), within));
  // Pieces puts the outline first, so keeping one ring drops the holes.
  for (Paths& piece : pieces) piece.resize(1);
  return pieces;
}

Outline OutlineOf(const Extract& extract, int64_t id) {
  const auto boundary = std::ranges::find(extract.boundaries, id, &Boundary::id);
  const Paths whole = boundary == extract.boundaries.end() ? Paths() : RingsOfBoundary(extract, *boundary).rings;
  const Paths inside = Cut(whole, extract.box);
  if (inside.empty())
    throw std::runtime_error("The boundary " + std::to_string(id) +
                             " is not in the extract. Leave it out of the settings.");
  // Where much is missing, the city ends where its streets do, and not at the straight sides of the extract.
  const std::vector<Paths> pieces =
      2 * AreaOf(inside) > AreaOf(whole) ? std::vector<Paths>() : BuiltUpLand(extract, whole);
  // Without pieces, either over half of the area is covered or no built-up land was found, and the
  // covered part itself is the outline. The throw above rules out end() here.
  return {pieces.empty() ? inside : std::ranges::max(pieces, {}, AreaOf), &*boundary};
}

Outline ChooseOutline(const Extract& extract, const Network& roads, const std::string& name) {
  const Path roadStarts = StartsOf(roads);
  const std::vector<Candidate> usable = UsableBoundaries(extract, roadStarts);
  long most = 0;
  for (const Candidate& candidate : usable) {
    if (engine::EqualIgnoringCase((*candidate.outline.boundary)["name"], name) && candidate.roads > ROADS_TO_START_ON)
      return candidate.outline;
    most = std::max(most, candidate.roads);
  }
  // Takes the smallest with over half of the roads and nearly as many as the best. Of 150 roads
  // and candidates with 80, 95 and 100, the first falls short of 0.9 * 100 and the second is
  // taken.
  for (const Candidate& candidate : usable)
    if (2 * candidate.roads > std::ssize(roads) && candidate.roads >= NEARLY_AS_MANY * most) return candidate.outline;
  return LandWithMost(extract, {extract.box.Outline()}, roadStarts);
}

Outline OutlineNamed(const Extract& extract, const std::vector<Network>& networks, const std::string& name) {
  long most = 0;
  const auto isEnough = [&](const Outline& outline) {
    const long roads = CountInside(StartsOf(MostInside(networks, outline.rings)), outline.rings);
    most = std::max(most, roads);
    return roads > ROADS_TO_START_ON;
  };
  // No road starts are passed, as isEnough does its own counting.
  for (const Candidate& candidate : UsableBoundaries(extract, {}))
    if (candidate.outline.boundary->IsCalled(name) && isEnough(candidate.outline)) return candidate.outline;
  Outline largest = ChooseOutline(extract, networks.front(), name);
  const Spot* place = PlaceCalled(extract, name);
  const std::string known = NameOnMap(extract, largest, "");
  // The largest town may be the one that is meant, under another of its names.
  if (engine::EqualIgnoringCase(known, name) || (place && place->IsCalled(known))) return largest;
  // An extract without any town's name may lie amid the one that is meant.
  const double mostMissing = known.empty() ? HARDLY_A_CORNER : 1;
  for (const Boundary& boundary : extract.boundaries)
    if (boundary.IsCalled(name) && IsThere(extract, boundary, mostMissing))
      if (const Outline part = OutlineOf(extract, boundary.id); isEnough(part)) return part;
  if (place)
    if (const Outline town = TownAround(*place, extract, networks); isEnough(town)) return town;
  largest.standIn = {known, most};
  return largest;
}

const Network& MostInside(const std::vector<Network>& networks, const Paths& rings) {
  std::vector<long> inside;
  for (const Network& network : networks) inside.push_back(CountInside(StartsOf(network), rings));
  // The counts stand in the order of the networks, so the position carries over, and at a tie the
  // first wins. There has to be at least one network.
  return networks[std::ranges::max_element(inside) - inside.begin()];
}

const Network& NetworkAt(const std::vector<Network>& networks, Point place) {
  Box box{place, place};
  // GroundMeters gives metres per unit at that place, so the box reaches 1000 metres to each side.
  box.Grow(static_cast<int64_t>(AROUND_PLACE / GroundMeters(place)));
  return MostInside(networks, {box.Outline()});
}

}  // namespace citydata
