#include "engine/view/lineview.h"

#include "engine/base/type.h"
#include "engine/graphics/texture.h"

namespace engine {

void LineView::Describe(Members<LineView>& m) { m.Base<View>()("lines", &LineView::lines)("style", &LineView::style); }
REGISTER_TYPE(LineView);

void LineView::SetPoints(std::span<const Vector3> points, LineWidth width, bool closed) {
  lines = std::make_shared<LineMesh>();
  lines->Add(points, width, WHITE, closed);
}

void LineView::Show(RenderQueue& queue, const Camera&) const {
  LineStyle shown = style;
  shown.color = shown.color * color;
  shown.casingColor.a *= color.a;
  queue.Add(Place(), lines, shown);
}

}  // namespace engine
