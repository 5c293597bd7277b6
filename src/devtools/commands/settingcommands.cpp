#include "config/config.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "config/technicalconfig.h"
#include "devtools/commands/gamecommand.h"
#include "engine/base/enumtable.h"
#include "engine/data/path.h"

namespace corvantis {
namespace {

enum class NearByRoadParameter { NearByRoadVersion2Min, NearByRoadVersion2Max, NearByRoadVersion2SquareToSearchRoad };
ENUMERATORS(NearByRoadParameter, NearByRoadVersion2Min, NearByRoadVersion2Max, NearByRoadVersion2SquareToSearchRoad)

engine::Value AllSettings() { return engine::Value::Of(&Config::instance()); }

// Nothing that is said about the value may quote it.
std::string SetConfig(std::string path, std::string value) {
  const engine::Type* type = engine::GetAt(AllSettings(), path).GetType();
  try {
    engine::SetAt(AllSettings(), path, value);
  } catch (const std::exception&) {
    throw std::invalid_argument(path + " wants another value" + (type ? ": " + engine::NameOfType(*type) : ""));
  }
  Config::instance().devConfig.Correct();
  Config::instance().SaveDeveloperUseOnly();
  return path + " = " + engine::TextAt(AllSettings(), path);
}

bool ToggleDragAndDrop() {
  bool& isEnabled = Config::instance().playerConfig.isDragAndDropEnable;
  isEnabled = !isEnabled;
  Config::instance().SavePlayerConfig();
  return isEnabled;
}

void SetNearByRoad(float value, NearByRoadParameter parameter) {
  using C = IncidentsConfig;
  constexpr engine::EnumTable<NearByRoadParameter::NearByRoadVersion2SquareToSearchRoad, float C::*> FIELDS = {
      {&C::nearByRoadVersion2Min, &C::nearByRoadVersion2Max, &C::nearByRoadVersion2SquareToSearchRoad}};
  (*Config::instance().devConfig.incidents).*FIELDS[parameter] = value;
}

}  // namespace

GameCommands SettingCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"SetConfig setting settingValue", DEV, NOTHING,
       "Changes a setting for good, such as devConfig.game.dutyTime. Lists and records are JSON.", SetConfig},
      {"ResetConfig", PUBLIC, NOTHING, "All settings as they were shipped.", [] { Config::instance().Reset(); }},
      {"ReloadConfig", DEV, NOTHING, "Reads the settings' files again.", [] { Config::instance().Load(); }},
      {"ChangeHideDebugAnoyingLogs on", DEV, NOTHING, "For this run: whether lines that come all the time stay out.",
       [](bool on) { Config::instance().devConfig.optimizationConfig->hideDebugAnoyingLogs = on; }},
      {"ToggleDragAndDrop", DEV, NOTHING, "Whether the management's cards can be dragged.", ToggleDragAndDrop},
      {"CityDataFuncLibraryNearByRoadVersion2Parameter value parameter", DEV, NOTHING,
       "How far from a scene scripts look for a road.", SetNearByRoad},
      {"ChangeDevConfigDistrictDetectionOffsetValue offset", DEV, NOTHING,
       "How far apart neighbouring districts may be.",
       [](float offset) {
         RequireBetween(offset, 0, 10), Config::instance().devConfig.districtDetectionOffsetValue = offset;
       }},
  };
}

}  // namespace corvantis
