/*
 * Trims one district's share of the map to what its roads can reach and then turns it into the
 * finished District. Roads are filtered by class and then by connection, places by the road
 * buckets handed in. InitDistrict comes last, since it gives the shape and the places away.
 */
#include "city/construction/districtfactory.h"

#include "city/construction/roadbuckets.h"
#include "city/district.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/records/districtbounds.h"
#include "map/roads/routesets.h"

namespace corvantis {
namespace {

constexpr int LAST_ROAD_CLASS = 45;
constexpr float CLOSE_TO_PARK = 0.5f;  // squared distance

}  // namespace

// bounds_ is declared last, so the parameter is moved from only after the other members have read
// it.
DistrictFactory::DistrictFactory(std::shared_ptr<DistrictBounds> bounds)
    : id(bounds->id),
      name(bounds->name),
      sqrKm(bounds->sqrKm),
      careerPoints(bounds->CareerPoints()),
      shape(*bounds),
      bounds_(std::move(bounds)) {}

OsmRoutes DistrictFactory::SetMaxConnectedSubgraph() {
  MapObjects parkPois;
  for (const auto& place : share.poi)
    if (place->type == "park") parkPois.push_back(place);
  const PoiList parks(std::move(parkPois));
  const auto leadsThroughPark = [&](const OsmRoute& route) {
    const MapObject park = parks.Nearest(route.GetPoint());
    return park && (park->GetPoint() - route.GetPoint()).SquaredLength() < CLOSE_TO_PARK;
  };
  // Class 45 stays and 46 goes; a class below 1 stays only with its centre within about 0.71 units
  // (the root of 0.5) of a park's.
  std::erase_if(share.highways, [&](const auto& route) {
    return route->roadClass > LAST_ROAD_CLASS || (route->roadClass < 1 && !leadsThroughPark(*route));
  });
  if (share.highways.empty()) return {};

  Navigation::Subgraph largest = Navigation::FindMaxConnectedSubgraph(share.highways);
  share.highways = std::move(largest.connected);
  for (const auto& route : share.highways) route->districtId = id;
  return std::move(largest.others);
}

void DistrictFactory::RemoveUnconnectedPois(const RoadBuckets& roads) {
  roads.RemoveUnconnected(share.buildings);
  roads.RemoveUnconnected(share.constructionAreas);
  roads.RemoveUnconnected(share.poi);
}

std::shared_ptr<District> DistrictFactory::InitDistrict() {
  poi->MarkStations();
  return std::make_shared<District>(bounds_, std::move(shape), std::move(poi));
}

}  // namespace corvantis
