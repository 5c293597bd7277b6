#include "ui/ingame/unitpanels/unitlisttag.h"

#include <gmock/gmock.h>

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/icon.h"
#include "staff/squad.h"
#include "support/dutygame.h"
#include "support/writtenlayout.h"
#include "ui/ingame/units/unitstatuslook.h"
#include "ui/toolkit/lists/listview.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

TEST(UnitListTag, TellsTheUnitAndSelectsIt) {
  DutyGame game("oswego", Screens::ALL, 1, {1920, 1080});
  game.StartQuietDuty();
  const WrittenCanvas canvas(game.folder.Path(), R"(<Column name="compactUnits" add="ListView">
    <Button name="rowTemplate" template="true" style="row" add="UnitListTag"><Text name="unitId"/>
      <include layout="UnitPlate" name="unitIcon" width="20" height="20"/><Text name="unitName"/>
      <Icon name="unitStatusIcon" size="16"/></Button></Column>)");
  const auto& units = game.Game().unitList;
  ASSERT_GE(units.size(), 2u);
  canvas.Get<ListView>("compactUnits").UpdateList(units);
  game.Frames(2);
  EXPECT_EQ(game.TextOf("compactUnits/row#2/unitId"), "2");
  EXPECT_EQ(game.TextOf("compactUnits/row#2/unitName"), units[1]->squad->Name);
  EXPECT_EQ(game.Shown("compactUnits/row#2/unitStatusIcon").Get<engine::Icon>()->Name(),
            UnitStatusIcon::GetIcon(units[1]->GetTaskExecuter().CurrentTask()).icon);
  game.Shown("compactUnits/row#2").Get<engine::Button>()->Click();
  EXPECT_TRUE(units[1]->isSelected);
}

}  // namespace
}  // namespace corvantis
