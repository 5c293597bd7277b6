// A test may change any setting: they are as before when it ends.
#pragma once
#include "config/config.h"
#include "config/playerconfig.h"

class KeepSettings {
 public:
  ~KeepSettings() {
    corvantis::Config::instance().devConfig = devConfig_;
    corvantis::Config::instance().playerConfig = playerConfig_;
  }

 private:
  const corvantis::DevConfig devConfig_ = corvantis::Config::instance().devConfig;
  const corvantis::PlayerConfig playerConfig_ = corvantis::Config::instance().playerConfig;
};
