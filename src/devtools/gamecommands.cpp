#include "devtools/gamecommands.h"

#include "calls/callids.h"
#include "calls/callwindow.h"
#include "config/config.h"
#include "duty/gamemanager.h"
#include "engine/console/console.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/scene.h"
#include "incidents/types/incidenttypes.h"
#include "model/catalogue/gamecontent.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/saves/progressdata.h"
#include "simulation/fire/cityfire.h"
#include "units/command/reinforcements.h"
#include "units/command/squadspawner.h"
#include "units/map/unit.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/staff/predefinedsquad.h"

namespace corvantis {
namespace {

using engine::Console;

enum class Offered { ALWAYS, AS_CHEAT, TO_DEVELOPERS };

struct GameCommand {
  template <class Action>
  GameCommand(const char* name, Offered offered, const char* description, Action action, Console::Companion ids = {})
      : offered(offered), add([=] {
          Console::Current().Add(name, description, action);
          if (ids) Console::Current().SetCompanion(name, 0, ids);
        }) {}

  Offered offered;
  std::function<void()> add;
};

GameManager& GameOnDuty() {
  if (!GameManager::instance || GameManager::instance->gameMode != GameMode::DUTY)
    throw std::runtime_error("this needs a running duty");
  return *GameManager::instance;
}

std::vector<std::string> IncidentIds() {
  const GameManager* game = GameManager::instance;
  return game && game->incidentTypes ? game->incidentTypes->GetIncidentTypeIds() : std::vector<std::string>();
}

void StartCall(std::string id) {
  CallWindow& line = *GameOnDuty().callWindow;
  line.StartRoutine(line.StartCall({.id = std::move(id), .forceReload = true, .planned = false}));
}

void SpawnIncident(std::string id) {
  if (!GameOnDuty().incidentSpawner->SpawnIncident(id)) throw std::runtime_error("no incident " + id + " appeared");
}

void SquadToLastScene(std::string reinforcementId) {
  GameManager& game = GameOnDuty();
  const auto& offers = GameContent::instance().GetReinforcements();
  const auto offer = std::ranges::find_if(offers, [&](const auto& one) { return one->id == reinforcementId; });
  if (offer == offers.end() || game.sceneList.empty())
    throw std::runtime_error("this needs a reinforcement and a scene");
  Scene& scene = *game.sceneList.back();
  Unit& unit = *game.squadSpawner->SpawnSquad(Reinforcements::instance->Factory().CreateReinforcement(**offer));
  unit.PlaceAt(scene.Position());
  unit.EnqueueSolveIncidentTask(scene, true, false);
  scene.OnClick({.showInfoPanel = true});
}

void StartBigFire() {
  GameManager& game = GameOnDuty();
  CityFire* fire = CityFire::Current();
  if (!fire || !fire->AddFire(fire->Grid().MostFlammableCell())) throw std::runtime_error("nothing here burns");
  game.sceneList.back()->OnClick({.showInfoPanel = true});
}

void EnginesToBigFire() {
  GameManager& game = GameOnDuty();
  Scene* scene = CityFire::Current() ? CityFire::Current()->Scenes().Nearest({}) : nullptr;
  if (!scene) throw std::runtime_error("this needs a big fire");
  for (Unit* unit : game.unitList)
    if (unit->CanExtinguish())
      unit->TryEnqueueTaskAsFirst(std::make_shared<ExtinguishAnyGridFireTask>(*unit, *CityFire::Current(), *scene));
}

void EnableCheats();

std::vector<GameCommand> GameCommands() {
  using enum Offered;
  using enum ForceFinishType;
  return {
      {"EnableCheats", ALWAYS, "Adds the cheats to the commands. The game's saves remember it.", EnableCheats},

      {"StartCall", AS_CHEAT, "Lets this call ring.", StartCall, [] { return GetAllCallsIds(false); }},

      {"GiveMeTheMoney", AS_CHEAT, "Adds ten million.", [] { LevelDataHelper::AddMoney(10'000'000); }},
      {"Unlock", AS_CHEAT, "Unlocks a feature of the career, as a story would: GearSwap, Dispatchers, Dog.",
       [](ProgressUnlocks feature) { LevelDataHelper::UnlockFeature(feature); }},

      {"FinishDuty", AS_CHEAT, "Solves all incidents and ends the duty.",
       [] { GameOnDuty().ForceFinishDuty(SOLVE_ALL); }},

      {"SpawnIncident", AS_CHEAT, "Puts an incident of this type on the map.", SpawnIncident, IncidentIds},
      {"SquadToLastScene", AS_CHEAT, "Puts this reinforcement at the newest scene, and shows that.", SquadToLastScene},
      {"StartBigFire", AS_CHEAT, "Lights a fire where it spreads best, and shows that.", StartBigFire},
      {"EnginesToBigFire", AS_CHEAT, "Sends all that carry water to a big fire.", EnginesToBigFire},
      {"SolveAllIncidents", AS_CHEAT, "Solves all that is on the map.",
       [] { GameOnDuty().FinishAllIncidents(SOLVE_ALL); }},
  };
}

void AddCommands(Offered offered) {
  for (const GameCommand& command : GameCommands())
    if (command.offered == offered) command.add();
}

void EnableCheats() {
  AddCommands(Offered::AS_CHEAT);
  engine::Log("Cheats enabled - have fun");
  if (LevelData* level = LevelDataHelper::GetLevelData()) level->cheatsUsed = true;
}

}  // namespace

void AddGameCommands() {
  AddCommands(Offered::ALWAYS);
  if (!Config::instance().devConfig.devCommands) return;
  AddCommands(Offered::AS_CHEAT);
  AddCommands(Offered::TO_DEVELOPERS);
}

}  // namespace corvantis
