// The kinds of team members. Saves name them by their classes.
#pragma once
#include <memory>

#include "catalogue/membertype.h"
#include "engine/base/enumtable.h"
#include "staff/teammember.h"

namespace corvantis {

// A brand-new one: with a face, a rank and its default gear.
std::shared_ptr<TeamMember> NewTeamMember(MemberType type);

constexpr const char* ClassNameOf(MemberType type) {
  // The names follow the values of MemberType up to ARMY, so a new kind must be put in at the same
  // position in both. Saves hold these names; a changed one no longer matches what older saves
  // contain.
  constexpr engine::EnumTable<MemberType::ARMY, const char*> NAMES = {
      {"Policeman", "Fireman", "Medic", "PoliceSergeant", "FireSergeant", "Doctor", "Dog", "DefuseRobot", "Soldier"}};
  return NAMES[type];
}

// A person. All that sets the kinds apart is in their Occupation.
template <MemberType KIND>
class Human final : public TeamMember {
 public:
  // Each instantiation has its own name at compile time: Human<MemberType::ARMY> is "Soldier".
  static constexpr const char* typeName = ClassNameOf(KIND);
  // The word `template` is required because the type of `members` depends on KIND. A person adds
  // no saved fields to those of TeamMember.
  static void Describe(engine::Members<Human>& members) { members.template Base<TeamMember>(); }

  Human() : TeamMember(KIND) {}
};

using Policeman = Human<MemberType::POLICEMAN>;
using PoliceSergeant = Human<MemberType::POLICE_SERGEANT>;
using Medic = Human<MemberType::MEDIC>;
using Doctor = Human<MemberType::DOCTOR>;
using Fireman = Human<MemberType::FIREMAN>;
using FireSergeant = Human<MemberType::FIRE_SERGEANT>;
using Soldier = Human<MemberType::ARMY>;

class Dog final : public TeamMember {
 public:
  static constexpr const char* typeName = ClassNameOf(MemberType::DOG);
  static void Describe(engine::Members<Dog>& members);

  Dog() : TeamMember(MemberType::DOG) {}
  // Runs after construction, through NewTeamMember, and replaces a person's random identity before
  // the base class takes over.
  void InitNew(PersonDetails::Builder builder) override;
  // The animal itself is all there is to pay for, so both prices are one figure.
  int GetPersonPrice() const override { return GetPriceWithoutGear(); }
  int GetPriceWithoutGear() const override;
  int GetSalary() const override;
};

class DefuseRobot final : public TeamMember {
 public:
  static constexpr const char* typeName = ClassNameOf(MemberType::ROBOT);
  static void Describe(engine::Members<DefuseRobot>& members);

  DefuseRobot() : TeamMember(MemberType::ROBOT) {}
  void InitNew(PersonDetails::Builder builder) override;
  // As with the dog, one figure from the config serves as both prices.
  int GetPersonPrice() const override { return GetPriceWithoutGear(); }
  int GetPriceWithoutGear() const override;
  int GetSalary() const override;
};

}  // namespace corvantis
