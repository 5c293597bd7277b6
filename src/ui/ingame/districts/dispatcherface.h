// The face of a district's dispatcher on the map, while the management screen shows the districts or their incidents.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class District;
class PersonImage;

class DispatcherFace final : public engine::Component {
 public:
  static constexpr const char* typeName = "DispatcherFace";
  static void Describe(engine::Members<DispatcherFace>& members);

  void SetDistrict(District& district);

 private:
  void Refresh();

  engine::Ref<PersonImage> face_;
  engine::Ref<District> district_;
};

}  // namespace corvantis
