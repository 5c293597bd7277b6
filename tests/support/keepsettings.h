// A test may change any setting: they are as before when it ends.
#pragma once
#include <memory>

#include "config/config.h"

class KeepSettings {
 public:
  KeepSettings();
  ~KeepSettings();

 private:
  struct Settings;
  const std::unique_ptr<const Settings> before_;
};
