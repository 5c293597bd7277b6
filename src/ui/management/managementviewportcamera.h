// The city in a panel, from above: a click selects the squad of a unit or a district, and the right button sends the
// selected units. It stands on the element that shows the camera's picture.
#pragma once
#include <memory>

#include "engine/input/pointer.h"
#include "engine/scene/component.h"

namespace corvantis {

class District;
class Unit;
class ViewportCamera;

class ManagementViewportCamera final : public engine::Component, public engine::PointerPressListener {
 public:
  static ManagementViewportCamera& CreateCamera(engine::SceneObject& viewport, ViewportCamera& camera);
  explicit ManagementViewportCamera(ViewportCamera& camera) : camera_(&camera) {}

  void PointerPressed(const engine::PointerEvent& event) override;
  void PointerReleased(const engine::PointerEvent& event) override;

 private:
  void Update() override;
  engine::Vector3 GroundAt(engine::Vector2 screen) const;
  Unit* GetUnitOnCursor(engine::Vector2 screen) const;

  const engine::Ref<ViewportCamera> camera_;
  engine::Ref<Unit> currentUnit_;
  std::shared_ptr<District> currentDistrict_;
  double clickStart_ = 0;
  bool isSending_ = false;
};

}  // namespace corvantis
