#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "staff/skilllines.h"
#include "support/management.h"

namespace {

using namespace corvantis;
using namespace testing;
using enum MemberType;
using Item = OnsiteItemType;
using TeamMembers = Management;

TEST_F(TeamMembers, EachOccupationBeginsWithItsSkillHatAndKit) {
  const struct {
    MemberType kind;
    ObjectType service;
    float TeamMember::*skill;
    HatType hat;
    const char* gear;
  } cases[] = {
      {POLICEMAN, ObjectType::POLICE, &TeamMember::accuracy, HatType::POLICE, "ge_basic"},
      {POLICE_SERGEANT, ObjectType::POLICE, &TeamMember::accuracy, HatType::POLICE_SERGEANT, "ge_basic"},
      {ARMY, ObjectType::ARMY, &TeamMember::accuracy, HatType::ARMY, "ge_army"},
      {MEDIC, ObjectType::MEDICAL, &TeamMember::firstAid, HatType::MEDIC, "ge_paramedic"},
      {DOCTOR, ObjectType::MEDICAL, &TeamMember::firstAid, HatType::MEDIC_DOCTOR, "ge_paramedic"},
      {FIREMAN, ObjectType::FIRE, &TeamMember::technicalSkill, HatType::FIRE, "ge_fire"},
      {FIRE_SERGEANT, ObjectType::FIRE, &TeamMember::technicalSkill, HatType::FIRE_SERGEANT, "ge_fire"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(engine::NameOf(c.kind));
    const auto member = NewTeamMember(c.kind);
    EXPECT_EQ(member->type, c.service);
    EXPECT_THAT((*member).*c.skill, AllOf(Ge(0.5f), Le(1.f)));
    EXPECT_EQ(member->accuracy + member->firstAid + member->technicalSkill, (*member).*c.skill);
    EXPECT_THAT(member->drivingSkill, AllOf(Ge(0.5f), Le(1.f)));
    EXPECT_THAT(member->teamMemberSalaryModifier, AllOf(Ge(0.8f), Le(1.2f)));
    EXPECT_LE(member->Rank(), 3);
    EXPECT_EQ(member->experience, 1000 * member->Rank());
    EXPECT_EQ(member->hp, 100);
    EXPECT_EQ(member->appearance->hatType, c.hat);
    EXPECT_EQ(member->equippedGear->ofTypeId, c.gear);
    EXPECT_EQ(member->equippedGear->assignedTo.lock(), member);
    EXPECT_NE(LXManager::Get("text.descriptions." + member->OccupationName()), "");
  }
}

TEST_F(TeamMembers, VehiclesThatSearchBetterSaySo) {
  const auto searching = [](const char* id) { return GetVehicleSkills(Vehicle(id)).back(); };
  Vehicle("ve_horse").bonuses = {{VehicleBonus::SEARCH, 1}},
  Vehicle("ve_polheli").bonuses = {{VehicleBonus::SEARCH, 5}};
  EXPECT_EQ(searching("ve_horse").value, 1);
  EXPECT_EQ(searching("ve_polheli").value, 5);
  EXPECT_GE(searching("ve_horse").maxValue, 5);
}

TEST_F(TeamMembers, DogsAndRobotsAreNoPersons) {
  const auto dog = NewTeamMember(DOG), robot = NewTeamMember(ROBOT);
  for (const auto& member : {dog, robot}) {
    EXPECT_FALSE(member->canBeAlone || member->canUseGear || member->isHuman || member->HasSkills());
    EXPECT_EQ(member->type, ObjectType::POLICE);
    EXPECT_EQ(member->drivingSkill, 0);
    EXPECT_EQ(member->appearance->surname, "");
    EXPECT_EQ(member->appearance->hatType, HatType::NONE);
  }
  EXPECT_THAT(robot->appearance->name, MatchesRegex("TWSFTS-0[0-9][0-9]/0[0-9]"));
  EXPECT_EQ(std::pair(dog->price, dog->GetSalary()), std::pair(5000, 100));
  EXPECT_EQ(std::pair(robot->price, robot->GetSalary()), std::pair(7000, 50));
}

TEST_F(TeamMembers, SalaryAndPriceAreRoundedDown) {
  Gear("ge_basic").price = 549;
  const auto member = NewTeamMember(POLICEMAN);
  EXPECT_EQ(member->price, 2000);
  member->AssignGear(nullptr);
  EXPECT_EQ(member->price, 1500);

  member->accuracy = member->drivingSkill = 0.75f;
  member->firstAid = 0.5f;  // only the best skill is paid
  member->appearance->rank = 2;
  member->teamMemberSalaryModifier = 1;
  EXPECT_EQ(member->GetSalary(), 400);  // of 405
  member->teamMemberSalaryModifier = 1.2f;
  EXPECT_EQ(member->GetSalary(), 460);  // of 466: the base isn't scaled
}

TEST_F(TeamMembers, WeaponAndHatFollowTheGear) {
  const auto member = NewTeamMember(POLICEMAN);
  const auto first = member->equippedGear;
  member->AssignGear(std::make_shared<GearInstance>("ge_swat"));
  EXPECT_TRUE(first->assignedTo.expired());
  EXPECT_EQ(member->weapon, "e_rifle");
  EXPECT_GT(member->weaponPower, 0);
  EXPECT_EQ(member->appearance->hatType, HatType::SWAT);

  member->AssignGear(std::make_shared<GearInstance>("ge_paramedic"));
  EXPECT_EQ(member->weapon, "");
  EXPECT_EQ(member->weaponPower, 0);
  EXPECT_EQ(member->appearance->hatType, HatType::POLICE);
}

TEST_F(TeamMembers, WorkAddsUpRankSkillGearAndVehicle) {
  Vehicle("ve_medvan").bonuses = {{VehicleBonus::INJURED, 0.5f}, {VehicleBonus::FIRE, 9}};
  const auto medic = FullSquad("ve_medvan")->members[0], doctor = NewTeamMember(DOCTOR);
  for (const auto& member : {medic, doctor}) member->appearance->rank = 2, member->firstAid = 0.6f;
  const float kit = Gear("ge_paramedic").SumBonus(EquipmentBonus::INJURED);
  ASSERT_GT(kit, 0);

  EXPECT_FLOAT_EQ(medic->GetInjuredSkill(), 1.3f + 0.6f + kit + 0.5f);
  EXPECT_FLOAT_EQ(doctor->GetInjuredSkill(), 1.3f + 0.6f + kit);
  EXPECT_FLOAT_EQ(medic->GetWorkReduction(Item::DYING, nullptr, nullptr), 0.25f * 1.3f);
  EXPECT_FLOAT_EQ(doctor->GetWorkReduction(Item::DYING, nullptr, nullptr), 1.3f + 0.6f);
  EXPECT_EQ(medic->GetFireSkill(), 0);  // no vehicle makes a firefighter of a medic
  EXPECT_EQ(medic->GetBasePriority(Item::INJURED_UNSTABLE), 20);
  EXPECT_EQ(medic->GetBasePriority(Item::WAYPOINT), 0);
}

TEST_F(TeamMembers, ExperiencePromotes) {
  const struct {
    int rank;
    float experience, gain;
    int newRank;
    size_t mails, events;
  } cases[] = {{1, 1500, 499, 1, 0, 0}, {1, 1500, 500, 2, 1, 1},   {1, 1500, 1700, 3, 1, 1},
               {5, 5900, 100, 6, 0, 1}, {2, 2000, 1e30f, 6, 0, 1}, {6, 6000, 5000, 6, 0, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.gain);
    const auto member = NewTeamMember(FIREMAN);
    member->appearance->rank = c.rank, member->experience = c.experience;
    Level().activeStatistics = std::make_shared<Statistics>();
    Level().mailBox = {};
    member->AddExperience(c.gain);
    EXPECT_EQ(member->experience, c.experience + c.gain);
    EXPECT_EQ(member->Rank(), c.newRank);
    EXPECT_EQ(QueuedMails().size(), c.mails);
    EXPECT_EQ(Level().activeStatistics->lastDutyMemberEvents.size(), c.events);
  }
}

TEST_F(TeamMembers, LentPeopleArePromotedWithoutNews) {
  const auto squad = FullSquad("ve_medvan");
  squad->reinforcements = true;
  Level().mailBox = {};
  squad->members[0]->AddExperience(5000);
  EXPECT_GT(squad->members[0]->Rank(), 4);
  EXPECT_THAT(QueuedMails(), IsEmpty());
  EXPECT_THAT(Level().activeStatistics->lastDutyMemberEvents, IsEmpty());
}

TEST_F(TeamMembers, DaysToHeal) {
  const auto member = NewTeamMember(MEDIC);
  for (const auto& [hp, days] : {std::pair(100.f, 0), {99.9f, 1}, {50.f, 5}, {49.f, 6}}) {
    member->hp = hp;
    EXPECT_EQ(member->GetDaysToHeal(), days) << hp;
  }
  Config::instance().devConfig.game->healAmount = 0;
  EXPECT_EQ(member->GetDaysToHeal(), std::numeric_limits<int>::max());
}

}  // namespace
