// What a vehicle carries: a dot for each passenger's seat, and cells for its water.
//   <include layout="UnitBar" name="bar"/>
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace corvantis {

class Squad;

class UnitBar final : public engine::Component {
 public:
  static constexpr const char* typeName = "UnitBar";
  static void Describe(engine::Members<UnitBar>& members);

  // It follows this squad from now on; null lets go.
  void SetupCellsForUnit(const std::shared_ptr<Squad>& squad);

 private:
  void ShowSeats();
  void ShowWater();

  engine::Ref<engine::SceneObject> seat_, waterCell_;
  std::shared_ptr<Squad> squad_;
};

}  // namespace corvantis
