#include "incidents/generation/perdistrictincidentgenerator.h"

#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/records/districtbounds.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/collections/weightedset.h"
#include "duty/gamemanager.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/live/toldstories.h"
#include "incidents/locations/incidentlocation.h"
#include "model/level/duty.h"
#include "model/level/leveldatahelper.h"
#include "model/level/levelevents.h"
#include "scenarios/dutystory.h"

namespace corvantis {
namespace {

using Overrides = std::vector<IncidentPopularityOverride>;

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

std::shared_ptr<Location> PlaceOf(const IncidentInstance& incident) {
  return incident.scenes.empty() ? nullptr : incident.scenes.front()->location;
}

// Nothing catches a shoe where the escalators stand still.
bool LacksPower(const IncidentInstance& incident) {
  const GameManager* game = GameManager::instance;
  const auto place = PlaceOf(incident);
  return incident.type->needsPower && game && place &&
         std::ranges::count(game->story->disasters.darkDistricts, place->district.lock()) > 0;
}

// After an earthquake, or under a tornado, nobody fights over a parking space.
bool LacksCalm(const IncidentInstance& incident) {
  const GameManager* game = GameManager::instance;
  return incident.type->needsCalm && game && !game->story->disasters.IsCalm();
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
  for (const CountryIncidents& country : city_.countryIncidents) ReportUnusable(country.incidents, incidentTypes_);
  for (const auto& district : city_.districts) ReportUnusable(district->Popularities(), incidentTypes_);
  UpdatePopularity();
  LevelDataHelper::WeatherTimeChanged.Add(this, &PerDistrictIncidentGenerator::UpdateWeatherTime);
}

void PerDistrictIncidentGenerator::UpdatePopularity() {
  int totalRoads = 0;
  for (const auto& district : city_.districts) totalRoads += district->bounds->roads;
  districtIncidentData.clear();
  weightsAtDutyStart_.clear();
  for (const auto& district : city_.districts) {
    districtIncidentData.push_back(ProbabilitiesOf(district, totalRoads));
    weightsAtDutyStart_.push_back(districtIncidentData.back().DistrictWeight());
  }
}

// The country's figures hold over the district type's, and the district's own over both.
DistrictProbabilities PerDistrictIncidentGenerator::ProbabilitiesOf(const std::shared_ptr<District>& district,
                                                                    int totalRoads) const {
  const DistrictBounds& bounds = *district->bounds;
  DistrictProbabilities table{district, {}, totalRoads > 0 ? std::max(0.f, 1.f * bounds.roads / totalRoads) : 0};
  for (const auto& type : incidentTypes_.GetIncidentTypes())
    if (type->FitsIn(*district)) table.probabilities.emplace_back(type);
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

bool PerDistrictIncidentGenerator::CanSpawnIncident(std::string_view typeId) const {
  for (const DistrictProbabilities& table : districtIncidentData)
    for (const IncidentPopularities& entry : table.probabilities)
      if (entry.incidentType->id == typeId) return true;
  return false;
}

DistrictProbabilities* PerDistrictIncidentGenerator::DrawDistrict() {
  WeightedSet<DistrictProbabilities*> districts(
      [&](DistrictProbabilities* table) { return weightsAtDutyStart_[table - districtIncidentData.data()]; });
  for (DistrictProbabilities& table : districtIncidentData)
    if (table.PopularitiesSum() > 0) districts.Add(&table);
  return districts.RandomElement();
}

// A district may have a single park. Unless there is nothing else, what would happen there again happens elsewhere, no
// story of the last duties is told again, nor one that a module has yet to tell, and no type comes while another of it
// is open.
std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewRandomIncident() {
  constexpr int MOST_DRAWS = 10;
  const std::vector<std::string> late = IncidentLocation::LateAddresses();
  const auto isLate = [&](const IncidentInstance& instance) {
    const auto place = PlaceOf(instance);
    return place && std::ranges::count(late, place->address) > 0;
  };
  const auto isKnown = [told = ToldStories::AndPlannedOnes()](const IncidentInstance& instance) {
    const GameManager* game = GameManager::instance;
    return told.Has(instance) || (game && game->HasIncidentOfType(instance.type->id));
  };
  auto instance = DrawIncident();
  const auto isUnfit = [&](const IncidentInstance& one) {
    return isLate(one) || isKnown(one) || LacksPower(one) || LacksCalm(one);
  };
  for (int draws = 1; draws < MOST_DRAWS && instance && isUnfit(*instance); ++draws) instance = DrawIncident();
  if (instance) instance->isRandom = true;
  return instance;
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::DrawIncident() {
  while (DistrictProbabilities* table = DrawDistrict()) {
    const auto type = innerGenerator_.GetNewIncidentType(*table);
    if (!type) break;
    if (auto instance = IncidentInstance::Builder{type, table->district}.Build()) return instance;
    engine::Log(engine::Format("Failed to create incident: {0}, removing and spawning next one...", type->id));
    table->RemoveIncident(type->id);
  }
  return nullptr;
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewIncidentByID(std::string_view typeId) {
  const auto type = incidentTypes_.GetIncidentTypeByID(typeId);
  if (!type) return nullptr;
  WeightedSet<const DistrictProbabilities*> candidates(&DistrictProbabilities::DistrictWeight);
  for (const DistrictProbabilities& table : districtIncidentData)
    if (type->FitsIn(*table.district)) candidates.Add(&table);
  if (candidates.Count() == 0) return nullptr;
  const auto instance = IncidentInstance::Builder{type, candidates.RandomElement()->district}.Build();
  if (!instance) engine::LogWarning(engine::Format("Failed to create incident '{0}'", typeId));
  return instance;
}

std::shared_ptr<IncidentInstance> PerDistrictIncidentGenerator::NewIncidentByIdInDistrict(
    std::string_view typeId, const std::shared_ptr<District>& district, bool breakOnFail) const {
  const auto type = incidentTypes_.GetIncidentTypeByID(typeId);
  return type ? IncidentInstance::Builder{type, district}.Build(breakOnFail) : nullptr;
}

}  // namespace corvantis
