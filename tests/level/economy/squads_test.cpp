#include "config/technicalconfig.h"
#include "core/text/lxmanager.h"
#include "level/duty.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "support/logrecord.h"
#include "support/management.h"

namespace {

using namespace corvantis;
using namespace LevelDataHelper;
using namespace testing;
using enum MemberType;
using SquadEditor = Management;

std::shared_ptr<VehicleInstance> InShop(const char* id) { return std::make_shared<VehicleInstance>(id); }
std::string Text(const std::string& key) { return LXManager::Get("text.descriptions." + key); }

TEST_F(SquadEditor, ANewSquadTakesTheLowestFreeNumberAndStaysOnlyWithAVehicle) {
  const auto first = FullSquad("ve_polcar");
  FullSquad("ve_polcar");
  RemoveSquad(first, true);
  const auto second = Level().squads.front();
  EXPECT_EQ(second->Name, "Squad 2");
  EXPECT_EQ(second->number, 1) << "its card's";
  RenameSquad(second, "Harbor");
  EXPECT_EQ(second->Name, "Harbor");
  RenameSquad(second, "");
  EXPECT_EQ(second->Name, "Squad 2");
  Heard();
  EXPECT_EQ(CreateSquad()->Name, "Squad 1");
  EXPECT_THAT(Heard(), ElementsAre("squads", "garage", "new unit"));
  EXPECT_EQ(EmptySquad(), Level().squads.front());
  DeleteCreatedSquad();
  EXPECT_THAT(Level().squads, SizeIs(1));

  const auto squad = CreateSquad();
  Heard();
  EXPECT_TRUE(Assign(InShop("ve_medvan"), squad, true));
  EXPECT_THAT(Heard(), ElementsAre("money", "bought", "garage", "squad", "on map"));
  EXPECT_EQ(Level().money, 50000 - Vehicle("ve_medvan").price);
  EXPECT_EQ(GetBoughtUnitCount(ObjectType::MEDICAL), 1);
  EXPECT_EQ(GetBoughtDispatcherCount(), 0);
  EXPECT_FALSE(EmptySquad());
  DeleteCreatedSquad();
  EXPECT_EQ(Level().squads.front()->vehicle, Level().vehicles.back());
  EXPECT_EQ(GenerateSquadId(Level()), "3");
}

TEST_F(SquadEditor, ASmallerVehicleSendsAllWhoDontFitToTheReserve) {
  Vehicle("ve_polvan").teammembersSeats = 20;
  Vehicle("ve_polcar").teammembersSeats = 2;
  const auto squad = FullSquad("ve_polvan");
  const auto van = squad->vehicle;
  const auto crew = squad->members;

  EXPECT_FALSE(Assign(InShop("ve_medvan"), squad, true));
  EXPECT_THAT(warnings, ElementsAre(StartsWith("The vehicle (")));
  EXPECT_EQ(Level().money, 50000);

  EXPECT_FALSE(Assign(InShop("ve_polcar"), squad, true));  // a swap answers false although it was made
  EXPECT_EQ(squad->vehicle->ofTypeId, "ve_polcar");
  EXPECT_THAT(squad->members, ElementsAre(crew[0], crew[1]));
  EXPECT_THAT(Level().ReserveMembers(), SizeIs(18));
  EXPECT_THAT(Level().ReserveVehicles(), ElementsAre(van));
  const auto heard = Heard();
  EXPECT_THAT(std::span(heard).last(4), ElementsAre("garage", "squad", "off map", "on map"));
}

TEST_F(SquadEditor, NobodyIsHiredForASeatThatIsntThere) {
  const auto recruit = Offer(POLICEMAN);
  const auto full = FullSquad("ve_polcar");
  EXPECT_FALSE(Assign(recruit, full, true));
  EXPECT_FALSE(Assign(Offer(MEDIC), full, true));
  EXPECT_FALSE(Assign(recruit, CreateSquad(), true));
  EXPECT_THAT(warnings, ElementsAre("This squad is full.", StartsWith("This person ("), StartsWith("This person (")));
  EXPECT_EQ(Level().money, 50000);
  EXPECT_THAT(Level().buyableMembers, SizeIs(2));
}

TEST_F(SquadEditor, AReplacementKeepsTheSeat) {
  Vehicle("ve_polvan").teammembersSeats = 3;
  const auto other = FullSquad("ve_polcar"), squad = FullSquad("ve_polvan");
  const auto crew = squad->members;
  const auto recruit = Offer(DOG), colleague = other->members[0];
  Heard();
  EXPECT_TRUE(Assign(recruit, squad, true, crew[1]));
  EXPECT_THAT(Heard(), ElementsAre("money", "offers", "staff shop", "reserve", "squad"));
  EXPECT_THAT(squad->members, ElementsAre(crew[0], recruit, crew[2]));
  EXPECT_TRUE(Assign(recruit, squad, false, recruit));
  EXPECT_THAT(squad->members, ElementsAre(crew[0], recruit, crew[2]));

  EXPECT_TRUE(Assign(colleague, squad, false, recruit));
  EXPECT_THAT(squad->members, ElementsAre(crew[0], colleague, crew[2]));
  EXPECT_THAT(other->members, Not(Contains(colleague)));
  EXPECT_THAT(Level().ReserveMembers(), ElementsAre(crew[1], recruit));

  Unassign(squad, colleague);
  EXPECT_TRUE(Assign(recruit, squad, false));
  EXPECT_THAT(squad->members, ElementsAre(crew[0], crew[2], recruit));
}

TEST_F(SquadEditor, GearComesFromTheShopOrTheStore) {
  Vehicle("ve_polcar").teammembersSeats = 2;
  const auto crew = FullSquad("ve_polcar")->members;
  const auto basic = crew[0]->equippedGear;
  Assign(Gear("ge_fire"), crew[0], true);
  EXPECT_THAT(warnings, ElementsAre(StartsWith("The gear (")));
  Assign(Gear("ge_unarmed"), crew[0], true);
  EXPECT_EQ(Level().money, 50000 - Gear("ge_unarmed").price);
  EXPECT_EQ(crew[0]->equippedGear, Level().gears.back());
  EXPECT_TRUE(PoliceHasGuns());

  Assign(Gear("ge_unarmed"), crew[1], false);  // the only one is worn
  EXPECT_FALSE(crew[1]->equippedGear);
  EXPECT_FALSE(PoliceHasGuns());
  Assign(Gear("ge_basic"), crew[1], false);
  EXPECT_EQ(crew[1]->equippedGear, basic);
}

TEST_F(SquadEditor, ADissolvedSquadLeavesAllToTheReserveAndTheDismissedLeaveTheirGear) {
  auto squad = FullSquad("ve_polcar");
  const auto member = squad->members[0];
  RemoveReservedMember(member);
  EXPECT_THAT(Level().members, Contains(member));

  Level().unitGroups[2] = std::vector{squad};
  const std::weak_ptr gone = squad;
  RemoveSquad(std::move(squad), true);
  EXPECT_TRUE(gone.expired());
  EXPECT_THAT(Level().ReserveVehicles(), SizeIs(1));
  EXPECT_EQ(Level().ReserveMembers().size(), Level().members.size());

  RemoveReservedMember(member);
  EXPECT_THAT(Level().members, Not(Contains(member)));
  EXPECT_EQ(UnassignedGearCount(Gear("ge_basic")), 1);
}

TEST_F(SquadEditor, ValidationNamesEverySquadThatIsntReady) {
  const auto withCrew = [](const char* vehicle, std::vector<MemberType> kinds) {
    const auto squad = CreateSquad();
    if (vehicle) InShop(vehicle)->AssignSquad(squad);
    for (const MemberType kind : kinds) NewTeamMember(kind)->AssignSquad(squad);
    return squad;
  };
  withCrew("ve_polcar", {DOG, POLICEMAN});
  withCrew("ve_horse", {DOG})->members[0]->drivingSkill = 0.01f;  // who rides may be alone
  EXPECT_TRUE(ValidateSquads());

  withCrew(nullptr, {POLICEMAN});
  withCrew("ve_horse", {POLICEMAN, DOG, ROBOT});
  withCrew("ve_polcar", {DOG, ROBOT});
  withCrew("ve_polcar", {});
  withCrew(nullptr, {});
  EXPECT_FALSE(ValidateSquads());
  EXPECT_THAT(warnings, ElementsAre(Text("No members and no vehicle assigned to squad"), Text("No members assigned"),
                                    Text("Members of this squad cannot go on a duty alone."),
                                    Text("Some members of this squad cannot be transported on this type of vehicle."),
                                    "This squad has no vehicle."));
  Config::instance().devConfig.validation->validateSquads = false;
  EXPECT_TRUE(ValidateSquads());
}

TEST_F(SquadEditor, ALoadedGameDropsVehiclesThatTheCatalogueLost) {
  const auto unknown = [] {
    auto vehicle = std::make_shared<VehicleInstance>();
    vehicle->ofTypeId = "ve_modded";
    return vehicle;
  };
  const auto kept = FullSquad("ve_medvan"), lost = CreateSquad();
  Level().vehicles.emplace_back(unknown())->AssignSquad(lost);
  const auto member = Level().members.emplace_back(NewTeamMember(POLICEMAN));
  member->AssignSquad(lost);
  Level().progressData->unlockedVehicles = {unknown(), InShop("ve_polcar")};
  Heard();

  const LogRecord log;
  UpdateGameData();
  EXPECT_THAT(Level().squads, ElementsAre(kept));
  EXPECT_THAT(Level().vehicles, ElementsAre(kept->vehicle));
  EXPECT_THAT(Level().ReserveMembers(), ElementsAre(member));
  EXPECT_THAT(Level().progressData->unlockedVehicles, SizeIs(1));
  EXPECT_THAT(log.lines, Contains("removed squad with non-existing vehicle: ve_modded"));
  EXPECT_THAT(Heard(), ElementsAre("off map", "reserve", "squads", "squads", "reserve", "hospital", "staff shop",
                                   "garage", "money"));
}

}  // namespace
