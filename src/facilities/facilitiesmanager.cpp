#include "facilities/facilitiesmanager.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/poi/spawnedpois.h"
#include "core/text/guid.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "facilities/drone.h"
#include "facilities/facilitylabeltemplate.h"
#include "facilities/facilitysite.h"
#include "facilities/speedcamera.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"

namespace corvantis {
namespace {

CityArea& FacilitiesCity() { return *GameManager::instance->cityArea; }

std::string NewFacilityId() {
  for (;;)
    if (std::string id = NewGuid();
        !std::ranges::count(LevelDataHelper::Level().FacilityInstances, id, &FacilityInstance::Id))
      return id;
}

std::unique_ptr<FacilityObject> ObjectOf(const std::shared_ptr<FacilityInstance>& record) {
  const IPosMapper& mapper = FacilitiesCity().PosMapper();
  if (record->facilitiesObjectType == FacilitiesObjectType::SPEED_CAMERA)
    return std::make_unique<SpeedCamera>(record, mapper);
  if (record->facilitiesObjectType != FacilitiesObjectType::DRONE) return std::make_unique<CcTv>(record, mapper);
  const auto drone = std::dynamic_pointer_cast<DroneInstance>(record);
  if (!drone) throw std::invalid_argument("drone's facility instance is not DroneInstance");
  return std::make_unique<Drone>(drone, mapper);
}

}  // namespace

FacilitiesManager::FacilitiesManager() = default;
FacilitiesManager::~FacilitiesManager() = default;

void FacilitiesManager::InitializeSingleton() {
  for (const auto& record : LevelDataHelper::Level().FacilityInstances)
    engine::Guarded([&] { SpawnFacilityObj(record); });
  GameSaves::Saving.Add(this, &FacilitiesManager::CancelPlacing);
}

void FacilitiesManager::SpawnFacilityObj(const std::shared_ptr<FacilityInstance>& record) {
  objects_.push_back(ObjectOf(record));
  Added(*objects_.back());
}

void FacilitiesManager::Update() {
  for (const auto& facility : objects_) facility->Work(*GameManager::instance);
}

float FacilitiesManager::SearchEfficiencyOver(engine::Vector3 centre, float halfSize) const {
  float efficiency = 0;
  for (const auto& facility : objects_)
    if (facility->Reaches(centre, halfSize)) efficiency += facility->GetSearchEfficiency();
  return efficiency;
}

bool FacilitiesManager::MayChange() { return GameManager::instance->gameMode == GameMode::MANAGEMENT; }

bool FacilitiesManager::CanStand(const FacilityLabelTemplate& kind, engine::Vector3 place) {
  if (kind.IsStation()) return FacilitySite::DistrictForStation(place) != nullptr;
  return kind.facilitiesObjectType == FacilitiesObjectType::DRONE || FacilitySite::IsLand(place);
}

bool FacilitiesManager::Buy(const FacilityLabelTemplate& offer) {
  CancelPlacing();
  if (!MayChange() || !LevelDataHelper::Buy(offer.Price())) return false;
  MapNeeded(true);
  SetPlacing(&offer);
  return true;
}

bool FacilitiesManager::PlaceAt(engine::Vector3 place) {
  if (!placing_ || !CanStand(*placing_, place)) return false;
  place.y = 0;
  if (placing_->IsStation())
    FacilitiesCity().AddBoughtStation(*FacilitySite::DistrictForStation(place), place, placing_->poiType,
                                      *LevelDataHelper::Level().spawnedPois);
  else
    BuildObject(*placing_, place);
  SetPlacing(nullptr);
  MapNeeded(false);
  return true;
}

void FacilitiesManager::BuildObject(const FacilityLabelTemplate& kind, engine::Vector3 place) {
  const IPosMapper& mapper = FacilitiesCity().PosMapper();
  const auto record =
      kind.facilitiesObjectType == FacilitiesObjectType::DRONE
          ? std::make_shared<DroneInstance>(place, NewFacilityId(), mapper)
          : std::make_shared<FacilityInstance>(kind.facilitiesObjectType, place, NewFacilityId(), mapper);
  LevelDataHelper::Level().FacilityInstances.push_back(record);
  SpawnFacilityObj(record);
}

void FacilitiesManager::CancelPlacing() {
  if (!placing_) return;
  Refund();
  MapNeeded(false);
}

void FacilitiesManager::Refund() {
  if (!placing_) return;
  LevelDataHelper::SubtractMoney(-placing_->Price());  // so that it was never spent
  SetPlacing(nullptr);
}

void FacilitiesManager::SetPlacing(const FacilityLabelTemplate* offer) {
  placing_ = offer;
  PlacingChanged();
}

void FacilitiesManager::Sell(FacilityObject& facility) {
  if (!MayChange() || !LevelDataHelper::SellFacility(facility.instance->Id, facility.kind.Price())) return;
  engine::Log("Sold facility object " + engine::NameOf(facility.kind.facilitiesObjectType));
  facility.OnSold();
  Removed(facility);
  std::erase_if(objects_, [&](const auto& object) { return object.get() == &facility; });
}

void FacilitiesManager::Sell(Station station) {
  const bool stands = std::ranges::count(FacilitiesCity().Stations(), station);
  if (!MayChange() || !stands || station.origin != Station::Origin::BOUGHT) return;
  FacilitiesCity().RemoveBoughtStation(station, *LevelDataHelper::Level().spawnedPois);
  LevelDataHelper::AddMoney(FacilityLabelTemplate::Of(station.type).SalePrice());
}

}  // namespace corvantis
