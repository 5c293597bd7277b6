#include "ui/room/props/randomuniticon.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/scene/sceneobject.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/room/props/decorationchance.h"

namespace corvantis {
namespace {

constexpr std::string_view UNSHOWN_VEHICLES[] = {"ve_prisont", "ve_fireplane", "ve_searchheli", "ve_policevan"};

}  // namespace

void RandomUnitIcon::Describe(engine::Members<RandomUnitIcon>& m) {
  m.Base<Component>()("type", &RandomUnitIcon::type_);
}
REGISTER_TYPE(RandomUnitIcon);

void RandomUnitIcon::Started() {
  const auto& all = GameContent::instance().GetAllVehicles();
  auto suitable = all;
  std::erase_if(suitable, [this](const auto& vehicle) {
    return vehicle->type != type_ || std::ranges::count(UNSHOWN_VEHICLES, vehicle->id) > 0;
  });
  if (suitable.empty()) engine::LogWarning("Failed to find suitable vehicle " + engine::Value::Of(type_).ToText());
  if (!all.empty()) Object().Get<UnitPlate>()->Show(*AnyDecoration(suitable.empty() ? all : suitable));
}

}  // namespace corvantis
