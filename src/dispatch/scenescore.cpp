#include "dispatch/scenescore.h"

#include <algorithm>

#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/dispatcherconfig.h"
#include "config/gameconfig.h"
#include "dispatch/scenedispatcherinfo.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "onsite/onsitescene.h"
#include "onsite/priorities.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float OTHER_DISTRICT_FACTOR = 0.75f;
constexpr float WEAPONS_THAT_NEED_COMPANY = 50;

class SceneScorer {
 public:
  SceneScorer(Unit& unit, const SceneDispatcherInfo& info) : unit_(unit), info_(info) {}

  // Some rules look at the score so far, so their order matters.
  float Score(float oldest) {
    const bool isAbroad = unit_.GetDistrict() && scene_.MyDistrict() && unit_.GetDistrict() != scene_.MyDistrict();
    score_ = config_.defaultSceneScore * (isAbroad ? OTHER_DISTRICT_FACTOR : 1);
    AddIf(info_.isUrgent, config_.urgencyModifier);
    AddIf(oldest != 0, info_.waitingTime / oldest * config_.olderModifier);
    if (!IsCounted() && HasAll(scene_.sceneType, GetMatchingSceneType(kind_))) EnoughUnits();
    WhatItIsDoing();
    if (kind_ == ObjectType::POLICE) PoliceTransport();
    AddIf(info_.hasBomb && IsNeededSpecialist(CountBombDefusers(squad_), info_.bombDefusers), police_.bombModifier);
    if (info_.isChase) Chase();
    score_ += std::max(0.f, scene_.incidentScene->roadBlock) * config_.roadBlock;
    if (kind_ == ObjectType::MEDICAL) MedicalTransport();
    if (kind_ == ObjectType::POLICE) WeaponPower();
    AddIf(info_.needDoctor && IsNeededSpecialist(CountDoctors(squad_), info_.doctorsCount), medics_.needDoctorModifier);
    AddIf(kind_ == ObjectType::FIRE && info_.fireWorkSum > 0, squad_.WaterAmount() * firemen_.waterAmoutModifier);
    Distance();
    AddIf(kind_ == ObjectType::MEDICAL && !isThere_ && info_.hasSquadThatWantToLeave && info_.hasBlockingInjured,
          medics_.sceneBlockedByInjured);
    AddIf(kind_ == ObjectType::POLICE && info_.hasThreatenMembers, police_.threatenMember);
    if (HasAll(scene_.sceneType, SceneType::SEARCH)) Search();
    return score_;
  }

 private:
  void AddIf(bool holds, float points) { score_ += holds ? points : 0; }
  // The scene's figures include this squad.
  bool IsCounted() const { return isGoing_ || isThere_; }

  // A scene that scored more than going home still does afterwards.
  void LowerButStayAboveHome(float points) {
    const float home = config_.defaultAssignedToPlaceScore;
    score_ = score_ > home && score_ - points <= home ? home + 0.01f : score_ - points;
  }

  void EnoughUnits() {
    const float modifier = kind_ == ObjectType::POLICE    ? police_.dontNeedMorePolicemansModifier
                           : kind_ == ObjectType::MEDICAL ? medics_.dontNeedMoreMedicsModifier
                                                          : firemen_.dontNeedMoreFiremansModifier;
    const int going = info_.Of(kind_).going, all = going + info_.Of(kind_).onsite;
    if (scene_.playerReacted)
      AddIf(MembersNeededOnStage() <= all, -all * modifier);
    else
      AddIf(going >= MembersNeededByCall(), -going * modifier);
  }

  float MembersNeededOnStage() const {
    if (kind_ == ObjectType::POLICE)
      return info_.suspectsCount / police_.suspectForPolicemanOnsite +
             info_.policeWorkSum / police_.policeWorkForPoliceman;
    if (kind_ == ObjectType::MEDICAL)
      return info_.injuredCount / medics_.injuredsForMedicOnsite +
             info_.medicsWorkSum / medics_.medicalWorkForMedicOnsite;
    return info_.techWorkSum / firemen_.techWorkForFiremanOnsite + info_.fireWorkSum / firemen_.fireForFiremanOnsite;
  }

  float MembersNeededByCall() const {
    const auto forPeople = [](int count, float one, float few, float group) {
      return count == 0 ? 1 : count == 1 ? std::min(one, few) : count <= SceneHints::FEW_PEOPLE ? few : group;
    };
    if (kind_ == ObjectType::POLICE)
      return forPeople(info_.suspectsCount, police_.policemanForSuspect, police_.policemanForFewSuspects,
                       police_.policemanForGroupSuspects);
    if (kind_ == ObjectType::MEDICAL)
      return forPeople(info_.injuredCount, medics_.medicsForOneInjured, medics_.medicsForFewInjured,
                       medics_.medicsForGroupInjured);
    return std::min(
        info_.fireWorkSum < SceneHints::LARGE_FIRE ? firemen_.firemanForFire : firemen_.firemanForLargeFire,
        info_.techWorkSum < SceneHints::LARGE_TECH_WORK ? firemen_.firemanForTech : firemen_.firemanForLargeTech);
  }

