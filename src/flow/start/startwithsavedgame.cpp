#include "flow/start/startwithsavedgame.h"

#include "flow/start/startscenario.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"

namespace corvantis {

void StartWithSavedGame::InitializeManagement() {
  if (savedGame_->isScenario) StartScenario::SetCareerPoints(*savedGame_->districtsData);
  GameManager::instance->SetLevelData(std::move(savedGame_));
}

}  // namespace corvantis
