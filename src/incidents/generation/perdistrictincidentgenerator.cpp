/*
 * Chooses the type and district of new incidents by weight. UpdatePopularity builds one table per
 * district from the types that fit there, and the duty's weather then reweights the entries. For a
 * random incident a district is drawn first and a type from its table second; if the build fails,
 * that type leaves the table and the draw is repeated. Incidents asked for by id skip the draw of
 * a type, and those for a given district skip the tables altogether.
 */
#include "incidents/generation/perdistrictincidentgenerator.h"

#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/collections/weightedset.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "incidents/live/incidentinstance.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "map/records/districtbounds.h"

namespace corvantis {
namespace {

using Overrides = std::vector<IncidentPopularityOverride>;

// Changes only types that are already in the table: an override can't bring in a type that doesn't
// fit the district. Infinite and NaN figures are passed over, as they would spoil every sum.
void SetPopularities(DistrictProbabilities& table, const Overrides& overrides) {
  for (const auto& [id, popularity] : overrides)
    if (IncidentPopularities* entry = table.Find(id); entry && std::isfinite(popularity))
      entry->SetBasePopularity(popularity);
}

// Mods bring these lists.
void ReportUnusable(const Overrides& overrides, const IncidentTypes& known) {
  for (const auto& [id, popularity] : overrides)
    if (!known.Has(id))
      engine::LogWarning("A popularity is for an unknown incident: " + id);
    else if (!std::isfinite(popularity))
      engine::LogWarning("The list of popularities has no number for " + id);
}

}  // namespace

PerDistrictIncidentGenerator::PerDistrictIncidentGenerator(const CityArea& city, const IncidentTypes& incidentTypes,
                                                           const DutyConditions& dutyConditions,
                                                           DistrictTypeListData districtTypes)
    : city_(city),
      incidentTypes_(incidentTypes),
      dutyConditions_(dutyConditions),
      districtTypes_(std::move(districtTypes)),
      innerGenerator_(std::make_unique<WeightedIncidentGenerator>(NewIncidentRandom())) {
  // Checked once here, so the warnings don't come again with each UpdatePopularity.
  for (const CountryIncidents& country : city_.countryIncidents) ReportUnusable(country.incidents, incidentTypes_);
  for (const auto& district : city_.districts) ReportUnusable(district->Popularities(), incidentTypes_);
  // The tables are filled before the subscription, so a change of weather finds them ready.
  UpdatePopularity();
  LevelDataHelper::WeatherTimeChanged.Add(this, &PerDistrictIncidentGenerator::UpdateWeatherTime);
}

void PerDistrictIncidentGenerator::UpdatePopularity() {
  engine::Log(engine::Format("UpdatePopularity incidentTypesList.Count={0}", incidentTypes_.GetIncidentTypes().size()));
  int totalRoads = 0;
  for (const auto& district : city_.districts) totalRoads += district->bounds->roads;
  districtIncidentData.clear();
  // Both vectors share their indices, which DrawDistrict relies on; they must be cleared and
  // filled together.
  weightsAtDutyStart_.clear();
  for (const auto& district : city_.districts) {
    districtIncidentData.push_back(ProbabilitiesOf(district, totalRoads));
    // Kept until the next UpdatePopularity. Neither the weather nor removed types shift the random
    // incidents from one district to another during the duty.
    weightsAtDutyStart_.push_back(districtIncidentData.back().DistrictWeight());
  }
}

// The country's figures hold over the district type's, and the district's own over both.
DistrictProbabilities PerDistrictIncidentGenerator::ProbabilitiesOf(const std::shared_ptr<District>& district,
                                                                    int totalRoads) const {
  const DistrictBounds& bounds = *district->bounds;
  // The factor 1.f avoids an integer division: 30 of 120 roads give 0.25, not 0. A city without
  // roads gives every district a share of 0.
  DistrictProbabilities table{district, {}, totalRoads > 0 ? std::max(0.f, 1.f * bounds.roads / totalRoads) : 0};
  for (const auto& type : incidentTypes_.GetIncidentTypes())
    if (type->FitsIn(*district)) table.probabilities.emplace_back(type);
  // This must come before the overrides, which replace the base popularity. A base of 2 with a
  // factor of 3 becomes 6, a country's 5 replaces that, and a district's 4 replaces the 5. A
  // factor of 0 or less changes nothing and doesn't rule the type out.
  for (const auto& multipliers : districtTypes_.IncidentsWithDistrictTypesMultiplier)
    if (const float factor = multipliers.GetMultiplier(bounds.DistrictTypeID()); factor > 0)
      if (IncidentPopularities* entry = table.Find(multipliers.incidentId)) entry->MultiplyBasePopularity(factor);
  const auto country = std::ranges::find(city_.countryIncidents, bounds.isoCode, &CountryIncidents::isoCode);
  if (country != city_.countryIncidents.end()) SetPopularities(table, country->incidents);
  SetPopularities(table, district->Popularities());
  return table;
}

void PerDistrictIncidentGenerator::UpdateWeatherTime(int slot) {
  for (DistrictProbabilities& table : districtIncidentData)
    table.ApplyDutyConditions(dutyConditions_.GetModifiers(slot));
}

// Popularity doesn't matter here, even at zero. A type that NewRandomIncident has removed from
// every table counts as impossible until the next UpdatePopularity.
bool PerDistrictIncidentGenerator::CanSpawnIncident(std::string_view typeId) const {
  for (const DistrictProbabilities& table : districtIncidentData)
    for (const IncidentPopularities& entry : table.probabilities)
      if (entry.incidentType->id == typeId) return true;
  return false;
}

DistrictProbabilities* PerDistrictIncidentGenerator::DrawDistrict() {
  // The index is the distance from the start of the vector, so the set may hold only pointers into
  // districtIncidentData.
  WeightedSet<DistrictProbabilities*> districts(
      [&](DistrictProbabilities* table) { return weightsAtDutyStart_[table - districtIncidentData.data()]; });
  for (DistrictProbabilities& table : districtIncidentData)
    if (table.PopularitiesSum() > 0) districts.Add(&table);
  return districts.RandomElement();
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewRandomIncident() {
  // This ends because each failed build takes an entry out of a table; once all are used up,
  // DrawDistrict gives null.
  while (DistrictProbabilities* table = DrawDistrict()) {
    const auto type = innerGenerator_.GetNewIncidentType(*table);
    if (!type) break;
    if (auto instance = IncidentInstance::Builder{type, table->district}.Build()) {
      instance->isRandom = true;
      return instance;
    }
    engine::Log(engine::Format("Failed to create incident: {0}, removing and spawning next one...", type->id));
    // The type stays out of this district for later calls too, so the same failure isn't repeated
    // all duty long.
    table->RemoveIncident(type->id);
  }
  return nullptr;
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewIncidentByID(std::string_view typeId) {
  const auto type = incidentTypes_.GetIncidentTypeByID(typeId);
  if (!type) return nullptr;
  // Unlike the random draw, this uses the present weights, with weather and removed types counted
  // in.
  WeightedSet<const DistrictProbabilities*> candidates(&DistrictProbabilities::DistrictWeight);
  for (const DistrictProbabilities& table : districtIncidentData)
    if (type->FitsIn(*table.district)) candidates.Add(&table);
  if (candidates.Count() == 0) return nullptr;
  // One district gets one try; a failure isn't repeated elsewhere.
  const auto instance = IncidentInstance::Builder{type, candidates.RandomElement()->district}.Build();
  if (!instance) engine::LogWarning(engine::Format("Failed to create incident '{0}'", typeId));
  return instance;
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewIncidentByIdInDistrict(
    std::string_view typeId, const std::shared_ptr<District>& district, bool breakOnFail) const {
  // The caller has settled the district, so neither its weight nor FitsIn is asked here.
  if (const auto type = incidentTypes_.GetIncidentTypeByID(typeId))
    return IncidentInstance::Builder{type, district}.Build(breakOnFail);
  engine::LogWarning(engine::Format("No incident with type {0}", typeId));
  return nullptr;
}

}  // namespace corvantis
