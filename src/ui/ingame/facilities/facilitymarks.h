// Gives each camera and drone its mark on the map.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class FacilityObject;

class FacilityMarks final : public engine::Component {
 public:
  static constexpr const char* typeName = "FacilityMarks";
  static void Describe(engine::Members<FacilityMarks>& members);

 private:
  void Created() override;
  void AddMark(FacilityObject& facility);

  engine::Ref<engine::SceneObject> facilityMark_;  // the template
};

}  // namespace corvantis
