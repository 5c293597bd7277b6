#include "content/incidents/incidenttype.h"

#include "city/district.h"

namespace corvantis {

void IncidentType::Describe(engine::Members<IncidentType>& m) {
  using T = IncidentType;
  m("id", &T::id)("where", &T::where)("properties", &T::properties)("actionOnEnd", &T::actionOnEnd);
  m("init", &T::init)("dialog", &T::dialog)("aar", &T::aar)("scene", &T::scenes).XmlFlat();
  m("type", &T::type)("tag", &T::tag)("stage", &T::stage);
  m("popularity", &T::popularity)("popularityInEvent", &T::popularityInEvent);
  m("timeToReact", &T::timeToReact)("opinionEffect", &T::opinionEffect);
  m("isScenario", &T::isScenario)("isSolvable", &T::isSolvable);
  m("callLevel", &T::callLevel)("timeToSetLocation", &T::timeToSetLocation)("timeToExpired", &T::timeToExpired);
  m("forceStart", &T::forceStart)("isLocationSet", &T::isLocationSet);
  m("onIgnore", &T::onIgnore)("visibility", &T::visibility)("searchSize", &T::searchSize);
  m("trafficAffinity", &T::trafficAffinity);
  m("needsPower", &T::needsPower)("needsCalm", &T::needsCalm)("tale", &T::tale);
}

std::vector<PoiType> IncidentType::GetPOIRequired() const {
  std::vector<PoiType> required;
  for (const IncidentSceneTemplate& scene : scenes)
    if (const auto poi = PoiTypeNamed(scene.poiType)) required.push_back(*poi);
  return required;
}

bool IncidentType::FitsIn(const District& district) const {
  return std::ranges::all_of(GetPOIRequired(), [&](PoiType poi) { return district.HasExistingPoi(poi); });
}

}  // namespace corvantis
