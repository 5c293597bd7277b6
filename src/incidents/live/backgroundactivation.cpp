/*
 * Records switches by name and, once the list of pictures is known, logs names that aren't on it.
 * A switch made earlier is checked when the list arrives, a later one at once; either way it stays
 * recorded.
 */
#include "incidents/live/backgroundactivation.h"

#include <algorithm>

#include "engine/base/log.h"

namespace corvantis {

void BackgroundActivation::Set(const std::string& name, bool shown) {
  switches_[name] = shown;
  if (pictures_) CheckChild(name);
}

void BackgroundActivation::SetupBackground(std::vector<std::string> pictures) {
  pictures_ = std::move(pictures);
  for (const auto& [name, shown] : switches_) CheckChild(name);
}

void BackgroundActivation::CheckChild(const std::string& name) const {
  if (!std::ranges::count(*pictures_, name)) engine::LogWarning("No child in background with name '" + name + "'");
}

}  // namespace corvantis
