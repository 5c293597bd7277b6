#pragma once
#include <functional>
#include <memory>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "map/paths/pathrules.h"

namespace corvantis {

struct CityPointNode;
struct Path;

// Asks for routes on behalf of a mover, by the mover's own rules.
class Seeker : public engine::Component, public PathRules {
 public:
  static constexpr const char* typeName = "Seeker";
  static void Describe(engine::Members<Seeker>& members);

  std::shared_ptr<const Path> StartPath(engine::Vector3 start, engine::Vector3 target) const;
  std::shared_ptr<const Path> StartPathToNearest(engine::Vector3 start, std::function<bool(const CityPointNode&)> suits,
                                                 float spacing, std::function<float(const CityPointNode&)> price) const;

  uint32_t graphMask = 1;  // a bit for each graph of the path finder; the first are the roads
};

}  // namespace corvantis
