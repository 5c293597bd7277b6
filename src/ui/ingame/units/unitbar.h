// What a vehicle carries: a dot for each passenger's seat, and cells for its water. Where asked, its crew before them.
//   <include layout="UnitBar" name="bar" showsCrew="true"/>
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace corvantis {

class Squad;

class UnitBar final : public engine::Component {
 public:
  static constexpr const char* typeName = "UnitBar";
  static void Describe(engine::Members<UnitBar>& members);

  void Created() override;
  void Enabled() override;
  // It follows this squad from now on; null lets go.
  void SetupCellsForUnit(const std::shared_ptr<Squad>& squad);

 private:
  void ShowAll();
  void ShowCrew();
  void ShowSeats();
  void ShowWater();

  engine::Ref<engine::SceneObject> crewSeat_, seat_, waterCell_;
  bool showsCrew_ = false;
  std::shared_ptr<Squad> squad_;
};

}  // namespace corvantis
