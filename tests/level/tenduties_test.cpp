// A playthrough without a map or a screen: all that the player does goes through the level's services.
#include "catalogue/predefinedsquad.h"
#include "engine/base/chance.h"
#include "level/duty.h"
#include "level/leveldatahelper.h"
#include "level/menuchoices.h"
#include "level/progressdata.h"
#include "level/setup.h"
#include "staff/dispatcher.h"
#include "support/management.h"
#include "support/smallcity.h"

namespace {

using namespace corvantis;
using namespace LevelDataHelper;
using namespace testing;
using enum MemberType;

// Plays the same ten duties twice, once straight through and once with a reload after each, and
// compares the results as text. The steps are fixed by the number of the duty and the chance by
// its seed, which leaves the reload as the one difference.
class TenDuties : public Management {
 protected:
  // Gives back the random source that stood before this test, so later tests don't draw from the
  // seeded one.
  ~TenDuties() override { engine::SetChance(chance_); }

  // What stood in the books after each duty.
  std::vector<std::string> Play(bool reloading) {
    // The founding of the level draws numbers as well, so both runs must begin from the same seed.
    Seed(0);
    Enter(Init(OneDistrict(), OneDistrict(), MenuChoices()));
    std::vector<std::string> books;
    for (int duty = 1; duty <= 10; ++duty) {
      SCOPED_TRACE("duty " + std::to_string(duty));
      Seed(duty);  // loading draws numbers too
      Manage(duty);
      Serve(duty);
      ExpectAllLinksHold();
      // A fatal assertion in there ends that helper, not this loop, so one failed reload can be
      // followed by further failures.
      if (reloading) Reload();
      ExpectAllLinksHold();
      // Written after the reload, so anything that the save lost is missing from the text.
      books.push_back(Books());
    }
    return books;
  }

 private:
  static void Seed(int seed) { engine::SetChance(std::make_shared<engine::SeededRandom>(seed)); }

  // As a new gameplay scene would.
  void Enter(std::shared_ptr<LevelData> level) {
    // The old manager has to be gone, and a frame passed, before the new one is created. The new
    // one then gets its level and its city before the loading is finished, which needs both.
    Game().Object().Destroy();
    Frame();
    world.Create("GameManager").Add<GameManager>().SetLevelData(std::move(level));
    Game().cityArea = SmallCity({1, 1});
    FinishLoadingCityData(*Game().cityArea);
    // The flag is cleared as it is read. A level that comes from a save after that no longer
    // carries it, and so keeps its squads instead of getting a second set.
    if (std::exchange(Level().spawnNewSquads, false)) {
      InitialSquadGenerator::GenerateSquads(*Game().cityArea);
      PopulateShops();
    }
    Load();
    Game().StartInManagementDeployment(true);
  }

  void Reload() {
    const auto saved = GameSaves::ReadSave(GameSaves::GetLastSavePath().value());
    ASSERT_TRUE(saved && Init(saved));
    // Weak pointers watch the old level without keeping it alive.
    std::vector<std::weak_ptr<void>> old{Game().levelData, Game().cityArea};
    old.insert(old.end(), Level().squads.begin(), Level().squads.end());
    old.insert(old.end(), Level().members.begin(), Level().members.end());
    old.insert(old.end(), Level().gears.begin(), Level().gears.end());
    old.insert(old.end(), Level().dispatchers.begin(), Level().dispatchers.end());
    Enter(saved);
    // If one of them still holds, something reachable from the new game, or a ring of shared
    // pointers, is keeping a piece of the old level.
    EXPECT_THAT(old, Each(Property(&std::weak_ptr<void>::expired, true)));
  }

  template <class Kind>
  static std::shared_ptr<Kind> ForHire() {
    // Takes the first of its kind, which is the same person in both runs as long as the list keeps
    // its order. The exception ends the test with a readable message, where a null would crash
    // later.
    for (const auto& person : Level().buyableMembers)
      if (auto found = std::dynamic_pointer_cast<Kind>(person)) return found;
    throw std::runtime_error(std::string("nobody for hire: ") + Kind::typeName);
  }
  template <class Offers>
  static auto Unlocked(const Offers& offers, const std::string& id, auto idOf) {
    // idOf is a pointer to a member. As a projection it also works through the shared pointers in
    // the list.
    const auto found = std::ranges::find(offers, id, idOf);
    return found != offers.end() ? *found : throw std::runtime_error("still locked: " + id);
  }
  static std::shared_ptr<Squad> SquadWith(const std::string& vehicleId) {
    for (const auto& squad : Level().squads)
      if (squad->vehicle->ofTypeId == vehicleId) return squad;
    throw std::runtime_error("no squad with " + vehicleId);
  }

