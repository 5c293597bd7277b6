#include "engine/base/type.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

// Says beside the pointer that what was pressed has just gone.
class MissedPress final : public engine::Component {
 public:
  static constexpr const char* typeName = "MissedPress";
  static void Describe(engine::Members<MissedPress>& m) { m.Base<Component>()("answer", &MissedPress::answer_); }

 private:
  void Created() override {
    engine::Input::Current().PressMissed.Add(this, [this](engine::Vector2 screen) {
      engine::Rectangle::Of(answer_->Object())->SetPosition(Object().Get<engine::Canvas>()->FromScreen(screen));
      StopRoutines();
      StartRoutine(Answer());
    });
  }

  engine::Routine Answer() {
    constexpr double SECONDS = 0.9;
    answer_->Object().SetActive(true);
    answer_->SetAlpha(1);
    co_await engine::Seconds(SECONDS);
    co_await Fade(answer_, 0, "panel");
    answer_->Object().SetActive(false);
  }

  engine::Ref<engine::CanvasGroup> answer_;
};
REGISTER_TYPE(MissedPress);

}  // namespace corvantis
