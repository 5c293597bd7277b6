#include "engine/ui/controls/fieldtext.h"

#include <utility>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/text/fonts.h"
#include "engine/text/utf8.h"
#include "engine/ui/controls/textedit.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr float PADDING = 12;  // at the sides, without a placeholder
constexpr float CARET_WIDTH = 1.5f;
constexpr std::string_view DOT = "•";

// Where along one axis something larger than its room begins, so that the part between the two is seen.
float Follow(float start, float size, float room, float from, float to) {
  return std::clamp(std::clamp(start, -from, std::max(-from, room - to)), room - size, 0.0f);
}

}  // namespace

void FieldText::Describe(Members<FieldText>& m) { m.Base<Graphic>()("selection", &FieldText::selection_); }
REGISTER_TYPE(FieldText);

void FieldText::Show(const TextEdit& edit, const Text* placeholder, bool hasCaret) {
  placeholder_ = placeholder;
  isHidden_ = edit.kind == TextKind::PASSWORD;
  hasLines_ = edit.hasLines;
  if (std::exchange(text_, edit.Text()) != text_) made_ = false;
  caret_ = edit.Caret();
  selectionStart_ = edit.SelectionStart(), selectionEnd_ = edit.SelectionEnd();
  hasCaret_ = hasCaret;
  inPlace_ = false;
  Redraw();
}

void FieldText::MakeLayout() const {
  TextStyle style = placeholder_ ? placeholder_->Style() : TextStyle{.vertical = VerticalAlignment::MIDDLE};
  style.color = GetColor();
  style.markup = style.ellipsis = false;
  style.wrap = hasLines_;
  style.horizontal = HorizontalAlignment::LEFT;
  std::string shown = text_;
  if (isHidden_) {
    shown.clear();
    for (size_t i = Length(text_); i > 0; --i) shown += DOT;
  }
  layout_ = TextLayout(Fonts::Current(), std::move(shown), style);
}

void FieldText::Place() const {
  if (std::exchange(inPlace_, true) && made_) return;
  if (!std::exchange(made_, true)) MakeLayout();
  const Vector2 size = Rectangle::Of(Object())->Size();
  area_ =
      placeholder_ ? Rectangle::Of(placeholder_->Object())->InParent() : Rect{PADDING, 0, size.x - 2 * PADDING, size.y};
  layout_.Fit({hasLines_ ? area_.width : 0, 0});
  const TextLayout::Caret caret = layout_.CaretAt(ToShown(caret_));
  const float width = layout_.Size().x + CARET_WIDTH, height = layout_.Lines().front().rect.Top();
  if (width <= area_.width || !hasCaret_)
    start_.x = 0;
  else
    start_.x = Follow(start_.x, width, area_.width, caret.bottom.x, caret.bottom.x + CARET_WIDTH);
  if (height <= area_.height && !hasLines_)
    start_.y = (area_.height - height) / 2;
  else if (height <= area_.height || !hasCaret_)
    start_.y = area_.height - height;
  else
    start_.y = Follow(start_.y, height, area_.height, caret.bottom.y, caret.bottom.y + caret.height);
}

size_t FieldText::ToShown(size_t index) const {
  return isHidden_ ? Length(std::string_view(text_).substr(0, index)) * DOT.size() : index;
}

size_t FieldText::FromShown(size_t index) const {
  return isHidden_ ? Truncate(text_, index / DOT.size()).size() : index;
}

size_t FieldText::IndexAt(Vector2 screen) const {
  Place();
  const Rectangle& rectangle = *Rectangle::Of(Object());
  const Vector2 at = rectangle.FromCorner(screen);
  return FromShown(layout_.IndexAt(at - area_.Min() - start_));
}

size_t FieldText::Beside(size_t index, int lines) const {
  Place();
  const TextLayout::Caret caret = layout_.CaretAt(ToShown(index));
  const float y = caret.bottom.y + caret.height * (0.5f - static_cast<float>(lines));
  if (y > layout_.Lines().front().rect.Top()) return 0;
  if (y < layout_.Lines().back().rect.y) return text_.size();
  return FromShown(layout_.IndexAt({caret.bottom.x, y}));
}

void FieldText::Draw(DrawList& list, const DrawPlace& place) const {
  Place();
  const Vector2 corner = place.rect.Min() + area_.Min() + start_;
  list.PushClip({place.rect.x + area_.x, place.rect.y + area_.y, area_.width + CARET_WIDTH, area_.height});
  if (hasCaret_) DrawSelection(list, place, corner);
  layout_.Draw(list, corner, place.scale, WHITE.WithAlpha(place.alpha));
  if (hasCaret_) {
    const TextLayout::Caret caret = layout_.CaretAt(ToShown(caret_));
    const Vector2 at = corner + caret.bottom;
    list.Box({.rect = {at.x, at.y, CARET_WIDTH, caret.height}, .fill = place.Tint(GetColor())});
  }
  list.PopClip();
}

void FieldText::DrawSelection(DrawList& list, const DrawPlace& place, Vector2 corner) const {
  const size_t start = ToShown(selectionStart_), end = ToShown(selectionEnd_);
  for (const TextLayout::Line& line : layout_.Lines()) {
    if (line.first >= end || line.end <= start) continue;
    const float from = start > line.first ? layout_.CaretAt(start).bottom.x : line.rect.x;
    const float to = end < line.end ? layout_.CaretAt(end).bottom.x : line.rect.Right();
    list.Box({.rect = {corner.x + std::min(from, to), corner.y + line.rect.y, std::abs(to - from), line.rect.height},
              .fill = place.Tint(selection_)});
  }
}

}  // namespace engine
