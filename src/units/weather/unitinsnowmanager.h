#pragma once
#include <string_view>

#include "core/update/updatable.h"

namespace corvantis {

class Unit;

// In frost and heavy snow, now and then a unit on the road gets stuck: an incident of its own.
class UnitInSnowManager final : public Updatable {
 public:
  static void TryToBuryUnitInSnow(Unit& unit);

  // It holds the unit where it stands until its scene has ended.
  static void SpawnSquadIncident(std::string_view typeId, Unit& unit);

 private:
  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }

  float sinceLastTry_ = 0;  // game seconds
};

}  // namespace corvantis
