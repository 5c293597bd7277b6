#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

// Tells which shape of the map data a mesh object was made from.
class OsmMeta : public engine::Component {
 public:
  int64_t Id = 0;
  std::vector<std::string> Metadata;
};

}  // namespace corvantis
