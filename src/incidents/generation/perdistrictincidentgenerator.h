#pragma once
#include <memory>
#include <vector>

#include "city/construction/districttypelistdata.h"
#include "engine/base/event.h"
#include "incidents/generation/districtprobabilities.h"
#include "incidents/generation/iincidentgenerator.h"
#include "incidents/generation/typechoosers.h"

namespace corvantis {

class CityArea;
class IncidentTypes;

// Draws a district by its share of the roads and its popularities, then a type within it. It follows the weather.
class PerDistrictIncidentGenerator final : public IIncidentGenerator, public engine::Subscriber {
 public:
  // The three outlive it.
  PerDistrictIncidentGenerator(const CityArea& city, const IncidentTypes& incidentTypes,
                               const DutyConditions& dutyConditions,
                               DistrictTypeListData districtTypes = DistrictTypeListData::Load());

  std::vector<DistrictProbabilities> districtIncidentData;  // in the city's order

  // A type that finds no place in a district isn't drawn there again in this duty.
  std::shared_ptr<IncidentInstance> NewRandomIncident() override;
  std::shared_ptr<IncidentInstance> NewIncidentByID(std::string_view typeId) override;
  std::shared_ptr<IncidentInstance> NewIncidentByIdInDistrict(std::string_view typeId,
                                                              const std::shared_ptr<District>& district,
                                                              bool breakOnFail) const;
  void UpdatePopularity() override;
  bool CanSpawnIncident(std::string_view typeId) const override;

 private:
  DistrictProbabilities ProbabilitiesOf(const std::shared_ptr<District>& district, int totalRoads) const;
  void UpdateWeatherTime(int slot);
  DistrictProbabilities* DrawDistrict();  // null once nothing can happen anywhere

  const CityArea& city_;
  const IncidentTypes& incidentTypes_;
  const DutyConditions& dutyConditions_;
  DistrictTypeListData districtTypes_;
  DistinctIncidentGenerator innerGenerator_;
  std::vector<float> weightsAtDutyStart_;  // the weather changes what happens in a district, not how often
};

}  // namespace corvantis