  // Does what the player does before this duty, and checks the bill.
  void Manage(int duty) {
    const ProgressData& progress = *Level().progressData;
    // The bill is kept separately, from the catalogue's prices, and compared with the level's
    // money at the end. A duty without a case must therefore cost nothing.
    int expected = Level().money;
    switch (duty) {
      case 1:
        Assign(ForHire<Dispatcher>(), *Game().cityArea->districts[1], true);
        expected -= 5000;
        break;
      case 3: {  // one is in hospital
        const auto recruit = ForHire<Policeman>();
        expected -= recruit->price;
        // The last argument decides about the price: with true the recruit is paid for, with
        // false, as in duty 6, somebody already employed is just placed.
        EXPECT_TRUE(Assign(recruit, SquadWith("ve_polcar"), true));
        break;
      }
      case 4: {
        const auto taser = Unlocked(progress.unlockedGears, "ge_taser", &GearType::id);
        Assign(*taser, SquadWith("ve_polvan")->members[0], true);
        Sell(*Unlocked(progress.unlockedGears, "ge_basic", &GearType::id));
        // What is sold brings half its price.
        expected += Gear("ge_basic").price / 2 - taser->price;
        UnlockFeature(ProgressUnlocks::Dog);
        break;
      }
      case 6: {  // the one who has recovered gets a motorbike
        const auto recovered = std::dynamic_pointer_cast<TeamMember>(Level().ReserveMembers().at(0));
        const auto squad = CreateSquad();
        EXPECT_TRUE(Assign(Unlocked(progress.unlockedVehicles, "ve_polbike", &Resource::ofTypeId), squad, true));
        // The new squad has its motorbike but no rider yet, so the squads don't pass until the
        // next step.
        EXPECT_FALSE(ValidateSquads());
        EXPECT_TRUE(Assign(recovered, squad, false));
        expected -= Vehicle("ve_polbike").price;
        break;
      }
      case 8: {
        const PredefinedSquad offer{.id = "dogs", .vehicleType = "ve_polpickup"};
        const auto& content = GameContent::instance();
        Buy(offer, {{ForHire<Policeman>(), content.GetGearTypeById("ge_basic")},
                    {ForHire<Dog>(), content.GetGearTypeById("ge_dog")}});
        // The 1500 and the 5000 are what the policeman and the dog cost; vehicle and kits are
        // charged at their own prices.
        expected -= Vehicle("ve_polpickup").price + 1500 + Gear("ge_basic").price + 5000 + Gear("ge_dog").price;
        break;
      }
      case 9:
        // The order matters: dissolving the squad puts its vehicle and crew into the reserve,
        // where the next two lines find them. The dismissal itself brings no money.
        RemoveSquad(SquadWith("ve_medtrans"), true);
        Sell(Level().ReserveVehicles().at(0));
        RemoveReservedMember(Level().ReserveMembers().at(0));
        expected += Vehicle("ve_medtrans").price / 2;
    }
    EXPECT_EQ(Level().money, expected);
    EXPECT_TRUE(ValidateSquads());
  }

  void Serve(int duty) {
    Game().StartDuty();
    int costs = Level().dispatchers.at(0)->GetSalary();
    AddReputation(50, ReputationInfo::Reason::finishScene);
    // Whoever is injured leaves the squad, so the loop below would miss the salary, which is still
    // due for this duty. The one who dies in duty 7 gets none.
    if (duty == 2) costs += Down("ve_polcar", 65)->GetSalary();
    if (duty == 7) Down("ve_firetruck", 0);
    // Done before the loop, so that the salary read there is the one after the gain in experience.
    SquadWith("ve_medvan")->members[0]->AddExperience(400);
    for (const auto& squad : Level().squads) {
      // The running cost of a vehicle is a hundredth of its price.
      costs += squad->GetVehicleType()->price / 100;
      for (const auto& member : squad->members) costs += member->GetSalary();
    }

    const int before = Level().money;
    Game().EndDuty(false);
    EXPECT_EQ(Level().money - before, 7000 + Level().dutiesStatistics.back()->financialAwards - costs);
    // The member injured in duty 2 is still there when duties 3 and 4 end and has left by the end
    // of duty 5, which is why duty 6 finds somebody in the reserve.
    EXPECT_THAT(Level().injuredMembers, SizeIs(duty >= 2 && duty < 5 ? 1 : 0));
    Game().CloseSummary();
  }

