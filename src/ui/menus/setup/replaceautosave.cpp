#include "ui/menus/setup/replaceautosave.h"

#include <algorithm>

#include "core/text/lxmanager.h"
#include "level/saves/gamesaves.h"
#include "ui/menus/confirm.h"
#include "ui/menus/saves/savedgametag.h"

namespace corvantis {

void ReplaceAutosave(const std::filesystem::path& autosave, std::function<void()> start) {
  const auto saves = GameSaves::TryLoadSaveData();
  const auto old = std::ranges::find(saves, autosave.stem().string(), &SaveData::fileName);
  if (old == saves.end()) return start();
  Confirm(LXManager::GetFormat("text.descriptions.Your current autosave will be deleted", CityOfSave(*old),
                               old->dutyNumber + 1),
          "text.descriptions.OkPopUp", std::move(start));
}

}  // namespace corvantis
