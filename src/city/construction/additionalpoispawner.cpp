#include "city/construction/additionalpoispawner.h"

#include <algorithm>
#include <cmath>

#include "city/construction/districtfactory.h"
#include "city/poi/spawnedpois.h"
#include "config/cityconfig.h"
#include "core/collections/lists.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {
namespace {

constexpr int MOST_ADDED_TO_A_DISTRICT = 20;

size_t RoadCount(const DistrictFactory* district) { return district->share.highways.size(); }
bool HasRoom(const DistrictFactory* district) { return RoadCount(district) > 100; }

std::shared_ptr<OsmPOI> CreatePoi(const OsmRoutes& all, PseudoRandom& random, PoiType type) {
  OsmRoutes roads = all;
  std::erase_if(roads, [](const auto& road) { return road->roadClass <= 0; });
  if (roads.empty()) roads = all;
  const OsmRoute& road = *roads[static_cast<size_t>(double{random.nextFloat()} * static_cast<double>(roads.size()))];
  auto poi = std::make_shared<OsmPOI>();
  poi->type = PoiTypeToName(type);
  poi->id = road.id;
  poi->x = road.x, poi->y = road.y;
  poi->lengthM = road.lengthM;
  poi->worldCoordinates = road.worldCoordinates;
  return poi;
}

}  // namespace

AdditionalPOISpawner::AdditionalPOISpawner(std::vector<DistrictFactory*> districts, SpawnedPois& spawnedPois,
                                           const CityGeometryConfig& config)
    : districts_(std::move(districts)),
      spawnedPois_(spawnedPois),
      config_(config),
      roadRandom_(districts_.front()->id),
      districtRandom_(static_cast<uint32_t>(districts_.front()->id)) {}

void AdditionalPOISpawner::SpawnIfNeeded() {
  for (const PoiType type : STATION_TYPES) {
    MinOnePerFloodFill(type);
    MinOnePerBigDistrict(type);
    SpawnForCareerPoints(type);
  }
  MinOnePerFloodFill(PoiType::SCHOOL);
  for (const DistrictFactory* district : districts_) AddDistinct(spawnedPois_.dontSpawnAt, district->id);
}

void AdditionalPOISpawner::MinOnePerFloodFill(PoiType type) {
  if (Count(type) > 0) return;
  DistrictFactory* district = districts_.front();
  if (!HasRoom(district)) district = *std::ranges::max_element(districts_, {}, RoadCount);
  SpawnPoi(*district, type);
  engine::Log(engine::Format("Floodfill root district {0} does not have poi of type: {1}. Spawning...", district->name,
                             engine::NameOf(type)));
}

void AdditionalPOISpawner::MinOnePerBigDistrict(PoiType type) {
  for (DistrictFactory* district : districts_) {
    if (district->sqrKm <= config_.maxSqrKmWithoutPoi || district->poi->HasPoiOfType(type) || !HasRoom(district))
      continue;
    SpawnPoi(*district, type);
    engine::Log(engine::Format("District {0} is big and does not have poi of type: {1}. Spawning...", district->name,
                               engine::NameOf(type)));
  }
}

// Only in new districts: the others would get more with every load in which they still fall short.
void AdditionalPOISpawner::SpawnForCareerPoints(PoiType type) {
  int careerPoints = 0;
  std::vector<DistrictFactory*> candidates;
  for (DistrictFactory* district : districts_) {
    AddSaturated(careerPoints, district->careerPoints);
    if (HasRoom(district) && !std::ranges::count(spawnedPois_.dontSpawnAt, district->id))
      candidates.push_back(district);
  }
  const float due = std::floor(config_.minPoiToCareerPointsRatio * static_cast<float>(careerPoints));
  const int needed =
      std::min(Saturated(due - Count(type)), MOST_ADDED_TO_A_DISTRICT * static_cast<int>(candidates.size()));
  if (needed < 1 || candidates.empty()) return;
  engine::Log(engine::Format("Need {0} more pois of type {1} on total area career points of {2}", needed,
                             engine::NameOf(type), careerPoints));
  for (int i = 0; i < needed; ++i)
    SpawnPoi(*candidates[districtRandom_.Below(static_cast<int>(candidates.size()))], type);
}

void AdditionalPOISpawner::SpawnPoi(DistrictFactory& district, PoiType type) {
  const auto poi = CreatePoi(district.share.highways, roadRandom_, type);
  district.poi->AddPoi(poi, type, true);
  spawnedPois_.AddPoi(district.id, poi, type, false);
}

int AdditionalPOISpawner::Count(PoiType type) const {
  size_t count = 0;
  for (const DistrictFactory* district : districts_) count += district->poi->GetPoisOfType(type).size();
  return static_cast<int>(count);
}

}  // namespace corvantis
