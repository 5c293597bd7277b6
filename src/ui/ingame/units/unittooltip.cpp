#include "ui/ingame/units/unittooltip.h"

#include "catalogue/vehicletype.h"
#include "core/text/lxmanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "staff/skilllines.h"
#include "staff/squad.h"
#include "ui/ingame/units/unitstatuslook.h"
#include "units/map/unit.h"

namespace corvantis {

TooltipContent DescribeUnit(const Unit& unit) {
  const Squad& squad = *unit.squad;
  const VehicleType& vehicle = *squad.GetVehicleType();
  TooltipContent content{.title = squad.Name + " - " + LXManager::Get("text.names." + vehicle.id),
                         .status = UnitStatusLook::Of(unit).textKey,
                         .picture = vehicle.VehicleIcon(),
                         .skills = GetVehicleSkills(vehicle),
                         .teamMembers = squad.members};
  for (const Passenger& passenger : squad.Passengers())
    if (const auto* person = dynamic_cast<const IncidentPerson*>(passenger.person.get()))
      content.transported.push_back(person->personDetails);
  return content;
}

}  // namespace corvantis
