/*
 * Checks what happens to squad members who are hurt or killed: which lists they move between, what
 * is counted, who is told and who is still paid. Down sets a member's health and reports the
 * injury, and a health of 0 makes that report a death. Reports can arrive twice for the same
 * person, so the tests repeat them and expect the counts to stand still. HealMembers then brings
 * the wounded back step by step.
 */
#include "catalogue/predefinedsquad.h"
#include "level/economy/account.h"
#include "staff/squadfactory.h"
#include "support/management.h"

namespace {

using namespace corvantis;
using namespace LevelDataHelper;
using namespace testing;

class Hospital : public Management {
 protected:
  static constexpr int SCENE = 7;

  Hospital() {
    // The seats have to be set before FullSquad, which fills them.
    Vehicle("ve_polvan").teammembersSeats = 3;
    squad = FullSquad("ve_polvan");
    // A copy, since members leave the squad's own list when they are hurt.
    crew = squad->members;
    squad->OnOutOfAction.Add(this, [this] { ++timesOut; });
    // Drops the notices caused by the setup, so that a test hears just its own.
    Heard();
  }
  static void Down(const std::shared_ptr<TeamMember>& member, float hp) {
    member->hp = hp;
    TeamMemberInjured(member, SCENE);
  }
  static std::pair<int, int> InjuredAndDead() {
    return {Level().activeStatistics->injuredMembersCount, Level().activeStatistics->deathMembersCount};
  }

  std::shared_ptr<Squad> squad;
  std::vector<std::shared_ptr<TeamMember>> crew;
  int timesOut = 0;
};

TEST_F(Hospital, TheWoundedAreTakenInOnceAndComeBackToTheReserve) {
  Down(crew[0], 85);
  EXPECT_THAT(Heard(), ElementsAre("squad", "reserve", "hospital"));
  // The same injury reported again must not count, so two members make two injuries.
  Down(crew[0], 85);
  Down(crew[1], 40);
  EXPECT_EQ(InjuredAndDead(), std::pair(2, 0));
  EXPECT_THAT(Level().injuredMembers, ElementsAre(crew[0], crew[1]));
  EXPECT_EQ(squad->injuredMembers, Level().injuredMembers);
  EXPECT_THAT(Level().members, ElementsAre(crew[2]));
  EXPECT_EQ(timesOut, 0);

  Heard();
  HealMembers();
  EXPECT_THAT(Heard(), IsEmpty());
  HealMembers();
  EXPECT_THAT(Heard(), ElementsAre("reserve", "hospital"));
  EXPECT_THAT(Level().ReserveMembers(), ElementsAre(crew[0]));
  EXPECT_EQ(std::tuple(crew[0]->hp, crew[0]->injured, crew[0]->daysAtHospital), std::tuple(100, false, 0));
  // 10 health a call: 40 becomes 60 after two, while 85 has reached the limit of 100 and its
  // member is released with the days set back to 0.
  EXPECT_EQ(std::tuple(crew[1]->hp, crew[1]->injured, crew[1]->daysAtHospital), std::tuple(60, true, 2));
}

TEST_F(Hospital, TheDeadAreCountedOnceAndKeepTheirKits) {
  Down(crew[0], 0);
  Down(crew[1], 10);
  for (const auto& member : {crew[0], crew[1], crew[1]}) TeamMemberDied(member, squad.get(), SCENE + 1);
  EXPECT_EQ(InjuredAndDead(), std::pair(1, 2));
  EXPECT_THAT(QueuedMails(), SizeIs(2));
  // The first report of a death decides its scene, so crew[0] keeps SCENE despite the later report
  // with SCENE + 1.
  EXPECT_THAT(squad->deadMembers, ElementsAre(FieldsAre(crew[0], SCENE), FieldsAre(crew[1], SCENE + 1)));
  EXPECT_THAT(squad->injuredMembers, IsEmpty());
  EXPECT_THAT(Level().injuredMembers, IsEmpty());

  // Lets go of the fixture's own references, which would otherwise keep the dead members alive
  // past the end of the duty.
  crew.clear();
  Game().EndDuty(false);
  EXPECT_EQ(UnassignedGearCount(Gear("ge_basic")), 0);
}

TEST_F(Hospital, ASquadIsOutWhenOnlyItsDogIsLeft) {
  Assign(Offer(MemberType::DOG), squad, true, crew[2]);
  Down(crew[0], 30);
  EXPECT_EQ(timesOut, 0);
  Down(crew[1], 30);
  // The dog is still in the squad, but it does not keep it in action once crew[1] is down.
  EXPECT_EQ(timesOut, 1);
}

TEST_F(Hospital, LossesOfReinforcementsDontCount) {
  const auto lent = SquadFactory().CreateReinforcement({.vehicleType = "ve_polcar", .members = {{}, {}}});
  const auto wounded = lent->members[0];
  Down(wounded, 30);
  // Down takes a reference, and the report removes the member from this very list. The temporary
  // copy keeps the argument valid meanwhile.
  Down(std::shared_ptr(lent->members[0]), 0);
  TeamMemberDied(wounded, lent.get(), SCENE);
  EXPECT_THAT(lent->members, IsEmpty());
  EXPECT_EQ(InjuredAndDead(), std::pair(0, 0));
  EXPECT_TRUE(Level().injuredMembers.empty() && lent->injuredMembers.empty() && lent->deadMembers.empty());
  EXPECT_THAT(QueuedMails(), IsEmpty());
}

TEST_F(Hospital, TheDutyOfTheInjuryIsPaidHoweverLongTheGameHasRun) {
  for (int seat = 0; const int duty : {7, 255, 300}) {
    const auto member = crew[seat++];
    Level().dutyNumber = duty;
    Down(member, 1);
    // Hurt in duty 7, a member is still paid when the number is 8 and no longer when it is 9. The
    // numbers 255 and 300 show that the stored duty is not cut to a byte.
    for (const int paid : {member->GetSalary(), 0}) {
      ++Level().dutyNumber;
      EXPECT_EQ(GetMembersSalaries(true), paid) << duty;
    }
  }
}

}  // namespace
