#include "onsite/tasks/helpinjuredtask.h"

#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/teammember.h"

namespace corvantis {

HelpInjuredTask::HelpInjuredTask(TeamMemberObject& member, InjuredObject& item)
    : BaseOnsiteTask(member, item), injured_(item.injured) {}

bool HelpInjuredTask::CheckExecutionConditions() {
  return BaseOnsiteTask::CheckExecutionConditions() && !item_.Done() &&
         item_.OnsiteType() != OnsiteItemType::INJURED_TO_HOSPITAL;
}

engine::Routine HelpInjuredTask::Execute() {
  co_await WalkToSpot(OnsiteStatusType::AIDING);
  const bool isDying = item_.OnsiteType() == OnsiteItemType::INJURED_UNSTABLE;
  // Only where doctors are for hire. Medics can hold any patient too.
  if (isDying && LevelDataHelper::GetProgressData().advancedMembersUnlock &&
      OnsiteLogic::NeedDoctor(injured_, *member_.member) && stage_.radio.IsMissing(RadioLine::DOCTOR_NEEDED))
    stage_.radio.NotifyOnce(RadioLine::DOCTOR_NEEDED, member_.squadObject.unit);
  if (!item_.onsiteWork)
    item_.onsiteWork.emplace(isDying ? WorkType::DYING : WorkType::MEDICAL, injured_.injuryWorkAmount);
  co_await WorkOff(injured_.injuryWorkAmount);
  Finish();
}

void HelpInjuredTask::Finish() {
  IncidentScene& scene = *stage_.incidentScene;
  member_.member->AddExperience(injured_.GetExperienceGain());
  injured_.hpchange = 0;
  ++scene.injuredHealed;
  if (item_.OnsiteType() == OnsiteItemType::INJURED) {
    scene.AddAarFormat("aar_first_aid", injured_.personDetails->fullName);
    return item_.SetDone("healed");
  }
  injured_.onsiteItemType = OnsiteItemType::INJURED_TO_HOSPITAL;
  item_.RemoveAllWorkingMember();
}

}  // namespace corvantis
