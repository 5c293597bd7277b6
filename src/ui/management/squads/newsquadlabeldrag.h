// Moves a squad's card up or down the list, by its handle or its vehicle. A gap and the card's number show where it
// would land; beyond the list's edges it scrolls, faster and faster.
#pragma once
#include <vector>

#include "ui/management/drag/draggable.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class NewSquadLabel;

class NewSquadLabelDrag final : public Draggable {
 public:
  static constexpr const char* typeName = "NewSquadLabelDrag";
  static void Describe(engine::Members<NewSquadLabelDrag>& members);

 private:
  bool Takes(const engine::PointerEvent& event) const override;
  void Begin(const engine::PointerEvent& event) override;
  void Move(engine::Vector2 position) override;
  void PutBack() override;
  void Drop(const engine::PointerEvent& event) override;
  engine::Routine ScrollListAtEdge();
  NewSquadLabel& Card() const;

  std::vector<engine::Ref<engine::Rectangle>> handles_;
  engine::Ref<engine::SceneObject> gap_;
  std::vector<engine::Ref<NewSquadLabel>> others_;  // that are shown, from the top
  size_t firstSibling_ = 0, startPlace_ = 0;
  engine::Vector2 pointer_;
  float grip_ = 0;  // from the pointer up to the card's pivot
  int number_ = 0;
};

}  // namespace corvantis
