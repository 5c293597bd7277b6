#include "units/command/baseorders.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/spawnpoints.h"
#include "duty/gamemanager.h"
#include "staff/squad.h"
#include "staff/squadstart.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/movement/patroltask.h"
#include "units/orders/gotopoitask.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

PoiType BaseOf(const Unit& unit) { return StationOf(unit.SquadType()); }

bool HasStation(PoiType type) {
  const CityArea& city = *GameManager::instance->cityArea;
  return city.spawnPoints->HasPoiOfType(type) ||
         std::ranges::any_of(city.districts, [&](const auto& district) { return district->poi->HasPoiOfType(type); });
}

void GiveOrder(Unit& unit, PoiType station, const UnitOrders::TaskGenerator& order, bool queued) {
  GameManager& game = *GameManager::instance;
  const Radio::HandlingUserInput byPlayer(*game.radio);
  if (station == PoiType::NONE || !HasStation(station)) return unit.Refuse(Refusal::NO_STATION);
  game.unitOrders->EnqueueTask({&unit}, order, true, !queued);
}

}  // namespace

bool HasBase(const Unit& unit) { return BaseOf(unit) != PoiType::NONE; }

void GoToBase(Unit& unit, bool queued) {
  const auto order = [](Unit& sent) { return std::make_shared<GoToPOITask>(sent, BaseOf(sent), true); };
  GiveOrder(unit, BaseOf(unit), order, queued);
}

void RefillWater(Unit& unit, bool queued) {
  GiveOrder(
      unit, PoiType::FIRE_STATION, [](Unit& sent) { return std::make_shared<RefillWaterTask>(sent); }, queued);
}

void Deploy(Unit& unit) {
  const Radio::HandlingUserInput byPlayer(*GameManager::instance->radio);
  GameManager::instance->unitOrders->EnqueueTask(
      {&unit}, [](Unit& sent) { return sent.DeployPoi(), nullptr; }, true);
}

// A patrol that begins reports by itself.
void SetPatrolling(Unit& unit, bool on) {
  const Radio::HandlingUserInput byPlayer(*GameManager::instance->radio);
  if (unit.SquadType() != ObjectType::POLICE || !unit.squad->IsAbleToPatrol()) return unit.Refuse(Refusal::NO_PATROL);
  unit.SetPatrolling(on);
  if (!unit.GetTaskExecuter().Current<PatrolTask>()) unit.TellOnRadio(RadioLine::ROGER);
}

}  // namespace corvantis
