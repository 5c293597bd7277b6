#include "ui/ingame/unitpanels/unitslist.h"

#include <tuple>

#include "core/audio/buttonassignment.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/utf8.h"
#include "engine/ui/controls/toggle.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "staff/squad.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/listview.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// The name with the length before each number, so that "Squad 9" comes before "Squad 10".
std::string NameKey(const Unit& unit) {
  constexpr const char* DIGITS = "0123456789";
  std::string key = unit.squad->Name;
  for (size_t at = 0; (at = key.find_first_of(DIGITS, at)) != key.npos;) {
    const size_t end = std::min(key.find_first_not_of(DIGITS, at), key.size());
    key.insert(at, 1, static_cast<char>(end - at));
    at = end + 1;
  }
  return key;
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
  ProgressData::UnlockedFeatures.Add(this, [this](const ProgressData&) { OnUnlockedFeatures(); });
}

void UnitsList::Enabled() {
  if (GameManager::instance) UpdateList(), OnUnlockedFeatures();
}

void UnitsList::UpdateList() { list_->UpdateList(GameManager::instance->unitList); }

void UnitsList::Filter(int tab) {
  constexpr ObjectType SERVICES[] = {ObjectType::NONE, ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE};
  list_->SetFilter<engine::Ref<Unit>>([service = SERVICES[tab]](const engine::Ref<Unit>& unit) {
    return unit && (service == ObjectType::NONE || unit->SquadType() == service);
  });
}

// Who has more comes first. A difference of more than ten letters outweighs a step of the status.
double UnitsList::ScoreOf(const Unit& unit) const {
  constexpr int STATUS = 10000, LETTER = 1000, SERVICE = 100;
  size_t start = 0;
  double score =
      byPriority_->IsOn() ? STATUS * static_cast<int>(unit.Status()) * (reversedSortingByPriority_ ? -1 : 1) : 0;
  if (byName_->IsOn())
    score -= LETTER * static_cast<double>(engine::NextCodePoint(unit.squad->Name, start)) *
             (reversedSortingByName_ ? -1 : 1);
  return score - SERVICE * static_cast<int>(unit.SquadType());
}

bool UnitsList::IsBefore(const Unit& a, const Unit& b) const {
  const auto key = [this](const Unit& unit) {
    return std::tuple(-ScoreOf(unit), NameKey(unit), unit.squad->fakeIDToSorting);
  };
  return key(a) < key(b);
}

void UnitsList::Sort() {
  std::function<bool(const engine::Ref<Unit>&, const engine::Ref<Unit>&)> isBefore;
  if (byName_->IsOn() || byPriority_->IsOn())
    isBefore = [this](const auto& a, const auto& b) { return a && (!b || IsBefore(*a, *b)); };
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
