// A fire that spreads over the map. It is lit once: when a call's script asks for it, or when any call ends.
#pragma once
#include <optional>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "scenarios/events/callevent.h"

namespace corvantis {

class AreaFireEvent : public CallEvent {
 public:
  // The cells are those that are lit.
  void InitParams(const std::vector<EventParam>& parameters) override;
  void StartEvent() override;

 protected:
  using CallEvent::CallEvent;
  // The caller's, some cells from the fire.
  std::shared_ptr<Location> FindLocation() override;
  void OnStopScenario() override { listener_.reset(); }

  void TakeCells(const std::vector<EventParam>& parameters);
  void AwaitWord();

  int range = 1;  // in cells around its middle

 private:
  void Announce();
  void SpawnFire();

  std::vector<engine::Vector2Int> cells_;
  std::optional<engine::Subscriber> listener_;
  bool fireSpawned_ = false;
};

class BigFireEvent final : public AreaFireEvent {
 public:
  explicit BigFireEvent(const std::vector<EventParam>& answers);

  static const char* SpreadSpeedBaseOnWeather(float precipitation, float windSpeed);

 private:
  void CallStarts() override;
};

// Its parameters "call" name calls that ring in place of its own.
class CampaignBigFireEvent final : public AreaFireEvent {
 public:
  CampaignBigFireEvent();
  void InitParams(const std::vector<EventParam>& parameters) override;

 private:
  void EnqueueOtherCall(const std::string& callId);
};

}  // namespace corvantis
