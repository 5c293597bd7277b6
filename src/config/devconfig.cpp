/*
 * Makes the tree of developer settings copyable, repairs values out of range and decides what a
 * game's own settings may change. TakeRules replaces whole groups and then puts back the members
 * that belong to this machine or the running game. It copies without checking, so Correct has to
 * run on the other tree first, as Config::UseGameConfig does.
 */
#include "config/devconfig.h"

#include <algorithm>

#include "config/careerconfig.h"
#include "config/cityconfig.h"
#include "config/dispatcherconfig.h"
#include "config/eventconfig.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "config/simulationconfig.h"
#include "config/storyconfig.h"
#include "config/technicalconfig.h"
#include "config/weatherconfig.h"
#include "config/webserviceconfig.h"
#include "engine/base/type.h"

namespace corvantis {

// Defined here, where the includes above make the group types complete; the header only declares
// them.
DevConfig::DevConfig() = default;
DevConfig::DevConfig(const DevConfig& other) = default;
DevConfig& DevConfig::operator=(const DevConfig& other) = default;
DevConfig::~DevConfig() = default;

void DevConfig::Correct() {
  // A month out of range becomes June and not the nearest one: 0 and 13 both give 6.
  if (game->month < 1 || game->month > 12) game->month = 6;
  // Clamped to the nearer limit: 0 becomes 1 and 100 becomes 64.
  cityGeometry->cellsPerTile = std::clamp(cityGeometry->cellsPerTile, 1, 64);
}

void DevConfig::TakeRules(const DevConfig& other) {
  const int quadSize = cityGeometry->quadSize;  // the scale of the running game
  cityGeometry = other.cityGeometry;
  cityGeometry->quadSize = quadSize;

  // A copy and not a reference, since the next line overwrites the original. The members put back
  // afterwards say where calls and incidents come from.
  const IncidentsConfig before = *incidents;
  incidents = other.incidents;
  incidents->callsImportSpreadSheetId = before.callsImportSpreadSheetId;
  incidents->incidentsDB = before.incidentsDB;
  incidents->callsDB = before.callsDB;
  incidents->calls911DB = before.calls911DB;

  // The same pattern: the stories' rules change, but the folders they are loaded from stay those
  // of this installation.
  const StoryModulesConfig stories = *storyModulesConfig;
  storyModulesConfig = other.storyModulesConfig;
  storyModulesConfig->scenariosDirectory = stories.scenariosDirectory;
  storyModulesConfig->campaign.StoryModulesPath = stories.campaign.StoryModulesPath;
  storyModulesConfig->freegame.StoryModulesPath = stories.freegame.StoryModulesPath;

  const DispatcherConfig dispatchers = *game->dispatcherConfig;  // they have a file of their own
  game = other.game;
  *game->dispatcherConfig = dispatchers;

  // From here on groups are taken over whole. webService, scriptingConfig, debuggingConfig and
  // optimizationConfig are left out, as are plain members such as devCommands, so they keep their
  // running values. A new group stays out too until it gets a line here.
  mailConfig = other.mailConfig;
  validation = other.validation;
  bigFire = other.bigFire;
  trafficConfig = other.trafficConfig;
  fireParameters = other.fireParameters;
  weatherNotifications = other.weatherNotifications;
  weatherConfig = other.weatherConfig;
  careerConfig = other.careerConfig;
  tutorialConfig = other.tutorialConfig;
  eventConfig = other.eventConfig;
  timeCampaneConfig = other.timeCampaneConfig;
}

void DevConfig::Describe(engine::Members<DevConfig>& m) {
  using C = DevConfig;
  m("runInBackground", &C::runInBackground)("fpsCounter", &C::fpsCounter);
  // Without the entry for the version each file would read as version 0, and Config::LoadDevConfig
  // would ignore it.
  m("overrideProdConfig", &C::overrideProdConfig)("overrideProdConfigVersion", &C::overrideProdConfigVersion);
  m("viewStarsOnEndCall", &C::viewStarsOnEndCall)("districtDetectionOffsetValue", &C::districtDetectionOffsetValue);
  m("devCommands", &C::devCommands)("chromeBookTesting", &C::chromeBookTesting)("notchTesting", &C::notchTesting);
  m("notchTestingSafeArea", &C::notchTestingSafeArea);
  m("notchTestingSafeAreaLandscape", &C::notchTestingSafeAreaLandscape)("cityGeometry", &C::cityGeometry);
  m("webService", &C::webService)("incidents", &C::incidents)("game", &C::game)("mailConfig", &C::mailConfig);
  m("validation", &C::validation)("bigFire", &C::bigFire)("trafficConfig", &C::trafficConfig);
  m("fireParameters", &C::fireParameters)("weatherNotifications", &C::weatherNotifications);
  m("weatherConfig", &C::weatherConfig)("careerConfig", &C::careerConfig)("tutorialConfig", &C::tutorialConfig);
  m("storyModulesConfig", &C::storyModulesConfig)("scriptingConfig", &C::scriptingConfig);
  m("eventConfig", &C::eventConfig)("timeCampaneConfig", &C::timeCampaneConfig);
  m("debuggingConfig", &C::debuggingConfig)("optimizationConfig", &C::optimizationConfig);
  m("touchEndStealMove", &C::touchEndStealMove);
  m("changeSizeOnOrientationAndChangeAnchorOnOrientation", &C::changeSizeOnOrientationAndChangeAnchorOnOrientation);
}

}  // namespace corvantis
