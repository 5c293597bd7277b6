// Swiping a Row to the left presses its button "deleteBtn", where that is shown; a drag up or down scrolls the list as
// usual. Its last element is <include layout="SwipeTrash" name="trash"/>.
#pragma once
#include "engine/input/pointer.h"

namespace engine {
class Button;
class Rectangle;
class ScrollView;
}  // namespace engine

namespace corvantis {

class DeleteLabel final : public engine::Component, public engine::DragListener {
 public:
  static constexpr const char* typeName = "DeleteLabel";
  static void Describe(engine::Members<DeleteLabel>& members);

  void DragBegan(const engine::PointerEvent& event) override;
  void Dragged(const engine::PointerEvent& event) override;
  void DragEnded(const engine::PointerEvent& event) override;

 private:
  void Disabled() override { Shift(0); }
  void Shift(float shift);

  engine::Ref<engine::Button> deleteBtn_;
  engine::Ref<engine::Rectangle> trash_;
  engine::Ref<engine::ScrollView> scrolled_;  // during a drag that isn't a swipe
  float shift_ = 0;                           // to the left
};

}  // namespace corvantis
