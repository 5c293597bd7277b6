/*
 * Offers one event for the whole program, reachable without an object.
 */
#pragma once
#include "engine/base/event.h"

namespace corvantis {

class DisplaySettings {
 public:
  static inline engine::Event<> SettingsChanged;
};

}  // namespace corvantis
