#include "units/command/baseorders.h"

#include "duty/gamemanager.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/orders/gotopoitask.h"
#include "units/radio/radio.h"
#include "model/catalogue/objecttype.h"

namespace corvantis {
namespace {

PoiType BaseOf(const Unit& unit) {
  switch (unit.SquadType()) {
    case ObjectType::POLICE:
      return PoiType::POLICE_STATION;
    case ObjectType::MEDICAL:
      return PoiType::HOSPITAL;
    case ObjectType::FIRE:
      return PoiType::FIRE_STATION;
    default:
      return PoiType::NONE;
  }
}

void GiveOrder(Unit& unit, const UnitOrders::TaskGenerator& order) {
  GameManager& game = *GameManager::instance;
  const Radio::HandlingUserInput byPlayer(*game.radio);
  game.unitOrders->EnqueueTask({&unit}, order, true);
}

}  // namespace

bool HasBase(const Unit& unit) { return BaseOf(unit) != PoiType::NONE; }

void GoToBase(Unit& unit) {
  if (HasBase(unit)) GiveOrder(unit, [](Unit& sent) { return std::make_shared<GoToPOITask>(sent, BaseOf(sent), true); });
}

void RefillWater(Unit& unit) {
  GiveOrder(unit, [](Unit& sent) { return std::make_shared<RefillWaterTask>(sent); });
}

void Deploy(Unit& unit) {
  GiveOrder(unit, [](Unit& sent) { return sent.DeployPoi(), nullptr; });
}

}  // namespace corvantis
