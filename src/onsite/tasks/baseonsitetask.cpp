#include "onsite/tasks/baseonsitetask.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "content/stage/onsitekind.h"
#include "level/duty.h"
#include "level/stats/statistics.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "staff/teammember.h"

namespace corvantis {

BaseOnsiteTask::BaseOnsiteTask(TeamMemberObject& member, OnsiteItemObject& item)
    : member_(member), item_(item), stage_(member.onsiteScene) {}

bool BaseOnsiteTask::CheckExecutionConditions() { return item_.Active() && !stage_.onsiteFight; }

void BaseOnsiteTask::Release() {
  if (item_.Done()) member_.member->AddExperience(experience_);
  member_.SetWorkingOn(nullptr);
}

engine::Routine BaseOnsiteTask::WalkToSpot(OnsiteStatusType status) {
  co_await member_.WalkTo(item_.GetSpotForTeamMember(member_), OnsiteStatusType::MOVING);
  member_.status = status;
}

float BaseOnsiteTask::WorkOfThisFrame() const { return member_.WorkRate(item_) * TimeController::GameTimeDelta(); }

engine::Routine BaseOnsiteTask::WorkOff(float& workLeft) {
  for (;;) {
    workLeft = std::max(0.f, workLeft - WorkOfThisFrame());
    item_.ShowProgress(workLeft);
    if (workLeft <= 0) co_return;
    co_await engine::NextFrame();
  }
}

void BaseOnsiteTask::CountSolved() const {
  const auto count = OnsiteKind::Of(item_.OnsiteType()).solvedCount;
  if (count) ++(LevelDataHelper::ActiveStatistics().*count);
}

}  // namespace corvantis
