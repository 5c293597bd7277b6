#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class OsmBuilding;
class OsmPOI;
class OsmPolygon;
class OsmRoute;

// The shapes of the map that fall to one part of the city.
struct MapShare {
  std::vector<std::shared_ptr<OsmBuilding>> buildings;
  std::vector<std::shared_ptr<OsmRoute>> highways;
  std::vector<std::shared_ptr<OsmPolygon>> constructionAreas;
  std::vector<std::shared_ptr<OsmPOI>> poi;
};

}  // namespace corvantis
