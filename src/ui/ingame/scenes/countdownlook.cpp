#include "ui/ingame/scenes/countdownlook.h"

#include <cmath>

#include "calendar/timecontroller.h"
#include "core/collections/saturate.h"
#include "engine/base/enumtable.h"
#include "engine/text/format.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"

namespace corvantis {
namespace {

constexpr float ATTENTION_SHARE = 0.5f, CRITICAL_SHARE = 0.2f;
constexpr float RING_STEPS = 180;
constexpr engine::EnumTable<CountdownLook::Urgency::CRITICAL, const char*> URGENCY_COLORS = {
    {"ringTrack", "quietText", "text", "attention", "critical"}};

}  // namespace

CountdownLook CountdownLook::Of(const Scene& scene) {
  using enum Urgency;
  if (scene.HasEnded()) return {};
  if (scene.neverTimesOut || scene.incidentScene->scripted) return {ATTENDED, 1};
  const float share = engine::InverseLerp(0, scene.incidentScene->timeToReact, scene.timeToReact);
  return {.urgency = share > ATTENTION_SHARE  ? CALM
                     : share > CRITICAL_SHARE ? ATTENTION
                                              : CRITICAL,
          .share = std::ceil(share * RING_STEPS) / RING_STEPS,
          .warningShare = scene.IsCountingDown() ? std::min(1.f, scene.WarningShare()) : 1,
          .seconds = std::max(0, Saturated(std::ceil(scene.timeToReact / TimeController::GTS_TO_REAL_TIME)))};
}

engine::Color CountdownLook::Color() const {
  return engine::Layouts::Current().GetStyles().GetColor(URGENCY_COLORS[urgency]);
}

std::string CountdownLook::TimeText() const {
  return urgency >= Urgency::ATTENTION ? engine::Format("{0}:{1:00}", seconds / 60, seconds % 60) : "";
}

CountdownLook MoreUrgent(const CountdownLook& a, const CountdownLook& b) {
  return std::pair(a.urgency, -a.seconds) >= std::pair(b.urgency, -b.seconds) ? a : b;
}

}  // namespace corvantis
