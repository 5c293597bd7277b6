#include "facilities/speedcamera.h"

#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"

namespace corvantis {

void SpeedCamera::Work(const GameManager& game) {
  for (const auto& scene : std::vector(game.sceneList)) {
    if (!scene || !scene->incidentScene->solvableBySpeedCamera || !Sees(*scene)) continue;
    const auto data = scene->incidentScene;
    data->AddAarFormat("aar_speed_camera", data->name);
    if (scene->onsite) scene->onsite->GiveTickets();
    data->Solve();
  }
}

}  // namespace corvantis
