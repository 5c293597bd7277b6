#pragma once
#include <string_view>
#include <vector>

#include "onsite/stage/onsitebackground.h"
#include "onsite/stage/vehiclemodel.h"

namespace corvantis {

class VehicleType;

// What the data folder's "Onsite/stages.xml" holds. The first of each list stands in for what is missing.
struct StageCatalogue {
  static constexpr const char* typeName = "StageCatalogue";
  static void Describe(engine::Members<StageCatalogue>& members);

  static const StageCatalogue& Get();

  std::vector<OnsiteBackground> backgrounds;
  std::vector<VehicleModel> vehicles;

  // Without an id, or with an unknown one, which is logged: the first.
  const OnsiteBackground& Background(std::string_view id) const;
  // A vehicle that has none looks like others of its service and size.
  const VehicleModel& ModelOf(const VehicleType* type) const;
  // Null where there is none.
  const VehicleModel* FindModel(std::string_view id) const;
};

}  // namespace corvantis
