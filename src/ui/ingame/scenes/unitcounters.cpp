#include "ui/ingame/scenes/unitcounters.h"

#include <algorithm>

#include "city/district.h"
#include "duty/districtfigures.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/text.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"

namespace corvantis {

UnitCounts UnitCounts::In(const District& district) {
  using enum ObjectType;
  UnitCounts counts;
  for (const ObjectType type : {POLICE, MEDICAL, FIRE}) counts.Add(type, GetNumberOfUnits(district, type));
  return counts;
}

void UnitCounts::AddUnitsOf(const Scene& scene) {
  for (const auto& unit : scene.unitsOnWay)
    if (unit) Add(unit->SquadType(), 1);
  for (const auto& unit : GameManager::instance->unitList)
    isPlanned |= std::ranges::count(ScenesAhead(*unit), &scene) > 0;
  if (!scene.onsite) return;
  for (const auto& unit : scene.onsite->units)
    if (unit) Add(unit->SquadType(), 1);
}

void UnitCounts::Add(ObjectType type, int count) {
  if (type == ObjectType::POLICE || type == ObjectType::ARMY) police += count;
  if (type == ObjectType::MEDICAL) medical += count;
  if (type == ObjectType::FIRE) fire += count;
}

void UnitCounters::Describe(engine::Members<UnitCounters>& m) {
  using U = UnitCounters;
  m.Base<Component>()("showsZero", &U::showsZero_);
  m("police", &U::police_)("medical", &U::medical_)("fire", &U::fire_)("noUnits", &U::noUnits_);
}
REGISTER_TYPE(UnitCounters);

void UnitCounters::Show(const UnitCounts& counts) {
  const auto show = [this](engine::SceneObject& counter, int count) {
    counter.SetActive(count > 0 || showsZero_);
    counter.GetInChildren<engine::Text>()->SetText(std::to_string(count));
  };
  show(*police_, counts.police);
  show(*medical_, counts.medical);
  show(*fire_, counts.fire);
  noUnits_->SetActive(counts.IsEmpty() && !showsZero_);
  noUnits_->Get<engine::Text>()->SetKey(counts.isPlanned ? "text.dutyMap.planned" : "text.dutyMap.noUnits");
}

}  // namespace corvantis
