/*
 * Checks how XML entries become vehicles, equipment and kits, and how GameContent stores and finds
 * them. Vehicle supplies a complete set of attributes, Entry lays the changes of a test over it,
 * and Document wraps the result as test.xml for the readers. A log record then shows what the
 * readers complained about and for which line. Kits name their pieces by id, so the content must
 * hold the equipment before ReadGears runs. Some tests fill a GameContent of their own, others
 * work on the shared instance.
 */
#include "catalogue/gamecontent.h"

#include <gmock/gmock.h>

#include "catalogue/cataloguefile.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "content/stage/onsiteitemtype.h"
#include "engine/data/xml.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

using namespace testing;

// An entry on a line of its own. The changes replace attributes; null takes one away.
using Changes = std::map<std::string, const char*>;
std::string Entry(Changes attributes, const Changes& usual) {
  // Inserting into a map skips keys that are already there, so the changes win over the usual
  // values. A null stays in the map as a key, which keeps the usual value out, and is then passed
  // over when the text is written.
  attributes.insert(usual.begin(), usual.end());
  std::string text = "\n<entry";
  for (const auto& [name, value] : attributes)
    if (value) text += " " + name + "='" + value + "'";
  return text + "/>";
}

std::string Vehicle(const Changes& changes = {}) {
  return Entry(changes, {{"id", "a"},
                         {"type", "POLICE"},
                         {"price", "100"},
                         {"upkeep", "1"},
                         {"armour", "0"},
                         {"visibility", "1"},
                         {"teammembersSeats", "2"},
                         {"transportSeats", "1"},
                         {"maxSpeed", "1.5e2"},
                         {"acceleration", "9"},
                         {"offroadSpeedModif", "0.5"},
                         {"trafficSpeedModif", "0.5"},
                         {"chaseProficiency", "0"},
                         {"allDrive", "TRUE"},
                         {"bonuses", "NONE"},
                         {"immobilizedBy", "NONE"}});
}

// The XML comment in front of the entries makes the tests also show that the readers pass over
// nodes that are no entries.
engine::XmlFile Document(const std::string& entries) {
  return {"<any><!-- a comment -->" + entries + "</any>", "test.xml"};
}

GameContent::List<VehicleType> Vehicles(const std::string& entries) {
  engine::XmlFile file = Document(entries);
  return ReadVehicles(file);
}

TEST(CatalogueFile, OptionalAttributesOfVehicles) {
  const LogRecord log;
  const auto read = Vehicles(Vehicle({{"waterCapacity", ""}, {"patrols", "yes"}, {"bonuses", "FIRE=0.3,NONE"}}) +
                             Vehicle({{"waterCapacity", "7.5"},
                                      {"patrols", "YES"},
                                      {"onsiteModel", "b"},
                                      {"unlockOnDuty", "4"},
                                      {"deployInto", "hospital"},
                                      {"bonuses", "TALL=1,INJURED=0.3"},
                                      {"immobilizedBy", "Wind=0.8"}}));
  ASSERT_EQ(read.size(), 2u);
  const auto figures = [](const VehicleType& v) {
    return std::tuple(v.waterCapacity, v.patrols, v.onsiteModel, v.unlockOnDuty, v.deployInto, v.maxSpeed, v.allDrive);
  };
  // The first vehicle gets the defaults: no water, its own id as onsiteModel and -1 for
  // unlockOnDuty. Its patrols are off because "yes" is not "YES". The speed of 1.5e2 is read as
  // 150.
  EXPECT_THAT(figures(*read[0]), FieldsAre(0, false, "a", -1, PoiType::NONE, 150, true));
  EXPECT_THAT(figures(*read[1]), FieldsAre(7.5f, true, "b", 4, PoiType::HOSPITAL, 150, true));
  // NONE empties the whole list, even behind a proper bonus.
  EXPECT_THAT(read[0]->bonuses, IsEmpty());
  EXPECT_THAT(read[1]->bonuses, ElementsAre(Pair(VehicleBonus::TALL, 1), Pair(VehicleBonus::INJURED, 0.3f)));
  EXPECT_THAT(read[1]->immobilizedBy, ElementsAre(Pair(IncidentTagType::Wind, 0.8f)));
  // The INJURED bonus also counts for medical work, while work without a matching bonus gets 0.
  EXPECT_EQ(read[1]->GetVehicleBonusEfficiency(OnsiteItemType::WORK_MEDICAL), 0.3f);
  EXPECT_EQ(read[1]->GetVehicleBonusEfficiency(OnsiteItemType::FIRE), 0);
  EXPECT_EQ(read[1]->GetVehicleBonusEfficiency(OnsiteItemType::BOMB), 0);
  EXPECT_THAT(log.lines, IsEmpty());
}

