#pragma once
#include "map/data/osmpolygon.h"

namespace corvantis {

class OsmBuilding : public OsmPolygon {
 public:
  static constexpr const char* typeName = "OsmBuilding";
  static void Describe(engine::Members<OsmBuilding>& members);

  float height = 0;  // metres
  std::string address;
  std::string amenity;  // what it serves the public as, if anything

  std::string GetAddress() const override { return address; }
};

}  // namespace corvantis
