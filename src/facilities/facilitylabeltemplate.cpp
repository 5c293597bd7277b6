#include "facilities/facilitylabeltemplate.h"

#include <algorithm>
#include <stdexcept>

#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"

namespace corvantis {
namespace {

constexpr FacilityLabelTemplate FACILITY_OFFERS[] = {
    {"facility_cctv", "video", "text", &FacilityEconomy::cctvPrice, PoiType::NONE, FacilitiesObjectType::CCTV, 1},
    {"facility_drone", "quadcopter", "text", &FacilityEconomy::dronePrice, PoiType::NONE, FacilitiesObjectType::DRONE,
     1},
    {"facility_speed_camera", "speedometer", "text", &FacilityEconomy::speedCameraPrice, PoiType::NONE,
     FacilitiesObjectType::SPEED_CAMERA, 3},
    {"facility_fire_station", "fire", "fire", &FacilityEconomy::poiFirePrice, PoiType::FIRE_STATION},
    {"facility_hospital", "hospital", "medical", &FacilityEconomy::poiMedPrice, PoiType::HOSPITAL},
    {"facility_police_station", "star", "police", &FacilityEconomy::poiPolPrice, PoiType::POLICE_STATION},
};

const FacilityLabelTemplate& FindOffer(auto matches) {
  const auto offer = std::ranges::find_if(FACILITY_OFFERS, matches);
  if (offer == std::end(FACILITY_OFFERS)) throw std::out_of_range("No such kind of facility");
  return *offer;
}

}  // namespace

std::span<const FacilityLabelTemplate> FacilityLabelTemplate::All() { return FACILITY_OFFERS; }

const FacilityLabelTemplate& FacilityLabelTemplate::Of(FacilitiesObjectType type) {
  return FindOffer([=](const auto& offer) { return !offer.IsStation() && offer.facilitiesObjectType == type; });
}

const FacilityLabelTemplate& FacilityLabelTemplate::Of(PoiType type) {
  return FindOffer([=](const auto& offer) { return offer.IsStation() && offer.poiType == type; });
}

int FacilityLabelTemplate::Price() const { return Config::instance().devConfig.game->economy->facilityEconomy.*price; }
std::string FacilityLabelTemplate::Name() const { return LXManager::Get(std::string("text.names.") + lxManagerKey); }

std::string FacilityLabelTemplate::Description() const {
  return LXManager::Get(std::string("text.descriptions.") + lxManagerKey);
}

}  // namespace corvantis
