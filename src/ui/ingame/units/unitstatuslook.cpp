#include "ui/ingame/units/unitstatuslook.h"

#include "model/assets/unitlook.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/orders/firereactions.h"

namespace corvantis {

UnitStatusLook UnitStatusLook::Of(const Unit& unit) {
  const auto look = [](std::string icon, const std::string& name) {
    return UnitStatusLook{std::move(icon), "text.unitStatus." + name};
  };
  if (FireReactions::IsFetchingWater(unit)) return look("water", "forWater");
  const Squad& squad = *unit.squad;
  if (unit.Status() == UnitStatusType::GOING_TO_BASE) {
    if (squad.HasInjuredInVehicle()) return look("hospital-building", "toHospital");
    if (squad.HasSuspectsInVehicle()) return look("lock", "toJail");
    return squad.Type() == ObjectType::FIRE && !squad.IsTankFull() ? look("water", "forWater")
                                                                   : look("home", "GOING_TO_BASE");
  }
  if (unit.IsImmobilizedByWeather()) return look(GetDisabledIcon(true).icon, "heldByWeather");
  return look(GetIconForStatus(unit.Status()).icon, engine::NameOf(unit.Status()));
}

}  // namespace corvantis
