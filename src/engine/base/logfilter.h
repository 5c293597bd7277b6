#pragma once
#include <functional>

#include "engine/base/log.h"

namespace engine {

// Sees each message before anybody else does, may change it, and drops it by returning false. It mustn't log. An empty
// one ends that.
void SetLogFilter(std::function<bool(LogMessage&)> filter);

}  // namespace engine
