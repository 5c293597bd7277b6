#pragma once
#include "map/data/osmline.h"

namespace corvantis {

// A piece of road between two junctions.
class OsmRoute : public OsmLine {
 public:
  static constexpr const char* typeName = "OsmRoute";
  static void Describe(engine::Members<OsmRoute>& members);

  int64_t source = 0, target = 0;  // the junctions where its points begin and end
  bool isOneWay = false;           // from source to target only
  bool isBridge = false;
  // Bigger roads have smaller classes; negative ones are off the road.
  int16_t roadClass = 0;
  std::string name;
  bool boundary = false;              // crosses the edge of the loaded map; not saved
  std::optional<int64_t> districtId;  // known once the city has its districts; not saved
  std::string country;                // ISO code; tells how addresses are written; not saved

  // The street with a house number, another one on every call.
  std::string GetAddress() const override { return GetNewAddress(); }
  std::string GetNewAddress() const;
};

}  // namespace corvantis
