#include "scenarios/events/operatorcalls/scenesetup.h"

#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/elements/timers.h"
#include "incidents/map/scene.h"
#include "simulation/traffic/roadblockjamcontroller.h"

namespace corvantis::SceneSetup {
namespace {

template <class Element>
Element* ElementNamed(const IncidentScene& scene, const std::vector<std::shared_ptr<Element>>& list,
                      std::string_view id) {
  if (const auto found = std::ranges::find(list, id, &Element::id); found != list.end()) return found->get();
  engine::LogError(engine::Format("The scene {0} of {1} lacks '{2}'", scene.id, scene.GetIncidentId(), id));
  return nullptr;
}

}  // namespace

IncidentWork* FindWork(const IncidentScene& scene, std::string_view id) {
  return ElementNamed(scene, scene.ItemsOf<IncidentWork>(), id);
}

IncidentWork* ActivateWork(IncidentScene& scene, std::string_view id, float extraWork) {
  IncidentWork* work = FindWork(scene, id);
  if (!work) return nullptr;
  work->isActive = true;
  work->workAmount += extraWork;
  return work;
}

void ActivateWorksContaining(IncidentScene& scene, std::string_view idPart) {
  for (const auto& work : scene.ItemsOf<IncidentWork>())
    if (work->id.find(idPart) != work->id.npos) work->isActive = true;
}

void ActivateTimer(IncidentScene& scene, std::string_view id) {
  if (IncidentTimer* timer = ElementNamed(scene, scene.timers, id)) timer->isActive = true;
}

void HideBackgroundElements(IncidentScene& scene, const std::vector<std::string>& names) {
  for (const std::string& name : names) scene.SetBackgroundElement(name, 0);
}

void BlockRoad(Scene& scene, float jamSize) {
  scene.incidentScene->roadBlock = 1;
  GameManager::instance->roadblockJamController->JamBehind(scene, jamSize);
}

}  // namespace corvantis::SceneSetup
