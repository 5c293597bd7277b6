/*
 * Keeps a train moving over the rail graph and strings its cars along the path it has taken.
 * Started puts the train on the first junction and asks for a target; each target queues a move
 * and, behind it, a call that picks the next target, so the chain feeds itself. CustomUpdate works
 * apart from that: it records the position and places the cars on older entries of the trail.
 */
#include "devtools/geometry/models/train.h"

#include <ranges>

#include "core/collections/queries.h"
#include "core/geo/metricunits.h"
#include "devtools/geometry/models/models.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "map/paths/pathfinder.h"
#include "map/paths/seeker.h"
#include "map/roads/roadgraph.h"
#include "units/movement/mapmovetask.h"
#include "units/tasks/stocktasks.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float TRAIN_SPEED = 80;  // km/h
constexpr float LARGEST_WHIM = 3;  // by which a junction may seem farther than it is

std::shared_ptr<RoadGraph> RailGraph() {
  if (!PathFinder::Exists() || PathFinder::Current().graphs.size() <= RoadGraph::RAIL) return nullptr;
  return std::dynamic_pointer_cast<RoadGraph>(PathFinder::Current().graphs[RoadGraph::RAIL]);
}

}  // namespace

void Train::Started() {
  rails_ = RailGraph();
  // Returning here leaves taskExecuter_ unset and carsObjs_ empty, so CustomUpdate then has no car
  // to move.
  if (!rails_ || rails_->GetNavNodes().empty()) return engine::LogWarning("There are no rails for a train");
  // SetOnRails must come before NewMoveTarget, which uses the executer that is added there.
  SetOnRails(rails_->GetNavNodes().front().position);
  NewMoveTarget();
  for (size_t i = 0; i < cars; ++i)
    if (auto* car = Models::Place(Models::TRAIN_CAR, Object().Position(), Object())) carsObjs_.emplace_back(car);
}

void Train::SetOnRails(engine::Vector3 start) {
  Object().Add<Seeker>().graphMask = 1 << RoadGraph::RAIL;
  taskExecuter_ = &Object().Add<TaskExecuter>();
  taskExecuter_->updateCategory = UpdateCategory::MAP_UNITS;
  taskExecuter_->maxSpeed = MetricUnits::KmH(TRAIN_SPEED);
  taskExecuter_->AttachToNode(start);
  taskExecuter_->SetPosition(start);
}

void Train::NewMoveTarget() {
  const auto score = [this](engine::Vector3 junction) {
    // With the whim, a junction 8 away that draws 0.9 scores 10.7 and beats one 10 away that draws
    // 0, so the train doesn't just shuttle between the same two ends.
    return Distance(junction, taskExecuter_->Position()) + LARGEST_WHIM * random_.nextFloat();
  };
  const engine::Vector3 target = *AnyMaxBy(rails_->GetNavNodes() | std::views::transform(&NavNode::position), score);
  taskExecuter_->EnqueueTask(std::make_shared<MapMoveTask>(*taskExecuter_, target, false));
  taskExecuter_->EnqueueTask(std::make_shared<CallFunctionTask>([this] { NewMoveTarget(); }));
}

void Train::CustomUpdate() {
  nodeTrail_.push_front(Object().Position());
  if (nodeTrail_.size() > LIMIT + 1) nodeTrail_.pop_back();
  for (size_t i = 0; i < carsObjs_.size(); ++i) {
    // Spreads the cars evenly over the trail: five cars take the entries 0, 2, 4, 6 and 9. The
    // first car is a case of its own because a single car would otherwise divide by zero.
    const size_t back = i == 0 ? 0 : i * (LIMIT - 1) / (carsObjs_.size() - 1);
    // The direction needs the next older entry as well. While the trail is still short, the cars
    // further back stay where they are.
    if (back + 1 >= nodeTrail_.size()) break;
    carsObjs_[i]->SetPosition(nodeTrail_[back]);
    const engine::Vector3 way = nodeTrail_[back + 1] - nodeTrail_[back];
    // Two equal entries give no direction, so a car that stands still keeps its rotation.
    if (way != engine::Vector3()) carsObjs_[i]->SetRotation(engine::Quaternion::LookRotation(way));
  }
}

}  // namespace corvantis
