#include "content/incidents/templates.h"

#include "engine/base/ignorecase.h"
#include "engine/text/words.h"

namespace corvantis {

void GenericIncidentElementTemplate::Describe(engine::Members<GenericIncidentElementTemplate>& m) {
  using T = GenericIncidentElementTemplate;
  m("id", &T::id)("where", &T::where);
  m("properties", &T::properties)("actionOnEnd", &T::actionOnEnd)("actionOnIgnore", &T::actionOnIgnore);
}

void IncidentSceneTemplate::Describe(engine::Members<IncidentSceneTemplate>& m) {
  using T = IncidentSceneTemplate;
  m.Base<GenericIncidentElementTemplate>()("poi", &T::poiType)("background", &T::onsiteBackgroundId);
  for (const auto& [element, list] : ELEMENT_LISTS) m(element, list).XmlFlat();
}

std::optional<PoiType> PoiTypeNamed(std::string_view name) {
  for (const engine::Enumerator& type : EnumeratorsOf(PoiType{}))
    if (engine::EqualIgnoringCase(type.name, engine::Trimmed(name))) return static_cast<PoiType>(type.value);
  return std::nullopt;
}

void IncidentDialogOptionTemplate::Describe(engine::Members<IncidentDialogOptionTemplate>& m) {
  using T = IncidentDialogOptionTemplate;
  m.Base<GenericIncidentElementTemplate>()("operator", &T::callOperator)("texten", &T::texten);
  m("default", &T::option1)("option2", &T::option2)("option3", &T::option3);
}

void IncidentDialogTemplate::Describe(engine::Members<IncidentDialogTemplate>& m) {
  m("dialogOption", &IncidentDialogTemplate::options).XmlFlat();
  m("dialogTimer", &IncidentDialogTemplate::dialogTimers).XmlFlat();
}

void AfterActionReports::Describe(engine::Members<AfterActionReports>& m) {
  m("reportElement", &AfterActionReports::items).XmlFlat();
}

}  // namespace corvantis
