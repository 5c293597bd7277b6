#include "ui/ingame/scenes/incidentslist.h"

#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "ui/ingame/sidepanel.h"
#include "ui/toolkit/lists/listview.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"

namespace corvantis {

void IncidentsList::Describe(engine::Members<IncidentsList>& m) {
  using I = IncidentsList;
  m.Base<Component>()("list", &I::list_)("count", &I::count_)("arrowButton", &I::arrowButton_);
}
REGISTER_TYPE(IncidentsList);

void IncidentsList::Created() {
  ButtonAssignment::Assign(
      *arrowButton_, [this] { SidePanel::Around(*this).Close(); }, ClickType::HIDE);
  GameManager::instance->IncidentAdded.Add(this, [this](Incident&) { UpdateList(); });
  GameManager::instance->IncidentRemoved.Add(this, [this](Incident&) { UpdateList(); });
  UpdateList();
}

// Orders that are dropped before their turn tell nobody.
void IncidentsList::Update() {
  std::vector<const Scene*> planned;
  for (const Unit* unit : GameManager::instance->unitList)
    for (const Scene* scene : ScenesAhead(*unit)) planned.push_back(scene);
  if (std::exchange(planned_, planned) != planned)
    for (ListRow* row : list_->Rows()) row->RequestRefresh();
}

void IncidentsList::UpdateList() {
  const auto& incidents = GameManager::instance->incidentList;
  list_->UpdateList(incidents);
  count_->SetText(incidents.empty() ? "" : std::to_string(incidents.size()));
}

}  // namespace corvantis
