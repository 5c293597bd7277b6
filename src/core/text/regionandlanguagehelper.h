#pragma once
#include <string>

#include "engine/text/culture.h"

namespace corvantis {

class RegionAndLanguageHelper {
 public:
  // The country's two letters, as the user has set up the machine: "DE".
  static std::string GetMachineCurrentLocationISO() { return engine::SystemCulture().region; }
};

}  // namespace corvantis
