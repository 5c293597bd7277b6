/*
 * Judges from a scene's numbers which services it needs. Lacks tells whether a service is missing
 * or too weak, CouldUseMore whether another squad would help. Both count members who are on their
 * way like those on the spot, so a squad once sent isn't asked for again at the next look.
 */
#include "devtools/autoplay/sceneneeds.h"

#include "catalogue/objecttype.h"
#include "dispatch/scenedispatcherinfo.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "units/chase/scenemovement.h"

namespace corvantis::SceneNeeds {
namespace {

using enum ObjectType;

constexpr float FIRE_FOR_ONE_MEMBER = 250, WORK_FOR_ONE_MEMBER = 200;
constexpr int PEOPLE_FOR_ONE_MEMBER = 2, CARS_FOR_A_CHASE = 2, CARS_FOR_A_GRAVE_CHASE = 4;
constexpr int GRAVE_LOSS = -20;  // of reputation

int MembersAt(const SceneDispatcherInfo& info, ObjectType service) {
  return info.Of(service).going + info.Of(service).onsite;
}

// Searches are anybody's work; the police get those that come alone. An event's scene may stay when its work is done.
bool WaitsForAnybody(const SceneDispatcherInfo& info) {
  const OnsiteScene& stage = *info.scene.onsite;
  return (!stage.IsScenario() || stage.RequiresSearch()) &&
         MembersAt(info, POLICE) + MembersAt(info, MEDICAL) + MembersAt(info, FIRE) == 0;
}

}  // namespace

bool Requires(const OnsiteScene& stage, ObjectType service) {
  return service == POLICE    ? stage.RequiresPolice()
         : service == MEDICAL ? stage.RequiresMedical()
                              : stage.RequiresFire();
}

bool Lacks(const SceneDispatcherInfo& info, ObjectType service) {
  const OnsiteScene& stage = *info.scene.onsite;
  // When no service is required, the police alone answer for the scene, so one squad is sent and
  // not three.
  if (!Requires(stage, POLICE) && !Requires(stage, MEDICAL) && !Requires(stage, FIRE))
    return service == POLICE && WaitsForAnybody(info);
  if (!Requires(stage, service)) return false;
  // Numbers don't count here: more police are lacking until their weapons match those of the
  // suspects.
  if (service == POLICE && info.suspectsWeaponSum > info.policeWeaponSum) return true;
  const int members = MembersAt(info, service);
  // Fire work of 600 is too much for two members, who manage 500, but not for three.
  return members == 0 || (service == FIRE && info.fireWorkSum > members * FIRE_FOR_ONE_MEMBER);
}

bool CouldUseMore(const SceneDispatcherInfo& info, ObjectType service) {
  if (!Requires(*info.scene.onsite, service)) return false;
  // In a chase units count instead of members: up to two, or four if it is grave.
  if (SceneMovement::IsOnMove(info.scene))
    return std::ssize(info.scene.unitsOnWay) < (IsGrave(info.scene) ? CARS_FOR_A_GRAVE_CHASE : CARS_FOR_A_CHASE);
  const int members = MembersAt(info, service);
  const int people = service == POLICE ? info.suspectsCount : service == MEDICAL ? info.injuredCount : 0;
  const float work = service == POLICE    ? info.policeWorkSum
                     : service == MEDICAL ? info.medicsWorkSum
                                          : info.techWorkSum + info.fireWorkSum;
  // Three injured are too many for one medic, two aren't. With no members there, any work is
  // enough.
  return people > members * PEOPLE_FOR_ONE_MEMBER || work > members * WORK_FOR_ONE_MEMBER ||
         info.Of(service).needTransport > info.Of(service).hasTransport;
}

// A loss of exactly -20 is already grave.
bool IsGrave(const Scene& scene) { return scene.incidentScene->opinionOnIgnore <= GRAVE_LOSS; }

}  // namespace corvantis::SceneNeeds
