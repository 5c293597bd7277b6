// Makes the UnitPlate on its object show any vehicle of one service.
#pragma once
#include "catalogue/objecttype.h"
#include "engine/scene/component.h"

namespace corvantis {

class RandomUnitIcon final : public engine::Component {
 public:
  static constexpr const char* typeName = "RandomUnitIcon";
  static void Describe(engine::Members<RandomUnitIcon>& members);

 private:
  void Started() override;

  ObjectType type_ = ObjectType::POLICE;
};

}  // namespace corvantis
