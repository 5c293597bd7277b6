#pragma once
#include <string>

#include "engine/base/math.h"

namespace corvantis {

class Scene;

// How a scene's time to react is shown, by rings and as a figure.
struct CountdownLook {
  enum class Urgency { NONE, ATTENDED, CALM, ATTENTION, CRITICAL };

  Urgency urgency = Urgency::NONE;
  float share = 0;         // of the ring; in steps, so that it is seldom drawn anew
  float warningShare = 1;  // of the warning time that is left; 1 while the player is not being warned
  int minutes = 0;         // that are left, by the duty's clock

  static CountdownLook Of(const Scene& scene);
  engine::Color Color() const;
  // Empty while there is no hurry.
  std::string TimeText() const;
};

CountdownLook MoreUrgent(const CountdownLook& a, const CountdownLook& b);

}  // namespace corvantis
