#include "ui/ingame/facilities/facilitymarks.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilityobject.h"
#include "ui/ingame/facilities/facilityobjhighlighter.h"
#include "ui/toolkit/map/mappin.h"

namespace corvantis {

void FacilityMarks::Describe(engine::Members<FacilityMarks>& m) {
  m.Base<Component>()("facilityMark", &FacilityMarks::facilityMark_);
}
REGISTER_TYPE(FacilityMarks);

void FacilityMarks::Created() {
  if (!FacilitiesManager::instance) return;
  for (const auto& facility : FacilitiesManager::instance->Objects()) AddMark(*facility);
  FacilitiesManager::instance->Added.Add(this, &FacilityMarks::AddMark);
}

void FacilityMarks::AddMark(FacilityObject& facility) {
  MapPin::Copy(*facilityMark_, facility.Position()).Get<FacilityObjHighlighter>()->Show(facility);
}

}  // namespace corvantis
