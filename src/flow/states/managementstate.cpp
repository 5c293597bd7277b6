#include "flow/states/managementstate.h"

#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "engine/scene/world.h"
#include "flow/sceneloader.h"
#include "flow/scenes.h"
#include "flow/start/startgamestrategy.h"
#include "map/citytilemap.h"
#include "model/level/leveldata.h"

namespace corvantis {
namespace {

void EnterManagement() {
  GameManager& game = *GameManager::instance;
  game.StartInManagementDeployment(true);
  game.SceneShown(game.levelData->dutyNumber);
}

}  // namespace

void ManagementState::OnStateEnter() {
  SceneLoader::instance->LoadGameScene([state = engine::Ref<ManagementState>(this)] {
    if (state) state->InitScene();
  });
}

void ManagementState::InitScene() try {
  startGameStrategy_->InitializeManagement();
  const LevelData& level = *GameManager::instance->levelData;
  auto& map = engine::World::Current().Create("CityTileMap").Add<CityTileMap>();
  map.isReloading = startGameStrategy_->isReloading;
  map.MapLoaded.Add(this, &ManagementState::MapLoaded);
  map.MapFailed.Add(this, ReturnToMenu);
  map.GenerateFromCityBounds(level.districtsData, level.spawnedPois);
} catch (const std::exception& failure) {
  Fail(failure);
}

void ManagementState::MapLoaded(CityTileMap& map) { engine::World::Current().routines.Start(this, FinishLoading(map)); }

engine::Routine ManagementState::FinishLoading(CityTileMap& map) try {
  SceneLoader& loader = *SceneLoader::instance;
  co_await SetUpCity(map, loader.screens);
  startGameStrategy_->MapLoaded();
  loader.AllowSceneActivation(EnterManagement);
  if (!startGameStrategy_->waitsForPlayer || loader.screens == Screens::NONE) loader.HideLoader();
} catch (const std::exception& failure) {
  Fail(failure);
}

void ManagementState::Fail(const std::exception& failure) const {
  engine::LogException(failure);
  ReturnToMenu(LXManager::Get(startGameStrategy_->FailureKey()));
}

}  // namespace corvantis
