#include "scenarios/finalchasescore.h"

#include "config/config.h"
#include "config/eventconfig.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "core/text/notifications.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/items/injuredobject.h"
#include "units/chase/scenemovement.h"

namespace corvantis {
namespace {

bool IsFinalRunAway(const Scene& scene) {
  const auto& ids = Config::instance().devConfig.game->specialIncidents;
  return scene.incidentScene->id == ids.incidentOccuringWhenSuspectRunAwayFromFinalChase;
}

bool IsPresident(const IncidentInjured& injured) {
  return injured.id == Config::instance().devConfig.eventConfig->finalChaseEventConfig.presidentId;
}

}  // namespace

void FinalChaseScore::Begin(engine::Vector3 wayOut) {
  openRunAways_ = 0;
  isPresidentDead_ = false;
  if (std::exchange(moveTo_, wayOut)) return;
  GameManager& game = *GameManager::instance;
  game.SceneAdded.Add(this, &FinalChaseScore::OnSceneAdded);
  game.SceneEnded.Add(this, &FinalChaseScore::OnSceneEnded);
  InjuredObject::Died.Add(this, [this](const IncidentInjured& injured) {
    if (IsPresident(injured)) PresidentDied();
  });
}

// All of them flee by the same way out.
void FinalChaseScore::OnSceneAdded(Scene& scene) {
  if (!IsFinalRunAway(scene)) return;
  ++openRunAways_;
  if (!scene.incidentScene->onMove) return;
  SceneMovement& movement = SceneMovement::Mount(scene);
  movement.RunAway(*moveTo_, movement.avoidPolice);
}

// Whoever is left lying where a scene is given up counts as dead.
void FinalChaseScore::OnSceneEnded(Scene& scene) {
  if (scene.incidentScene->solveType == SolveType::SOLVED) {
    openRunAways_ -= IsFinalRunAway(scene);
    return;
  }
  for (const auto& injured : scene.incidentScene->ItemsOf<IncidentInjured>())
    if (IsPresident(*injured) && !injured->done) PresidentDied();
}

// The duty goes on for hours. The player shouldn't learn only at its end that all is lost.
void FinalChaseScore::PresidentDied() {
  if (std::exchange(isPresidentDead_, true)) return;
  Notifications::Show(LXManager::Get("text.descriptions.notif_president_died"), NotificationType::FAILURE, 10);
}

}  // namespace corvantis
