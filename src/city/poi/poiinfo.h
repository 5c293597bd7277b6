#pragma once
#include <memory>
#include <optional>
#include <string>

#include "core/update/routineresponse.h"
#include "engine/base/math.h"

namespace corvantis {

class NavConnection;

// What a store of places answers.
struct PoiInfo {
  engine::Vector3 position = {};
  std::shared_ptr<NavConnection> road = {};  // where the place is a road
  std::string address = {};
  bool unknown = false;  // nothing was found

  static const PoiInfo UNKNOWN;
};
inline const PoiInfo PoiInfo::UNKNOWN{.unknown = true};

using FoundPosition = RoutineResponse<std::optional<engine::Vector3>>;

}  // namespace corvantis
