#include "level/progressdata.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/membertype.h"
#include "catalogue/vehicletype.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/mails.h"
#include "staff/vehicleinstance.h"

namespace corvantis {
namespace {

struct Feature {
  ProgressUnlocks feature;
  std::string_view name;
  bool ProgressData::*flag;
};

constexpr Feature FEATURES[] = {
    {ProgressUnlocks::TeamMemberSwap, "teamMemberSwapUnlocked", &ProgressData::teamMemberSwapUnlocked},
    {ProgressUnlocks::GearSwap, "gearSwapUnlocked", &ProgressData::gearSwapUnlocked},
    {ProgressUnlocks::VehicleSwap, "vehicleSwapUnlocked", &ProgressData::vehicleSwapUnlocked},
    {ProgressUnlocks::NewSquad, "newSquadUnlocked", &ProgressData::newSquadUnlocked},
    {ProgressUnlocks::PredefinedSquad, "predefinedSquadsUnlocked", &ProgressData::predefinedSquadsUnlocked},
    {ProgressUnlocks::Dispatchers, "dispatchersUnlocked", &ProgressData::dispatchersUnlocked},
    {ProgressUnlocks::Reinforcements, "reinforcementsUnlocked", &ProgressData::reinforcementsUnlocked},
    {ProgressUnlocks::AreaFire, "areaFireUnlocked", &ProgressData::areaFireUnlocked},
    {ProgressUnlocks::AdvancedMembers, "advancedMembersUnlock", &ProgressData::advancedMembersUnlock},
    {ProgressUnlocks::Dog, "dogUnlock", &ProgressData::dogUnlock},
    {ProgressUnlocks::Robot, "defuseRobotUnlock", &ProgressData::defuseRobotUnlock},
};

template <class Type>
std::vector<std::string> ReleasedUpTo(int duty, const std::vector<std::shared_ptr<Type>>& types) {
  std::vector<std::string> ids;
  for (const auto& type : types)
    if (type->unlockOnDuty >= 0 && type->unlockOnDuty <= duty) ids.push_back(type->id);
  return ids;
}

}  // namespace

void ProgressData::Describe(engine::Members<ProgressData>& m) {
  for (const Feature& feature : FEATURES) m(feature.name, feature.flag);
  m("maxUnlockedCareerStage", &ProgressData::maxUnlockedCareerStage);
  m("unlockedVehicles", &ProgressData::unlockedVehicles)("unlockedGears", &ProgressData::unlockedGears);
}

void ProgressData::Unlock(ProgressUnlocks feature) {
  const auto found = std::ranges::find(FEATURES, feature, &Feature::feature);
  if (found != std::end(FEATURES)) this->*found->flag = true;
  UnlockedFeatures(*this);
}

void ProgressData::Unlock(CareerStage stage) {
  if (stage <= maxUnlockedCareerStage) return;
  maxUnlockedCareerStage = stage;
  UnlockedFeatures(*this);
}

bool ProgressData::CanHire(MemberType kind) const {
  switch (kind) {
    case MemberType::POLICE_SERGEANT:
    case MemberType::FIRE_SERGEANT:
    case MemberType::DOCTOR:
      return advancedMembersUnlock;
    case MemberType::DOG:
      return dogUnlock;
    case MemberType::ROBOT:
      return defuseRobotUnlock;
    default:
      return true;
  }
}

bool ProgressData::HasVehicle(std::string_view id) const {
  return std::ranges::count(unlockedVehicles, id, &VehicleInstance::ofTypeId) > 0;
}

bool ProgressData::HasGear(std::string_view id) const {
  return std::ranges::count(unlockedGears, id, &GearType::id) > 0;
}

void ProgressData::UnlockVehicles(const std::vector<std::string>& ids) {
  Vehicles added;
  for (const std::string& id : ids) {
    if (HasVehicle(id)) continue;
    if (GameContent::instance().GetVehicleTypeById(id))
      added.push_back(unlockedVehicles.emplace_back(std::make_shared<VehicleInstance>(id)));
    else
      engine::LogWarning("There is no vehicle '" + id + "' to unlock");
  }
  LevelDataHelper::SendVehicleMails(added);
  UnlockedVehicles(added);
}

void ProgressData::UnlockGears(const std::vector<std::string>& ids) {
  const Gears& catalogue = GameContent::instance().GetAllGears();
  Gears types;
  for (const std::string& id : ids) {
    if (HasGear(id)) continue;
    if (const auto type = std::ranges::find(catalogue, id, &GearType::id); type != catalogue.end())
      types.push_back(*type);
    else
      engine::LogWarning("There is no gear '" + id + "' to unlock");
  }
  if (!types.empty()) UnlockGears(types);
}

void ProgressData::UnlockGears(const Gears& types) {
  Gears added;
  for (const auto& type : types)
    if (!HasGear(type->id)) added.push_back(unlockedGears.emplace_back(type));
  LevelDataHelper::SendGearMails(added);
  UnlockedGears(unlockedGears, added);
}

void ProgressData::UnlockBasedOnDutyNumber() {
  const LevelData& level = LevelDataHelper::Level();
  const int duty = level.dutyNumber + level.dutiesFromStartingStage + 1;
  UnlockVehiclesBasedOnDuty(duty);
  UnlockGearsBasedOnDuty(duty);
}

void ProgressData::UnlockVehiclesBasedOnDuty(int duty) {
  const auto vehicles = ReleasedUpTo(duty, GameContent::instance().GetAllVehiclesCanBeUnlockToBuy());
  if (!vehicles.empty()) UnlockVehicles(vehicles);
}

void ProgressData::UnlockGearsBasedOnDuty(int duty) {
  UnlockGears(ReleasedUpTo(duty, GameContent::instance().GetAllGears()));
}

void ProgressData::AddCustomGear(const std::shared_ptr<GearType>& type) {
  if (!HasGear(type->id)) unlockedGears.push_back(type);
  UnlockedGears(unlockedGears, {type});
}

void ProgressData::HideCustomGear(GearType& type) {
  type.hiddenInShop = true;
  for (const auto& own : unlockedGears)
    if (own->id == type.id) own->hiddenInShop = true;
  UnlockedGears(unlockedGears, {});
}

bool ProgressData::Merge(const ProgressData& other) {
  bool gained = other.maxUnlockedCareerStage > maxUnlockedCareerStage;
  if (gained) maxUnlockedCareerStage = other.maxUnlockedCareerStage;
  for (const Feature& feature : FEATURES)
    if (other.*feature.flag && !(this->*feature.flag)) this->*feature.flag = gained = true;
  return gained;
}

int ProgressData::GetUnlockCount() const {
  const auto last = std::ranges::find(FEATURES, ProgressUnlocks::AreaFire, &Feature::feature);
  const auto unlocked =
      std::count_if(FEATURES, last + 1, [this](const Feature& feature) { return this->*feature.flag; });
  return static_cast<int>(unlocked) + static_cast<int>(maxUnlockedCareerStage);
}

}  // namespace corvantis
