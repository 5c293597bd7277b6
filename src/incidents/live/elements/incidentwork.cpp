#include "incidents/live/elements/incidentwork.h"

namespace corvantis {

void IncidentWork::Describe(engine::Members<IncidentWork>& m) {
  using W = IncidentWork;
  m.Base<IncidentOnsiteItem>()("workAmount", &W::workAmount)("workChange", &W::workChange);
  m("bill", &W::bill)("icon", &W::icon)("deadline", &W::deadline);
}
REGISTER_TYPE(IncidentWork);

void IncidentPoliceWork::Describe(engine::Members<IncidentPoliceWork>& m) { m.Base<IncidentWork>(); }
REGISTER_TYPE(IncidentPoliceWork);

void IncidentMedicalWork::Describe(engine::Members<IncidentMedicalWork>& m) { m.Base<IncidentWork>(); }
REGISTER_TYPE(IncidentMedicalWork);

void IncidentTechWork::Describe(engine::Members<IncidentTechWork>& m) { m.Base<IncidentWork>(); }
REGISTER_TYPE(IncidentTechWork);

void IncidentDefuseBombWork::Describe(engine::Members<IncidentDefuseBombWork>& m) { m.Base<IncidentWork>(); }
REGISTER_TYPE(IncidentDefuseBombWork);

void IncidentFireWork::Describe(engine::Members<IncidentFireWork>& m) {
  m.Base<IncidentWork>()("touchedByTeamMember", &IncidentFireWork::touchedByTeamMember);
}
REGISTER_TYPE(IncidentFireWork);

void IncidentSearchWork::Describe(engine::Members<IncidentSearchWork>& m) {
  m.Base<IncidentWork>()("searchingObjectId", &IncidentSearchWork::searchingObjectId);
}
REGISTER_TYPE(IncidentSearchWork);

}  // namespace corvantis
