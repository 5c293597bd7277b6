#include "onsite/items/onsitework.h"

#include <algorithm>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "engine/base/math.h"

namespace corvantis {

void OnsiteWork::UpdateProgress(float currentWork) {
  left = std::max(0.f, currentWork);
  startingWork = std::max(startingWork, left);
}

float OnsiteWork::Progress() const {
  if (type != WorkType::FIRE) return engine::InverseLerp(startingWork, 0, left);
  return engine::InverseLerp(0, Config::instance().devConfig.fireParameters->maxFireSizeLabel, left);
}

}  // namespace corvantis
