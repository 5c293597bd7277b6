// Base of what places the children of its object. A child with a size of its own keeps it; others get what
// their content prefers, less when room is short, and more when they are flexible.
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/text/textstyle.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Rectangle;

struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
  float Along(Axis axis) const { return axis == Axis::HORIZONTAL ? left + right : top + bottom; }
  bool operator==(const Padding&) const = default;
};

class LayoutGroup : public Component, public Measured {
 public:
  static constexpr const char* typeName = "LayoutGroup";
  static void Describe(Members<LayoutGroup>& members);

  const Padding& GetPadding() const { return padding_; }
  void SetPadding(const Padding& padding);

 protected:
  friend class LayoutPass;
  // The active children that don't ignore the layout.
  std::vector<Rectangle*> Placed() const;
  // Horizontally first; heights may then depend on the widths.
  virtual void Arrange(Axis axis) = 0;
  static void Put(Rectangle& child, Axis axis, float start, float size);  // from the left or from the top
  float Room(Axis axis) const;                                            // inside the padding
  float Start(Axis axis, float room, float needed) const;                 // of what needs less than the room
  void Changed();
  void MembersChanged() override { Changed(); }
  template <class T>
  void Change(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Changed();
  }

  Padding padding_;
  // Where the children stand in room that they don't fill.
  HorizontalAlignment horizontal_ = HorizontalAlignment::LEFT;
  VerticalAlignment vertical_ = VerticalAlignment::TOP;
};

}  // namespace engine
