#include "core/device/deviceid.h"

#include <random>

#include "engine/files/preferences.h"

namespace corvantis {

std::string DeviceId(engine::Preferences& preferences) {
  constexpr const char* KEY = "deviceId";
  std::string id = preferences.GetText(KEY);
  if (!id.empty()) return id;
  std::random_device random;  // not the game's chance: two runs with one seed are two installations
  while (id.size() < 32) id += "0123456789abcdef"[random() % 16];
  preferences.SetText(KEY, id);
  preferences.Save();
  return id;
}

}  // namespace corvantis
