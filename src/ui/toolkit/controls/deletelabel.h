// A row that is deleted by swiping it to the left. Its element "moving" follows the pointer and uncovers "trash";
// a drag up or down scrolls the list as usual.
#pragma once
#include "engine/input/pointer.h"

namespace engine {
class Rectangle;
class ScrollView;
}  // namespace engine

namespace corvantis {

class DeleteLabel final : public engine::Component, public engine::DragListener {
 public:
  static constexpr const char* typeName = "DeleteLabel";
  static void Describe(engine::Members<DeleteLabel>& members);

  engine::Event<> Deleted;  // the row slides back: whether it goes is up to the listener

  void DragBegan(const engine::PointerEvent& event) override;
  void Dragged(const engine::PointerEvent& event) override;
  void DragEnded(const engine::PointerEvent& event) override;

 private:
  void Disabled() override { Shift(0); }
  void Shift(float shift);

  engine::Ref<engine::Rectangle> moving_, trash_;
  engine::Ref<engine::ScrollView> scrolled_;  // during a drag that isn't a swipe
  float shift_ = 0;
};

}  // namespace corvantis
