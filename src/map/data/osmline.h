/*
 * A shape with a list of meta strings but no holes, the base of OsmRoute.
 */
#pragma once
#include <string>

#include "map/data/osmshape.h"

namespace corvantis {

class OsmLine : public OsmShape {
 public:
  static constexpr const char* typeName = "OsmLine";
  static void Describe(engine::Members<OsmLine>& members);

  std::vector<std::string> meta;
};

}  // namespace corvantis
