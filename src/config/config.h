// All settings, by section: Config::instance().devConfig.game.dutyTime. Copies don't follow a later change.
#pragma once
#include <functional>
#include <memory>
#include <string_view>

#include "config/devconfig.h"
#include "engine/base/held.h"
#include "engine/base/members.h"

namespace corvantis {

struct PlayerConfig;

class Config {
  engine::Held<PlayerConfig> player_;

 public:
  static constexpr const char* typeName = "Config";
  static void Describe(engine::Members<Config>& members);

  // Reads its files when first asked for.
  static Config& instance();
  Config();
  ~Config();
  Config(const Config&) = delete;
  Config& operator=(const Config&) = delete;

  DevConfig devConfig;                    // tunes the game
  PlayerConfig& playerConfig = *player_;  // what the player chose and what is remembered about them

  // Both trees from their files. A game that starts does so, so that changes between two games count. What of the
  // player's could not be written holds on.
  void Load();
  void Reload() { Load(); }
  void LoadDefaultDevConfig();
  void LoadDefaultPlayerConfig();  // in the machine's language

  // To be called after every change of the player's settings; doesn't wait for the disk, whose answer `ended` hears.
  using Ended = std::function<void(bool saved)>;
  void SavePlayerConfig(Ended ended = {});
  void SaveDeveloperUseOnly();
  void Reset();
  void ResetPlayerOptions(Ended ended = {});

  // The settings that a save or a scenario brings along, until the next Load. They come from outside: only what the
  // rules of the game read is taken over, never servers, keys or places of files. Throws std::invalid_argument for
  // text that holds no settings, and changes nothing then.
  void UseGameConfig(std::string_view json);

 private:
  void LoadDevConfig();
  void LoadDispatcherConfig();
  void LoadPlayerConfig();

  const std::shared_ptr<bool> isPlayerUnsaved_ = std::make_shared<bool>(false);  // the disk may answer late
};

}  // namespace corvantis
