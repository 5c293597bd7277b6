#include "units/command/baseorders.h"

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "staff/squadstart.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/orders/firereactions.h"
#include "units/orders/gotopoitask.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

PoiType BaseOf(const Unit& unit) { return StationOf(unit.SquadType()); }

void GiveOrder(Unit& unit, const UnitOrders::TaskGenerator& order) {
  const GameManager& game = *GameManager::instance;
  const Radio::HandlingUserInput byPlayer(*game.radio);
  game.unitOrders->EnqueueTask({&unit}, order, {.takeFromDispatcher = true});
}

}  // namespace

bool HasBase(const Unit& unit) { return BaseOf(unit) != PoiType::NONE; }

void GoToBase(Unit& unit) {
  if (!HasBase(unit))
    return engine::LogWarning(engine::Format("Unit type {0} is not handle", engine::NameOf(unit.SquadType())));
  GiveOrder(unit, [](Unit& sent) { return std::make_shared<GoToPOITask>(sent, BaseOf(sent), true); });
}

void RefillWater(Unit& unit) {
  const auto refill = [](Unit& sent) { return std::make_shared<RefillWaterTask>(sent); };
  if (unit.atOnsite || !FireReactions::IsAtFire(unit)) return GiveOrder(unit, refill);
  const Radio::HandlingUserInput byPlayer(*GameManager::instance->radio);
  unit.TakeFromDispatcher();
  if (FireReactions::FetchesWater(unit))
    unit.TellOnRadio(RadioLine::FETCHING_WATER);
  else
    unit.DoFirst(refill(unit));
}

void Deploy(Unit& unit) {
  GiveOrder(unit, [](Unit& sent) { return sent.DeployPoi(), nullptr; });
}

void SetPatrolling(Unit& unit, bool on) {
  const Radio::HandlingUserInput byPlayer(*GameManager::instance->radio);
  unit.SetPatrolling(on);
}

}  // namespace corvantis
