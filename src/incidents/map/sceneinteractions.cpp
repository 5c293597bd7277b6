#include "incidents/map/sceneinteractions.h"

#include "duty/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "simulation/fire/cityfire.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/gotothesceneandwaittask.h"

namespace corvantis {
namespace {

UnitOrders& Orders() { return *GameManager::instance->unitOrders; }
UnitOrders::Units SelectedUnits() { return GameManager::instance->unitSelection->SelectedUnits(); }

}  // namespace

bool SolveSceneInteraction::InteractBySquads(Scene& scene, bool queued) {
  if (SelectedUnits().empty()) return false;
  queued ? Orders().EnqueueScene(scene) : Orders().GoToScene(scene);
  return true;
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
  Orders().EnqueueTask({&unit}, gather, false);
  return true;
}

bool NoSolvableSceneInteraction::InteractBySquads(Scene&, bool) {
  if (const auto units = SelectedUnits(); !units.empty()) units.front()->TellOnRadio(RadioLine::UNABLE);
  return false;
}

bool BigFireSceneInteraction::InteractBySquads(Scene& scene, bool queued) {
  UnitOrders::Units units = SelectedUnits();
  std::erase_if(units, [](const Unit* unit) { return !unit->CanExtinguish(); });
  const auto fight = [target = engine::Ref<Scene>(&scene)](Unit& sent) {
    return target ? std::make_shared<ExtinguishAnyGridFireTask>(sent, *CityFire::Current(), *target) : nullptr;
  };
  Orders().EnqueueTask(std::move(units), fight, true, !queued, scene.Position());
  return true;
}

bool BackupInteraction::InteractBySquads(Scene& scene, bool) {
  if (!std::exchange(hearsEnd_, true))
    scene.OnSceneFinished.Add(this, [this](SolveType) {
      for (const auto& unit : sent_)
        if (unit && !unit->IsDead()) unit->SetState(UnitState::NORMAL);
    });
  const auto units = SelectedUnits();
  for (const auto& unit : units) {
    if (unit->SquadType() != neededType_) {
      unit->TellOnRadio(RadioLine::UNABLE);
      continue;
    }
    sent_.push_back(unit);
    unit->EnqueueSolveIncidentTask(scene, true, true);
  }
  return !units.empty();
}

}  // namespace corvantis
