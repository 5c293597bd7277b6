// What the player has earned. Each level has its own; one more is shared by all games.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "config/enums/careerstage.h"
#include "core/update/gameevent.h"
#include "engine/base/members.h"

namespace corvantis {

class GearType;
class VehicleInstance;
enum class MemberType;

enum class ProgressUnlocks {
  Nothing = 0,
  TeamMemberSwap = 1,
  GearSwap = 2,
  VehicleSwap = 4,
  NewSquad = 8,
  PredefinedSquad = 16,
  Dispatchers = 32,
  Reinforcements = 64,
  AreaFire = 128,
  AdvancedMembers = 256,
  Dog = 512,
  Robot = 1024
};
ENUMERATORS(ProgressUnlocks, Nothing, TeamMemberSwap, GearSwap, VehicleSwap, NewSquad, PredefinedSquad, Dispatchers,
            Reinforcements, AreaFire, AdvancedMembers, Dog, Robot)

class ProgressData {
 public:
  static constexpr const char* typeName = "ProgressData";
  static void Describe(engine::Members<ProgressData>& members);

  using Vehicles = std::vector<std::shared_ptr<VehicleInstance>>;
  using Gears = std::vector<std::shared_ptr<GearType>>;

  bool teamMemberSwapUnlocked = false;
  bool gearSwapUnlocked = false;
  bool vehicleSwapUnlocked = false;
  bool newSquadUnlocked = false;
  bool predefinedSquadsUnlocked = false;
  bool dispatchersUnlocked = false;
  bool reinforcementsUnlocked = false;
  bool areaFireUnlocked = false;
  bool advancedMembersUnlock = false;  // sergeants and doctors are for hire
  bool dogUnlock = false;
  bool defuseRobotUnlock = false;
  CareerStage maxUnlockedCareerStage = CareerStage::MIDDLE;
  // What the shops sell, in the order of unlocking.
  Vehicles unlockedVehicles;
  Gears unlockedGears;

  static inline GameEvent<const ProgressData&> UnlockedFeatures{"UnlockedFeatures"};
  static inline GameEvent<const Vehicles&> UnlockedVehicles{"UnlockedVehicles"};       // the new ones
  static inline GameEvent<const Gears&, const Gears&> UnlockedGears{"UnlockedGears"};  // all, and the new ones

  bool CanHire(MemberType kind) const;
  // By id: after loading, the level's types are copies of the catalogue's.
  bool HasVehicle(std::string_view id) const;
  bool HasGear(std::string_view id) const;

  // One feature; Nothing only announces the state again.
  void Unlock(ProgressUnlocks feature);
  void Unlock(CareerStage stage);
  // Mails tell of what is new. Ids that the catalogue doesn't know are skipped.
  void UnlockVehicles(const std::vector<std::string>& ids);
  void UnlockGears(const std::vector<std::string>& ids);
  void UnlockGears(const Gears& types);
  // What the catalogue releases up to the coming duty of the running game; its halves, up to any duty.
  void UnlockBasedOnDutyNumber();
  void UnlockVehiclesBasedOnDuty(int duty);
  void UnlockGearsBasedOnDuty(int duty);

  void AddCustomGear(const std::shared_ptr<GearType>& type);
  void HideCustomGear(GearType& type);

  // Gains the other's features and stage without a word; says whether that was anything.
  bool Merge(const ProgressData& other);
  // How far the player has come, from 0 to 11: the features up to the large fires, and the number of the stage.
  int GetUnlockCount() const;
};

}  // namespace corvantis
