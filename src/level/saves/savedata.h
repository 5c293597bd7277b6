#pragma once
#include <cstdint>
#include <string>

#include "engine/base/members.h"

namespace corvantis {

inline constexpr const char* SAVE_VERSION = "0.1";
// Earlier versions can be played on, later ones can't.
bool IsLaterVersion(const std::string& saveVersion);

// What the list of saves shows of one; it stands in a small file beside it.
struct SaveData {
  static constexpr const char* typeName = "SaveData";
  static void Describe(engine::Members<SaveData>& members);

  std::string fileName;  // without folder and ending
  int64_t dateTimestamp = 0;
  int64_t number = 0;  // higher than that of every earlier save, whatever the clock said
  int64_t begun = 0;   // LevelData::startDateTs, which all saves of a game share
  std::string country, region;
  float lon = 0, lat = 0;
  bool isCampane = false;
  int dutyNumber = 0;
  int64_t playersSave = 0;  // of an autosave: see LevelData::playersSave
  bool isAutoSave = false;
  bool problemWhenRead = false;
  std::string isoCode;
  std::string cityName;
  bool createNewSave = false;  // the save window's entry for a new one
  std::string saveVersion;
  bool isScenario = false;
  bool isWon = false;     // its game has ended well since
  uint32_t checksum = 0;  // of the save: a crash may come between the two files
  std::string stamp;      // of its file: while that is the same, this info belongs to it

  bool IsValid() const;
  bool IsKeptAutosave() const;  // another game has taken its place
};

}  // namespace corvantis
