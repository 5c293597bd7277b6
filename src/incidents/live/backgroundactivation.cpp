#include "incidents/live/backgroundactivation.h"

#include <algorithm>

#include "engine/base/log.h"
#include "onsite/stage/onsitebackground.h"

namespace corvantis {

void BackgroundActivation::Set(const std::string& name, bool shown) {
  switches_[name] = shown;
  if (background_) CheckChild(name);
}

void BackgroundActivation::SetupBackground(const OnsiteBackground& background) {
  background_ = &background;
  for (const auto& [name, shown] : switches_) CheckChild(name);
}

void BackgroundActivation::CheckChild(const std::string& name) const {
  if (!std::ranges::count(background_->props, name, &StageProp::name))
    engine::LogWarning("No child in background with name '" + name + "'");
}

}  // namespace corvantis
