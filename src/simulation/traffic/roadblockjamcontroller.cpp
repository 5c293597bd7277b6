/*
 * Turns scenes that block a road into jams and moves these on in steps. Follow ties the controller
 * to the game, JamBehind starts a jam and has the scene's end clear it, and CustomUpdate gathers
 * game time until Step is due. A jam grows while its releaseSpeed is empty and drains once that is
 * set; Step drops it when its tree has no cars left. CongestionChanged follows each step and each
 * immediate clearing.
 */
#include "simulation/traffic/roadblockjamcontroller.h"

#include <algorithm>
#include <limits>

#include "calendar/timecontroller.h"
#include "city/location.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "map/roads/trafficcongestionupdater.h"

namespace corvantis {
namespace {

const TrafficConfig& JamSettings() { return *Config::instance().devConfig.trafficConfig; }

}  // namespace

void RoadblockJamController::Follow(GameManager& game) {
  game.SceneAdded.Add(this, [this](Scene& scene) { JamBehind(scene, 1); });
  game.DutyEnding.Add(this, &RoadblockJamController::ClearAllCongestionImmediately);
}

void RoadblockJamController::JamBehind(Scene& scene, float sizeFactor) {
  const auto& road = scene.incidentScene->location->road;
  // A scene that has already ended is turned away, since its jam would wait for an end that is
  // past.
  if (!road || scene.incidentScene->roadBlock <= 0 || scene.HasEnded()) return;
  scene.OnSceneFinished.Add(this, [this, jam = StartCongestion(*road, sizeFactor)](SolveType outcome) {
    // 0 makes ClearCongestion use the growth speed; the other outcomes drain at a speed of their
    // own.
    ClearCongestion(jam, outcome == SolveType::SOLVED ? 0 : JamSettings().roadBlockIgnoreDecrease);
  });
}

RoadblockJamController::JamId RoadblockJamController::StartCongestion(NavConnection& blocked, float sizeFactor) {
  // Ids count up from 1 and aren't reused, so a scene that ends after its jam was dropped finds no
  // jam, rather than a newer one.
  const JamId id{++startedJams_};
  jams_.emplace(id, Jam{JamTree(blocked, static_cast<float>(JamSettings().roadBlockMaxLenght), sizeFactor)});
  return id;
}

void RoadblockJamController::ClearCongestion(JamId id, float speed) {
  if (const auto jam = jams_.find(id); jam != jams_.end() && !jam->second.releaseSpeed)
    jam->second.releaseSpeed = speed > 0 ? speed : JamSettings().roadBlockCongestionIncrease;
}

void RoadblockJamController::ClearAllCongestionImmediately() {
  // The roads keep their congestion themselves, so a jam must give its cars back before it is
  // erased.
  for (auto& [id, jam] : jams_)
    if (!jam.releaseSpeed) jam.tree.Release(std::numeric_limits<float>::max());
  std::erase_if(jams_, [](const auto& entry) { return !entry.second.releaseSpeed; });
  CongestionChanged();
}

std::vector<const NavConnection*> RoadblockJamController::JammedRoads() const {
  std::vector<const NavConnection*> roads;
  for (const auto& [id, jam] : jams_)
    for (const JamNode& node : jam.tree.Nodes())
      if (TrafficCongestionUpdater::IsJammed(*node.road)) roads.push_back(node.road);
  // Jams may share roads. unique drops only neighbouring repeats, and sorting by address brings
  // them together.
  std::ranges::sort(roads);
  roads.erase(std::ranges::unique(roads).begin(), roads.end());
  return roads;
}

void RoadblockJamController::CustomUpdate() {
  if (jams_.empty()) return;
  sinceLastStep_ += TimeController::GameTimeDelta();
  // The old value is compared: calls that find 0 to 99 return, and the one that finds 100 steps.
  // The time of all of them has been added up by then.
  if (updateCounter_++ < UPDATES_TO_CONGESTION_UPDATE) return;
  updateCounter_ = 0;
  if (sinceLastStep_ > 0) Step(std::exchange(sinceLastStep_, 0));
}

// Releases come first, so that a jam which shares their roads takes the room at once.
void RoadblockJamController::Step(float gameSeconds) {
  // At 0.1 cars a game second and 30 seconds since the last step, a road whose turn it is loses up
  // to 3 cars.
  for (auto& [id, jam] : jams_)
    if (jam.releaseSpeed) jam.tree.Release(*jam.releaseSpeed * gameSeconds);
  for (auto& [id, jam] : jams_)
    if (!jam.releaseSpeed) jam.tree.Grow(JamSettings().roadBlockCongestionIncrease * gameSeconds);
  // A growing jam stays even with an empty tree, as when its roads were full from the start,
  // because its scene hasn't ended.
  std::erase_if(jams_, [](const auto& entry) { return entry.second.releaseSpeed && entry.second.tree.IsEmpty(); });
  CongestionChanged();
}

}  // namespace corvantis
