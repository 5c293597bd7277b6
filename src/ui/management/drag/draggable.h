// Base of the management's drags. One that it doesn't take goes to whoever is next above it, a scroll view at last.
// While it runs there are no tooltips and no swipes; it is undone when its element is hidden or its row let go.
#pragma once
#include "engine/input/pointer.h"

namespace corvantis {

class Draggable : public engine::Component, public engine::DragListener {
 public:
  void DragBegan(const engine::PointerEvent& event) final;
  void Dragged(const engine::PointerEvent& event) final;
  void DragEnded(const engine::PointerEvent& event) final;

 protected:
  bool IsDragging() const { return isDragging_; }
  static bool IsSideways(const engine::PointerEvent& event);

  virtual bool Takes(const engine::PointerEvent& event) const = 0;
  virtual void Begin(const engine::PointerEvent& event) = 0;
  virtual void Move(engine::Vector2 position) = 0;
  virtual void PointAt(const engine::PointerEvent&) {}
  virtual void PutBack() = 0;
  virtual void Drop(const engine::PointerEvent& event) = 0;  // after PutBack

 private:
  void Disabled() final { Stop(); }
  bool Stop();
  engine::DragListener* Outer() const;

  bool isDragging_ = false, isHandedOn_ = false;
};

}  // namespace corvantis
