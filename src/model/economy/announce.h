#pragma once
#include <string_view>

#include "engine/base/event.h"
#include "engine/base/log.h"

namespace corvantis::LevelDataHelper {

// Raises an event that some view should be listening to. None is only a warning: the rules also run without screens.
template <class... Parameters, class... Arguments>
void Announce(const engine::Event<Parameters...>& event, std::string_view complaint, const Arguments&... arguments) {
  if (event.HasSubscribers())
    event(arguments...);
  else
    engine::LogWarning(complaint);
}

}  // namespace corvantis::LevelDataHelper
