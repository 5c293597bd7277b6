#include "onsite/people/teammemberobject.h"

#include <algorithm>

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "engine/base/chance.h"
#include "engine/base/enumtable.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/hospital.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "onsite/stage/onsitebackground.h"
#include "onsite/stage/squadobject.h"
#include "onsite/tasks/findworktask.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/movement/pathmovetask.h"
#include "units/radio/radiomessage.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

TeamMemberObject::TeamMemberObject(SquadObject& squad, std::shared_ptr<TeamMember> member)
    : LogicObject(squad.onsiteScene), member(std::move(member)), squadObject(squad) {}

void TeamMemberObject::Created() {
  AddTaskExecuter(WALKING_SPEED);
  Tasks().OnTaskIdle.Add(this, &TeamMemberObject::FindWork);
}

void TeamMemberObject::GetOut(engine::Vector3 seat, engine::Vector3 exit) {
  outside_ = true;
  status = OnsiteStatusType::MOVING;
  SetPosition(seat);
  Tasks().EnqueueTask(std::make_shared<Vector3MoveTask>(Tasks(), std::vector{exit}));
}

void TeamMemberObject::StopWorking() {
  outside_ = false;
  Tasks().AbortAllTasks();
}

void TeamMemberObject::FindWork() {
  Tasks().AbortAllTasks();
  walkingTo.reset();
  if (outside_) Tasks().EnqueueTask(std::make_shared<FindWorkTask>(*this));
}

engine::Routine TeamMemberObject::WalkTo(engine::Vector3 goal, OnsiteStatusType doing) {
  status = doing;
  walkingTo = goal;
  Vector3MoveTask walk(Tasks(), onsiteScene.background.GetPathTo(Position(), goal));
  co_await walk.Execute();
  walkingTo.reset();
}

std::vector<engine::Vector3> TeamMemberObject::WayAhead() const {
  if (!Tasks().move) return {};
  std::vector<engine::Vector3> way = Tasks().move->RouteAhead();
  way.insert(way.begin(), Position());
  return way;
}

void TeamMemberObject::SetWorkingOn(OnsiteItemObject* item) {
  if (item == workingOn_) return;
  if (workingOn_) workingOn_->RemoveFromWorkingMembers(*this);
  workingOn_ = item;
  if (workingOn_) workingOn_->AddToWorkingMembers(*this);
  onsiteScene.OnOnsiteStatusUpdated();
}

float TeamMemberObject::WorkRate(const OnsiteItemObject& item) const {
  return OnsiteLogic::GetWorkRate(*member, *squadObject.squad, item);
}

const std::shared_ptr<PersonDetails>& TeamMemberObject::Details() const { return member->appearance; }

std::string TeamMemberObject::Weapon(bool useHeavyWeapon) const {
  if (const GearType* gear = useHeavyWeapon ? nullptr : member->WornGearType())
    for (const EquipmentType* piece : gear->Pieces())
      if (piece->range > 0 && !piece->isDangers) return piece->id;
  return member->weapon;
}

float TeamMemberObject::HitChance(const EquipmentType& weapon) const {
  constexpr auto FIGHTER = OnsiteItemType::SUSPECT_FIGHTING;
  return (weapon.accuracy + member->GetBaseEfficiency(FIGHTER) + member->GetSkillValue(FIGHTER)) / 3;
}

float TeamMemberObject::GetFireRateBonus() const {
  return OnsiteLogic::GearBonus(*member, EquipmentBonus::RELOAD_RATE);
}

float TeamMemberObject::HitPoints() const { return member->hp; }

float TeamMemberObject::ReduceDamageBaseOnArmor(float damage, DamageType type) const {
  using enum EquipmentBonus;
  const auto bonus = [this](EquipmentBonus kind) { return OnsiteLogic::GearBonus(*member, kind); };
  const auto blocks = [](float chance) { return engine::Chance().Value() < chance; };
  const VehicleType* vehicle = squadObject.squad->GetVehicleType();
  switch (type) {
    case DamageType::FIGHT:
      return blocks(bonus(ARMOR)) || (vehicle && blocks(vehicle->armour)) ? 0 : damage - bonus(ARMOR_LIGHT);
    case DamageType::FIRE:
      return (1 - bonus(ARMOR_FIRE)) * damage;
    case DamageType::EXPLOSION:
      return (1 - bonus(ARMOR_BOMB)) * damage;
    case DamageType::CHEM:
      return (1 - bonus(ARMOR_CHEM)) * damage;
    case DamageType::DEBUG_PUNISHMENT:
      break;
  }
  return damage;
}

void TeamMemberObject::TakeDamage(float damage, DamageType type, IFightable*) {
  if (!CanBeHit()) return;
  if (member->WornGearType()) damage = std::max(0.f, ReduceDamageBaseOnArmor(damage, type));
  member->hp = std::max(0.f, member->hp - damage);
  if (damage > 0) {
    onsiteScene.useHeavyWeapons = true;
    DamageTaken();
  }
  const bool wounded = (type == DamageType::FIGHT || type == DamageType::DEBUG_PUNISHMENT) && WoundsByChance(damage);
  if (!wounded && member->hp >= OnsiteLogic::INJURED_THRESHOLD) return;
  ReportInjury(type);
  BecomeInjured(wounded ? DrawBleeding() : 0);
}

void TeamMemberObject::ReportInjury(DamageType type) {
  static constexpr engine::EnumTable<DamageType::DEBUG_PUNISHMENT, std::string_view> LINES = {
      {"aar_onsite_fight_injured", "aar_onsite_fire_injured", "aar_onsite_explosion_injured", "", "aar_onsite_acme"}};
  IncidentScene& scene = *onsiteScene.incidentScene;
  if (const auto line = LINES[type]; !line.empty()) scene.AddAarFormat(line, member->FullName());
  if (type != DamageType::FIGHT) return;
  ++scene.teamMembersInjuredInFight;
  squadObject.TellOnRadio(RadioLine::OFFICER_DOWN);
}

void TeamMemberObject::BecomeInjured(float hpChange) {
  Squad& squad = *squadObject.squad;
  const auto injured = AsInjured(member->FullName(), hpChange);
  injured->teamMember = member;
  injured->squad = squadObject.squad;
  squadObject.Withdraw(*this);
  PutOnStage(injured);
  LevelDataHelper::TeamMemberInjured(member, onsiteScene.number);
  if (!squad.HasMemberWhoCanBeAlone()) onsiteScene.SquadKilled(squad);
  onsiteScene.ItemsChanged();
}

}  // namespace corvantis
