/*
 * Makes new team members and gives dogs and robots what differs from people: name, photo, price
 * and salary. NewTeamMember first constructs the class of the kind and then calls InitNew on it;
 * the two steps are apart because a base constructor can't reach the overrides in Dog and
 * DefuseRobot. Both overrides pass their builder through NotAPerson and on to TeamMember::InitNew.
 * Prices and salaries are read from the economy config at each call.
 */
#include "staff/occupations.h"

#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "content/people/namesdatabase.h"
#include "engine/base/chance.h"
#include "engine/base/type.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

// A new kind needs a line here, a case in Construct and a name in ClassNameOf.
REGISTER_TYPE(Policeman);
REGISTER_TYPE(PoliceSergeant);
REGISTER_TYPE(Medic);
REGISTER_TYPE(Doctor);
REGISTER_TYPE(Fireman);
REGISTER_TYPE(FireSergeant);
REGISTER_TYPE(Soldier);
REGISTER_TYPE(Dog);
REGISTER_TYPE(DefuseRobot);

std::shared_ptr<TeamMember> Construct(MemberType type) {
  switch (type) {
    case MemberType::FIREMAN:
      return std::make_shared<Fireman>();
    case MemberType::MEDIC:
      return std::make_shared<Medic>();
    case MemberType::POLICE_SERGEANT:
      return std::make_shared<PoliceSergeant>();
    case MemberType::FIRE_SERGEANT:
      return std::make_shared<FireSergeant>();
    case MemberType::DOCTOR:
      return std::make_shared<Doctor>();
    case MemberType::DOG:
      return std::make_shared<Dog>();
    case MemberType::ROBOT:
      return std::make_shared<DefuseRobot>();
    case MemberType::ARMY:
      return std::make_shared<Soldier>();
    // POLICEMAN has no case of its own and relies on this one.
    default:
      return std::make_shared<Policeman>();
  }
}

const EconomyConfig& Economy() { return *Config::instance().devConfig.game->economy; }

// Changes only the fields below; whatever else the caller set in the builder is kept.
PersonDetails::Builder NotAPerson(PersonDetails::Builder builder, std::string name, std::string photoId) {
  builder.name = std::move(name);
  builder.randomizeSurname = false;
  builder.photoId = std::move(photoId);
  builder.hatType = HatType::NONE;
  builder.maskName = PersonDetails::NO_MASK;
  return builder;
}

}  // namespace

std::shared_ptr<TeamMember> NewTeamMember(MemberType type) {
  auto member = Construct(type);
  member->InitNew({});
  return member;
}

void Dog::Describe(engine::Members<Dog>& m) { m.Base<TeamMember>(); }

void Dog::InitNew(PersonDetails::Builder builder) {
  // Filled once, when the first dog is made, and shared by all later ones.
  static const NamesDatabase names = [] {
    NamesDatabase dogs;
    dogs.Initialize("dogs");
    return dogs;
  }();
  TeamMember::InitNew(NotAPerson(std::move(builder), names.RandomName(Sex::MALE), "dog"));
}

int Dog::GetPriceWithoutGear() const { return Economy().DogPrice; }
int Dog::GetSalary() const { return Economy().DogUpkeep; }

void DefuseRobot::Describe(engine::Members<DefuseRobot>& m) { m.Base<TeamMember>(); }

void DefuseRobot::InitNew(PersonDetails::Builder builder) {
  // Drawn in its own statement, since the order in which arguments are evaluated isn't fixed and
  // the two draws could swap.
  const int series = engine::RandomRange(0, 100);
  const std::string name = engine::Format("TWSFTS-{0:000}/{1:00}", series, engine::RandomRange(0, 10));
  TeamMember::InitNew(NotAPerson(std::move(builder), name, "robot"));
}

int DefuseRobot::GetPriceWithoutGear() const { return Economy().RobotPrice; }
int DefuseRobot::GetSalary() const { return Economy().RobotUpeek; }

}  // namespace corvantis
