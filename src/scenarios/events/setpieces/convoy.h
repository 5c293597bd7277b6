// Takes its scene to a destination past incidents on the way. Those that aren't dealt with hold it up, and that costs
// its scene points.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "scenarios/actions/moveactions.h"

namespace corvantis {

class Convoy final : public engine::Component {
 public:
  struct Plan {
    engine::Vector3 destination;
    IncidentSet posts;          // what stands along the route
    std::string demonstration;  // the id of one more incident there, if any
    float departure = 0;        // game seconds from now
  };
  static Convoy& Start(Scene& scene, Plan plan);

  bool HasDeparted() const { return hasDeparted_; }
  bool IsHeldUp() const { return !obstacles_.empty(); }

 private:
  engine::Routine LayRoute(Plan plan);
  engine::Routine Depart(float wait);
  engine::Routine DecreasePoints();
  void Update() override;

  engine::Routine Pass(engine::Ref<Incident> incident);
  void Arrive();
  float Speed() const;

  Scene* scene_ = nullptr;  // of its own object
  std::optional<SpawnIncidentOnPathEventAction> route_;
  std::vector<engine::Ref<Incident>> obstacles_;
  bool hasDeparted_ = false;
};

}  // namespace corvantis
