#include "units/orders/waywatch.h"

#include "calendar/timecontroller.h"
#include "map/paths/path.h"
#include "map/paths/pathfindingutils.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr float TIME_BETWEEN_QUESTIONS = 30;  // game seconds

float NextQuestion() { return TimeController::TimeSinceDutyStart() + TIME_BETWEEN_QUESTIONS; }

}  // namespace

WayWatch::WayWatch() : nextLook_(NextQuestion()) {}

bool WayWatch::Look(const Unit& unit, engine::Vector3 target) {
  if (!way_ && TimeController::TimeSinceDutyStart() >= nextLook_)
    way_ = unit.GetMovePath(target), nextLook_ = NextQuestion();
  if (way_ && way_->isDone) {
    isOpen_ = !way_->vectorPath.empty() && PathfindingUtils::IsCloseEnough(way_->vectorPath.back(), target);
    way_ = nullptr;
  }
  return isOpen_;
}

}  // namespace corvantis
