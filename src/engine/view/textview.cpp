#include "engine/view/textview.h"

#include <utility>

#include "engine/base/type.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/drawlist.h"
#include "engine/text/fonts.h"

namespace engine {
namespace {

// Letters are drawn in steps of their size, so that zooming doesn't fill the atlas with all sizes there are.
float SharpSize(float pixels) {
  const float step = pixels < 32 ? 1 : 8;
  return std::clamp(Round(pixels / step) * step, 6.0f, 160.0f);
}

}  // namespace

void TextView::Describe(Members<TextView>& m) {
  m.Base<View>()("text", &TextView::text_)("style", &TextView::style_)("box", &TextView::box_);
  m("pixelsPerUnit", &TextView::pixelsPerUnit_);
}
REGISTER_TYPE(TextView);

void TextView::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  Remake();
}

void TextView::SetStyle(const TextStyle& style) {
  if (style == style_) return;
  style_ = style;
  Remake();
}

const TextLayout& TextView::Layout() const {
  if (!std::exchange(made_, true)) {
    layout_ = TextLayout(Fonts::Current(), text_, style_);
    layout_.Fit(box_);
    drawing_.reset();
  }
  return layout_;
}

void TextView::Show(RenderQueue& queue, const Camera& camera) const {
  if (text_.empty()) return;
  Placement placement = Place();
  const float unit = 1 / pixelsPerUnit_;
  placement.transform = placement.transform * Matrix4::Transform({}, {}, {unit, unit, unit});

  const float seen = camera.PixelsPerUnitAt(placement.transform.TransformPoint({})) *
                     placement.transform.TransformDirection(RIGHT).Length();
  const TextLayout& layout = Layout();
  const float scale = SharpSize(layout.FontSize() * seen) / layout.FontSize();
  if (!drawing_ || scale != drawnScale_) {
    const auto drawing = std::make_shared<DrawList>();
    const Vector2 size{box_.x > 0 ? box_.x : layout.Size().x, box_.y > 0 ? box_.y : layout.Size().y};
    layout.Draw(*drawing, -size / 2, scale);
    drawing_ = drawing;
    drawnScale_ = scale;
  }
  queue.Add(placement, drawing_, color);
}

}  // namespace engine
