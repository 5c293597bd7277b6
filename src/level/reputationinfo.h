#pragma once
#include <string>

#include "engine/base/enumerators.h"

namespace corvantis {

// One change of the public opinion.
struct ReputationInfo {
  enum class Reason { debug, ignoreCall, finishScene };

  float changeReputation = 0;
  Reason reason = Reason::debug;
  std::string sceneTitle;
};
ENUMERATORS(ReputationInfo::Reason, debug, ignoreCall, finishScene)

}  // namespace corvantis
