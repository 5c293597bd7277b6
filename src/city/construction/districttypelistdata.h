#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

// How much more or less often one type of incident happens in each type of district; 0: as anywhere.
struct IncidentWithDistrictTypesMultiplier {
  static constexpr const char* typeName = "IncidentWithDistrictTypesMultiplier";
  static void Describe(engine::Members<IncidentWithDistrictTypesMultiplier>& members);

  std::string incidentId;
  float parkMultiplier = 0, industialMultiplier = 0, buisnessMultiplier = 0, residentialMultiplier = 0;
  float slumsMultiplier = 0;  // no district is of this type

  // For a DistrictBounds::DistrictTypeID.
  float GetMultiplier(std::string_view districtType) const;
};

struct DistrictTypeListData {
  static constexpr const char* typeName = "DistrictTypeListData";
  static void Describe(engine::Members<DistrictTypeListData>& members);

  std::vector<IncidentWithDistrictTypesMultiplier> IncidentsWithDistrictTypesMultiplier;

  // The one that the game ships with. Throws where it is missing or no XML.
  static DistrictTypeListData Load();
};

}  // namespace corvantis
