#pragma once
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "catalogue/objecttype.h"
#include "onsite/stage/onsitebackground.h"
#include "onsite/stage/vehiclemodel.h"

namespace corvantis {

class VehicleType;

// What vehicles without a model look like: the first that is of their service and has seats enough.
struct VehicleStandIn {
  static constexpr const char* typeName = "VehicleStandIn";
  static void Describe(engine::Members<VehicleStandIn>& members);

  std::string model;
  ObjectType service{};
  bool flies = false;
  int seats = std::numeric_limits<int>::max();
};

// What the data folder's "Onsite/stages.xml" holds. The first background and the first vehicle stand in for what is
// missing.
struct StageCatalogue {
  static constexpr const char* typeName = "StageCatalogue";
  static void Describe(engine::Members<StageCatalogue>& members);

  static const StageCatalogue& Get();

  std::vector<OnsiteBackground> backgrounds;
  std::vector<VehicleModel> vehicles;
  std::vector<VehicleStandIn> standIns;

  // Without an id, or with an unknown one, which is logged: the first.
  const OnsiteBackground& Background(std::string_view id) const;
  const VehicleModel& ModelOf(const VehicleType* type) const;
  // Null where there is none.
  const VehicleModel* FindModel(std::string_view id) const;

 private:
  const VehicleModel* ModelOfStandIn(const VehicleType& type) const;
};

}  // namespace corvantis
