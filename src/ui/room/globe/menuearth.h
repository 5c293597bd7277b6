// The menu's globe. It spins slowly, until it is asked to turn a place to the front and to light it.
#pragma once
#include "core/update/scenesingleton.h"
#include "engine/base/math.h"

namespace corvantis {

class GlobeClicker;

class MenuEarth final : public SceneSingleton<MenuEarth> {
 public:
  static constexpr const char* typeName = "MenuEarth";
  static void Describe(engine::Members<MenuEarth>& members);

  // In degrees.
  void ShowPlace(float lat, float lon);
  void SetIdleState();
  void SetDoNothingState();  // it stands still
  // Idle, and turned as at the start.
  void ResetEarth();
  // About its own axis, in degrees.
  void Rotate(float degrees);

  GlobeClicker& Clicker() const { return *globeClicker_; }

 private:
  void Started() override;
  void Update() override;
  engine::Routine TurnTo(float lat, float lon);
  engine::Routine ZoomIn();

  engine::Ref<engine::SceneObject> latTransform_, lonTransform_, cityLight_, cityLightScaler_;
  engine::Ref<GlobeClicker> globeClicker_;
  engine::Quaternion startingLat_, startingLon_;
  bool showsPlace_ = false, spins_ = true;
};

}  // namespace corvantis
