#include "content/incidents/templates.h"

#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/text/format.h"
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

void IncidentDialog::Describe(engine::Members<IncidentDialog>& m) { m.Property("Start", &IncidentDialog::Start); }

IncidentDialog::IncidentDialog(const IncidentDialogTemplate& dialog) {
  for (const Option& option : dialog.options) options_.insert_or_assign(option.id, &option);
}

const IncidentDialog::Option* IncidentDialog::Find(const std::string& id) const {
  const auto found = options_.find(id);
  return found == options_.end() ? nullptr : found->second;
}

const IncidentDialog::Option* IncidentDialog::Next(const Option& option, int choice) const {
  if (choice == 2) return Find(option.option2);
  if (choice == 3) return Find(option.option3);
  if (choice != 1) engine::LogWarning(engine::Format("Invalid dialog option {0} - using default", choice));
  return Find(option.option1);
}

void AfterActionReports::Describe(engine::Members<AfterActionReports>& m) {
  m("reportElement", &AfterActionReports::items).XmlFlat();
}

}  // namespace corvantis
