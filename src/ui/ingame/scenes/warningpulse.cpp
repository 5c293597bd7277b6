#include "ui/ingame/scenes/warningpulse.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "catalogue/assets/assettablelibrary.h"
#include "engine/base/math.h"
#include "engine/ui/layout/layouts.h"

namespace corvantis {

constexpr float FAINTEST_PULSE = 0.55f;

float WarningPulse::Advance(float realSeconds, float warningShare) {
  if (warningShare >= 1) {
    *this = {};
    return 1;
  }
  const AssetTables& tables = *AssetTableLibrary::instance;
  if (done_ < 1) {
    const float speed = tables.incidentTimeOutSpeedAnimationPulse.Evaluate(warningShare);
    done_ = std::min(1.f, done_ + speed * realSeconds / engine::Layouts::Current().GetStyles().Seconds("breath"));
  } else if ((paused_ += realSeconds) >= tables.incidentTimeOut.Evaluate(warningShare)) {
    *this = {};
  }
  return engine::Lerp(FAINTEST_PULSE, 1, (std::cos(done_ * 2 * std::numbers::pi_v<float>) + 1) / 2);
}

}  // namespace corvantis
