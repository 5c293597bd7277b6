// A drag that carries a copy of its element "picture". Its trash, if it has one, opens meanwhile.
#pragma once
#include <functional>

#include "ui/management/drag/draggable.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class CarryDrag final : public Draggable {
 public:
  static constexpr const char* typeName = "CarryDrag";
  static void Describe(engine::Members<CarryDrag>& members);

  std::function<bool()> mayDrag;
  std::function<engine::SceneObject*(const engine::PointerEvent&)> frameOfPlace;  // shown while a drop would fill it
  engine::Ref<engine::SceneObject> trash;
  engine::Event<> Trashed;
  engine::Event<const engine::PointerEvent&> Dropped;  // anywhere else

 private:
  bool Takes(const engine::PointerEvent& event) const override;
  void Begin(const engine::PointerEvent& event) override;
  void Move(engine::Vector2 position) override;
  void PointAt(const engine::PointerEvent& event) override;
  void PutBack() override;
  void Drop(const engine::PointerEvent& event) override;
  void Mark(engine::SceneObject* frame);

  engine::Ref<engine::Rectangle> picture_;
  bool isSidewaysOnly_ = false;
  engine::Ref<engine::SceneObject> draggedObject_, marked_;
};

}  // namespace corvantis
