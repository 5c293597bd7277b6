/*
 * Builds squads and hands out the free ones. For a city, GenerateSquads asks which career
 * thresholds are newly reached, takes the districts not yet served, and deals the vehicles out
 * among them. Both steps write to the level what they have used up, so a second call with the same
 * points adds nothing. The GenerateRandom overloads only build a squad; adding it is up to the
 * caller.
 */
#include "staff/initialsquadgenerator.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/weightedset.h"
#include "engine/base/log.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "map/records/districtsdata.h"
#include "staff/squad.h"
#include "staff/squadfactory.h"
#include "staff/vehicleinstance.h"

namespace corvantis::InitialSquadGenerator {
namespace {

// A city's districts keep their order as it grows: the new ones come last.
CityArea::DistrictList TakeNewDistricts(LevelData& level, const CityArea& city) {
  // Only the number of names counts, not the names: with 3 served and 5 districts, the last 2 are
  // new. The min keeps the start within the list should more names be stored than the city has
  // districts.
  std::vector<std::string>& served = level.districtsNamesWithInitializedSquads;
  const CityArea::DistrictList added(city.districts.begin() + std::min(served.size(), city.districts.size()),
                                     city.districts.end());
  for (const auto& district : added) served.push_back(district->DistrictName());
  return added;
}

}  // namespace

void GenerateSquads(const CityArea& city) {
  LevelData& level = LevelDataHelper::Level();
  const auto vehicles = GetAvailableVehiclesToAdd(level, city.CareerPoints());
  // Leaving before TakeNewDistricts matters: it would mark new districts as served although there
  // is nothing to give them.
  if (vehicles.empty()) return;
  const auto added = TakeNewDistricts(level, city);
  for (size_t i = 0; i < vehicles.size(); ++i) {
    // Five vehicles and two new districts go 0, 1, 0, 1, 0. With no new district, each vehicle
    // gets a random one of the city's.
    const auto district = added.empty() ? RandomElementOrDefault(city.districts) : added[i % added.size()];
    LevelDataHelper::AddSquad(GenerateRandom(level, vehicles[i]->id), district.get());
  }
}

void GenerateSquads(const std::vector<std::string>& vehicleIds) {
  for (const std::string& id : vehicleIds)
    LevelDataHelper::AddSquad(GenerateRandom(LevelDataHelper::Level(), id), nullptr);
}

std::shared_ptr<Squad> GenerateRandom(const LevelData& level, const std::string& vehicleId) {
  return SquadFactory::RandomizeSquad(vehicleId, LevelDataHelper::GenerateSquadId(level), false);
}

std::shared_ptr<Squad> GenerateRandom(const LevelData& level, ObjectType type) {
  // spawnChance is the weight of a vehicle in the draw. Offers without a vehicle type are passed
  // over, and an empty set is never drawn from.
  WeightedSet<const VehicleType*> choices([](const VehicleType* vehicle) { return vehicle->spawnChance; });
  for (const auto& offer : level.progressData->unlockedVehicles)
    if (const auto& vehicle = offer->GetVehicleType(); vehicle && vehicle->type == type) choices.Add(vehicle.get());
  return choices.Count() ? GenerateRandom(level, choices.RandomElement()->id) : nullptr;
}

std::vector<std::shared_ptr<District>> GetNewDistricts(const LevelData& level, const CityArea& city) {
  const DistrictsData* data = level.neighboursData.get();
  // Stages count from 1, so stage 1 reads entry 0. Without data, or for a stage outside the list,
  // there are no districts.
  if (!data || level.stage < 1 || level.stage > std::ssize(data->stagesDistricts)) return {};
  const std::vector<int64_t>& ids = data->stagesDistricts[level.stage - 1].list;
  CityArea::DistrictList districts = city.districts;
  // Filtering a copy of the city's list keeps the city's order and ignores ids that it has no
  // district for.
  std::erase_if(districts, [&](const auto& district) { return std::ranges::count(ids, district->Id()) == 0; });
  return districts;
}

std::vector<std::shared_ptr<VehicleType>> GetAvailableVehiclesToAdd(LevelData& level, int cityCareerPoints) {
  std::vector<std::shared_ptr<VehicleType>> vehicles;
  for (const auto& entry : Config::instance().devConfig.game->vehicleAssigmentPerCareerPoints->vehiclePerCareerPoints) {
    if (cityCareerPoints < int64_t{entry.careerPointsRequired}) continue;
    // Thresholds are told apart by their points alone, so of two entries with the same number only
    // the first gives vehicles.
    if (std::ranges::count(level.careerPointsVehiclesUsed, entry.careerPointsRequired)) continue;
    // Noted before the vehicles are looked up: an id that isn't found is logged and skipped, and
    // not tried again later.
    level.careerPointsVehiclesUsed.push_back(entry.careerPointsRequired);
    for (const std::string& id : entry.vehicleToAdd) {
      if (auto vehicle = GameContent::instance().GetVehicleTypeById(id))
        vehicles.push_back(std::move(vehicle));
      else
        engine::LogError("Couldn't found vehicle type with id " + id);
    }
  }
  // Vehicles of one service now stand side by side, so dealing them out in turns spreads each
  // service over the districts. Within a service the order of the configuration is kept.
  std::ranges::stable_sort(vehicles, {}, &VehicleType::type);
  return vehicles;
}

}  // namespace corvantis::InitialSquadGenerator
