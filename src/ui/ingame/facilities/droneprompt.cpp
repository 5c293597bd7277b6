#include "core/audio/buttonassignment.h"
#include "engine/base/type.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "flow/cameramanager.h"
#include "ui/ingame/facilities/dronepath.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

// Tells how the selected drone takes orders. Its switch is a finger's Shift key.
class DronePrompt final : public engine::Component {
 public:
  static constexpr const char* typeName = "DronePrompt";
  static void Describe(engine::Members<DronePrompt>& m) {
    m.Base<Component>()("dronePrompt", &DronePrompt::prompt_)("patrolToggle", &DronePrompt::patrolToggle_);
  }

 private:
  void Created() override {
    patrolToggle_->Changed.Add(this, [](bool on) { DronePath::instance->addsPoints = on; });
    ButtonAssignment::Assign(Part<engine::Button>(*prompt_, "doneBtn"), [] { DronePath::instance->UnselectDrone(); });
  }

  void Update() override {
    const bool isShown = DronePath::instance && DronePath::instance->Selected();
    prompt_->SetActive(isShown);
    if (!isShown) return;
    StandInFreePart();
    const bool addsPoints = DronePath::instance->addsPoints;
    patrolToggle_->SetOn(addsPoints);
    SetText(*prompt_, "droneHint", addsPoints ? "text.facilities.droneAddsPoint" : "text.facilities.droneGoes");
  }

  // The management's panels would cover it in the middle of the screen.
  void StandInFreePart() {
    const engine::Screen& screen = engine::Screen::Current();
    const float middle = CameraManager::instance->gameCamera->FreePart().Center().x;
    engine::Rectangle& place = engine::Rectangle::For(*prompt_);
    place.SetPosition({(middle - screen.size.x / 2.0f) / screen.CanvasScale(), place.Position().y});
  }

  engine::Ref<engine::SceneObject> prompt_;
  engine::Ref<engine::Toggle> patrolToggle_;
};
REGISTER_TYPE(DronePrompt);

}  // namespace
}  // namespace corvantis
