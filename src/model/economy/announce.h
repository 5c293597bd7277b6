#pragma once
#include <string_view>

#include "engine/base/event.h"
#include "engine/base/log.h"

namespace corvantis::LevelDataHelper {

// Raises an event that some view must be listening to; if none is, logs the complaint instead.
template <class... Parameters, class... Arguments>
void Announce(const engine::Event<Parameters...>& event, std::string_view complaint, const Arguments&... arguments) {
  if (event.HasSubscribers())
    event(arguments...);
  else
    engine::LogError(complaint);
}

}  // namespace corvantis::LevelDataHelper
