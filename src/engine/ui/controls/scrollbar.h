// Shows on the Bar of its object which part of the scroll view around it is seen, and scrolls it when dragged.
#pragma once
#include "engine/ui/controls/control.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Bar;
class ScrollView;

class ScrollBar final : public Control, public DragListener {
 public:
  static constexpr const char* typeName = "ScrollBar";
  static void Describe(Members<ScrollBar>& members);

  void PointerPressed(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;

 private:
  void Created() override;
  void LateUpdate() override;
  void Follow(const PointerEvent& event);
  float PartAt(Vector2 screen) const;  // of the track, from the left or the top

  Ref<ScrollView> view_;
  Ref<Bar> bar_;
  Axis axis_ = Axis::VERTICAL;
  float start_ = 0, size_ = 1;  // of what is seen, as parts of the track
  float grip_ = 0;              // where in it the pointer holds it
};

}  // namespace engine
