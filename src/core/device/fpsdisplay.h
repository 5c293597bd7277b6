// Measures the frame rate, and shows it where the settings say so.
#pragma once
#include "core/collections/mean.h"
#include "core/update/scenesingleton.h"

namespace engine {
class Text;
}

namespace corvantis {

class FpsDisplay final : public SceneSingleton<FpsDisplay> {
 public:
  static constexpr const char* typeName = "FpsDisplay";
  static void Describe(engine::Members<FpsDisplay>& members);

  static void ToggleFpsDisplay();

  static constexpr float NO_MINIMUM = 2147483648.f;

  float frequency = 0.5f;  // seconds between two readings
  int FramesPerSec = 0;
  // Over the single frames since the last reset.
  float frameCountMin = NO_MINIMUM, frameAvarage = 0, frameAvarageInMidDuty = 0;
  void ResetCounters();  // but for the mid-duty one

 private:
  void Started() override;
  void Update() override;
  engine::Routine Sample();

  engine::Ref<engine::Text> text_;
  Mean all_, midDuty_;
};

}  // namespace corvantis
