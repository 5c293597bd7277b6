/*
 * Keeps the colliders' world bounds in an R-tree, with the planes in a list beside it. A change
 * only queues its collider; the next search or Update calls Refresh, which makes the shape again,
 * replaces the entry and marks the collider as unsettled. Update then compares the old partners of
 * the unsettled ones with what the tree finds now, and Part and Meet change both sides and tell
 * the listeners. Remove parts a collider at once, without waiting for Update.
 */
#include "engine/physics/physics.h"

#include <algorithm>
#include <utility>

#include "engine/base/boostgeometry.h"

#include <boost/geometry/index/rtree.hpp>
#include <boost/iterator/function_output_iterator.hpp>

#include "engine/base/guarded.h"
#include "engine/physics/collider.h"
#include "engine/scene/sceneobject.h"

namespace engine {
namespace {

using Box = boost::geometry::model::box<Vector3>;
using Entry = std::pair<Box, Collider*>;

struct Index {
  boost::geometry::index::rtree<Entry, boost::geometry::index::quadratic<16>> tree;
  std::vector<Collider*> planes;  // they have no bounds
  // A collider stands at most once in each: changed_ and unsettled_ tell whether it is there.
  std::vector<Collider*> changed, unsettled;
};

Index& TheIndex() {
  static Index index;
  return index;
}

Box BoxOf(const Bounds& bounds) { return {bounds.min, bounds.max}; }

// Layer 2 is the bit of value 4. The & 31 keeps the shift below 32, beyond which it would be
// undefined.
bool IsOn(const Collider& collider, uint32_t layers) { return layers >> (collider.Object().layer & 31) & 1; }

// Goes by bounds alone, so visitors still test the shape. They must not change the tree while the
// query walks it.
template <class Geometry, class Visit>
void ForEachIn(const Geometry& geometry, uint32_t layers, Visit visit) {
  TheIndex().tree.query(boost::geometry::index::intersects(geometry),
                        boost::make_function_output_iterator([&](const Entry& entry) {
                          if (IsOn(*entry.second, layers)) visit(*entry.second);
                        }));
}

bool Contains(const std::vector<Collider*>& colliders, const Collider& one) {
  return std::find(colliders.begin(), colliders.end(), &one) != colliders.end();
}

}  // namespace

void Physics::Changed(Collider& collider) {
  if (!std::exchange(collider.changed_, true)) TheIndex().changed.push_back(&collider);
}

// Whoever asks sees the world as it is now.
void Physics::Refresh() {
  Index& index = TheIndex();
  for (Collider* collider : std::exchange(index.changed, {})) {
    collider->changed_ = false;
    collider->shape_ = collider->InWorld();
    // Needs the old bounds_: the tree finds the entry to remove by its equal box.
    Unlist(*collider);
    collider->bounds_ = BoundsOf(collider->shape_);
    if (std::holds_alternative<Plane>(collider->shape_))
      index.planes.push_back(collider);
    else if (!collider->bounds_.Empty())
      index.tree.insert({BoxOf(collider->bounds_), collider});
    if (!std::exchange(collider->unsettled_, true)) index.unsettled.push_back(collider);
  }
}

void Physics::Unlist(Collider& collider) {
  if (!collider.bounds_.Empty()) TheIndex().tree.remove({BoxOf(collider.bounds_), &collider});
  std::erase(TheIndex().planes, &collider);
  collider.bounds_ = {};
}

void Physics::Remove(Collider& collider) {
  Index& index = TheIndex();
  // Comes before the parting, so that listeners who search then no longer find the collider.
  Unlist(collider);
  if (std::exchange(collider.changed_, false)) std::erase(index.changed, &collider);
  if (std::exchange(collider.unsettled_, false)) std::erase(index.unsettled, &collider);
  while (!collider.touching_.empty()) Part(collider, *collider.touching_.back());
}

// One watching side is enough, and then both objects are told. Colliders of one object never tell
// of each other, which also keeps a collider from meeting itself in Update.
bool Physics::Tells(const Collider& one, const Collider& other) {
  const auto watches = [](const Collider& a, const Collider& b) { return a.trigger_ && IsOn(b, a.watchedLayers_); };
  return &one.Object() != &other.Object() && (watches(one, other) || watches(other, one));
}

void Physics::Update() {
  Refresh();
  // Only collected at first, as listeners may change the tree and the lists that are walked here.
  // A pair with both sides unsettled can be found twice; Part and Meet pass over the second.
  std::vector<std::pair<Collider*, Collider*>> parted, met;
  for (Collider* collider : std::exchange(TheIndex().unsettled, {})) {
    collider->unsettled_ = false;
    for (Collider* other : collider->touching_)
      if (!Tells(*collider, *other) || !Touch(collider->shape_, other->shape_)) parted.emplace_back(collider, other);
    if (collider->bounds_.Empty()) continue;
    ForEachIn(BoxOf(collider->bounds_), ALL_LAYERS, [&](Collider& other) {
      if (Tells(*collider, other) && !Contains(collider->touching_, other) && Touch(collider->shape_, other.shape_))
        met.emplace_back(collider, &other);
    });
  }
  // Listeners may switch off what comes later here; it all lives until the frame ends.
  for (const auto& [one, other] : parted) Part(*one, *other);
  for (const auto& [one, other] : met) Meet(*one, *other);
}

void Physics::Meet(Collider& one, Collider& other) {
  // An earlier listener may have switched one off since the pair was found.
  if (!one.IsActive() || !other.IsActive() || Contains(one.touching_, other)) return;
  // Both lists are changed before anyone is told, so that Touching() agrees on either side.
  one.touching_.push_back(&other);
  other.touching_.push_back(&one);
  Tell(one, other, true);
  Tell(other, one, true);
}

void Physics::Part(Collider& one, Collider& other) {
  if (!std::erase(one.touching_, &other)) return;
  std::erase(other.touching_, &one);
  Tell(one, other, false);
  Tell(other, one, false);
}

void Physics::Tell(Collider& own, Collider& other, bool entered) {
  const auto components = own.Object().Components();  // listeners may add or remove some
  for (const auto& component : components) {
    auto* listener = dynamic_cast<TriggerListener*>(component.get());
    // A listener before may have ended it again.
    if (!listener || Contains(own.touching_, other) != entered) continue;
    Guarded([&] {
      if (entered)
        listener->TriggerEntered(own, other);
      else
        listener->TriggerLeft(own, other);
    });
  }
}

std::span<RayHit> Physics::Cast(const Ray& ray, std::span<RayHit> buffer, float length, uint32_t layers) {
  Refresh();
  // The shapes' tests need a direction of length 1; only then are their results world units.
  const Ray way{ray.origin, ray.direction.Normalized()};
  size_t count = 0;
  const auto add = [&](Collider& collider) {
    const auto distance = engine::Cast(way, collider.shape_);
    if (!distance || *distance > length) return;
    // Sorts the hit into the buffer. With room for two, holding 3 and 7, a 5 goes to place 1 and
    // the 7 drops out; a 9 would find no place.
    size_t at = count;
    while (at > 0 && buffer[at - 1].distance > *distance) --at;
    if (at == buffer.size()) return;
    count = std::min(count + 1, buffer.size());
    std::move_backward(buffer.begin() + at, buffer.begin() + count - 1, buffer.begin() + count);
    buffer[at] = {&collider, *distance, way.At(*distance)};
  };
  for (Collider* plane : TheIndex().planes)
    if (IsOn(*plane, layers)) add(*plane);
  if (TheIndex().tree.empty()) return buffer.first(count);
  Box all;
  boost::geometry::convert(TheIndex().tree.bounds(), all);
  // The segment must be finite even for an endless ray. No point of the bounds is farther than the
  // way to one corner plus the diagonal: with 3 and 4, at most 7.
  const float farthest = Distance(ray.origin, all.min_corner()) + Distance(all.min_corner(), all.max_corner());
  ForEachIn(boost::geometry::model::segment<Vector3>(way.origin, way.At(std::min(length, farthest))), layers, add);
  return buffer.first(count);
}

RayHit Physics::CastNearest(const Ray& ray, float length, uint32_t layers) {
  RayHit nearest;
  Cast(ray, {&nearest, 1}, length, layers);
  return nearest;
}

std::span<Collider*> Physics::Find(const ColliderShape& shape, std::span<Collider*> buffer, uint32_t layers) {
  Refresh();
  size_t count = 0;
  const Bounds bounds = BoundsOf(shape);
  if (!bounds.Empty())
    ForEachIn(BoxOf(bounds), layers, [&](Collider& collider) {
      if (count < buffer.size() && Touch(shape, collider.shape_)) buffer[count++] = &collider;
    });
  return buffer.first(count);
}

std::span<Collider*> Physics::FindAt(Vector3 point, std::span<Collider*> buffer, uint32_t layers) {
  return Find(Ball{point, 0}, buffer, layers);
}

std::span<Collider*> Physics::FindInBox(Vector3 center, Vector3 size, const Quaternion& rotation,
                                        std::span<Collider*> buffer, uint32_t layers) {
  // From refuses only axes without length, which the scale of 1 prevents; a size of 0 still gives
  // a block.
  const auto block = Block::From(Matrix4::Transform(center, rotation, {1, 1, 1}), {}, size);
  return Find(*block, buffer, layers);
}

}  // namespace engine
