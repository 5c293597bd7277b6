// A vehicle's picture on the tint of its service: <include layout="VehicleIcon" name="vehicleIcon" height="72"/>
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace corvantis {

class VehicleType;

class VehicleIcon final : public engine::Component {
 public:
  static constexpr const char* typeName = "VehicleIcon";
  static void Describe(engine::Members<VehicleIcon>& members);

  void SetVehicleType(const VehicleType& vehicle);

 private:
  engine::Ref<engine::Image> vehicleImage_;
};

}  // namespace corvantis
