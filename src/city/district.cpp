/*
 * Holds a district's places, scenes and units together and tells listeners when scenes or units
 * change. Requests for a place go to the AreaPOI, and the answer is wrapped in a Location that is
 * handed a shared pointer to the district, so a District has to be owned by a shared_ptr before
 * such a call. The kinds of places found at construction are kept in a list of their own, which
 * doesn't follow later changes to the store. Registering changes the lists first and raises the
 * events after, so listeners see the new state.
 */
#include "city/district.h"

#include <algorithm>

#include "city/location.h"
#include "city/poi/areapoi.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "core/collections/lists.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "map/records/districtbounds.h"
#include "mods/incidentsoverrides.h"

namespace corvantis {

District::District(std::shared_ptr<DistrictBounds> bounds, DistrictShape shape, std::unique_ptr<AreaPOI> poi)
    : bounds(std::move(bounds)), shape(std::move(shape)), poi(std::move(poi)) {
  // this->poi is the member; the plain name would be the parameter, which the initializer list has
  // left empty.
  for (const engine::Enumerator& kind : EnumeratorsOf(PoiType())) {
    const auto type = static_cast<PoiType>(kind.value);
    // The roads come later.
    if (type == PoiType::ROAD || this->poi->HasPoiOfType(type)) existingPois_.push_back(type);
  }
}

// Defined here because the header only declares AreaPOI, and its unique_ptr needs the whole type
// to delete it.
District::~District() = default;

int64_t District::Id() const { return bounds->id; }
const std::string& District::DistrictName() const { return bounds->Name(); }
const std::string& District::CountryIso() const { return bounds->isoCode; }
int District::CareerPoints() const { return bounds->CareerPoints(); }

// An override replaces the whole list, even with an empty one; nothing is merged.
const std::vector<IncidentPopularityOverride>& District::Popularities() const {
  const auto& overrides = IncidentsOverrides::districtsPopularities;
  const auto found = overrides.find(Id());
  return found == overrides.end() ? bounds->popularities : found->second;
}

bool District::HasExistingPoi(PoiType type) const { return std::ranges::count(existingPois_, type) > 0; }

bool District::HasPoiOfTypes(std::span<const PoiType> types) const {
  return std::ranges::any_of(types, [&](PoiType type) { return poi->HasPoiOfType(type); });
}

std::shared_ptr<Location> District::GetPoiOfType(PoiType type) {
  return std::make_shared<Location>(shared_from_this(), poi->GetPoiOfType(type), type);
}

std::shared_ptr<Location> District::GetPoiOfTypeWithDistanceFromPosition(PoiType type, engine::Vector3 from,
                                                                         float distance) {
  const PoiInfo info = poi->GetPoiOfTypeWithDistanceFromPosition(type, from, distance);
  return std::make_shared<Location>(shared_from_this(), info, type);
}

std::shared_ptr<Location> District::GetPoiOfTypeAwayFromUnitsAndIncydents(PoiType type, const MapOccupants& occupants,
                                                                          float minDistance) {
  const PoiInfo info = poi->GetPoiAwayFromUnitsAndIncydents(type, occupants, minDistance);
  return std::make_shared<Location>(shared_from_this(), info, type);
}

std::shared_ptr<Location> District::GetNextStation(PoiType type) {
  return std::make_shared<Location>(shared_from_this(), poi->GetNextStation(type), type);
}

void District::AddDaughterSchoolPoi(std::optional<int>& choice) {
  const bool hasSchool = poi->HasPoiOfType(PoiType::SCHOOL);
  if (!hasSchool) engine::LogWarning("No school poi in area, daughter school, will be placed on building poi");
  const MapObjects& places = poi->GetPoisOfType(hasSchool ? PoiType::SCHOOL : PoiType::BUILDING);
  const int count = static_cast<int>(places.size());
  if (count == 0) return;
  // A stored index counts only within the present list: with 3 places, 0 to 2 are kept, while 3 is
  // drawn anew. The seed comes from the config, so the same list length gives the same draw.
  if (!choice || *choice < 0 || *choice >= count)
    choice = engine::SeededRandom(Config::instance().devConfig.cityGeometry->daughterPoiSeed).Below(count - 1);
  poi->AddPoi(places[*choice], PoiType::DAUGHTER_SCHOOL, false);
  // The constructor filled this list before the school was chosen, so HasExistingPoi needs the
  // entry added by hand.
  existingPois_.push_back(PoiType::DAUGHTER_SCHOOL);
}

void District::AssignNavConnectionToPoi(std::vector<std::shared_ptr<NavConnection>> navConnections) {
  navConnections_ = std::move(navConnections);
  // The member is passed on, because the parameter is empty after the move.
  poi->AddNavConnections(navConnections_);
}

void District::RegisterScene(Scene& scene) {
  if (std::ranges::count(scenes_, &scene)) {
    engine::LogWarning("Trying to add a scene to area " + DistrictName() +
                       " but it already exists in hashset. This should not happen");
    return;
  }
  scenes_.push_back(&scene);
  SceneCountChanged(SceneCount());
  OnDistrictDataInfoNeedUpdate();
}

void District::UnregisterScene(Scene& scene) {
  std::erase(scenes_, &scene);
  SceneCountChanged(SceneCount());
  OnDistrictDataInfoNeedUpdate();
}

void District::RegisterUnit(Unit& unit) {
  AddDistinct(units_, &unit);
  OnUnitsChanged();
  OnDistrictDataInfoNeedUpdate();
}

void District::UnregisterUnit(Unit& unit) {
  // Nothing erased means the unit wasn't here, and then no event is raised.
  if (!std::erase(units_, &unit)) return;
  OnUnitsChanged();
  OnDistrictDataInfoNeedUpdate();
}

}  // namespace corvantis
