/*
 * Finds out which districts touch by comparing their outlines on a flat map. Outlines, boxes and
 * neighbour lists all share the index of the area they come from. Real contacts are linked first;
 * then groups that are still apart are bridged one by one, until every district can be reached
 * from the first.
 */
#include "city/choice/districtneighbours.h"

#include <algorithm>
#include <optional>

#include "config/config.h"
#include "core/geo/webmercatormapper.h"
#include "core/math/math2d.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"

namespace corvantis {
namespace {

using Outlines = std::vector<Polygon>;

// districtDetectionOffsetValue counts in the units of such a map.
constexpr int DETECTION_ZOOM = 11;
constexpr float DETECTION_QUAD_SIZE = 4;

// Links are kept on both sides, so that a walk can go either way.
void Link(DistrictNeighbours& neighbours, size_t one, size_t other) {
  neighbours[one].push_back(other);
  neighbours[other].push_back(one);
}

void LinkThoseThatTouch(DistrictNeighbours& neighbours, const Outlines& outlines,
                        const std::vector<engine::Rect>& boxes) {
  const float reach = Config::instance().devConfig.districtDetectionOffsetValue;
  Outlines grown;
  for (const Polygon& outline : outlines) grown.push_back(outline.Offset(reach));
  // Each pair is tested once. The cheap test of the boxes comes first; then one outline, grown by
  // the reach, is tested against the other as it is, in both directions.
  for (size_t a = 0; a < outlines.size(); ++a)
    for (size_t b = a + 1; b < outlines.size(); ++b)
      if (boxes[a].Grown(reach).Overlaps(boxes[b]) && (Math2d::PolygonPolygonIntersection(grown[a], outlines[b]) ||
                                                       Math2d::PolygonPolygonIntersection(grown[b], outlines[a])))
        Link(neighbours, a, b);
}

// Marks before it goes on to the neighbours, which ends the recursion where links form a circle.
void MarkIsland(const DistrictNeighbours& neighbours, size_t district, std::vector<bool>& reached) {
  reached[district] = true;
  for (const size_t next : neighbours[district])
    if (!reached[next]) MarkIsland(neighbours, next, reached);
}

// The nearest pair of a district that is reached and one that isn't; none when all are.
std::optional<std::pair<size_t, size_t>> ShortestBridge(const std::vector<engine::Rect>& boxes,
                                                        const std::vector<bool>& reached) {
  std::optional<std::pair<size_t, size_t>> bridge;
  float shortest = 0;
  for (size_t from = 0; from < boxes.size(); ++from)
    for (size_t to = 0; reached[from] && to < boxes.size(); ++to) {
      // Squared lengths are enough for comparing: 3 across and 4 up count as 25. The distance is
      // between the centres of the boxes, not between the borders.
      const float length = (boxes[from].Center() - boxes[to].Center()).SquaredLength();
      if (!reached[to] && (!bridge || length < shortest)) bridge = {from, to}, shortest = length;
    }
  return bridge;
}

void JoinIslands(DistrictNeighbours& neighbours, const std::vector<engine::Rect>& boxes) {
  std::vector<bool> reached(boxes.size());
  // Starts at district 0, so there must be one; FindNeighbours returns early for an empty list.
  MarkIsland(neighbours, 0, reached);
  // Each bridge ends at a district not yet reached, so the loop must finish. With the groups {0,
  // 1}, {2} and {3} it builds two bridges.
  while (const auto bridge = ShortestBridge(boxes, reached)) {
    Link(neighbours, bridge->first, bridge->second);
    MarkIsland(neighbours, bridge->second, reached);
  }
}

}  // namespace

DistrictNeighbours FindNeighbours(const std::vector<std::shared_ptr<DistrictBounds>>& areas) {
  if (areas.empty()) return {};
  // The corner of the first area is the origin of a map used just for this comparison.
  const Bbox& origin = areas.front()->bbox;
  const WebMercatorMapper mapper(origin.yMax, origin.xMin, DETECTION_ZOOM, DETECTION_QUAD_SIZE);
  Outlines outlines;
  std::vector<engine::Rect> boxes;
  for (const auto& area : areas) boxes.push_back(outlines.emplace_back(OutlineOf(*area, mapper)).Bounds());
  DistrictNeighbours neighbours(areas.size());
  LinkThoseThatTouch(neighbours, outlines, boxes);
  JoinIslands(neighbours, boxes);
  return neighbours;
}

Polygon OutlineOf(const DistrictBounds& district, const WebMercatorMapper& mapper) {
  return OutlineOf(district.bounds, mapper);
}

Polygon OutlineOf(const std::vector<std::shared_ptr<OsmPolygon>>& parts, const WebMercatorMapper& mapper) {
  Polygon outline;
  for (const auto& part : parts) {
    auto& ring = outline.rings.emplace_back();
    // Stops at the shorter of the two lists: 5 x and 4 y values make 4 points.
    for (size_t i = 0; i < std::min(part->x.size(), part->y.size()); ++i)
      ring.push_back(mapper.toWorldSpace(engine::Vector2{part->x[i], part->y[i]}));
  }
  return outline;
}

}  // namespace corvantis
