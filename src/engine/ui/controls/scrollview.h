// Shows a part of something larger, which is dragged or turned by the wheel. The content is the element of that
// name; it stays inside the view, and what lies outside isn't drawn.
#pragma once
#include "engine/input/pointer.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Rectangle;

class ScrollView : public Component, public DragListener, public ScrollListener, public Measured {
 public:
  static constexpr const char* typeName = "ScrollView";
  static void Describe(Members<ScrollView>& members);

  Rectangle* Content() const { return content_; }
  // How far the content's upper left corner lies outside, in canvas pixels.
  Vector2 Offset() const;
  void SetOffset(Vector2 offset);
  // The offset as a fraction of the largest one: 0 shows the left or upper end.
  float Part(Axis axis) const;
  void SetPart(Axis axis, float part);
  // The fraction of the content that can be seen at a time, at most 1.
  float Seen(Axis axis) const;
  // Scrolls as far as needed for the element to be seen.
  void Show(const Rectangle& element);
  // The same in the view around an element whose layout may have changed; nothing where there is none.
  static void Reveal(SceneObject& element);

  LayoutSizes Measure(Axis axis, float width) const override;
  void DragBegan(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;
  void DragEnded(const PointerEvent& event) override;
  void Scrolled(const PointerEvent& event) override;

 protected:
  void Update() override;
  void Disabled() override;

 private:
  const Rectangle& Window() const;
  Vector2 Room() const;  // the largest offset

  Ref<Rectangle> content_;
  bool fitsContent_ = false;  // it asks for the height of its content, and scrolls when it gets less
  float fittedHeight_ = 0;
  Vector2 moved_, speed_;  // since the last frame; in pixels a second
  bool dragging_ = false;
};

}  // namespace engine
