#include "facilities/facilityobject.h"

#include <algorithm>
#include <cmath>

#include "core/geo/iposmapper.h"
#include "core/math/vectors.h"
#include "facilities/facilitylabeltemplate.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"

namespace corvantis {

// The map's origin moves when the city grows, so the record's world position may be stale.
FacilityObject::FacilityObject(std::shared_ptr<FacilityInstance> record, const IPosMapper& mapper)
    : instance(std::move(record)), kind(FacilityLabelTemplate::Of(instance->facilitiesObjectType)), mapper_(mapper) {
  position_ = instance->assignedPlace = FromMercator(instance->worldCoordinates);
}

void FacilityObject::MoveTo(engine::Vector3 place) {
  position_ = ToVector3WithoutY(place);
  instance->AssignToPlace(position_, mapper_);
}

bool FacilityObject::Reaches(engine::Vector3 point, float halfSize) const {
  const auto gap = [=](float a, float b) { return std::max(0.0f, std::abs(a - b) - halfSize); };
  return std::hypot(gap(point.x, position_.x), gap(point.z, position_.z)) <= kind.range;
}

bool FacilityObject::Sees(const Scene& scene) const {
  return Reaches(scene.Position()) && !scene.incidentScene->HasEnded();
}

engine::Vector3 FacilityObject::FromMercator(engine::Vector2 metres) const {
  return mapper_.toWorldSpace(metres.y, metres.x, 0);
}

}  // namespace corvantis
