// The mark of a camera or a drone. It shows the range, and between duties it can be dragged elsewhere.
#pragma once
#include <optional>

#include "ui/ingame/map/poihighlighter.h"

namespace corvantis {

class FacilityObject;

class FacilityObjHighlighter final : public POIHighlighter, public IHoldable {
 public:
  static constexpr const char* typeName = "FacilityObjHighlighter";
  static void Describe(engine::Members<FacilityObjHighlighter>& members);

  // It leaves when the facility is sold.
  void Show(FacilityObject& facility);

  bool CanBeDragged() const override;
  void LeftMouseButtonHeld() override;
  void LeftMouseButtonHeldAndMoving() override { LeftMouseButtonHeld(); }
  void LeftMouseButtonReleased(Clickable*) override;

 private:
  struct Drag {
    engine::Vector2 pressedAt;  // on the screen
    engine::Vector3 startingPosition;
    std::optional<engine::Vector3> place = {};  // once the pointer has moved
  };

  void Update() override;
  void DragTo(engine::Vector3 place);

  engine::Ref<FacilityObject> facility_;
  engine::Ref<engine::SceneObject> selectOutline_, refused_;
  std::optional<Drag> drag_;
};

}  // namespace corvantis
