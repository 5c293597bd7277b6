/*
 * Checks vehicles, staff and squads as the player's resources: how a vehicle finds its type, how
 * it moves between squads, how lists are grouped and sorted, and when a ready-made squad is
 * available. The fixture loads the catalogue that vehicles need to resolve their ids; the tests of
 * the sort orders build their objects by hand and do without it. The Compare functions return a
 * negative number when the first argument comes first, and SortWith puts a list in order by such a
 * function.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "config/playerconfig.h"
#include "core/collections/lists.h"
#include "level/progressdata.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"
#include "staff/vehicleinstancecount.h"
#include "support/catalogue.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using namespace testing;

class Resources : public Test {
 protected:
  static std::shared_ptr<VehicleInstance> Vehicle(const char* id) { return std::make_shared<VehicleInstance>(id); }

  const KeepSettings settings;
  const Catalogue catalogue;
};

TEST_F(Resources, AnUnknownVehicleBecomesAnAmbulanceUnlessItComesFromASave) {
  const LogRecord log;
  EXPECT_EQ(Vehicle("sledge")->GetVehicleType()->id, "ve_medvan");
  EXPECT_THAT(log.lines, ElementsAre("VehicleType sledge does not exist, using default ve_medvan"));

  // The id is set from outside here, as loading does, so the constructor's replacement does not
  // take place. The type stays null, and the queries must cope with that.
  VehicleInstance loaded;
  loaded.ofTypeId = "sledge";
  EXPECT_FALSE(loaded.GetVehicleType());
  EXPECT_EQ(loaded.Type(), ObjectType::NONE);
  EXPECT_EQ(loaded.GetMaintenance(), 0);
}

TEST_F(Resources, AVehicleMovesBetweenSquadsAndStartsPolicePatrolsOnce) {
  Config::instance().playerConfig.options.gameplay.autoPatrolling = true;
  const auto first = std::make_shared<Squad>(), second = std::make_shared<Squad>();
  // No other owner remains after this statement, so the squad itself has to keep the vehicle
  // alive.
  Vehicle("ve_polcar")->AssignSquad(first);
  EXPECT_TRUE(first->isPatrollingOn);

  // Switched off by hand. When the same vehicle comes back to this squad, it must not switch
  // patrolling on again, since that happens just at its first assignment.
  first->isPatrollingOn = false;
  first->vehicle->AssignSquad(second);
  EXPECT_FALSE(first->vehicle);
  // Both directions have to agree after a move: the old squad has lost the vehicle, and the
  // vehicle points back to the new squad.
  EXPECT_EQ(second->vehicle->assignedSquad.lock(), second);
  second->vehicle->AssignSquad(first);
  EXPECT_FALSE(first->isPatrollingOn);
  first->vehicle->AssignSquad(nullptr);
  EXPECT_FALSE(first->vehicle);

  // A new vehicle has its first assignment still ahead of it and so starts patrols, even in a
  // squad that had another one before.
  Vehicle("ve_polcar")->AssignSquad(second);
  EXPECT_TRUE(second->isPatrollingOn);
  second->vehicle->AssignSquad(nullptr);
  Vehicle("ve_medvan")->AssignSquad(second);
  EXPECT_FALSE(second->isPatrollingOn) << "medics have no switch for it";
}

TEST_F(Resources, TheReserveHasOneRowForEachType) {
  const std::vector vehicles = {Vehicle("ve_medvan"), Vehicle("ve_polcar"), Vehicle("ve_medvan")};
  // The row shows the first vehicle of its type, and the rows keep the order in which the types
  // first appear.
  EXPECT_THAT(VehicleInstanceCount::Group(vehicles), ElementsAre(FieldsAre(vehicles[0], 2), FieldsAre(vehicles[1], 1)));
}

TEST(SortOrders, OfVehicles) {
  const auto make = [](const char* id, ObjectType type, int price, float speed) {
    VehicleType vehicle;
    vehicle.id = id, vehicle.type = type, vehicle.price = price, vehicle.maxSpeed = speed;
    return vehicle;
  };
  const auto sorted = [&](VehicleSortOrder order) {
    // The speeds 80 and 80.5 differ by less than one and count as equal. That is why a stays ahead
    // of b in the order by speed, as it was in the list.
    std::vector list = {make("a", ObjectType::FIRE, 1, 80), make("b", ObjectType::POLICE, 3, 80.5f),
                        make("c", ObjectType::POLICE, 2, 120)};
    SortWith(list, [&](const auto& x, const auto& y) { return VehicleType::Compare(&x, &y, order); });
    return list[0].id + list[1].id + list[2].id;
  };
  EXPECT_EQ(sorted(VehicleSortOrder::PRICE), "bca");
  EXPECT_EQ(sorted(VehicleSortOrder::SPEED), "cab");
  EXPECT_EQ(sorted(VehicleSortOrder::SERVICE), "cba");
}

TEST(SortOrders, OfStaff) {
  Policeman officer;
  Medic medic;
  officer.price = 1, officer.drivingSkill = 0.9f;
  medic.price = 2, medic.drivingSkill = 0.6f;
  // The dearer comes first, so the medic with price 2 is ahead of the officer with 1. The better
  // driver likewise comes first.
  EXPECT_GT(PersonResource::Compare(&officer, &medic, MemberSortOrder::PRICE), 0);
  for (const auto order : {MemberSortOrder::DRIVING, MemberSortOrder::ACCURACY, MemberSortOrder::SERVICE})
    EXPECT_LT(PersonResource::Compare(&officer, &medic, order), 0);
  // A missing person is sorted to the end.
  EXPECT_EQ(PersonResource::Compare(nullptr, &medic, MemberSortOrder::PRICE), 1);
}

TEST(SortOrders, NoComparisonLosesAnElement) {
  std::vector<int> list(100);
  std::iota(list.begin(), list.end(), 0);
  const std::vector<int> before = list;
  SortWith(list, [](int, int) { return -1; });
  // The answers run 0, 1, -1 and start over, whatever the elements are. Such contradictions are
  // undefined behaviour for std::sort, so SortWith must not hand them on to it.
  SortWith(list, [answer = 0](int, int) mutable { return ++answer % 3 - 1; });
  EXPECT_THAT(list, UnorderedElementsAreArray(before));
}

TEST_F(Resources, AReadyMadeSquadNeedsItsVehicleKitsAndOccupations) {
  // The dog has no kit, so its place in the squad depends on dogUnlock alone.
  const PredefinedSquad squad{.vehicleType = "ve_polcar",
                              .members = {{"ge_basic", MemberType::POLICEMAN}, {"", MemberType::DOG}}};
  ProgressData all;
  all.unlockedVehicles = {Vehicle("ve_polcar")};
  all.unlockedGears = {GameContent::instance().GetGearTypeById("ge_basic")};
  all.dogUnlock = true;
  EXPECT_TRUE(squad.IsAvailable(all));

  // Each copy lacks exactly one thing, so a condition that IsAvailable forgets makes one of them
  // pass. Owning a police vehicle of another type is not enough.
  ProgressData lacking[] = {all, all, all};
  lacking[0].unlockedVehicles = {Vehicle("ve_polvan")};
  lacking[1].unlockedGears.clear();
  lacking[2].dogUnlock = false;
  for (const ProgressData& progress : lacking) EXPECT_FALSE(squad.IsAvailable(progress));
}

}  // namespace
}  // namespace corvantis
