// A Row can be dragged to the side. Dropped on the trash that then shows, it presses its button "deleteBtn", where that
// is shown; a drag up or down scrolls the list as usual. Its last element is <include layout="SwipeTrash"
// name="trash"/>.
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
  void Disabled() override;
  void Shift(float shift);

  engine::Ref<engine::Button> deleteBtn_;
  engine::Ref<engine::Rectangle> trash_;
  engine::Ref<engine::ScrollView> scrolled_;  // during a drag up or down
  float shift_ = 0;                           // to the right
};

}  // namespace corvantis
