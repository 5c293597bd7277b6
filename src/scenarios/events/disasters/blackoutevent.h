// A power cut in up to three districts: small incidents at first, until it reaches the centre as well; then the grid's
// call and the fault. Until that is mended the darkness breeds incidents, other ones in the second half of the duty.
#pragma once
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "scenarios/events/callevent.h"

namespace corvantis {

class ChangePopularitiesEventAction;
class District;

class BlackoutEvent final : public CallEvent {
 public:
  explicit BlackoutEvent(std::vector<EventParam> answers);
  bool CheckPrerequisites() override;
  void StartEvent() override;

  // Of those that the last blackout has struck, counted from 0.
  static std::string GetDistrictName(size_t districtIndex);

 private:
  std::shared_ptr<Location> FindLocation() override;
  void OnStopScenario() override;

  int DistrictAmount() const;
  engine::Vector3 DarkRoad() const;
  void SpawnIncidentAtStart();
  void EnqueueCallOnEmergencyPower();
  ChangePopularitiesEventAction& EnqueuePopularities(const std::vector<std::string>& tags);
  void EnqueueMainIncident();
  void WatchMainIncident(Incident& incident);
  void RestorePower();

  std::vector<std::shared_ptr<District>> districts_;
  std::vector<ChangePopularitiesEventAction*> changes_;
  engine::Subscriber listener_;
};

}  // namespace corvantis
