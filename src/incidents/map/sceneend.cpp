// How a scene ends, and what that does to the player's reputation.
#include <algorithm>
#include <cmath>

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/dificultysconfig.h"
#include "config/gameconfig.h"
#include "config/simulationconfig.h"
#include "core/geo/metricunits.h"
#include "engine/base/guarded.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "map/fire/bigfiregrid.h"
#include "map/records/districtsdata.h"
#include "onsite/onsitescene.h"

namespace corvantis {
namespace {

// By the share that was saved of what could have burned.
float BigFireOpinion(float burned, float burnable) {
  const BigFireConfig& config = *Config::instance().devConfig.bigFire;
  const float points = (burnable - burned) / burnable * config.bigFireBasicOpinion +
                       config.extraSourceBigFireOpinion * (config.sourceOfBigFire - 1);
  return std::min<float>(std::max(std::rint(points), config.minOpinion), config.bigFireBasicOpinion);
}

// Nobody came, and it has burned out.
float OpinionOfLostWoods(int burnedCells, int burnableCells) {
  const float share = static_cast<float>(burnedCells) / static_cast<float>(std::max(burnableCells, 1));
  return std::min(-std::rint(share * Config::instance().devConfig.bigFire->bigFireBasicOpinion), -1.0f);
}

float OpinionOfOutcome(const Scene& scene) {
  switch (scene.incidentScene->solveType) {
    case SolveType::TIMEOUT:
      if (scene.sceneType == SceneType::BIGFIRE)
        return OpinionOfLostWoods(scene.burnedGridsCount, scene.amountOfGridsThatCanBeBurn);
      [[fallthrough]];
    case SolveType::IGNORED:
    case SolveType::NO_REACTION:
      return scene.incidentScene->opinionOnIgnore;
    case SolveType::SOLVED:
      if (scene.sceneType != SceneType::BIGFIRE) return scene.incidentScene->OpinionOnSuccess();
      return BigFireOpinion(scene.burnedGridsCount, scene.amountOfGridsThatCanBeBurn);
    case SolveType::BURNED:
      return Config::instance().devConfig.bigFire->opinionOnBurned;
    case SolveType::MERGED:
    case SolveType::IN_PROGRESS:
      break;
  }
  return 0;
}

void ReportDamage(const Scene& scene) {
  if (scene.burnedGridsCount == 0) return;
  const float cellArea = MetricUnits::SqMetersTileSize(LevelDataHelper::Level().districtsData->lat, BigFireGrid::ZOOM);
  const float area = cellArea * static_cast<float>(scene.burnedGridsCount);
  scene.incidentScene->burnedMeters += area;
  scene.incidentScene->AddAarFormat("aar_big_fire_damage_meters", std::floor(area));
}

}  // namespace

float Scene::GetOpinionEffectForScene() const {
  const float points = incidentScene->additionalOpinion ? incidentScene->additionalOpinion : OpinionOfOutcome(*this);
  if (points >= 0 || incidentScene->solveType == SolveType::BURNED) return points;
  const DificultysConfig& difficulties = *Config::instance().devConfig.game->dificultyConfig;
  return std::rint(points *
                   difficulties.GetDificulty(LevelDataHelper::Level().dificulty).multiplayerRemovingReputationPoint);
}

// The end scripts run before the points are counted, since they may change them.
void Scene::SceneEnd(SolveType outcome, bool immediate) {
  if (!incident || HasEnded()) return;
  end_ = End::BEGUN;
  Ending(outcome);
  if (onsite && (outcome == SolveType::TIMEOUT || outcome == SolveType::IGNORED)) onsite->Abandon();
  if (onsite)
    engine::Guarded([&] {
      if (outcome == SolveType::BURNED)
        onsite->Burn();
      else
        onsite->DestroyOnsite();
    });
  const auto lastDeadMan = onsite ? onsite->lastDeadMan : nullptr;
  incident->SceneFinished(*this);
  if (end_ == End::COMPLETE) return;  // its script has ended the incident, or the duty
  AwardPoints();
  engine::Guarded([&] { incidentScene->MailsTrigger(lastDeadMan ? lastDeadMan->personDetails.get() : nullptr); });
  incident->SceneCleanup(*this);
  AnnounceEnd();
  if (immediate)
    FinishScene();
  else
    StartRoutine(HideAndFinish());
}

void Scene::AwardPoints() {
  if (sceneType == SceneType::BIGFIRE && incidentScene->solveType == SolveType::SOLVED) {
    incidentScene->maximumOpinionEffect = Config::instance().devConfig.bigFire->bigFireBasicOpinion;
    burnedGridsCount = std::max(burnedGridsCount, 1);  // also one that was out before its first cell had burned down
    amountOfGridsThatCanBeBurn = std::max(amountOfGridsThatCanBeBurn, 1);
  }
  if (sceneType == SceneType::BIGFIRE) ReportDamage(*this);
  const float points = GetOpinionEffectForScene();
  PointsShown(points);
  incidentScene->BookOpinion(points, ReputationInfo::Reason::finishScene, ReportTitle());
}

void Scene::AnnounceEnd() {
  if (end_ >= End::ANNOUNCED) return;
  end_ = End::ANNOUNCED;
  LookedAt();
  SetDistrict(nullptr);
  OnSceneFinished(incidentScene->HasEnded() ? incidentScene->solveType : SolveType::IGNORED);
  GameManager::instance->SceneEnded(*this);
}

// Scenes stay during a pause: if one vanished from a list, the player's click would hit what moves into its place.
engine::Routine Scene::HideAndFinish() {
  co_await engine::Seconds(HIDE_DURATION);
  while (TimeController::Paused()) co_await engine::NextFrame();
  FinishScene();
}

void Scene::FinishScene() {
  if (std::exchange(end_, End::COMPLETE) == End::COMPLETE) return;
  GameManager::instance->RemoveScene(*this);
  incident->SceneRemove(*this);
  Object().Destroy();
}

void Scene::Release() {
  if (!HasEnded()) {
    end_ = End::BEGUN;
    Ending(SolveType::IGNORED);
    if (onsite) engine::Guarded([&] { onsite->DestroyOnsite(); });
  }
  AnnounceEnd();
  FinishScene();
}

}  // namespace corvantis
