/*
 * Fills in the record of a placed facility and names its fields for the type system. Map position
 * and world coordinates describe the same spot, so AssignToPlace sets them together, for a new
 * facility and for a moved one.
 */
#include "city/facilityinstance.h"

#include "core/geo/iposmapper.h"
#include "engine/base/type.h"

namespace corvantis {

void FacilityInstance::Describe(engine::Members<FacilityInstance>& m) {
  using F = FacilityInstance;
  m("facilitiesObjectType", &F::facilitiesObjectType)("assignedPlace", &F::assignedPlace);
  m("worldCoordinates", &F::worldCoordinates)("Id", &F::Id);
}

FacilityInstance::FacilityInstance(FacilitiesObjectType type, engine::Vector3 place, std::string id,
                                   const IPosMapper& mapper)
    : facilitiesObjectType(type), Id(std::move(id)) {
  AssignToPlace(place, mapper);
}

void FacilityInstance::AssignToPlace(engine::Vector3 position, const IPosMapper& mapper) {
  assignedPlace = position;
  worldCoordinates = mapper.ToWorldSpace(position);
}

void DroneInstance::Describe(engine::Members<DroneInstance>& m) {
  m.Base<FacilityInstance>()("points", &DroneInstance::points);
}
REGISTER_TYPE(DroneInstance);

// The base is built first, so worldCoordinates is already set here and becomes the first patrol
// point. A later AssignToPlace leaves the points as they are.
DroneInstance::DroneInstance(engine::Vector3 place, std::string id, const IPosMapper& mapper)
    : FacilityInstance(FacilitiesObjectType::DRONE, place, std::move(id), mapper), points{worldCoordinates} {}

}  // namespace corvantis
