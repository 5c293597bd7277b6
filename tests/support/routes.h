// Routes of the map data as they are once a map is loaded.
#pragma once
#include <memory>
#include <vector>

#include "map/data/osmroute.h"

struct TestRoute {
  int64_t source = 0, target = 0;
  std::vector<engine::Vector3> line = {{0, 0, 0}, {1, 0, 0}};
  int16_t roadClass = 10;
  bool isOneWay = false;
  float lengthM = 150;
  std::optional<int64_t> districtId = {};
  std::string name = {};
};

// Their ids count from 0.
inline std::vector<std::shared_ptr<corvantis::OsmRoute>> MakeRoutes(const std::vector<TestRoute>& plans) {
  std::vector<std::shared_ptr<corvantis::OsmRoute>> routes;
  for (const TestRoute& plan : plans) {
    corvantis::OsmRoute& route = *routes.emplace_back(std::make_shared<corvantis::OsmRoute>());
    route.id = std::ssize(routes) - 1;
    route.source = plan.source;
    route.target = plan.target;
    route.worldCoordinates = plan.line;
    route.roadClass = plan.roadClass;
    route.isOneWay = plan.isOneWay;
    route.lengthM = plan.lengthM;
    route.districtId = plan.districtId;
    route.name = plan.name;
  }
  return routes;
}
