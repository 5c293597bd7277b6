// Measures the frame rate, and shows it where the settings say so.
#pragma once
#include <cstdint>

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

  float frequency = 0.5f;  // seconds between two readings
  int FramesPerSec = 0;
  // Over the single frames since it was made.
  float frameCountMin = 2147483648.f, frameAvarage = 0, frameAvarageInMidDuty = 0;

 private:
  struct Mean {
    double sum = 0;
    int64_t count = 0;
    float With(float value) { return static_cast<float>((sum += value) / static_cast<double>(++count)); }
  };
  void Started() override;
  void Update() override;
  engine::Routine Sample();

  engine::Ref<engine::Text> text_;
  Mean all_, midDuty_;
};

}  // namespace corvantis
