#include "duty/takedistricts.h"

#include "core/serialization/serializer.h"
#include "engine/base/guarded.h"
#include "facilities/facilitiesmanager.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/mails.h"
#include "level/saves/gamesaves.h"
#include "map/records/districtsdata.h"

namespace corvantis {

std::shared_ptr<LevelData> TakeDistricts(const DistrictsData& districts, int costInCareerPoints) {
  districts.Check();
  if (FacilitiesManager::instance) FacilitiesManager::instance->CancelPlacing();
  LevelData& level = LevelDataHelper::Level();
  // What the duty gave reason for is delivered now: the next management begins like a loaded game.
  if (!level.mailBox.MailsToSend().empty()) engine::Guarded([] { LevelDataHelper::DeliverMails(); });
  level.readyToPromotion = false;
  level.spawnNewSquads = true;
  if (!level.campaignData.isCampaignPlay) LevelDataHelper::RemoveCareerPoints(costInCareerPoints);
  level.districtsData->areas = districts.areas;
  GameSaves::MakeSaveCopyBacup();
  GameSaves::Autosave();  // so that who leaves while the city loads loses neither the districts nor the duty
  // A copy, so that nothing of the old city clings to it.
  return Serializer::ParseObjectGraph<LevelData>(Serializer::SaveObjectGraphToString(level));
}

}  // namespace corvantis
