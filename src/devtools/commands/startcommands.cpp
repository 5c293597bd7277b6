#include "devtools/commands/gamecommand.h"
#include "flow/gameflow.h"
#include "flow/start/customstart.h"
#include "flow/start/startnewcampaign.h"
#include "game/gamemanager.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

void StartWith(CustomStartData data) { StartGame(std::make_shared<CustomStart>(std::move(data))); }

void SetNewCampaign() {
  const auto city = BuiltinCities::ReadDistricts(BuiltinCities::FIRST);
  const auto strategy =
      std::make_shared<StartNewCampaign>(BuiltinCities::FIRST, city->WithAreas({city->areas.front()}), city);
  strategy->waitsForPlayer = false;
  StartGame(strategy);
}

void LoadScene(int idx) {
  RequireBetween(idx, 0, 1);
  if (idx == 0) return ReturnToMenu();
  const GameManager* game = GameManager::instance;
  Require(game && game->gameMode == GameMode::MANAGEMENT, "that scene needs a game between two duties");
  StartGame(game->levelData);
}

}  // namespace

GameCommands StartCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"LoadRandomDistrict", DEV, NOTHING, "A new free game on a district that chance picks.", StartOnRandomDistrict},
      {"StartWithoutChoosingCity", DEV, NOTHING, "A new free game on one district, with all unlocked.",
       [] { StartWith(CustomStartData::StartWithoutChoosingCity()); }},
      {"StartWithMultipleDistricts", DEV, NOTHING, "The same on five districts.",
       [] { StartWith(CustomStartData::StartWithMultipleDistricts()); }},
      {"StartNewCampaign", DEV, NOTHING, "A new campaign on one district.", SetNewCampaign},
      {"StartCustom customStart", DEV, NOTHING, "A new game as a file of data/CustomStarts describes it.",
       [](std::string name) { StartWith(CustomStartData::Read(name)); }},
      {"LoadScene idx", DEV, NOTHING, "The main menu (0), or the running game from anew (1).", LoadScene},
  };
}

}  // namespace corvantis
