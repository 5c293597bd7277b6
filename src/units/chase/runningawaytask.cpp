#include "units/chase/runningawaytask.h"

#include "city/citytilemap.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "core/collections/lists.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "map/paths/seeker.h"
#include "map/roads/roadgraph.h"
#include "units/chase/chasetask.h"
#include "units/chase/scenemovement.h"
#include "units/map/unit.h"
#include "units/movement/roadmovetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr int POLICE_PENALTY = 1000;
constexpr int MAX_FLIGHT_RETRIES = 100;

}  // namespace

RunningAwayTask::RunningAwayTask(SceneMovement& runner, engine::Vector3 destination)
    : runner_(runner), target_(destination) {
  if (runner.avoidPolice) runner.Object().Get<Seeker>()->tagPenalties[RoadGraph::ROAD_WITH_POLICE] = POLICE_PENALTY;
}

engine::Routine RunningAwayTask::Execute() {
  co_await Flee();
  for (int retries = 0; flight_->PathFailed() && retries < MAX_FLIGHT_RETRIES; ++retries) {
    target_ = GameManager::instance->cityTileMap->RandomCorner();
    co_await Flee();
  }
  if (flight_->PathFailed()) engine::LogError("Couldn't find path for moving incident, incident will timeout");
  marks_.reset();
  runner_.Escaped();
}

engine::Routine RunningAwayTask::Flee() {
  flight_ = std::make_shared<RoadMoveTask>(runner_, target_, false);
  flight_->checkLastNodeDistance = flight_->drawLine = false;
  flight_->onNewPathNode = [this](const MaybeGraphNode& point) { runner_.track.push_back(point); };
  engine::Routine driving = flight_->Execute();
  for (driving.Step(); !driving.Done(); driving.Step()) {
    if (runner_.avoidPolice) WatchForPolice();
    co_await engine::NextFrame();
  }
}

// The marks outlast the question for a route, whose answer may take frames.
void RunningAwayTask::WatchForPolice() {
  if (auto junctions = PoliceJunctions(); junctions != avoided_) {
    avoided_ = std::move(junctions);
    marks_.emplace(GameManager::instance->cityTileMap->roadGraph, avoided_);
    needsNewRoute_ = !avoided_.empty();
  }
  if (needsNewRoute_) needsNewRoute_ = !flight_->SearchForNewPath(target_);
}

std::vector<const NavNode*> RunningAwayTask::PoliceJunctions() const {
  if (runner_.isPoliceOnIncident) return {};
  // The setting is a squared distance.
  const float limit = Config::instance().devConfig.incidents->distanceToDetectPolice;
  const engine::Vector3 ahead = runner_.GetTaskExecuter().AttachedToNode();
  std::vector<const NavNode*> junctions;
  for (const Unit* unit : GameManager::instance->unitList)
    if (unit->currentNode && (unit->currentNode->position - ahead).SquaredLength() <= limit && StopsRunners(*unit))
      AddDistinct(junctions, unit->currentNode);
  return junctions;
}

void RunningAwayTask::Abort() {
  if (flight_) flight_->Abort();
  marks_.reset();
}

}  // namespace corvantis
