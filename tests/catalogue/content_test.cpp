// The content that the game ships with.
#include <gmock/gmock.h>

#include <set>

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "content/people/namesdatabase.h"
#include "engine/files/file.h"
#include "staff/occupation.h"
#include "staff/occupations.h"
#include "staff/vehicleinstance.h"
#include "support/catalogue.h"
#include "support/datafolder.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using namespace testing;

GameContent& Content() { return GameContent::instance(); }

// The list is a copy, so appending the reinforcements leaves the catalogue itself unchanged.
GameContent::List<PredefinedSquad> AllSquads() {
  auto squads = Content().GetPredefinedSquads();
  std::ranges::copy(Content().GetReinforcements(), std::back_inserter(squads));
  return squads;
}

// Gathers the ids of all four kinds in one list and keeps duplicates, which the test for unique
// ids relies on.
std::vector<std::string> AllIds() {
  std::vector<std::string> ids;
  const auto add = [&](const auto& list) {
    for (const auto& entry : list) ids.push_back(entry->id);
  };
  add(Content().GetAllVehicles());
  add(Content().GetAllEquipment());
  add(Content().GetAllGears());
  add(AllSquads());
  return ids;
}

bool HasPicture(const std::string& name) { return std::filesystem::exists(DataFolder() / (name + ".png")); }

TEST(Content, LoadsWithoutComplaintAndHasAllItsTextsAndPictures) {
  for (const char* language : {"en-US", "de-DE"}) {
    const GameTexts texts(language);
    // The catalogue is shared by the whole process. It is emptied and loaded again for each
    // language, after the texts are in place, because entries take their names from the texts
    // while they are read.
    Content() = {};
    const LogRecord log;
    Content().LoadAllTypes();
    // The results of these calls do not matter here. A line that they log would break the
    // expectation below, which allows nothing but the summary of the loading.
    for (const char* country : {"", "DE", "LI", "US", "dogs"}) NamesDatabase().Initialize(country);
    for (const auto& piece : Content().GetAllEquipment()) piece->BulletColor();
    EXPECT_THAT(log.lines, ElementsAre(StartsWith("Loaded\n\tVehicles:")));

    std::string text;
    for (const std::string& id : AllIds())
      for (const char* kind : {"text.names.", "text.descriptions."})
        EXPECT_TRUE(LXManager::TryGet(kind + id, text)) << language << ": " << kind << id;
  }
  const std::vector<std::string> ids = AllIds();
  // A set drops duplicates, so equal sizes prove that no id occurs twice, not even once as a
  // vehicle and once as a kit.
  EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
  for (const auto& vehicle : Content().GetAllVehicles()) EXPECT_PRED1(HasPicture, vehicle->VehicleIcon());
  for (const auto& piece : Content().GetAllEquipment()) EXPECT_PRED1(HasPicture, piece->Icon());
  for (const auto& gear : Content().GetAllGears()) EXPECT_PRED1(HasPicture, gear->Icon());
  Content() = {};
}

TEST(Content, HasEveryIdThatTheCodeNames) {
  const Catalogue catalogue;
  const std::vector<std::string> ids = AllIds();
  int named = 0;
  // The path is relative, so the test has to run in the directory that contains src. Elsewhere the
  // iterator throws.
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file()) continue;
    const std::string source = engine::ReadFile(entry.path());
    // The opening quote is part of the pattern, so a match is the start of a string literal and
    // not the middle of a longer name.
    for (const char* start : {"\"ve_", "\"ge_", "\"e_"})
      for (size_t at = source.find(start); at != source.npos; at = source.find(start, at + 1), ++named) {
        // Leaves out names behind a "// " on the same line. Without such a comment before the
        // name, find returns a later position or npos, neither of which is less than at.
        if (source.find("// ", source.rfind('\n', at)) < at) continue;
        // The position at is that of the opening quote. For "ve_medvan" the id starts one further
        // and runs for nine characters, up to the closing quote.
        const std::string id = source.substr(at + 1, source.find('"', at + 1) - at - 1);
        // A literal that ends with an underscore, such as "ve_", is taken for the beginning of an
        // id and not looked up.
        EXPECT_TRUE(id.ends_with('_') || std::ranges::count(ids, id)) << id << " in " << entry.path();
      }
  }
  // Keeps the test from passing when the search finds nothing at all. Names in comments count here
  // as well, since continue still runs the increment.
  EXPECT_GT(named, 0);
}

