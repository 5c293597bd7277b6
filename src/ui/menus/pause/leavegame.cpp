#include "ui/menus/pause/leavegame.h"

#include "game/gamemanager.h"
#include "level/saves/gamesaves.h"
#include "ui/menus/confirm.h"

namespace corvantis {

void LeaveGame(const std::string& confirmKey, std::function<void()> leave) {
  const engine::Ref<GameManager> game = GameManager::instance;
  if (!game) return leave();
  if (game->gameMode != GameMode::MANAGEMENT)
    return Confirm("text.descriptions.Your current progress will be lost", confirmKey, std::move(leave));
  GameSaves::AutosaveChanges([game, confirmKey, leave = std::move(leave)](bool saved) {
    if (game) {
      if (saved)
        leave();
      else
        Confirm("text.menu.leaveUnsaved", confirmKey, leave);
    }
  });
}

}  // namespace corvantis
