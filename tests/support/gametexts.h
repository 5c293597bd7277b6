// The game's own texts, for the length of a test.
#pragma once
#include "core/text/lxmanager.h"
#include "engine/files/folders.h"
#include "support/datafolder.h"

class GameTexts {
 public:
  explicit GameTexts(const char* language = "en-US") : before_(engine::GameFolders()) {
    engine::SetGameFolders({DataFolder(), before_.user});
    corvantis::LXManager::SetCurrentLocSet(language);
    corvantis::LXManager::ReloadLocSet();  // an earlier test may have had others
  }
  ~GameTexts() { engine::SetGameFolders(before_); }
  GameTexts(const GameTexts&) = delete;
  GameTexts& operator=(const GameTexts&) = delete;

 private:
  engine::Folders before_;
};
