/*
 * Measures and places children one after another along one axis and side by side across it.
 * Measure adds the sizes up along the line and takes the largest across. Arrange then shares out
 * the actual room: spare room goes to flexible children, and a lack of room is spread over all.
 */
#include "engine/ui/graphics/line.h"

#include <algorithm>

#include "engine/base/type.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/rectangle.h"

namespace engine {

void Line::Describe(Members<Line>& m) {
  m.Base<LayoutGroup>()("spacing", &Line::spacing_)("expands", &Line::expands_)("stretches", &Line::stretches_);
  m("along", &Line::along_);
}
void Row::Describe(Members<Row>& m) { m.Base<Line>(); }
void Column::Describe(Members<Column>& m) { m.Base<Line>(); }
REGISTER_TYPE(Row);
REGISTER_TYPE(Column);

void Line::SetSpacing(float spacing) { Change(spacing_, spacing); }
void Line::SetExpands(bool expands) { Change(expands_, expands); }

LayoutSizes Line::Measure(Axis axis, float) const {
  LayoutSizes sum, largest;
  int count = 0;
  for (const Rectangle* child : Placed()) {
    const LayoutSizes sizes = child->Measure(axis);
    sum = {sum.minimum + sizes.minimum, sum.preferred + sizes.preferred, sum.flexible + sizes.flexible};
    largest = {std::max(largest.minimum, sizes.minimum), std::max(largest.preferred, sizes.preferred),
               std::max(largest.flexible, sizes.flexible)};
    ++count;
  }
  LayoutSizes& needed = axis == along_ ? sum : largest;
  // Without children the count must not give a negative gap.
  const float around = padding_.Along(axis) + (axis == along_ ? spacing_ * std::max(0, count - 1) : 0);
  return {needed.minimum + around, needed.preferred + around, needed.flexible};
}

void Line::Arrange(Axis axis) {
  if (axis == along_)
    ArrangeAlong();
  else
    ArrangeAcross(axis);
}

void Line::ArrangeAlong() {
  const std::vector<Rectangle*> children = Placed();
  if (children.empty()) return;
  const float room = Room(along_) - spacing_ * static_cast<float>(children.size() - 1);
  std::vector<LayoutSizes> sizes;
  for (const Rectangle* child : children) sizes.push_back(child->Measure(along_));
  if (expands_) Equalize(children, sizes, room);
  LayoutSizes sum;
  for (const LayoutSizes& own : sizes)
    sum = {sum.minimum + own.minimum, sum.preferred + own.preferred, sum.flexible + own.flexible};
  // With room 300, two children preferring 100 and flexible by 1 and 3, the share is 25 and they
  // get 125 and 175.
  const float share = sum.flexible > 0 ? std::max(0.0f, room - sum.preferred) / sum.flexible : 0;
  // Short of room, all give way together, as far as their minimum.
  const float given = sum.preferred > sum.minimum ? Clamp01((room - sum.minimum) / (sum.preferred - sum.minimum)) : 1;
  float at = Start(along_, room, share > 0 ? room : std::min(room, sum.preferred));
  for (size_t i = 0; i < children.size(); ++i) {
    const LayoutSizes& own = sizes[i];
    // With minimums 40 and 20, preferred sizes 100 and 80 and room 120, given is 0.5, which makes
    // 70 and 50. With less room than the minimums given is 0, and the children run past the end.
    const float size = own.minimum + (own.preferred - own.minimum) * given + own.flexible * share;
    Put(*children[i], along_, at, size);
    at += size + spacing_;
  }
}

// Raises preferred sizes in place, through pointers into sizes, which must not be resized
// meanwhile. Children that ask for a size keep it, and their part is taken off the room first.
void Line::Equalize(const std::vector<Rectangle*>& children, std::vector<LayoutSizes>& sizes, float room) const {
  std::vector<float*> growing;
  for (size_t i = 0; i < children.size(); ++i)
    if (children[i]->AsksForSize(along_))
      room -= sizes[i].preferred;
    else
      growing.push_back(&sizes[i].preferred);
  // Largest first, so that one above the equal share keeps its size and the rest divide what is
  // left. For 100, 30 and 20 in a room of 180 the results are 100, 40 and 40.
  std::ranges::sort(growing, [](const float* a, const float* b) { return *a > *b; });
  for (size_t i = 0; i < growing.size(); ++i) {
    *growing[i] = std::max(*growing[i], room / static_cast<float>(growing.size() - i));
    room -= *growing[i];
  }
}

void Line::ArrangeAcross(Axis across) {
  const float room = Room(across);
  for (Rectangle* child : Placed()) {
    const LayoutSizes sizes = child->Measure(across);
    // A flexible child fills the room even if it asks for a size. The minimum holds in both cases,
    // even where it exceeds the room.
    const bool fills = sizes.flexible > 0 || (stretches_ && !child->AsksForSize(across));
    const float size = fills ? std::max(room, sizes.minimum)
                             : std::clamp(sizes.preferred, sizes.minimum, std::max(room, sizes.minimum));
    Put(*child, across, Start(across, room, size), size);
  }
}

}  // namespace engine
