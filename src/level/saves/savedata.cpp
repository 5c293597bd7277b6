#include "level/saves/savedata.h"

#include <cstdio>
#include <utility>

#include "engine/base/type.h"
#include "level/saves/savesfolder.h"

namespace corvantis {
namespace {

// "0.10" comes after "0.9".
std::pair<int, int> PartsOf(const std::string& version) {
  std::pair<int, int> parts;
  std::sscanf(version.c_str(), "%9d.%9d", &parts.first, &parts.second);
  return parts;
}

}  // namespace

bool IsLaterVersion(const std::string& saveVersion) { return PartsOf(saveVersion) > PartsOf(SAVE_VERSION); }

void SaveData::Describe(engine::Members<SaveData>& m) {
  using S = SaveData;
  m("fileName", &S::fileName)("dateTimestamp", &S::dateTimestamp)("country", &S::country)("region", &S::region);
  m("lon", &S::lon)("lat", &S::lat)("isCampane", &S::isCampane)("dutyNumber", &S::dutyNumber);
  m("isAutoSave", &S::isAutoSave)("problemWhenRead", &S::problemWhenRead)("isoCode", &S::isoCode);
  m("cityName", &S::cityName)("createNewSave", &S::createNewSave)("saveVersion", &S::saveVersion);
  m("isScenario", &S::isScenario)("number", &S::number)("checksum", &S::checksum)("stamp", &S::stamp);
  m("playersSave", &S::playersSave)("isWon", &S::isWon)("begun", &S::begun);
}

bool SaveData::IsValid() const { return !IsLaterVersion(saveVersion); }

bool SaveData::IsKeptAutosave() const { return isAutoSave && fileName.find(GameSaves::KEPT) != std::string::npos; }

}  // namespace corvantis