TEST(CatalogueFile, AFaultyVehicleIsNamedAndLeftOut) {
  // Case matters in names: "police" and "WIND" are faults, as the valid forms are POLICE and Wind.
  // A decimal comma, a bonus without a value, a trailing comma and an empty list of bonuses are
  // faults too.
  const Changes faults[] = {{{"price", nullptr}},   {{"type", "police"}},     {{"maxSpeed", "1,5"}},
                            {{"unlockOnDuty", ""}}, {{"bonuses", nullptr}},   {{"bonuses", ""}},
                            {{"bonuses", "FIRE"}},  {{"bonuses", "FIRE=1,"}}, {{"immobilizedBy", "WIND=1"}}};
  for (const Changes& fault : faults) {
    SCOPED_TRACE(Vehicle(fault));
    const LogRecord log;
    EXPECT_THAT(Vehicles(Vehicle(fault) + Vehicle({{"id", "b"}})), ElementsAre(Pointee(Field(&VehicleType::id, "b"))));
    EXPECT_THAT(log.lines, ElementsAre(StartsWith("test.xml:2: ")));
  }
}

TEST(CatalogueFile, SmallFaultsKeepTheVehicle) {
  const LogRecord log;
  const auto read =
      Vehicles(Vehicle({{"bonuses", "FIRE=0.3,FIRE=0.5"}, {"deployInto", "hospitals"}, {"colour", "red"}}));
  ASSERT_EQ(read.size(), 1u);
  // Of two values for the same bonus the first one counts, so FIRE stays at 0.3 and the second is
  // reported.
  EXPECT_THAT(read[0]->bonuses, ElementsAre(Pair(VehicleBonus::FIRE, 0.3f)));
  EXPECT_EQ(read[0]->deployInto, PoiType::NONE);
  // The place is reported in capitals because its name is converted before the lookup, which is
  // also why "hospital" was accepted above.
  EXPECT_THAT(log.lines, ElementsAre("no poi of type: HOSPITALS", HasSubstr("FIRE"),
                                     "test.xml:2: nobody reads the attribute colour"));
}

TEST(CatalogueFile, AFaultyBonusOfEquipmentLeavesTheOthers) {
  const GameTexts texts;
  const LogRecord log;
  engine::XmlFile file = Document(
      "<e id='e_axe' type='FIRE' equipmentSlotType='TOOL' price='1' priority='0' damage='0' fireRate='0' range='0' "
      "isDangers='false' hatType='' accuracy='' bonus='LUCK=2,TECH=0.5'/>");
  const auto read = ReadEquipment(file);
  ASSERT_EQ(read.size(), 1u);
  EXPECT_EQ(read[0]->name, LXManager::Get("text.names.e_axe"));
  // Unlike a vehicle, a piece of equipment survives an unknown bonus: LUCK is dropped and TECH
  // behind it is still read.
  EXPECT_THAT(read[0]->bonuses, ElementsAre(Pair(EquipmentBonus::TECH, 0.5f)));
  EXPECT_THAT(log.lines, ElementsAre("try catch EqupmentBonus enum parse fail", "bonusAndValue[0]=LUCK",
                                     "bonusAndValue[1]=2", StartsWith("test.xml:1: ")));
}

