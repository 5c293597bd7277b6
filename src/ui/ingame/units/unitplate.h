// The sign of a squad, on the map and in lists: its vehicle's icon on the shape of its service.
//   <include layout="UnitPlate" name="plate" width="36" height="36"/>
#pragma once
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Icon;
class Shape;
}  // namespace engine

namespace corvantis {

class Squad;
class VehicleType;

// The one that its first name says, "07"; for the second reinforcement "+2".
std::string UnitNumber(const Squad& squad);

class UnitPlate final : public engine::Component {
 public:
  static constexpr const char* typeName = "UnitPlate";
  static void Describe(engine::Members<UnitPlate>& members);

  // One with a vehicle.
  void Show(const Squad& squad);
  void Show(const VehicleType& vehicle);

 private:
  engine::Ref<engine::Icon> vehicleSymbol_;
};

}  // namespace corvantis
