/*
 * Picks the key with "_classic" added if the player has classic controls and that text exists,
 * else the key itself.
 */
#include "ui/toolkit/keyforcontrols.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/text/lxmanager.h"

namespace corvantis {

std::string KeyForControls(const std::string& key) {
  const std::string classic = key + "_classic";
  std::string text;
  return Config::instance().playerConfig.HasClassicControls() && LXManager::TryGet(classic, text) ? classic : key;
}

}  // namespace corvantis
