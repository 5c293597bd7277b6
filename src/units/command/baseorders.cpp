#include "units/command/baseorders.h"

#include "duty/gamemanager.h"
#include "staff/squadstart.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/orders/gotopoitask.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

PoiType BaseOf(const Unit& unit) { return StationOf(unit.SquadType()); }

void GiveOrder(Unit& unit, const UnitOrders::TaskGenerator& order, bool queued = false) {
  GameManager& game = *GameManager::instance;
  const Radio::HandlingUserInput byPlayer(*game.radio);
  game.unitOrders->EnqueueTask({&unit}, order, true, !queued);
}

}  // namespace

bool HasBase(const Unit& unit) { return BaseOf(unit) != PoiType::NONE; }

void GoToBase(Unit& unit, bool queued) {
  const auto order = [](Unit& sent) { return std::make_shared<GoToPOITask>(sent, BaseOf(sent), true); };
  if (HasBase(unit)) GiveOrder(unit, order, queued);
}

void RefillWater(Unit& unit, bool queued) {
  GiveOrder(
      unit, [](Unit& sent) { return std::make_shared<RefillWaterTask>(sent); }, queued);
}

void Deploy(Unit& unit) {
  GiveOrder(unit, [](Unit& sent) { return sent.DeployPoi(), nullptr; });
}

}  // namespace corvantis
