#include "onsite/items/onsitework.h"

#include <algorithm>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "config/technicalconfig.h"
#include "engine/base/log.h"
#include "engine/base/math.h"

namespace corvantis {

OnsiteWork::OnsiteWork(WorkType type, float startingWork) : type(type), startingWork(startingWork), left(startingWork) {
  if (!Config::instance().devConfig.optimizationConfig->hideDebugAnoyingLogs)
    engine::Log("Starting work of type " + engine::NameOf(type));
}

void OnsiteWork::UpdateProgress(float currentWork) {
  left = std::max(0.f, currentWork);
  startingWork = std::max(startingWork, left);
}

float OnsiteWork::Progress() const {
  if (type != WorkType::FIRE) return engine::InverseLerp(startingWork, 0, left);
  return engine::InverseLerp(0, Config::instance().devConfig.fireParameters->maxFireSizeLabel, left);
}

}  // namespace corvantis
