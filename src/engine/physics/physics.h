// Finds colliders in the world, through an index, and tells trigger volumes who comes and goes. Works without a window.
#pragma once
#include <cstdint>
#include <span>

#include "engine/base/math.h"
#include "engine/physics/shape.h"

namespace engine {

class Collider;

struct RayHit {
  Collider* collider = nullptr;
  float distance = 0;  // from the ray's start, in world units
  Vector3 point;
};

class Physics {
 public:
  static constexpr uint32_t ALL_LAYERS = ~0u;

  // What the ray meets within its length, nearest first. The buffer says how many at most: the nearest ones are kept.
  static std::span<RayHit> Cast(const Ray& ray, std::span<RayHit> buffer, float length = INFINITY,
                                uint32_t layers = ALL_LAYERS);
  // Without a collider where there is nothing.
  static RayHit CastNearest(const Ray& ray, float length = INFINITY, uint32_t layers = ALL_LAYERS);

  // These give as many as the buffer holds, in no particular order.
  static std::span<Collider*> FindAt(Vector3 point, std::span<Collider*> buffer, uint32_t layers = ALL_LAYERS);
  static std::span<Collider*> FindInBox(Vector3 center, Vector3 size, const Quaternion& rotation,
                                        std::span<Collider*> buffer, uint32_t layers = ALL_LAYERS);
  static std::span<Collider*> Find(const ColliderShape& shape, std::span<Collider*> buffer,
                                   uint32_t layers = ALL_LAYERS);

  // After the world's update: tells the listeners of trigger volumes.
  static void Update();

 private:
  friend class Collider;
  static void Changed(Collider& collider);
  static void Remove(Collider& collider);
  static void Refresh();
  static void Unlist(Collider& collider);
  static bool Tells(const Collider& one, const Collider& other);
  static void Meet(Collider& one, Collider& other);
  static void Part(Collider& one, Collider& other);
  static void Tell(Collider& own, Collider& other, bool entered);
};

}  // namespace engine
