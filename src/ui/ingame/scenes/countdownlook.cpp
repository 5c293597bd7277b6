#include "ui/ingame/scenes/countdownlook.h"

#include <cmath>

#include "calendar/timecontroller.h"
#include "core/collections/saturate.h"
#include "engine/base/enumtable.h"
#include "engine/text/format.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "ui/common/shifttime.h"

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
  const float minutes = scene.timeToReact * ShiftTime::HOURS * 60 / TimeController::DutyTime();
  return {.urgency = share > ATTENTION_SHARE  ? CALM
                     : share > CRITICAL_SHARE ? ATTENTION
                                              : CRITICAL,
          .share = std::ceil(share * RING_STEPS) / RING_STEPS,
          .warningShare = scene.IsCountingDown() ? std::min(1.f, scene.WarningShare()) : 1,
          .minutes = std::max(0, Saturated(std::ceil(minutes)))};
}

engine::Color CountdownLook::Color() const {
  return engine::Layouts::Current().GetStyles().GetColor(URGENCY_COLORS[urgency]);
}

std::string CountdownLook::TimeText() const {
  return urgency >= Urgency::ATTENTION ? engine::Format("{0}:{1:00}", minutes / 60, minutes % 60) : "";
}

CountdownLook MoreUrgent(const CountdownLook& a, const CountdownLook& b) {
  return std::pair(a.urgency, -a.minutes) >= std::pair(b.urgency, -b.minutes) ? a : b;
}

}  // namespace corvantis
