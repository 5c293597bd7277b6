#include "incidents/map/sceneinteractions.h"

#include <algorithm>

#include "duty/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "simulation/fire/cityfire.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/gotothesceneandwaittask.h"
#include "units/orders/solvescenetask.h"

namespace corvantis {
namespace {

UnitOrders& Orders() { return *GameManager::instance->unitOrders; }

// The others say that they can't.
UnitOrders::Units Wanted(const ISceneInteraction& interaction, UnitOrders::Units units) {
  const auto others = std::ranges::stable_partition(units, [&](const Unit* unit) { return interaction.Wants(*unit); });
  for (Unit* unit : others) unit->Refuse(Refusal::OTHERS_WORK);
  units.erase(others.begin(), others.end());
  return units;
}

}  // namespace

UnitOrders::Units SolveSceneInteraction::InteractBySquads(Scene& scene, const Units& units, bool queued) {
  return queued ? Orders().EnqueueScene(units, scene) : Orders().GoToScene(units, scene);
}

bool SolveSceneInteraction::InteractAsDispatcher(Scene& scene, Unit& unit, const std::string& dispatcherName) {
  Orders().MoveUnitsToScene({&unit}, scene, dispatcherName, false);
  return true;
}

bool SolveSceneInteraction::InteractAsDispatcherSendTogheter(Scene& scene, Unit& unit,
                                                             const std::string& dispatcherName) {
  const auto gather = [target = engine::Ref<Scene>(&scene), dispatcherName](Unit& sent) {
    return target ? std::make_shared<GoToTheSceneAndWaitTask>(*target, sent, dispatcherName) : nullptr;
  };
  Orders().EnqueueTask({&unit}, gather, false, true,
                       UnitOrders::Destination{scene.Position(), NeedsRoadTo(scene), &scene});
  return true;
}

UnitOrders::Units NoSolvableSceneInteraction::InteractBySquads(Scene&, const Units& units, bool) {
  if (!units.empty()) units.front()->Refuse(Refusal::NOT_NEEDED);
  return {};
}

bool BigFireSceneInteraction::Wants(const Unit& unit) const { return unit.CanExtinguish(); }

UnitOrders::Units BigFireSceneInteraction::InteractBySquads(Scene& scene, const Units& units, bool queued) {
  const auto fight = [target = engine::Ref<Scene>(&scene)](Unit& sent) {
    return target ? std::make_shared<ExtinguishAnyGridFireTask>(sent, *CityFire::Current(), *target) : nullptr;
  };
  return Orders().EnqueueTask(Wanted(*this, units), fight, true, !queued,
                              UnitOrders::Destination{scene.Position(), false, &scene});
}

bool BackupInteraction::Wants(const Unit& unit) const { return unit.SquadType() == neededType_; }

UnitOrders::Units BackupInteraction::InteractBySquads(Scene& scene, const Units& units, bool) {
  if (!std::exchange(hearsEnd_, true))
    scene.OnSceneFinished.Add(this, [this](SolveType) {
      for (const auto& unit : sent_)
        if (unit && !unit->IsDead()) unit->SetState(UnitState::NORMAL);
    });
  const Units sent = Orders().GoToScene(Wanted(*this, units), scene);
  sent_.insert(sent_.end(), sent.begin(), sent.end());
  return sent;
}

}  // namespace corvantis
