#pragma once
#include "engine/base/type.h"

namespace corvantis {

// Shares of land use, in per cent, from which a district counts as one of that type.
struct DistrictTypes {
  static constexpr const char* typeName = "DistrictTypes";
  static void Describe(engine::Members<DistrictTypes>& members);

  float buisnessThreshold = 7, industrialThreshold = 9, parkThreshold = 50, residentialThreshold = 25;
};

}  // namespace corvantis
