#include "dispatch/scenedispatcherinfo.h"

#include "catalogue/gear/geartype.h"
#include "config/config.h"
#include "config/dispatcherconfig.h"
#include "config/gameconfig.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

template <class Kind, class Object>
bool IsA(const Object& object) {
  return dynamic_cast<const Kind*>(&object);
}

int CountMembers(const Squad& squad, bool (*counts)(const TeamMember&)) {
  return static_cast<int>(std::ranges::count_if(squad.members, [&](const auto& member) { return counts(*member); }));
}

bool IsOfficer(const TeamMember& member) { return IsA<Policeman>(member) || IsA<PoliceSergeant>(member); }

bool CanDefuse(const TeamMember& member) {
  const GearType* gear = member.WornGearType();
  return IsA<DefuseRobot>(member) || (gear && gear->SumBonus(EquipmentBonus::BOMB) > 0);
}

}  // namespace

int CountDoctors(const Squad& squad) { return CountMembers(squad, IsA<Doctor, TeamMember>); }
int CountBombDefusers(const Squad& squad) { return CountMembers(squad, CanDefuse); }

float WeaponPowerOf(const Squad& squad) {
  float sum = 0;
  for (const auto& member : squad.members) sum += member->weaponPower;
  return sum;
}

SceneDispatcherInfo::SceneDispatcherInfo(Scene& scene) : scene(scene) {
  const SceneHints& hints = *scene.incidentScene->sceneHints;
  const OnsiteScene& stage = *scene.onsite;
  const auto isAnnounced = [&](HintType type) { return std::ranges::count(hints.announced, type) > 0; };
  isUrgent = isAnnounced(HintType::BOMB) || isAnnounced(HintType::URGENT);
  isChase = hints.Has(HintType::CHASE) && !scene.playerReacted;
  waitingTime = scene.playerReacted ? 0 : scene.incidentScene->timeToReact - scene.timeToReact;
  nothingToDo = stage.onsiteItems.empty();
  for (const Unit* unit : scene.unitsOnWay)
    if (unit) CountSquad(*unit->squad, &Service::going);
  for (const Unit* unit : stage.units)
    if (unit) CountSquad(*unit->squad, &Service::onsite);
  for (const OnsiteItemObject* item : stage.onsiteItems)
    if (item->Active()) CountItem(*item);
  if (isAnnounced(HintType::ARREST)) police.needTransport = std::max(police.needTransport, 1);
  suspectsWeaponSum = SuspectsWeaponPower();
  hasThreatenMembers =
      std::ranges::any_of(stage.squads, [](const SquadObject* squad) { return !squad->threatenBy.empty(); });
  hasSquadThatWantToLeave = !stage.squads.empty() && std::ranges::all_of(stage.squads, &SquadObject::WantsToLeave);
}

const SceneDispatcherInfo::Service& SceneDispatcherInfo::Of(ObjectType type) const {
  static const Service NOBODY;
  using enum ObjectType;
  return type == POLICE ? police : type == MEDICAL ? medics : type == FIRE ? firemen : NOBODY;
}

void SceneDispatcherInfo::CountSquad(const Squad& squad, int Service::*members) {
  if (squad.Type() == ObjectType::POLICE) {
    police.*members += CountMembers(squad, IsOfficer);
    police.hasTransport += squad.FreeSeats();
    bombDefusers += CountBombDefusers(squad);
    policeWeaponSum += WeaponPowerOf(squad);
  } else if (squad.Type() == ObjectType::MEDICAL) {
    medics.*members += static_cast<int>(squad.members.size());
    medics.hasTransport += squad.FreeSeats();
    doctorsCount += CountDoctors(squad);
  } else if (squad.Type() == ObjectType::FIRE) {
    firemen.*members += static_cast<int>(squad.members.size());
  }
}

void SceneDispatcherInfo::CountItem(const OnsiteItemObject& item) {
  const IncidentOnsiteItem& data = *item.onsiteItem;
  const OnsiteItemType type = item.OnsiteType();
  if (IsA<IncidentMedicalWork>(data)) medicsWorkSum += item.work->workAmount;
  if (IsA<IncidentFireWork>(data)) fireWorkSum += item.work->workAmount;
  if (IsA<IncidentTechWork>(data)) techWorkSum += item.work->workAmount;
  if (IsA<IncidentPoliceWork>(data)) policeWorkSum += item.work->workAmount;
  if (IsA<IncidentInjured>(data) && item.person->hp > 0) {
    ++injuredCount;
    hasBlockingInjured |= OnsiteLogic::IsInjured(type);
    needDoctor |= type == OnsiteItemType::INJURED_UNSTABLE;
  }
  suspectsCount += IsA<IncidentSuspect>(data);
  hasBomb |= IsA<IncidentDefuseBombWork>(data);
  police.needTransport += type == OnsiteItemType::SUSPECT_IN_CHAINS;
  medics.needTransport += type == OnsiteItemType::INJURED_TO_HOSPITAL;
}

// Until a squad has been there it is a guess from the hints.
float SceneDispatcherInfo::SuspectsWeaponPower() const {
  if (scene.playerReacted) return OnsiteLogic::WeaponStatSum(*scene.onsite, true, {});
  const DispatcherPolicemansConfig& config = Config::instance().devConfig.game->dispatcherConfig->policemansConfig;
  const WeaponPossiblity weapons = scene.incidentScene->sceneHints->weaponPossiblity;
  if (weapons != WeaponPossiblity::ARMED)
    return weapons == WeaponPossiblity::POSSIBLE ? config.weaponPossibilityPower : 0;
  if (suspectsCount == 1) return config.weaponPowerArmedSuspect;
  return suspectsCount > SceneHints::FEW_PEOPLE ? config.weaponPowerGroupArmedSuspects
                                                : config.weaponPowerFewArmedSuspects;
}

}  // namespace corvantis
