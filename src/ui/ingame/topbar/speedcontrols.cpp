// The buttons for pause and the four speeds. A tap on the clock pauses too.
#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/dificultysconfig.h"
#include "config/gameconfig.h"
#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/toggle.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "ui/toolkit/controls/blockingforreason.h"

namespace corvantis {

class SpeedControls final : public engine::Component {
 public:
  static constexpr const char* typeName = "SpeedControls";
  static void Describe(engine::Members<SpeedControls>& m) {
    m.Base<Component>()("speedButtons", &SpeedControls::buttons_)("clockButton", &SpeedControls::clockButton_);
  }

 private:
  void Created() override;
  void Enabled() override;
  void Update() override;
  void ShowSpeed(TimeSpeeds speed);
  BlockingForReason& Lock(TimeSpeeds speed) const;

  std::vector<engine::Ref<engine::Toggle>> buttons_;  // in the order of TimeSpeeds
  engine::Ref<engine::Button> clockButton_;
  bool inCall_ = false;
};
REGISTER_TYPE(SpeedControls);

void SpeedControls::Created() {
  constexpr void (*WISHES[])() = {TimeController::TogglePause, TimeController::SetTimeSpeed1,
                                  TimeController::SetTimeSpeed2, TimeController::SetTimeSpeed3,
                                  TimeController::SetTimeSpeed4};
  for (size_t i = 0; i < std::size(WISHES); ++i)
    ButtonAssignment::Assign(*buttons_.at(i), [wish = WISHES[i]] {
      wish();
      TimeController::UpdateUIChangeSpped();  // the speed may have been refused
    });
  ButtonAssignment::Assign(*clockButton_, TimeController::TogglePause);
  TimeController::ShownSpeedChanged.Add(this, &SpeedControls::ShowSpeed);
}

void SpeedControls::Enabled() {
  const auto& difficulties = *Config::instance().devConfig.game->dificultyConfig;
  const bool noPause = difficulties.GetDificulty(GameManager::instance->levelData->dificulty).noActivePause;
  Lock(TimeSpeeds::PAUSE).SetBlocking(noPause, BlockReason::PROGRESS);
  TimeController::UpdateUIChangeSpped();
}

void SpeedControls::Update() {
  const bool inCall = engine::Ask(TimeController::HasConversation);
  if (std::exchange(inCall_, inCall) == inCall) return;
  for (const TimeSpeeds speed : {TimeSpeeds::PAUSE, TimeSpeeds::TWO, TimeSpeeds::THREE, TimeSpeeds::FOUR})
    Lock(speed).SetBlocking(inCall, BlockReason::SITUATION);
}

void SpeedControls::ShowSpeed(TimeSpeeds speed) {
  for (size_t i = 0; i < buttons_.size(); ++i)
    buttons_[i]->SetOn(i == static_cast<size_t>(speed), engine::Tell::NOBODY);
}

BlockingForReason& SpeedControls::Lock(TimeSpeeds speed) const {
  return *buttons_.at(static_cast<size_t>(speed))->Object().Get<BlockingForReason>();
}

}  // namespace corvantis
