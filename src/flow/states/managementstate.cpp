#include "flow/states/managementstate.h"

#include "city/citytilemap.h"
#include "core/text/lxmanager.h"
#include "engine/scene/world.h"
#include "flow/sceneloader.h"
#include "flow/scenes.h"
#include "flow/start/startgamestrategy.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "ui/menus/menuaudio.h"

namespace corvantis {
namespace {

// The music ends with the loading screen; the room is heard between duties.
void SetUpSounds(GameManager& game) {
  MenuAudio& audio = *MenuAudio::instance;
  audio.SetMusicVolume(0);
  audio.SetBackgroundVolume(1);
  audio.SetAmbientPaused(false);
  game.DutyStarted.Add(&audio, [&audio] { audio.SetBackgroundVolume(0); });
  game.DutyEnded.Add(&audio, [&audio] { audio.SetBackgroundVolume(1); });
}

void EnterManagement() {
  GameManager& game = *GameManager::instance;
  SetUpSounds(game);
  game.StartInManagementDeployment(true);
  game.SceneShown(game.levelData->dutyNumber);
}

}  // namespace

void ManagementState::OnStateEnter() {
  MenuAudio::instance->SetMusicVolume(1);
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
