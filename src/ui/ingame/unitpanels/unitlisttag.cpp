#include "ui/ingame/unitpanels/unitlisttag.h"

#include "engine/ui/graphics/icon.h"
#include "game/gamemanager.h"
#include "staff/squad.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/ingame/units/unitstatuslook.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

void UnitListTag::Describe(engine::Members<UnitListTag>& m) { m.Base<ListRow>(); }
REGISTER_TYPE(UnitListTag);

void UnitListTag::OnSetupElementData() {
  Element()->OnStatusChanged.Add(Binding(), [this](UnitStatusType) { StatusChanged(); });
}

void UnitListTag::UpdateElementData() {
  StatusChanged();
  if (!Element()) return;
  SetText(Object(), "unitId", std::to_string(listViewIndex + 1));
  SetText(Object(), "unitName", Element()->squad->Name);
  Part<UnitPlate>(Object(), "unitIcon").Show(*Element()->squad);
}

void UnitListTag::StatusChanged() {
  const Symbol& symbol =
      Element() ? UnitStatusIcon::GetIcon(Element()->GetTaskExecuter().CurrentTask()) : UnitStatusIcon::offIcon;
  auto& icon = Part<engine::Icon>(Object(), "unitStatusIcon");
  icon.SetName(symbol.icon);
  icon.SetColor(StyleColor(symbol.color));
}

void UnitListTag::ButtonAction() {
  if (Element()) GameManager::instance->unitSelection->SelectUnit(*Element());
}

}  // namespace corvantis
