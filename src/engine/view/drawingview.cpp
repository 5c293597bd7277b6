#include "engine/view/drawingview.h"

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {

void DrawingView::Describe(Members<DrawingView>& m) {
  m.Base<View>()("drawing", &DrawingView::drawing)("pixelsPerUnit", &DrawingView::pixelsPerUnit);
}
REGISTER_TYPE(DrawingView);

void DrawingView::Show(RenderQueue& queue, const Camera&) const {
  Placement placement = Place();
  const float unit = 1 / pixelsPerUnit;
  placement.transform = placement.transform * Matrix4::Transform({}, {}, {unit, unit, unit});
  queue.Add(placement, drawing, color);
}

}  // namespace engine
