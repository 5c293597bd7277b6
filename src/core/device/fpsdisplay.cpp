/*
 * Measures the frame rate in two ways. `Update` turns the length of each frame into a rate for the
 * minimum and the averages, while the `Sample` routine counts frames over an interval for the
 * number on screen.
 */
#include "core/device/fpsdisplay.h"

#include "config/config.h"
#include "core/update/runninggame.h"
#include "engine/base/clock.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {

using engine::TheClock;

void FpsDisplay::Describe(engine::Members<FpsDisplay>& m) {
  m.Base<Component>()("frequency", &FpsDisplay::frequency)("text", &FpsDisplay::text_);
}
REGISTER_TYPE(FpsDisplay);

void FpsDisplay::ToggleFpsDisplay() {
  if (instance) instance->text_->SetEnabled(!instance->text_->IsEnabled());
}

void FpsDisplay::Started() {
  text_->SetEnabled(Config::instance().devConfig.fpsCounter);
  StartRoutine(Sample());
}

void FpsDisplay::Update() {
  // A frame without duration has no rate, and the division below would give infinity.
  if (TheClock().FrameTime() <= 0) return;
  const float rate = 1 / TheClock().FrameTime();
  frameCountMin = std::min(frameCountMin, rate);
  all_.Add(rate);
  if (TheGame().IsInMidDuty()) midDuty_.Add(rate);
  frameAvarage = static_cast<float>(all_.Value());
  frameAvarageInMidDuty = static_cast<float>(midDuty_.Value());
}

void FpsDisplay::ResetCounters() {
  // Lies far above real rates, so the next measured frame replaces it.
  frameCountMin = NO_MINIMUM;
  frameAvarage = 0;
  all_ = {};
}

engine::Routine FpsDisplay::Sample() {
  for (;;) {
    const int64_t frame = TheClock().Frame();
    const double time = TheClock().Time();
    co_await engine::Seconds(frequency);
    if (TheClock().Time() <= time) continue;
    // Divides by the time that really passed, not by `frequency`: 31 frames in 0.52 seconds are
    // 59.6, shown as 60.
    FramesPerSec = engine::RoundToInt(static_cast<float>((TheClock().Frame() - frame) / (TheClock().Time() - time)));
    text_->SetText(std::to_string(FramesPerSec) + " fps");
  }
}

}  // namespace corvantis
