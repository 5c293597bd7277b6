// In a blackout the centre's own screens falter, until its generator has taken over.
#include "engine/animation/curve.h"
#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "game/gamemanager.h"
#include "scenarios/dutystory.h"

namespace corvantis {

class EmergencyPower final : public engine::Component {
 public:
  static constexpr const char* typeName = "EmergencyPower";
  static void Describe(engine::Members<EmergencyPower>& m) {
    m.Base<Component>()("gloom", &EmergencyPower::gloom_)("notice", &EmergencyPower::notice_);
  }

 private:
  void Update() override {
    // Two dips, well apart: a faster flicker can harm people with epilepsy.
    static const engine::Curve GLOOM{{0, 0}, {0.15f, 0.7f}, {0.6f, 0.15f}, {0.9f, 1}, {2, 1}, {3, 0}};
    constexpr float GENERATOR_RUNS = 2;
    const bool isOn = GameManager::instance && GameManager::instance->story->disasters.onEmergencyPower;
    seconds_ = isOn ? seconds_ + engine::TheClock().FrameTime() : 0;
    const float gloom = engine::Clamp01(GLOOM.Evaluate(seconds_));
    gloom_->Object().SetActive(gloom > 0);
    gloom_->SetAlpha(gloom);
    notice_->SetActive(seconds_ > GENERATOR_RUNS);
  }

  engine::Ref<engine::CanvasGroup> gloom_;
  engine::Ref<engine::SceneObject> notice_;
  float seconds_ = 0;
};
REGISTER_TYPE(EmergencyPower);

}  // namespace corvantis
