#include "catalogue/predefinedsquad.h"
#include "city/location.h"
#include "config/careerconfig.h"
#include "config/gameconfig.h"
#include "level/progressdata.h"
#include "map/records/districtsdata.h"
#include "staff/squadfactory.h"
#include "staff/squadstart.h"
#include "support/logrecord.h"
#include "support/management.h"
#include "support/smallcity.h"

namespace {

using namespace corvantis;
using namespace testing;
using Squads = Management;

TEST_F(Squads, TheBestDrivesUnlessAllDo) {
  Vehicle("ve_polvan").teammembersSeats = 4;
  const auto squad = FullSquad("ve_polvan");
  for (int seat = 0; const float skill : {0.f, 0.8f, 0.f, 0.8f}) squad->members[seat++]->drivingSkill = skill;
  EXPECT_EQ(squad->GetDriver(), squad->members[1]);
  Vehicle("ve_polvan").allDrive = true;
  EXPECT_EQ(squad->GetDriver(), squad->members[0]);
}

TEST_F(Squads, TheTankNeverOverflowsButRunsBelowEmpty) {
  Vehicle("ve_firetruck").waterCapacity = 20;
  const auto squad = FullSquad("ve_firetruck");
  std::string told;
  squad->OnOutOfWater.Add(this, [&] { told += "empty "; });
  squad->OnWaterAmountChanged.Add(this, [&] { told += std::to_string(int(squad->WaterAmount())) + " "; });
  squad->SetStartingWater();
  squad->SubstractWater(5);
  squad->AddWater(6);
  squad->SubstractWater(20);
  squad->SubstractWater(3);
  EXPECT_EQ(told, "20 15 20 empty 0 empty -3 ");
}

TEST_F(Squads, StartAtAStationOfTheirServiceAndRememberTheirHome) {
  const auto city = SmallCity({1, 1});
  const auto police = FullSquad("ve_polcar");
  const auto station = FindStartingPointForSquad(*police, *city->districts[1]);
  EXPECT_EQ(station->position, (engine::Vector3{15, 0, -5}));
  EXPECT_EQ(FindStartingPointForSquad(*police, *city)->poiType, PoiType::POLICE_STATION);
  const auto nowhere = FindStartingPointForSquad(*FullSquad("ve_medvan"), *city);
  ASSERT_THAT(city->districts, Contains(nowhere->district.lock()));
  EXPECT_EQ(nowhere->position, nowhere->district.lock()->shape.CenterPoint());

  EXPECT_FALSE(police->DispatcherAssignedToPlace(*city));
  police->AssignToPlace(station->position, *city);
  EXPECT_GT(police->assignedToPlace->x, 1'000'000);  // map coordinates stay true when the city grows
  EXPECT_LT((*police->DispatcherAssignedToPlace(*city) - station->position).SquaredLength(), 1e-4f);
  police->dispatcherAssignedToPlace = engine::Vector3{1, 0, 1};
  EXPECT_EQ(police->DispatcherAssignedToPlace(*city), (engine::Vector3{1, 0, 1}));
}

TEST_F(Squads, CareerPointsEarnSquadsOnceAndNewDistrictsGetThemInTurns) {
  Config::instance().devConfig.game->vehicleAssigmentPerCareerPoints->vehiclePerCareerPoints = {
      {2, {"ve_firetruck", "ve_medvan", "ve_polvan", "ve_polcar", "ve_medtrans"}},
      {2, {"ve_ladder"}},
      {4, {"ve_polcar", "ve_gone"}},
      {9, {"ve_medvan"}}};
  std::vector<std::string> placed;
  LevelDataHelper::SquadEntersMap.Add(this, [&](const std::shared_ptr<Squad>& squad, District* district) {
    placed.push_back(squad->Name + " " + squad->vehicle->ofTypeId + " " + std::to_string(district->Id()));
    EXPECT_THAT(squad->members,
                AllOf(SizeIs(squad->MaxMemberCount()), Each(Pointee(Field(&TeamMember::type, squad->Type())))));
  });
  const auto generate = [&](std::vector<int> careerPoints) {
    InitialSquadGenerator::GenerateSquads(*SmallCity(careerPoints));
    return std::exchange(placed, {});
  };

  EXPECT_THAT(generate({1}), IsEmpty());
  EXPECT_THAT(generate({1, 1}), ElementsAre("Squad 1 ve_polvan 1", "Squad 2 ve_polcar 2", "Squad 3 ve_medvan 1",
                                            "Squad 4 ve_medtrans 2", "Squad 5 ve_firetruck 1"));
  EXPECT_THAT(generate({1, 1}), IsEmpty());
  const LogRecord log;
  EXPECT_THAT(generate({1, 1, 2}), ElementsAre("Squad 6 ve_polcar 3"));
  EXPECT_THAT(log.lines, Contains("Couldn't found vehicle type with id ve_gone"));
  EXPECT_THAT(generate({1, 1, 7}), ElementsAre(MatchesRegex("Squad 7 ve_medvan [123]")));
  EXPECT_EQ(Level().gears.size(), Level().members.size());
}

TEST_F(Squads, NewDistrictsAreThoseListedForTheStage) {
  const auto city = SmallCity({1, 1, 1});
  Level().neighboursData = std::make_shared<DistrictsData>();
  Level().neighboursData->stagesDistricts = {{{1}}, {{3, 9}}};
  Level().stage = 2;
  EXPECT_THAT(InitialSquadGenerator::GetNewDistricts(Level(), *city), ElementsAre(city->districts[2]));
  Level().stage = 3;
  EXPECT_THAT(InitialSquadGenerator::GetNewDistricts(Level(), *city), IsEmpty());
}

TEST_F(Squads, RandomOnesUseUnlockedVehiclesOnly) {
  EXPECT_FALSE(LevelDataHelper::AddRandomSquad(ObjectType::FIRE));
  Level().progressData->UnlockVehicles({"ve_polcar", "ve_ladder", "ve_techtruck"});
  Vehicle("ve_techtruck").spawnChance = 0;
  for (int i = 0; i < 5; ++i)
    EXPECT_EQ(LevelDataHelper::AddRandomSquad(ObjectType::FIRE)->vehicle->ofTypeId, "ve_ladder");
  EXPECT_THAT(Level().squads, SizeIs(5));
}

TEST_F(Squads, ReinforcementsAreNumberedByDutyAndLeaveNothingBehind) {
  const PredefinedSquad offer{.vehicleType = "ve_polvan",
                              .members = {{"ge_swat", MemberType::POLICE_SERGEANT}, {"", MemberType::DOG}}};
  SquadFactory factory;
  auto squad = factory.CreateReinforcement(offer);
  EXPECT_EQ(squad->Name, "Reinforcement 1");
  EXPECT_TRUE(squad->reinforcements);
  ASSERT_THAT(squad->members, SizeIs(2));
  EXPECT_EQ(squad->members[0]->equippedGear->ofTypeId, "ge_swat");
  EXPECT_EQ(squad->members[1]->equippedGear->ofTypeId, "ge_dog");

  const auto shown = NewTeamMember(MemberType::POLICEMAN);
  const auto second = factory.CreateReinforcement(offer, {shown});
  EXPECT_EQ(second->Name, "Reinforcement 2");
  EXPECT_THAT(second->members, ElementsAre(shown));
  factory.ResetCounter();
  EXPECT_EQ(factory.CreateReinforcement(offer)->Name, "Reinforcement 1");

  const std::weak_ptr<void> parts[] = {squad->vehicle, squad->members[0], squad->members[0]->equippedGear};
  squad.reset();
  for (const auto& part : parts) EXPECT_TRUE(part.expired());
}

}  // namespace