  void WhatItIsDoing() {
    const SquadObject* parked = stage_.FindSquad(squad_);
    AddIf(isGoing_, config_.alreadyGoing);
    const bool waitsInVain = GameManager::instance->CrewsWaitForEachOther();
    AddIf(isThere_, waitsInVain ? -config_.alreadyThereDoingNothing : config_.alreadyThere);
    AddIf(parked && parked->DoingNothing(), -config_.alreadyThereDoingNothing);
    AddIf(scene_.playerReacted && info_.nothingToDo, -config_.nothingToDo);
    AddIf(unit_.IsBusy(), -config_.busyUnit);
  }

  void PoliceTransport() {
    const int need = info_.police.needTransport, has = info_.police.hasTransport, free = squad_.FreeSeats();
    if (need > 0 && free == 0) return LowerButStayAboveHome(police_.noSeatsModifier);
    if (need > 0 && has == 0) score_ = std::max(0.f, score_);
    const int missing = need > has ? need - has : IsCounted() ? std::max(need + free - has, 0) : 0;
    score_ += std::min(missing, free) * police_.needTransportModifier;
  }

  void MedicalTransport() {
    const int need = info_.medics.needTransport, free = squad_.FreeSeats();
    const int seatsOfOthers = info_.medics.hasTransport - (IsCounted() ? free : 0);
    if (seatsOfOthers >= need) return;
    if (info_.medics.hasTransport < need) score_ = std::max(0.f, score_);
    score_ += std::min(need - seatsOfOthers, free) * medics_.needTransportModifier;
  }

  // Once a specialist is at the scene, only squads there that could leave get the bonus, so that they stay.
  bool IsNeededSpecialist(int inSquad, int atScene) const {
    return inSquad > 0 && (atScene == 0 || (isThere_ && stage_.CanLeaveScene(squad_)));
  }

  void Chase() {
    const VehicleType& vehicle = *squad_.GetVehicleType();
    const bool canChase = kind_ == ObjectType::POLICE && vehicle.chaseProficiency > 0;
    score_ +=
        canChase ? (vehicle.maxSpeed - police_.baseChaseSpeed) * police_.speedModifier : -config_.cantChasePenalty;
  }

  // Against no weapons at all the ratio is infinite, or NaN where the suspects have none either.
  void WeaponPower() {
    const float own = WeaponPowerOf(squad_), others = info_.policeWeaponSum - (IsCounted() ? own : 0);
    AddIf(info_.police.going + info_.police.onsite > 0 &&
              info_.suspectsWeaponSum / others > police_.suspectPowerToPolicePowerRatio,
          own * police_.weaponPowerModifier);
  }

  void Distance() {
    const float squared = (unit_.Position() - scene_.Position()).SquaredLength();
    LowerButStayAboveHome(squared / unit_.GetTaskExecuter().maxSpeed * config_.distanceModifier);
  }

  void Search() {
    int searchers = 0;
    for (const auto& service : {info_.police, info_.medics, info_.firemen}) searchers += service.going + service.onsite;
    if (searchers >= Priorities::WorkLimit(OnsiteItemType::SEARCH) && !IsCounted())
      score_ -= config_.searchFull;
    else
      for (const auto& member : squad_.members) score_ += member->GetSearchSkill() * config_.searchModifier;
  }

  Unit& unit_;
  const SceneDispatcherInfo& info_;
  const Squad& squad_ = *unit_.squad;
  const ObjectType kind_ = squad_.Type();
  const Scene& scene_ = info_.scene;
  OnsiteScene& stage_ = *scene_.onsite;
  const bool isGoing_ = std::ranges::count(scene_.unitsOnWay, &unit_, &engine::Ref<Unit>::Get);
  const bool isThere_ = unit_.atOnsite == &stage_;

  const DispatcherConfig& config_ = *Config::instance().devConfig.game->dispatcherConfig;
  const DispatcherPolicemansConfig& police_ = config_.policemansConfig;
  const DispatcherMedicsConfig& medics_ = config_.medicsConfig;
  const DispatcherFiremansConfig& firemen_ = config_.firemansConfig;
  float score_ = 0;
};

}  // namespace

UnitSceneScore ScoreScene(Unit& unit, const SceneDispatcherInfo& info, float oldest) {
  const bool together = unit.SquadType() == ObjectType::POLICE && info.suspectsWeaponSum > WEAPONS_THAT_NEED_COMPANY;
  return {&unit, together ? OrderType::GO_TO_SCENE_AND_WAIT : OrderType::GO_TO_SCENE,
          SceneScorer(unit, info).Score(oldest), &info.scene};
}

}  // namespace corvantis
