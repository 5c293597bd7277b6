// Fills the drop-down on its object with the districts, and keeps it and the selected district in step. The one chosen
// beside the squads is also that of the statistics.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class District;

class DistrictSelector final : public engine::Component {
 public:
  static constexpr const char* typeName = "DistrictSelector";
  static void Describe(engine::Members<DistrictSelector>& members);

 private:
  void Started() override;
  void OnDistrictSelectorChange(int index);
  void DistrictChanged(District* district);

  bool districtOnStatistic_ = false;  // it chooses the district of the statistics instead
};

}  // namespace corvantis
