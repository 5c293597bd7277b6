#pragma once
#include "map/data/osmpolygon.h"

namespace corvantis {

// A point of interest: a place of some type, as an outline or a single point.
class OsmPOI : public OsmPolygon {
 public:
  static constexpr const char* typeName = "OsmPOI";
  static void Describe(engine::Members<OsmPOI>& members);

  std::string name;
  std::string type;
  bool isBuilding = false;

  std::string GetAddress() const override { return name; }
  std::string GetName() const override { return type + "_" + std::to_string(id); }

  // One place may be listed under several types.
  bool Equals(const OsmShape& other) const override;
  size_t Hash() const override { return OsmPolygon::Hash() + (isBuilding ? 1 : 0); }
};

}  // namespace corvantis
