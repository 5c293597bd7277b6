#include "duty/takedistricts.h"

#include "city/cityarea.h"
#include "city/records/districtsdata.h"
#include "core/serialization/serializer.h"
#include "duty/gamemanager.h"
#include "facilities/facilitiesmanager.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/saves/gamesaves.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

void RememberPlaces(const LevelData& now, LevelData& grown) {
  const IPosMapper& mapper = GameManager::instance->cityArea->PosMapper();
  for (size_t i = 0; i < now.squads.size(); ++i) {
    const Squad& squad = *now.squads[i];
    if (squad.unit) grown.squads.at(i)->stoodAt = mapper.ToWorldSpace(squad.unit->Position());
    if (const auto post = squad.dispatcherAssignedToPlace) grown.squads.at(i)->wasSentTo = mapper.ToWorldSpace(*post);
  }
}

}  // namespace

std::shared_ptr<LevelData> TakeDistricts(const DistrictsData& districts, int costInCareerPoints) {
  districts.Check();
  if (FacilitiesManager::instance) FacilitiesManager::instance->CancelPlacing();
  LevelData& level = LevelDataHelper::Level();
  level.readyToPromotion = false;
  level.spawnNewSquads = true;
  if (!level.campaignData.isCampaignPlay) LevelDataHelper::RemoveCareerPoints(costInCareerPoints);
  level.districtsData->areas = districts.areas;
  GameSaves::Autosave();  // so that who leaves while the city loads loses neither the districts nor the duty
  // A copy, so that nothing of the old city clings to it.
  auto grown = Serializer::ParseObjectGraph<LevelData>(Serializer::SaveObjectGraphToString(level));
  RememberPlaces(level, *grown);
  return grown;
}

}  // namespace corvantis
