// Lines, in the object's own space.
#pragma once
#include <memory>
#include <span>

#include "engine/graphics/linemesh.h"
#include "engine/view/view.h"

namespace engine {

class LineView final : public View {
 public:
  static constexpr const char* typeName = "LineView";
  static void Describe(Members<LineView>& members);

  std::shared_ptr<LineMesh> lines;  // copies share them
  LineStyle style;

  // Shows this line alone.
  void SetPoints(std::span<const Vector3> points, LineWidth width, bool closed = false);

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
