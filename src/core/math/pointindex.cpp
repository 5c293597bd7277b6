/*
 * Finds points by place through a Boost R-tree whose entries pair each point with its number in
 * the input. The constructor builds the tree once, and queries only read it. As the tree yields
 * entries in an order of its own, both queries restore the input's order: one settles ties by the
 * lower number, the other sorts.
 */
#include "core/math/pointindex.h"

#include <limits>

#include "engine/base/boostgeometry.h"
// After the registrations, which its templates need.
#include <boost/geometry/index/rtree.hpp>

namespace corvantis {
namespace {

namespace geometry = boost::geometry;
using engine::Vector3;
using Entry = std::pair<Vector3, int>;
using Box = geometry::model::box<Vector3>;

std::vector<Entry> Numbered(std::span<const Vector3> points) {
  std::vector<Entry> entries;
  for (Vector3 point : points) entries.emplace_back(point, static_cast<int>(entries.size()));
  return entries;
}

}  // namespace

struct PointIndex::Tree : geometry::index::rtree<Entry, geometry::index::quadratic<8>> {
  using rtree::rtree;
};

// The destructor and moves are defined here because unique_ptr needs the complete Tree to delete
// it. A moved-from index holds no tree and must be assigned anew before it is queried.
PointIndex::PointIndex(std::span<const Vector3> points) : tree_(std::make_unique<Tree>(Numbered(points))) {}
PointIndex::~PointIndex() = default;
PointIndex::PointIndex(PointIndex&&) noexcept = default;
PointIndex& PointIndex::operator=(PointIndex&&) noexcept = default;

// The filter may run more than once for the same point, so it has to give the same answer each
// time.
int PointIndex::Nearest(Vector3 place, const Accept& accept) const {
  const auto suits = geometry::index::satisfies([&](const Entry& entry) { return !accept || accept(entry.second); });
  Entry nearest{{}, -1};
  if (!tree_->query(geometry::index::nearest(place, 1) && suits, &nearest)) return -1;

  // The tree picks any of several equally near points: look at all that lie as close.
  const float reach = Distance(nearest.first, place) * 1.00001f;
  // The box reaches slightly past the distance found, so that rounding doesn't cut off a point
  // that lies equally near.
  const Vector3 corner{reach, reach, reach};
  float least = (nearest.first - place).SquaredLength();
  for (auto it = tree_->qbegin(geometry::index::intersects(Box(place - corner, place + corner)) && suits);
       it != tree_->qend(); ++it) {
    const float distance = (it->first - place).SquaredLength();
    // If the tree gave point 5 and point 2 has the same squared distance, 2 replaces it; a higher
    // number never does.
    if (distance > least || (distance == least && it->second > nearest.second)) continue;
    least = distance, nearest = *it;
  }
  return nearest.second;
}

std::vector<int> PointIndex::Within(const engine::Rect& ground) const {
  constexpr float FAR = std::numeric_limits<float>::max();
  // The rectangle's y is the world's z, and the height is left open.
  const Box box({ground.x, -FAR, ground.y}, {ground.Right(), FAR, ground.Top()});
  std::vector<int> found;
  for (auto it = tree_->qbegin(geometry::index::intersects(box)); it != tree_->qend(); ++it)
    found.push_back(it->second);
  std::ranges::sort(found);
  return found;
}

}  // namespace corvantis
