/*
 * Makes dispatchers with a random pace and a salary based on it, and ties them to districts. The
 * tie has two sides: the dispatcher holds refs and ids, the district a weak pointer to its one
 * dispatcher. AssignToArea sets both sides; District::RemoveDispatcher undoes both, whereas
 * RemoveArea alone clears only the dispatcher's. After loading, CheckIfShouldBeAssigned rebuilds
 * the tie from the ids.
 */
#include "staff/dispatcher.h"

#include <algorithm>

#include "catalogue/skill.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "config/dispatcherconfig.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "core/collections/lists.h"
#include "core/text/lxmanager.h"
#include "engine/base/chance.h"
#include "engine/base/type.h"
#include "level/playthrough.h"

namespace corvantis {
namespace {

REGISTER_TYPE(Dispatcher);

const GameConfig& Settings() { return *Config::instance().devConfig.game; }

}  // namespace

void Dispatcher::Describe(engine::Members<Dispatcher>& m) {
  m.Base<PersonResource>();
  // districts_ isn't described here, so DistrictsId has to be kept in step with it.
  m("DistrictsId", &Dispatcher::DistrictsId)("ActionsPerMinute", &Dispatcher::ActionsPerMinute);
  m("OrderInList", &Dispatcher::OrderInList)("DispatcherSalary", &Dispatcher::DispatcherSalary);
}

Dispatcher::Dispatcher() {
  type = ObjectType::DISPATCHER;
  // The pace must be drawn first, since the salary is worked out from it.
  ActionsPerMinute = engine::RandomRange(Settings().dispatcherStats->minAPM, Settings().dispatcherStats->maxAPM + 1);
  DispatcherSalary = CalculateSalary(ActionsPerMinute);
}

std::shared_ptr<Dispatcher> Dispatcher::RandomDispatcher() {
  // AssignToArea calls shared_from_this, which throws for a dispatcher that no shared_ptr owns.
  auto dispatcher = std::make_shared<Dispatcher>();
  dispatcher->InitNew({});
  return dispatcher;
}

int Dispatcher::CalculateSalary(int actionsPerMinute) {
  const EconomyConfig& economy = *Settings().economy;
  const int forPace = static_cast<int>(economy.dispatcherAPMUpkeepCost * actionsPerMinute);
  const int byChance = engine::RandomRange(0, economy.dispatcherMaxRandomUpkeep);
  // Integer division rounds down to tens: 100 + 37 + 8 = 145 becomes 140. Each call draws the
  // chance part anew, so the result is stored rather than worked out again.
  return (economy.baseSeniorDispatcherUpkeep + forPace + byChance) / 10 * 10;
}

void Dispatcher::InitNew(PersonDetails::Builder builder) {
  builder.SetHatIfNull(HatType::DISPATCHER);
  builder.age = Age::ADULT;
  PersonResource::InitNew(std::move(builder));
}

int Dispatcher::GetPersonPrice() const { return Settings().economy->baseDispatcherPrice; }

std::vector<Skill> Dispatcher::SkillsList() const {
  return {Skill(LXManager::Get("text.descriptions.actionsPerMinute"), ActionsPerMinute,
                Settings().dispatcherStats->maxAPM, false, "{0:0.0}")};
}

void Dispatcher::AssignToArea(District& district) {
  if (std::ranges::count(districts_, &district, &engine::Ref<District>::Get)) return;
  districts_.emplace_back(&district);
  Playthrough::current->dispatchersManager.AddDispatcher(shared_from_this());
  // This first frees the district from its former dispatcher, whose RemoveArea drops the
  // district's id there.
  district.AssignDispatcher(shared_from_this());
  // When a saved district is taken up again its id is already listed, and must not be added twice.
  AddDistinct(DistrictsId, district.Id());
}

void Dispatcher::RemoveArea(District& district) {
  // Nothing erased means that the district wasn't held, and the manager is left alone. Otherwise
  // the dispatcher leaves the manager with the last district.
  if (!std::erase(districts_, engine::Ref<District>(&district))) return;
  if (districts_.empty()) Playthrough::current->dispatchersManager.RemoveDispacher(*this);
  std::erase(DistrictsId, district.Id());
}

void Dispatcher::CheckIfShouldBeAssigned(CityArea& city) {
  std::erase_if(districts_, [](const auto& district) { return !district; });  // of the city before it grew
  // AssignToArea returns at once for a district that is still held, so this can run again after
  // the city has grown.
  for (const auto& district : city.districts)
    if (std::ranges::count(DistrictsId, district->Id())) AssignToArea(*district);
}

// The city knows nothing of the staff, so the district's side stands here.
void District::AssignDispatcher(const std::shared_ptr<Dispatcher>& dispatcher) {
  // Must come before dispatcher_ is overwritten, as it finds the former dispatcher there. On a
  // change of hands, DispatcherChanged is therefore raised twice: with null, then with the new
  // one.
  RemoveDispatcher();
  dispatcher_ = dispatcher;
  DispatcherChanged(dispatcher);
  DispatcherChangedStatic();
  SetSortingOrderChange();
}

void District::RemoveDispatcher() {
  // The locked pointer keeps the dispatcher alive while RemoveArea may take them off the manager's
  // list. If they are gone already, no event is raised.
  const auto dispatcher = dispatcher_.lock();
  if (!dispatcher) return;
  dispatcher->RemoveArea(*this);
  dispatcher_.reset();
  DispatcherChanged(nullptr);
  SetSortingOrderChange();
}

}  // namespace corvantis
