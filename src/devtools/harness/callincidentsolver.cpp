/*
 * Plays out the incidents of watched calls with squads of its own. Watch remembers an incident,
 * and when the game manager announces a scene that belongs to one, a routine of its own sends the
 * squads, waits for the outcome, logs it and takes the squads away again.
 */
#include "devtools/harness/callincidentsolver.h"

#include <algorithm>

#include "devtools/harness/solverrun.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"

namespace corvantis {

void CallIncidentSolver::InitializeSingleton() {
  GameManager::instance->SceneAdded.Add(this, &CallIncidentSolver::OnSceneAdded);
}

// Held weakly, so watching a call doesn't keep its incident alive.
void CallIncidentSolver::Watch(const Conversation& call) { tested_.push_back(call.incidentScene->incident); }

void CallIncidentSolver::OnSceneAdded(Scene& scene) {
  if (std::ranges::any_of(tested_, [&](const auto& tested) { return tested.lock() == scene.incidentInstance; }))
    StartRoutine(Solve(&scene));
}

engine::Routine CallIncidentSolver::Solve(engine::Ref<Scene> scene) {
  co_await engine::NextFrame();  // it is still being set up
  // The scene may have gone or ended during the frame that was waited.
  if (!scene || scene->HasEnded()) co_return;
  // Copied now, since the log line is written after the wait, when the scene may no longer exist.
  const std::string id = scene->GetIncidentId();
  engine::Subscriber listener;
  SolveType result = SolveType::IN_PROGRESS;
  // Added before any squad is sent, so that an early outcome isn't missed. The handler writes to a
  // local of this routine, which isOver reads.
  scene->OnSceneFinished.Add(&listener, [&](SolveType outcome) { result = outcome; });
  SolverRun run;
  run.Send(*scene, SolverRun::OfEachService(4));
  const auto isOver = [&] { return result != SolveType::IN_PROGRESS; };
  co_await run.Await(isOver, scene->incident, !scene->incidentScene->isSolvable);
  engine::Log(engine::Format("Incident {0} ended in {1:0.0} by {2} with result {3}", id, run.Elapsed(),
                             run.SquadNames(), engine::NameOf(result)));
  run.RemoveAllSquads();
}

}  // namespace corvantis
