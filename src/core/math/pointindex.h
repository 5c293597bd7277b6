#pragma once
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

// Answers as a scan over all points would, only faster: of points that lie equally near, the first one counts.
class PointIndex {
 public:
  using Accept = std::function<bool(int index)>;

  explicit PointIndex(std::span<const engine::Vector3> points = {});
  ~PointIndex();
  PointIndex(PointIndex&&) noexcept;
  PointIndex& operator=(PointIndex&&) noexcept;

  // -1 where no point is accepted.
  int Nearest(engine::Vector3 place, const Accept& accept = {}) const;
  // Those above, below or in a rectangle of the ground, its edges included.
  std::vector<int> Within(const engine::Rect& ground) const;

 private:
  struct Tree;
  std::unique_ptr<Tree> tree_;
};

}  // namespace corvantis
