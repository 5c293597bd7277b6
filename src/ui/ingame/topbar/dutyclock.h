// The middle of the top bar: the shift line with the duty's incidents, and the time left, which pulses in overtime.
#pragma once
#include <chrono>
#include <vector>

#include "core/update/scenesingleton.h"
#include "ui/common/shiftline.h"

namespace engine {
class Text;
}

namespace corvantis {

class Incident;

class DutyClock final : public SceneSingleton<DutyClock> {
 public:
  static constexpr const char* typeName = "DutyClock";
  static void Describe(engine::Members<DutyClock>& members);

 private:
  void InitializeSingleton() override;
  void Update() override;
  void OnDutyStarted();
  void AddTick(Incident& incident);
  void ShowTicks();
  void ShowTimeLeft();
  void ShowOvertime(bool isOvertime);

  engine::Ref<ShiftLine> shiftLine_;
  engine::Ref<engine::Text> timeLeftText_, timeLeftLabel_;
  std::vector<ShiftTick> ticks_;
  std::vector<engine::Ref<Incident>> tickedIncidents_;  // one for each tick
  std::chrono::minutes shownTime_{-1};
  bool isOvertime_ = false;
};

}  // namespace corvantis
