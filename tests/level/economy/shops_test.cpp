/*
 * Checks what a level pays and receives: hiring, buying and selling, running costs, and the money
 * that scripts move. Purchases act on the level's lists as well as its balance, so most tests
 * compare both, with Earned giving the change in money between two steps. Prices and offers are
 * set on the shared catalogue and configuration before the shop or squad that uses them is made.
 * The last tests push figures to their ends, where they must stop instead of overflowing.
 */
#include <map>
#include "catalogue/predefinedsquad.h"
#include "city/facilityinstance.h"
#include "config/gameconfig.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/scriptmoney.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "staff/shoprefiller.h"
#include "support/management.h"

namespace {

using namespace corvantis;
using namespace LevelDataHelper;
using namespace testing;
using enum MemberType;

class Shops : public Management {
 protected:
  static std::map<std::string, int> ForHire() {
    std::map<std::string, int> counts;
    for (const auto& person : Level().buyableMembers) ++counts[person->OccupationName()];
    return counts;
  }
  // Since the last call.
  int Earned() { return Level().money - std::exchange(money_, Level().money); }

 private:
  // Set when the fixture is built, so the first call of Earned counts from the start of the test.
  int money_ = Level().money;
};

TEST_F(Shops, TheStaffShopIsToppedUpWithWhatIsUnlocked) {
  auto& offer = Config::instance().devConfig.game->membersAvailability;
  // Dogs, robots and doctors are given figures too, yet the first filling leaves them out because
  // they are not unlocked.
  offer.police = {3, 3}, offer.dispatcher = {1, 1};
  offer.medic = offer.fire = offer.dog = offer.robot = offer.doc = {2, 2};
  using Counts = decltype(ForHire());
  PopulateShops();
  EXPECT_THAT(Heard(), ElementsAre("staff shop", "reserve", "vehicle shop", "garage", "offers"));
  EXPECT_EQ(ForHire(), (Counts{{"POLICEMAN", 3}, {"MEDIC", 2}, {"FIREMAN", 2}, {"DISPATCHER_MID", 1}}));

  ProgressData& progress = *Level().progressData;
  progress.advancedMembersUnlock = progress.dogUnlock = progress.defuseRobotUnlock = true;
  PopulateShops();
  const auto before = Level().buyableMembers;
  // Three times as many of each; sergeants and doctors count with their services.
  RefillStaffShop(Level().buyableMembers, progress, 25000);
  // Dogs and robots come to 2 * 3 = 6 each, and dispatchers to 1 * 3 = 3.
  EXPECT_EQ(ForHire(), (Counts{{"POLICEMAN", 8},
                               {"POLICE SERGEANT", 3},
                               {"MEDIC", 4},
                               {"DOCTOR", 6},
                               {"FIREMAN", 5},
                               {"FIRE SERGEANT", 3},
                               {"POLICE DOG", 6},
                               {"ROBOT", 6},
                               {"DISPATCHER_MID", 3}}));
  // People already on offer keep their places at the front, and new ones are added behind them.
  EXPECT_TRUE(std::equal(before.begin(), before.end(), Level().buyableMembers.begin()));
}

TEST_F(Shops, OnlyAPlainPaymentAsksForTheMoney) {
  EXPECT_FALSE(Buy(50001));
  // Spends the whole starting balance, so both hirings below happen with nothing left and take the
  // balance under zero.
  EXPECT_TRUE(Buy(50000));
  const auto medic = Offer(MEDIC), dog = Offer(DOG);
  Buy(dog);
  // The dog brings no mail, the medic does.
  EXPECT_THAT(QueuedMails(), IsEmpty());
  Buy(medic);
  EXPECT_THAT(QueuedMails(), SizeIs(1));
  EXPECT_EQ(Level().money, -dog->price - medic->price);
  EXPECT_THAT(Level().gears, ElementsAre(dog->equippedGear, medic->equippedGear));
  EXPECT_THAT(Level().ReserveMembers(), ElementsAre(dog, medic));
}

TEST_F(Shops, ASalePaysHalfAndOnlyForWhatIsReallyGone) {
  Vehicle("ve_polcar").price = 45001;
  Gear("ge_basic").price = 5;
  const auto squad = FullSquad("ve_polcar");
  const auto car = squad->vehicle;
  Level().FacilityInstances.emplace_back(std::make_shared<FacilityInstance>())->Id = "camera";
  // The car has a squad, the kits are being worn and no drone is owned, so none of the three sales
  // may pay.
  Sell(car);
  Sell(Gear("ge_basic"));
  EXPECT_FALSE(SellFacility("drone", 4000));
  EXPECT_EQ(Earned(), 0);

  // Frees exactly one kit for sale, and removing the squad frees the car.
  squad->members[0]->AssignGear(nullptr);
  RemoveSquad(squad, true);
  // Halves are rounded down one by one: 45001 gives 22500, 5 gives 2 and 2001 gives 1000. The
  // second round finds nothing left to sell and earns 0.
  for (const int expected : {22500 + 2 + 1000, 0}) {
    Sell(car);
    Sell(Gear("ge_basic"));
    SellFacility("camera", 2001);
    EXPECT_EQ(Earned(), expected);
  }
  EXPECT_THAT(Level().vehicles, IsEmpty());
  EXPECT_EQ(std::ssize(Level().gears), EquippedGearCount(Gear("ge_basic")));
}

TEST_F(Shops, GearIsCountedByTypeInTheOrderOfItsFirstKit) {
  FullSquad("ve_medvan");
  for (const char* id : {"ge_fire", "ge_basic", "ge_fire"}) Buy(Gear(id));
  std::vector<std::pair<std::string, int>> told;
  GearUpdated.Add(this, [&](const GearType& gear, int count) { told.emplace_back(gear.id, count); });
  UpdateGearTypes();
  // The medics' kits came first and are all worn, so their type leads the list with 0. It is
  // missing from the reserve types below, which name just what can be handed out.
  EXPECT_THAT(told, ElementsAre(Pair("ge_paramedic", 0), Pair("ge_fire", 2), Pair("ge_basic", 1)));
  EXPECT_THAT(GetReserveGearTypes(), ElementsAre(Pointer(&Gear("ge_fire")), Pointer(&Gear("ge_basic"))));
  // A copy has another address than the catalogue's entry, so the count must compare the type by
  // its id.
  const GearType fromASave = Gear("ge_fire");
  EXPECT_EQ(UnassignedGearCount(fromASave), 2);
}

TEST_F(Shops, AReadyMadeSquadIsPaidPieceByPieceWithoutThoseWhoGotNoSeat) {
  Vehicle("ve_polcar").teammembersSeats = 2;
  const PredefinedSquad offer{.id = "patrol", .vehicleType = "ve_polcar", .price = 777};
  const auto taser = GameContent::instance().GetGearTypeById("ge_taser");
  const auto first = Offer(POLICEMAN), medic = Offer(MEDIC), second = Offer(POLICEMAN), third = Offer(POLICEMAN);
  const int thirdsPrice = third->price;
  // The medic gets no seat in the police car, and third finds both seats taken.
  const auto squad = Buy(offer, {{first, taser}, {medic, taser}, {second, taser}, {third, taser}});

  // Car, two people and two tasers are paid for singly, and the 777 of the offer plays no part.
  // Those left over keep their old kit and price and stay for hire.
  EXPECT_EQ(-Earned(), Vehicle("ve_polcar").price + 2 * (1500 + taser->price));
  EXPECT_EQ(squad, Level().squads.at(0));
  EXPECT_THAT(squad->members, ElementsAre(first, second));
  EXPECT_THAT(Level().gears, ElementsAre(first->equippedGear, second->equippedGear));
  EXPECT_EQ(second->WornGearType(), taser.get());
  EXPECT_THAT(Level().buyableMembers, ElementsAre(medic, third));
  EXPECT_EQ(third->WornGearType(), &Gear("ge_basic"));
  EXPECT_EQ(third->price, thirdsPrice);

  Buy(offer);  // as a reinforcement
  EXPECT_EQ(-Earned(), 777);
  EXPECT_THAT(Level().squads, SizeIs(1));
}

TEST_F(Shops, OnlySquadsCostAnything) {
  Vehicle("ve_polcar").price = 12345, Vehicle("ve_medvan").price = 20000;
  const auto salaries = [](const Squad& squad) {
    int sum = 0;
    for (const auto& member : squad.members) sum += member->GetSalary();
    return sum;
  };
  const auto police = FullSquad("ve_polcar"), medics = FullSquad("ve_medvan");
  RemoveSquad(FullSquad("ve_firetruck"), true);
  Offer(DOCTOR);
  // A vehicle costs a hundredth of its price, rounded down: 12345 gives 123 and 20000 gives 200.
  // The truck left without a squad and the doctor still on offer add nothing.
  EXPECT_EQ(GetCosts(), salaries(*police) + 123 + salaries(*medics) + 200);
  EXPECT_EQ(GetCostsOfSquadsInField(), 0);
  medics->isInBase = false;
  EXPECT_EQ(GetCostsOfSquadsInField(), salaries(*medics) + 200);
  // The second vehicle belongs to the medics. Without it their salaries remain, but the 200 goes.
  Level().vehicles[1]->AssignSquad(nullptr);
  EXPECT_EQ(GetCostsOfSquadsInField(), salaries(*medics));
}

TEST_F(Shops, ADutyCostsWhatItsPeopleEarnAtItsEndAndTheNextNothingForTheHurt) {
  const auto squad = FullSquad("ve_polvan");
  Game().StartDuty();
  const auto promoted = squad->members.at(0), hurt = squad->members.at(1);
  // Starting from the lowest rank without experience leaves room for the raise that the test
  // needs.
  promoted->appearance->rank = 0, promoted->experience = 0;
  const int before = GetCosts(), salary = promoted->GetSalary();
  for (int step = 0; step < 3; ++step) promoted->AddExperience(1000);
  const int raise = promoted->GetSalary() - salary;
  EXPECT_GT(raise, 0);
  hurt->hp = 30;
  TeamMemberInjured(hurt, 1);
  const int money = Level().money;
  Game().EndDuty(false);
  // The raise earned during the duty is already due at its end, and the hurt member is still paid
  // in full. From then on the costs leave out that salary.
  EXPECT_EQ(Level().money, money + GetIncomes() - before - raise);
  EXPECT_EQ(GetCosts(), before + raise - hurt->GetSalary());
}

TEST_F(Shops, NobodyIsHiredTwice) {
  const auto medic = Offer(MEDIC);
  Buy(medic);
  Buy(medic);
  EXPECT_EQ(Earned(), -medic->price);
  EXPECT_THAT(Level().members, ElementsAre(medic));
}

TEST_F(Shops, ExtremeFiguresStopAtTheirEnds) {
  constexpr int MOST = std::numeric_limits<int>::max();
  Config::instance().devConfig.game->membersAvailability.police = {MOST, MOST};
  PopulateShops();
  // The shop stops at 100 people of a kind, however many are configured.
  EXPECT_EQ(ForHire()["POLICEMAN"], 100);
  for (int i = 0; i < 2; ++i) AddMoneyReward(MOST);
  EXPECT_EQ(Level().money, MOST);
  EXPECT_EQ(GetIncomes(), MOST);
  // From the highest figure the first step leads to 0, the second to -MOST, and the third must
  // stay there.
  for (int i = 0; i < 3; ++i) SubtractMoney(MOST);
  EXPECT_EQ(Level().money, -MOST);
  // This archives a copy, so the archived and the active duty both count, and the sum of two full
  // figures must stop at MOST.
  Level().dutiesStatistics = {std::make_shared<Statistics>(ActiveStatistics())};
  EXPECT_EQ(GetGlobalStats().spentMoney, MOST);
}

TEST_F(Shops, NoScriptTakesMoreThanThereIsOrWillBeLeftAfterTheDuty) {
  Level().money = 5'000'000;
  EXPECT_EQ(AmountForScript(-2'000'000, false), -2'000'000) << "the dearest project";
  EXPECT_EQ(AmountForScript(NAN, false), 0);
  EXPECT_EQ(AmountForScript(4e9, false), 10'000'000);
  // A reward changes the balance now and counts once more in the duty's income, so a script may
  // take half of what there is: 5,000,000 - 2,500,000 leaves 2,500,000, which the pending
  // -2,500,000 uses up. Further rounds get nothing.
  for (int times = 0; times < 3; ++times) AddMoneyReward(AmountForScript(-4e9, true));
  EXPECT_EQ(Level().money + ActiveStatistics().missionRewards, 0);
  // Money is still in the account, but it is needed for the pending amount, so even 1 is refused.
  EXPECT_EQ(AmountForScript(-1, false), 0);
}

}  // namespace
