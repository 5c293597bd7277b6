#include "ui/ingame/unitpanels/unitslist.h"

#include <algorithm>
#include <tuple>

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "duty/management/managementcontroller.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/toggle.h"
#include "model/catalogue/vehicletype.h"
#include "model/level/leveldata.h"
#include "model/saves/progressdata.h"
#include "staff/squad.h"
#include "ui/ingame/sidepanel.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/map/unit.h"

namespace corvantis {

void UnitsList::Describe(engine::Members<UnitsList>& m) {
  using L = UnitsList;
  m.Base<Component>()("units", &L::list_)("tabs", &L::tabs_)("unitsFilters", &L::filters_);
  m("sortByName", &L::byName_)("sortByStatus", &L::byPriority_);
}
REGISTER_TYPE(UnitsList);

void UnitsList::Created() {
  filters_->TabSelected.Add(this, &UnitsList::Filter);
  for (engine::Toggle* toggle : {byName_.Get(), byPriority_.Get()}) toggle->Changed.Add(this, [this](bool) { Sort(); });
  if (!GameManager::instance) return;
  for (auto* event : {&GameManager::instance->UnitAdded, &GameManager::instance->UnitRemoved})
    event->Add(this, [this](Unit&) { UpdateList(); });
  GameManager::instance->DutyStarted.Add(this, [this] { UpdateList(), OnUnlockedFeatures(); });
}

void UnitsList::Enabled() {
  if (GameManager::instance) UpdateList(), OnUnlockedFeatures();
}

// By their numbers; reinforcements come last.
void UnitsList::UpdateList() {
  auto units = GameManager::instance->unitList;
  std::ranges::stable_sort(units, {}, [](const Unit* unit) {
    return std::pair(unit->squad->reinforcements, ManagementController::NumberOf(*unit->squad));
  });
  list_->UpdateList(units);
}

void UnitsList::Filter(int tab) {
  constexpr ObjectType SERVICES[] = {ObjectType::NONE, ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE};
  list_->SetFilter<engine::Ref<Unit>>([service = SERVICES[tab]](const engine::Ref<Unit>& unit) {
    return unit && (service == ObjectType::NONE || unit->SquadType() == service);
  });
}

// The busiest first; then by name, by service, and as they were made.
void UnitsList::Sort() {
  const bool byName = byName_->IsOn(), byPriority = byPriority_->IsOn();
  const auto place = [=](const Unit& unit) {
    return std::tuple(byPriority ? -static_cast<int>(unit.Status()) : 0,
                      byName ? std::string_view(unit.squad->Name) : "", unit.SquadType(), unit.squad->fakeIDToSorting);
  };
  std::function<bool(const engine::Ref<Unit>&, const engine::Ref<Unit>&)> isBefore;
  if (byName || byPriority)
    isBefore = [place](const auto& a, const auto& b) { return a && (!b || place(*a) < place(*b)); };
  list_->SetOrder(std::move(isBefore));
}

void UnitsList::OnUnlockedFeatures() {
  const bool isLocked = !GameManager::instance->levelData->progressData->reinforcementsUnlocked;
  tabs_->Tab(1).Object().Get<ButtonInteractableChange>()->SetBlocking(isLocked, BlockReason::PROGRESS);
  if (isLocked) tabs_->SelectTab(0);
}

}  // namespace corvantis