TEST(CatalogueFile, AKitTakesPriceAndPictureFromItsPieces) {
  const Catalogue catalogue;
  const GameContent& content = GameContent::instance();
  const char* ids[] = {"e_baton", "e_vest", "e_pistol"};
  for (const int i : {0, 1, 2}) {
    // The baton gets priority 2, the vest and the pistol share 5. The shifted prices are 10, 20
    // and 40.
    content.GetEquipmentTypeById(ids[i])->priority = i == 0 ? 2 : 5;
    content.GetEquipmentTypeById(ids[i])->price = 10 << i;
  }
  const LogRecord log;
  // The kit without pieces and the kit with an unknown piece are both left out, each with a
  // complaint about its own line. The third shows that called can stand in for id.
  engine::XmlFile file = Document(R"(
    <kit id="empty" type="POLICE"><list/></kit>
    <kit id="unknown" type="POLICE"><list><a ofTypeId="wand"/></list></kit>
    <kit called="good" type="POLICE" price="1" hiddenInShop="">
      <list><a ofTypeId="e_baton"/><a ofTypeId="e_vest"/><a ofTypeId="e_pistol"/></list>
    </kit>)");
  const auto read = ReadGears(file, content);
  ASSERT_EQ(read.size(), 1u);
  EXPECT_EQ(read[0]->id, "good");
  // 10 + 20 + 40 makes 70; the price of 1 in the file is overridden.
  EXPECT_EQ(read[0]->price, 70);
  // The picture comes from the piece with the highest priority, and of the two with 5 the earlier
  // one wins.
  EXPECT_EQ(read[0]->iconName, "e_vest_shop");
  EXPECT_THAT(log.lines,
              ElementsAre("No equipment with id = 'wand'", StartsWith("test.xml:2: "), StartsWith("test.xml:3: ")));
}

TEST(GameContent, ALaterVehicleReplacesTheEarlierButNotWhenItIsUnlocked) {
  GameContent content;
  engine::XmlFile file = Document(Vehicle({{"unlockOnDuty", "1"}}) + Vehicle({{"id", "b"}}) +
                                  Vehicle({{"id", "c"}, {"type", "CIVILIAN"}}) + Vehicle({{"unlockOnDuty", "9"}}) +
                                  Vehicle({{"id", "b"}, {"type", "ARMY"}}));
  content.AddVehicles(file);
  const auto is = [](const char* id, int duty) {
    return Pointee(AllOf(Field(&VehicleType::id, id), Field(&VehicleType::unlockOnDuty, duty)));
  };
  // A later entry takes the place of the earlier one with the same id and so keeps the order of
  // the list. The duty shows which entry is meant: 9 is the later a.
  EXPECT_THAT(content.GetAllVehicles(), ElementsAre(is("a", 9), is("b", -1), is("c", -1)));
  // This list still holds the a that was added first, with duty 1. The vehicles with -1 do not
  // appear in it.
  EXPECT_THAT(content.GetAllVehiclesCanBeUnlockToBuy(), ElementsAre(is("a", 1)));
  EXPECT_FALSE(content.GetVehicleTypeById("A"));
}

TEST(GameContent, FindsThePlayersOwnKitsAndTakesThemOnce) {
  const RunningLevel game;
  GameContent& content = GameContent::instance();
  // The twin is a separate object with the same id as a kit of the catalogue.
  const auto own = std::make_shared<GearType>(), twin = std::make_shared<GearType>(*content.GetAllGears().front());
  own->id = "ge_custom_ab";
  LevelDataHelper::GetProgressData().unlockedGears = {own};
  const LogRecord log;
  // The player's own kits are found regardless of case, whereas the ids of the catalogue have to
  // match exactly, so GE_BASIC is not found.
  EXPECT_EQ(content.GetGearTypeById("GE_CUSTOM_AB"), own);
  EXPECT_FALSE(content.GetGearTypeById("GE_BASIC"));
  EXPECT_THAT(log.lines, ElementsAre("No gear with id = GE_BASIC"));

  auto expected = content.GetAllGears();
  expected.push_back(own);
  // The twin is left out because its id is taken, and own is added just once. Loading again must
  // not change the list either, so the comparison comes after both calls.
  content.AddGearsDistinct({twin, own, own});
  content.LoadAllTypes();
  EXPECT_EQ(content.GetAllGears(), expected);
}

TEST(GameContent, AMissingFileFailsTheLoading) {
  const TestFolders folders;
  EXPECT_THROW(GameContent().LoadAllTypes(), std::filesystem::filesystem_error);
}

}  // namespace
}  // namespace corvantis
