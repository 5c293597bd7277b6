#pragma once
#include "flow/start/startgamestrategy.h"

namespace corvantis {

class LevelData;

class StartWithSavedGame final : public StartGameStrategy {
 public:
  // A level that is ready to be played on: see GameSaves::OpenSave.
  explicit StartWithSavedGame(std::shared_ptr<LevelData> savedGame) : savedGame_(std::move(savedGame)) {}

  void InitializeManagement() override;
  const char* FailureKey() const override { return "text.descriptions.Sory fail on load Save"; }

 private:
  static void JoinNewStories(LevelData& level);

  std::shared_ptr<LevelData> savedGame_;
};

}  // namespace corvantis
