#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "city/districtshape.h"
#include "city/poi/areapoi.h"
#include "city/poi/mapshare.h"
#include "map/roads/osmroutes.h"

namespace corvantis {

class District;
class DistrictBounds;
class RoadBuckets;

// One district while the city is built. It is made and finished on the main thread.
class DistrictFactory {
 public:
  explicit DistrictFactory(std::shared_ptr<DistrictBounds> bounds);

  // Of the bounds, which are the level's and not for the worker to read.
  int64_t id;
  std::string name;
  float sqrKm;
  int careerPoints;

  DistrictShape shape;
  MapShare share;
  std::unique_ptr<AreaPOI> poi;

  // Drops the ways that nobody drives on, keeps the largest connected part of the others and returns the rest.
  OsmRoutes SetMaxConnectedSubgraph();
  void RemoveUnconnectedPois(const RoadBuckets& roads);
  std::shared_ptr<District> InitDistrict();

 private:
  std::shared_ptr<DistrictBounds> bounds_;
};

}  // namespace corvantis
