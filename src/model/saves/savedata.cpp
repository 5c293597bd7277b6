#include "model/saves/savedata.h"

#include "engine/base/type.h"
#include "model/saves/gamesaves.h"

namespace corvantis {
namespace {

constexpr int64_t TICKS_IN_A_MILLISECOND = 10'000;
constexpr engine::DateTime YEAR_ONE = std::chrono::local_days(std::chrono::year(1) / 1 / 1);

}  // namespace

int64_t ToTicks(engine::DateTime time) { return (time - YEAR_ONE).count() * TICKS_IN_A_MILLISECOND; }

engine::DateTime FromTicks(int64_t ticks) {
  return YEAR_ONE + std::chrono::milliseconds(ticks / TICKS_IN_A_MILLISECOND);
}

void SaveData::Describe(engine::Members<SaveData>& m) {
  using S = SaveData;
  m("fileName", &S::fileName)("dateTimestamp", &S::dateTimestamp)("country", &S::country)("region", &S::region);
  m("lon", &S::lon)("lat", &S::lat)("isCampane", &S::isCampane)("dutyNumber", &S::dutyNumber);
  m("isAutoSave", &S::isAutoSave)("problemWhenRead", &S::problemWhenRead)("isoCode", &S::isoCode);
  m("cityName", &S::cityName)("createNewSave", &S::createNewSave)("saveVersion", &S::saveVersion);
  m("isScenario", &S::isScenario)("checksum", &S::checksum)("stamp", &S::stamp);
}

bool SaveData::IsValid() const {
  return (saveVersion == SAVE_VERSION || saveVersion == SAVE_VERSION_UNKNOW) && fileName != GameSaves::BACKUP_FILE;
}

}  // namespace corvantis
