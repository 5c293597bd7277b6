#include "ui/ingame/topbar/dutyclock.h"

#include <cmath>
#include <numbers>

#include "engine/text/format.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "ui/common/shifttime.h"

namespace corvantis {

void DutyClock::Describe(engine::Members<DutyClock>& m) {
  m.Base<Component>()("shiftLine", &DutyClock::shiftLine_)("timeLeftText", &DutyClock::timeLeftText_);
  m("timeLeftLabel", &DutyClock::timeLeftLabel_);
}
REGISTER_TYPE(DutyClock);

void DutyClock::InitializeSingleton() {
  GameManager::instance->DutyStarted.Add(this, &DutyClock::OnDutyStarted);
  GameManager::instance->IncidentAdded.Add(this, &DutyClock::AddTick);
  GameManager::instance->SceneAdded.Add(this, [this](Scene& scene) {
    scene.sceneUpdateSceneIcon.Add(this, [this](Scene&) { ShowTicks(); });
    ShowTicks();
  });
}

void DutyClock::OnDutyStarted() {
  const GameManager& game = *GameManager::instance;
  ticks_.clear();
  tickedIncidents_.clear();
  shiftLine_->SetHours(game.levelData->isNight);
  ShowTicks();
  for (Incident* incident : game.incidentList) AddTick(*incident);
}

void DutyClock::AddTick(Incident& incident) {
  ticks_.push_back({ShiftTime::Part()});
  tickedIncidents_.push_back(&incident);
  ShowTicks();
}

// A tick keeps every service that its incident has been seen to need.
void DutyClock::ShowTicks() {
  for (size_t i = 0; i < ticks_.size(); ++i)
    if (tickedIncidents_[i]) ticks_[i].type = ticks_[i].type | tickedIncidents_[i]->GetIncidentType();
  shiftLine_->SetTicks(ticks_);
}

void DutyClock::Update() {
  if (!GameManager::instance->IsOnDuty()) return;  // it fades out as it stood
  shiftLine_->SetProgress(ShiftTime::Part());
  ShowTimeLeft();
  ShowOvertime(ShiftTime::Part() > 1);
}

void DutyClock::ShowTimeLeft() {
  const std::chrono::minutes time = ShiftTime::Left();
  if (std::exchange(shownTime_, time) == time) return;
  timeLeftText_->SetText(engine::Format("{0:D2}:{1:D2}", time.count() / 60, time.count() % 60));
}

void DutyClock::ShowOvertime(bool isOvertime) {
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  if (std::exchange(isOvertime_, isOvertime) != isOvertime) {
    timeLeftLabel_->SetKey(isOvertime ? "text.ingame.overtime" : "text.ingame.timeLeft");
    timeLeftText_->SetColor(styles.GetColor("text"));
  }
  if (!isOvertime) return;
  const double turn = 2 * std::numbers::pi * engine::TheClock().Time() / styles.Seconds("overtime");
  const auto wave = static_cast<float>(std::cos(turn) + 1) / 2;
  timeLeftText_->SetColor(styles.GetColor("critical").WithAlpha(engine::Lerp(0.55f, 1.0f, wave)));
}

}  // namespace corvantis
