#pragma once
#include <memory>
#include <string>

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

}  // namespace corvantis