TEST(Content, SquadsFitTheirVehiclesAndThoseOfTheShopCanBeUnlocked) {
  const Catalogue catalogue;
  for (const auto& squad : AllSquads()) {
    SCOPED_TRACE(squad->id);
    // The reinforcements are in the list too, but they may use vehicles and kits that cannot be
    // unlocked. These have a negative unlockOnDuty, so the shop's squads must avoid them.
    const bool inShop = std::ranges::count(Content().GetPredefinedSquads(), squad);
    const auto vehicle = Content().GetVehicleTypeById(squad->vehicleType);
    ASSERT_TRUE(vehicle);
    EXPECT_EQ(vehicle->type, squad->type);
    EXPECT_TRUE(!inShop || vehicle->unlockOnDuty >= 0);
    // An assertion rather than an expectation, because front() below needs at least one member.
    ASSERT_THAT(std::ssize(squad->members), AllOf(Gt(0), Le(vehicle->teammembersSeats)));
    EXPECT_TRUE(NewTeamMember(squad->members.front().memberType)->canBeAlone);
    for (const PredefinedSquadMember& member : squad->members) {
      EXPECT_EQ(NewTeamMember(member.memberType)->type, squad->type);
      // An empty gearType stands for a member without a kit, so there is nothing to look up.
      if (member.gearType.empty()) continue;
      const auto gear = Content().GetGearTypeById(member.gearType);
      ASSERT_TRUE(gear);
      EXPECT_EQ(gear->type, squad->type);
      EXPECT_TRUE(!inShop || gear->unlockOnDuty >= 0);
    }
  }
}

// An arrest takes ten times as long without handcuffs.
TEST(Content, NoKitKeepsItsWearerFromTheWorkOfHisService) {
  const Catalogue catalogue;
  using enum OnsiteItemType;
  constexpr float LEAST = 0.5f;  // of what the service's first kit allows
  const std::pair<MemberType, const char*> wearers[] = {{MemberType::POLICEMAN, "ge_basic"},
                                                        {MemberType::ARMY, "ge_basic"},
                                                        {MemberType::MEDIC, "ge_paramedic"},
                                                        {MemberType::DOCTOR, "ge_paramedic"},
                                                        {MemberType::FIREMAN, "ge_fire"}};
  for (const auto& [type, firstKit] : wearers)
    for (const OnsiteItemType work :
         {SUSPECT, WORK_POLICE, INJURED, INJURED_UNSTABLE, WORK_MEDICAL, FIRE, TECH, SEARCH}) {
      const auto member = NewTeamMember(type);
      // For a suspect the handcuffs bonus is added to the rate, so that a kit without handcuffs
      // falls behind one that has them.
      const auto rate = [&](const GearType& kit) {
        const float bare = member->GetWorkReduction(work, &kit, nullptr);
        return work == SUSPECT ? bare + kit.SumBonus(EquipmentBonus::HANDCUFFS) : bare;
      };
      for (const auto& kit : Content().GetAllGears()) {
        // Kits hidden in the shop are skipped unless the occupation starts with them. Kits of
        // other services and work with priority 0 for this occupation are skipped as well.
        const bool isWorn = !kit->hiddenInShop || kit->id == OccupationOf(type).defaultGear;
        if (!isWorn || kit->type != member->type || OccupationOf(type).WorkOn(work).priority == 0) continue;
        // If the first kit has a rate of 0.8, the others need at least 0.4.
        EXPECT_GE(rate(*kit), LEAST * rate(*Content().GetGearTypeById(firstKit)))
            << kit->id << " " << engine::NameOf(work);
      }
    }
}

// Otherwise a city would ruin its player with the squads that it hands out.
TEST(Content, EveryCityPaysForItsFleetWithAverageCrews) {
  const Catalogue catalogue;
  const GameConfig& game = *Config::instance().devConfig.game;
  const EconomyConfig& economy = *game.economy;
  // The average member has one and a half ranks and three quarters of the price of both skills on
  // top of the basic upkeep.
  const float salary = economy.baseTeamMemberUpkeep + 1.5f * economy.teamMemberRankPrice +
                       0.75f * (economy.teamMemberSkillPrice + economy.teamMemberDrivePrice);
  constexpr int SMALLEST_CITY = 2;  // career points
  float costs = 0;
  for (const auto& step : game.vehicleAssigmentPerCareerPoints->vehiclePerCareerPoints) {
    for (const std::string& id : step.vehicleToAdd) {
      const VehicleInstance vehicle(id);
      // The sum carries on from step to step, so the income of a step has to cover the vehicles of
      // the earlier steps too. This presumes that the steps are listed by rising career points.
      costs += vehicle.GetMaintenance() + vehicle.GetVehicleType()->teammembersSeats * salary;
    }
    // A step that requires 0 points is reckoned with 2, as no city is smaller. The income grows
    // with the points up to its maximum, and the fleet may take less than three quarters of it.
    const int points = std::max(static_cast<int>(step.careerPointsRequired), SMALLEST_CITY);
    const int income = std::min(economy.baseIncome + points * economy.moneyForOneCareerPoint, economy.maxIncomePerDuty);
    EXPECT_LT(costs, 0.75f * income) << points << " career points";
  }
}

}  // namespace
}  // namespace corvantis
