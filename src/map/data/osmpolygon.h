/*
 * A shape with meta strings and holes; the holes are held as plain shapes, which have no holes of
 * their own.
 */
#pragma once
#include <memory>
#include <string>

#include "map/data/osmshape.h"

namespace corvantis {

class OsmPolygon : public OsmShape {
 public:
  static constexpr const char* typeName = "OsmPolygon";
  static void Describe(engine::Members<OsmPolygon>& members);

  std::vector<std::string> meta;
  std::vector<std::shared_ptr<OsmShape>> holes;
};

}  // namespace corvantis
