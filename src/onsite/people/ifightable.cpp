#include "onsite/people/ifightable.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "engine/base/chance.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/logicobject.h"

namespace corvantis {

bool IFightable::WoundsByChance(float damage) { return damage > 0 && engine::Chance().Value() <= damage / 100; }

float IFightable::DrawBleeding() {
  const auto& game = *Config::instance().devConfig.game;
  return engine::Lerp(game.minHpChangeWhenOnSiteItemBecameInjuredFromDamage,
                      game.maxHpChangeWhenOnSiteItemBecameInjuredFromDamage, engine::Chance().Value());
}

std::shared_ptr<IncidentInjured> IFightable::AsInjured(const std::string& id, float hpChange) const {
  auto injured = std::make_shared<IncidentInjured>();
  injured->id = id + "_injured";
  injured->hp = HitPoints();
  injured->hpchange = hpChange;
  injured->needsHospital = true;
  injured->weapon = Weapon(true);
  injured->personDetails = Details();
  return injured;
}

void IFightable::PutOnStage(std::shared_ptr<IncidentInjured> injured) {
  OnsiteScene& stage = Body().onsiteScene;
  injured->myScene = stage.incidentScene;
  if (!stage.units.empty())
    stage.incidentScene->AddAarFormat(injured->hpchange == 0 ? "aar_injured" : "aar_heavy_injured",
                                      Details()->fullName);
  stage.Make(injured, Body().Position());
}

}  // namespace corvantis
