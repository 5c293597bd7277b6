#include "ui/ingame/unitpanels/unitslist.h"

#include <algorithm>
#include <tuple>

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/naturalorder.h"
#include "engine/ui/controls/toggle.h"
#include "incidents/map/scene.h"
#include "model/catalogue/vehicletype.h"
#include "model/level/leveldata.h"
#include "model/saves/progressdata.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "ui/ingame/incident/incidentinfo.h"
#include "ui/ingame/sidepanel.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// The smaller comes first: how busy it is, whether it is no help there, how far away, and its status.
using Readiness = std::tuple<int, bool, float, int>;

struct ListedName {
  std::string_view text;
  bool operator<(const ListedName& other) const { return engine::IsListedBefore(text, other.text); }
};

template <class T>
struct Reversible {
  T value;
  bool isReversed;
  bool operator<(const Reversible& other) const { return isReversed ? other.value < value : value < other.value; }
};

// Needed, and neither there nor on its way.
bool IsMissing(ObjectType service, const Scene& scene) {
  return HasAll(scene.SceneTypeView(), GetMatchingSceneType(service)) &&
         !std::ranges::count(scene.unitsOnWay, service, &Unit::SquadType) &&
         !(scene.onsite && scene.onsite->HasSquadOf(service));
}

Readiness ReadinessOf(const Unit& unit) {
  using enum UnitStatusType;
  constexpr UnitStatusType FROM_FREE_TO_LOST[] = {
      IDLE,    PATROLLING, GOING_TO_BASE, GOING,       GOING_TO_INCIDENT, SOLVING_INCIDENT,
      CHASING, FIGHTING,   DEPLOYED,      IMMOBILIZED, INACTIVE,          DEAD};
  const auto status = static_cast<int>(std::ranges::find(FROM_FREE_TO_LOST, unit.Status()) - FROM_FREE_TO_LOST);
  const int busy = std::max(status - 1, 0);  // who patrols is free
  const IncidentInfo* info = IncidentInfo::instance;
  const Scene* scene = info && info->IsShown() ? info->ShownScene() : nullptr;
  if (!scene) return {busy, false, 0, status};
  return {busy, !IsMissing(unit.SquadType(), *scene), (unit.Position() - scene->Position()).SquaredLength(), status};
}

}  // namespace

void UnitsList::Describe(engine::Members<UnitsList>& m) {
  using L = UnitsList;
  m.Base<Component>()("units", &L::list_)("tabs", &L::tabs_)("unitsFilters", &L::filters_);
  m("sortByName", &L::byName_)("sortByStatus", &L::byPriority_);
}
REGISTER_TYPE(UnitsList);

void UnitsList::Created() {
  filters_->TabSelected.Add(this, &UnitsList::Filter);
  for (engine::Toggle* toggle : {byName_.Get(), byPriority_.Get()}) toggle->Changed.Add(this, [this](bool) { Sort(); });
  GameManager* game = GameManager::instance;
  if (!game) return;
  for (auto* event : {&game->UnitAdded, &game->UnitRemoved}) event->Add(this, [this](Unit&) { UpdateList(); });
  game->DutyStarted.Add(this, [this] { UpdateList(), OnUnlockedFeatures(); });
  game->SceneClicked.Add(this, [this](Scene&, const SceneClick&) { list_->UpdateSorting(); });
}

void UnitsList::Enabled() {
  if (GameManager::instance) UpdateList(), OnUnlockedFeatures();
}

// By their numbers; reinforcements come last.
void UnitsList::UpdateList() {
  auto units = GameManager::instance->unitList;
  std::ranges::stable_sort(
      units, {}, [](const Unit* unit) { return std::pair(unit->squad->reinforcements, unit->squad->number); });
  list_->UpdateList(units);
}

void UnitsList::Filter(int tab) {
  constexpr ObjectType SERVICES[] = {ObjectType::NONE, ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE};
  list_->SetFilter<engine::Ref<Unit>>([service = SERVICES[tab]](const engine::Ref<Unit>& unit) {
    return unit && (service == ObjectType::NONE || unit->SquadType() == service);
  });
}

// By status, who is ready for the incident that the player looks at, and nearest to it, is on top. Then by name, by
// service, and as they were made.
void UnitsList::Sort() {
  const bool byName = byName_->IsOn(), byPriority = byPriority_->IsOn();
  const auto place = [=, this](const Unit& unit) {
    const ListedName name{byName ? std::string_view(unit.squad->Name) : ""};
    return std::tuple(Reversible{byPriority ? ReadinessOf(unit) : Readiness(), reversedSortingByPriority_},
                      Reversible{name, reversedSortingByName_}, unit.SquadType(), unit.squad->fakeIDToSorting);
  };
  std::function<bool(const engine::Ref<Unit>&, const engine::Ref<Unit>&)> isBefore;
  if (byName || byPriority)
    isBefore = [place](const auto& a, const auto& b) { return a && (!b || place(*a) < place(*b)); };
  list_->SetOrder(std::move(isBefore));
}

void UnitsList::ToggleReversedSortingByName() {
  reversedSortingByName_ = !reversedSortingByName_;
  Sort();
}

void UnitsList::ToggleReversedSortingByPriority() {
  reversedSortingByPriority_ = !reversedSortingByPriority_;
  Sort();
}

void UnitsList::OnUnlockedFeatures() {
  const bool isLocked = !GameManager::instance->levelData->progressData->reinforcementsUnlocked;
  tabs_->Tab(1).Object().Get<ButtonInteractableChange>()->SetBlocking(isLocked, BlockReason::PROGRESS);
  if (isLocked) tabs_->SelectTab(0);
}

}  // namespace corvantis
