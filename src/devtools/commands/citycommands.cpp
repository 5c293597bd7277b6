#include "city/cityarea.h"
#include "city/district.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/cursors/debugcursors.h"
#include "devtools/views/citygeometryview.h"
#include "devtools/views/debugmarks.h"
#include "devtools/views/firedebuggrid.h"
#include "devtools/views/roadgraphdebug.h"
#include "engine/text/markup.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "level/economy/account.h"
#include "map/fire/bigfiregrid.h"
#include "simulation/fire/bigfirescenes.h"
#include "simulation/fire/cityfire.h"
#include "ui/state/viewdata.h"
#include "units/map/unit.h"
#include "units/orders/extinguishanygridfiretask.h"

namespace corvantis {
namespace {

CityFire& FireOfCity() { return *Require(CityFire::Current(), "nothing burns on this map"); }

void StartBigFire() {
  const engine::Vector2Int woods = FireOfCity().Grid().MostFlammableCell();
  Require(FireOfCity().AddFire(woods), "nothing here burns");
  Scene* scene = FireOfCity().Scenes().Nearest(FireOfCity().Grid().CenterOf(woods));
  if (scene) scene->OnClick({.showInfoPanel = true});  // a fire that still burns there may have been given up
}

void EnginesToBigFire() {
  Scene& scene = *Require(FireOfCity().Scenes().Nearest({}), "this needs a big fire");
  for (Unit* unit : CommandedGame().unitList)
    if (unit->CanExtinguish())
      unit->TryEnqueueTaskAsFirst(std::make_shared<ExtinguishAnyGridFireTask>(*unit, FireOfCity(), scene));
}

void ExtinguishFire(int x, int y) {
  Require(FireOfCity().Grid().Contains({x, y}), "there is no such cell");
  FireOfCity().Grid().StartExtinguishingCell({x, y});
}

void ResetFireGrid() { FireOfCity().Grid().ResetGrid(); }

template <FireDebugGrid::Labels labels>
void ToggleFireGrid() {
  FireOfCity();
  FireDebugGrid::Get().Toggle(labels);
}

void SetDistrictColor(std::string district, std::string color) {
  DebugMarks::Get().Tint(*CommandedGame().cityArea->GetAreaByName(district), engine::ReadColor(color));
}

// For nothing, though cancelling pays the price back like any other.
template <auto kind>
void StartPlacing() {
  const FacilityLabelTemplate& offer = FacilityLabelTemplate::Of(kind);
  LevelDataHelper::AddMoney(offer.Price());
  Require(FacilitiesManager::instance->Buy(offer), "the centre is in debt");
}

}  // namespace

GameCommands CityCommands() {
  using enum Offered;
  using enum Needs;
  using enum FacilitiesObjectType;
  return {
      {"HighlightDistrict districtName", DEV, GAME, "Outlines it.",
       [](std::string name) { ViewData::DistrictTagMouseOver(CommandedGame().cityArea->GetAreaByName(name).get()); }},
      {"SetDistrictColor districtName color", DEV, GAME, "Tints it: red, #FF000080. What is no colour clears it.",
       SetDistrictColor},
      {"ToggleCityGeometry", DEV, GAME, "Shows buildings and bridges as solids, where the camera is near.",
       [] { CityGeometryView::Get().Toggle(); }},

      {"StartBigFire", DEV, DUTY, "Lights a fire where it spreads best, and shows that.", StartBigFire},
      {"EnginesToBigFire", DEV, DUTY, "Sends all that carry water to a big fire.", EnginesToBigFire},
      {"FireBurnCursor", CHEAT, DUTY, "A double right click lights a big fire.",
       [] { FireOfCity(), DebugCursors::Get().LightFires(); }},
      {"ExtinguishFire column row", DEV, DUTY, "Puts water on a cell, counted from the map's corner.", ExtinguishFire},
      {"ResetFireGrid", DEV, GAME, "Puts all cells out and gives them their fuel back.", ResetFireGrid},
      {"ToggleGridFire", DEV, GAME, "Shows the fire's cells with the numbers that events use.",
       ToggleFireGrid<FireDebugGrid::Labels::NUMBERS>},
      {"ToggleGridReachable", DEV, GAME, "Shows how many cells a fire would reach from each.",
       ToggleFireGrid<FireDebugGrid::Labels::REACHABLE>},

      {"FacilitiesPoiCreateCursor", DEV, MANAGEMENT, "Places a fire station.", StartPlacing<PoiType::FIRE_STATION>},
      {"SpawnSpeedCamera", DEV, MANAGEMENT, "Places a speed camera.", StartPlacing<SPEED_CAMERA>},
      {"SpawnCcTv", DEV, MANAGEMENT, "Places a camera.", StartPlacing<CCTV>},
      {"SpawnDrone", DEV, MANAGEMENT, "Places a drone.", StartPlacing<DRONE>},

      {"CameraSequenceCursor", DEV, GAME, "Right clicks collect points; Z, X, C and V fly the camera along them.",
       [] { DebugCursors::Get().FlyCamera(); }},
      {"GeometryAdder", DEV, GAME, "Right clicks leave numbered marks.", [] { DebugCursors::Get().AddGeometry(); }},
      {"ClearMarks", DEV, GAME, "Removes the marks, circles and tints of other commands.",
       [] { DebugMarks::Get().Clear(), RoadGraphDebug::Get().Clear(); }},
  };
}

}  // namespace corvantis
