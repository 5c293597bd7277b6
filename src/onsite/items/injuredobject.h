#pragma once
#include "core/update/gameevent.h"
#include "onsite/items/onsiteitemobject.h"

namespace corvantis {

class IncidentInjured;

// An injured person, who weakens and dies unless treated in time.
class InjuredObject final : public OnsiteItemObject {
 public:
  // Decides how bad the injury is, and how much work.
  InjuredObject(OnsiteScene& stage, std::shared_ptr<IncidentInjured> data);

  IncidentInjured& injured;
  const double hurtAt;  // real time; or when the stage was made

  // Each game second, with the treatment that is going on.
  float HealthLoss() const;
  void Advance(float gameSeconds) override;
  void Die();

  static inline GameEvent<const IncidentInjured&> Died{"Died"};

 private:
  void LeaveBody();
};

}  // namespace corvantis
