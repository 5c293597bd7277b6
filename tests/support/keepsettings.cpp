#include "support/keepsettings.h"

#include "config/playerconfig.h"

using corvantis::Config;

struct KeepSettings::Settings {
  const corvantis::DevConfig devConfig = Config::instance().devConfig;
  const corvantis::PlayerConfig playerConfig = Config::instance().playerConfig;
};

KeepSettings::KeepSettings() : before_(std::make_unique<Settings>()) {}

KeepSettings::~KeepSettings() {
  Config::instance().devConfig = before_->devConfig;
  Config::instance().playerConfig = before_->playerConfig;
}
