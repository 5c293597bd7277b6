#include "ui/ingame/units/unitplate.h"

#include <gtest/gtest.h>

#include "catalogue/vehicletype.h"
#include "engine/ui/graphics/icon.h"
#include "support/catalogue.h"
#include "support/writtenlayout.h"

namespace corvantis {
namespace {

TEST(UnitPlate, ShowsWhatTheVehicleIs) {
  const WrittenLayout layout(R"(<include layout="UnitPlate" name="plate" width="36" height="36"/>)");
  const Catalogue catalogue;
  const std::pair<const char*, const char*> ICONS[] = {{"ve_polcar", "car"},
                                                       {"ve_polcannon", "truck"},
                                                       {"ve_swatvan", "bus"},
                                                       {"ve_firetank", "truck"},
                                                       {"ve_horse", "paw"}};
  for (const auto& [vehicle, icon] : ICONS) {
    layout.Get<UnitPlate>("plate").Show(*GameContent::instance().GetVehicleTypeById(vehicle));
    EXPECT_EQ(layout.Get<UnitPlate>("plate").Object().GetInChildren<engine::Icon>()->Name(), icon) << vehicle;
  }
  // A mod's looks like others of its service and size, whatever it is called.
  VehicleType modded;
  modded.id = "paper_plane", modded.type = ObjectType::FIRE, modded.teammembersSeats = 6;
  layout.Get<UnitPlate>("plate").Show(modded);
  EXPECT_EQ(layout.Get<UnitPlate>("plate").Object().GetInChildren<engine::Icon>()->Name(), "truck");
}

}  // namespace
}  // namespace corvantis