  static std::shared_ptr<TeamMember> Down(const std::string& vehicleId, float hp) {
    // Held here because the squad gives the member up. An hp of 0 means death, more than that the
    // hospital.
    const auto member = SquadWith(vehicleId)->members.back();
    member->hp = hp;
    TeamMemberInjured(member, 1);
    return member;
  }

  static void ExpectAllLinksHold() {
    const LevelData& level = Level();
    for (const auto& squad : level.squads) {
      // Pointers are compared, not contents: after loading, a squad must refer to the very vehicle
      // in the level's list and not to a twin that looks the same. The links back are checked as
      // well.
      EXPECT_THAT(level.vehicles, Contains(squad->vehicle));
      EXPECT_EQ(squad->vehicle->assignedSquad.lock(), squad);
      EXPECT_THAT(squad->members, IsSubsetOf(level.members));
      for (const auto& member : squad->members) EXPECT_EQ(member->assignedSquad.lock(), squad);
    }
    for (const auto& member : level.members) {
      EXPECT_THAT(level.gears, Contains(member->equippedGear));
      EXPECT_EQ(member->equippedGear->assignedTo.lock(), member);
    }
    EXPECT_EQ(Game().cityArea->districts[1]->GetDispatcher(), level.dispatchers.at(0));
  }

  static std::string Books() {
    const LevelData& level = Level();
    std::string text = engine::Format(
        "money {0}, points {1}, mails {2}, unlocked {3} + {4}\n", level.money, level.careerPoints, level.mails.size(),
        level.progressData->unlockedVehicles.size(), level.progressData->unlockedGears.size());
    // Lists people in the order in which they are stored, so a save that reorders a list is
    // noticed too.
    const auto list = [&](const std::string& title, const auto& people) {
      text += title + ":";
      for (const auto& person : people)
        text += engine::Format(" {0} ({1}, {2}, earns {3}, searches {4})", person->FullName(), person->OccupationName(),
                               person->experience, person->GetSalary(), person->GetSearchSkill());
      text += "\n";
    };
    for (const auto& squad : level.squads) list(squad->Name + " in " + squad->vehicle->ofTypeId, squad->members);
    list("reserve", level.ReserveMembers());
    list("hospital", level.injuredMembers);
    list("for hire", level.buyableMembers);
    for (const auto& kit : level.gears) {
      const auto wearer = kit->assignedTo.lock();
      text += kit->ofTypeId + ": " + (wearer ? wearer->FullName() : "in store") + "\n";
    }
    return text;
  }

  // Setting the source returns the one before, which the destructor needs. This happens while the
  // fixture is built, ahead of the first draw in Play.
  const std::shared_ptr<engine::RandomSource> chance_ = engine::SetChance(std::make_shared<engine::SeededRandom>());
};

TEST_F(TenDuties, AddUpAndGoTheSameWayIfTheGameIsLoadedAfterEach) {
  const auto straight = Play(false), reloaded = Play(true);
  // Stops at the first duty that differs, since those after it would differ as a consequence. What
  // follows looks at the end of the reloaded run.
  for (size_t duty = 0; duty < straight.size(); ++duty) ASSERT_EQ(straight[duty], reloaded[duty]) << duty + 1;

  EXPECT_EQ(Level().dutyNumber, 10);
  // The motorbike of duty 6 and the dogs of duty 8 have joined, and the medical transport of duty
  // 9 has gone.
  EXPECT_THAT(Level().squads, SizeIs(6));
  const Statistics total = GetGlobalStats();
  // Duty 2 brought the injury and duty 7 the death.
  EXPECT_EQ(std::tuple(total.injuredMembersCount, total.deathMembersCount), std::tuple(1, 1));
  EXPECT_EQ(UnassignedGearCount(Gear("ge_fire")), 0);       // the dead keep their kits
  EXPECT_EQ(UnassignedGearCount(Gear("ge_paramedic")), 1);  // the dismissed don't
}

}  // namespace
