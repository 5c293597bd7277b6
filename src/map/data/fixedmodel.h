#pragma once
#include <string>

#include "map/data/osmshape.h"

namespace corvantis {

// A building that was modelled by hand, at the shape's first point.
class FixedModel final : public OsmShape {
 public:
  static constexpr const char* typeName = "FixedModel";
  static void Describe(engine::Members<FixedModel>& members);

  std::string modelName;
};

}  // namespace corvantis
