// Mods as the game meets them at its start.
#include "catalogue/mods.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/assets/workicons.h"
#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "content/people/facesdatabase.h"
#include "content/people/persondetails.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"
#include "engine/text/fonts.h"
#include "flow/appinit.h"
#include "mods/customcalls.h"
#include "mods/incidentsoverrides.h"
#include "mods/modfiles.h"
#include "mods/modpicture.h"
#include "mods/modsloader.h"
#include "support/filesizelimit.h"
#include "support/headlessgame.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;
using ModsLoader::allMods;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::StartsWith;

// Gives each test an empty mods folder to fill. LoadMods alone reads the folder, while Start runs
// the game's whole start, which also brings vehicles, pictures, faces and hats into the shared
// catalogues. The tests then look at those catalogues and at the log, which records from the
// fixture's construction on.
class Mods : public testing::Test, protected HeadlessGame {
 protected:
  // The lists of mods and the catalogues are shared and outlive a test. Loading once more with the
  // folder gone empties the lists; the content and the faces are replaced by fresh ones.
  ~Mods() override {
    fs::remove_all(mods);
    LoadMods();
    GameContent::instance() = {};
    FacesDatabase::instance() = {};
  }

  void Write(const std::string& file, std::string_view text) { engine::WriteFile(mods / file, text); }
  // The width tells the pictures apart.
  void Draw(const std::string& file, int width, int height = 20) {
    const std::vector<uint8_t> png = engine::EncodePng({width, height});
    Write(file, std::string(png.begin(), png.end()));
  }
  // "late" is listed first and loads last.
  void TwoMods() {
    Write("late/config.json", R"({"order": 2})");
    Write("soon/config.json", R"({"order": 1})");
  }
  void Start() {
    AppInit::OnBeforeSceneLoadRuntimeMethod();
    // ASSERT leaves only this helper, so after a failed start the test itself still runs on.
    ASSERT_EQ(AppInit::instance->ErrorOnBeforeSceneLoadRuntimeMethod, "");
  }
  static const StringToSprite& Pictures() { return AssetTableLibrary::instance->stringToSprite; }
  static float WidthOf(const std::string& picture) { return Pictures().GetSprite(picture).size.x; }

  // The text holds two line breaks, so an entry covers three lines of its file, which matters to
  // tests that expect line numbers. Others cut attributes out by their exact spelling, so a change
  // here has to be made there too.
  static std::string Vehicle(const std::string& id, int price) {
    return R"(<vehicle id=")" + id + R"(" type="POLICE" price=")" + std::to_string(price) +
           R"(" upkeep="1" teammembersSeats="2" transportSeats="2" allDrive="false" armour="0" visibility="1"
           maxSpeed="90" acceleration="9" offroadSpeedModif="1" trafficSpeedModif="1" chaseProficiency="0"
           bonuses="NONE" immobilizedBy="NONE"/>)";
  }
  static auto Titled(const char* title) { return Field(&ModConfig::title, title); }

  const fs::path mods = folder / "MyMods";
  LogRecord log;
};

TEST_F(Mods, TheirFolderIsMadeAndTheGameRunsWithoutIt) {
  LoadMods();
  EXPECT_TRUE(fs::is_directory(mods));
  // This works only on an empty folder, so it also shows that loading has put nothing in it. The
  // file that takes its place then keeps the folder from being made again.
  fs::remove(mods);
  engine::WriteFile(mods, "a file in its way");
  Start();
  EXPECT_THAT(allMods, IsEmpty());
  EXPECT_THAT(log.lines, Contains(StartsWith("error when loading mod: ")));
}

TEST_F(Mods, AConfigurationIsWrittenOnlyWhenItChanges) {
  for (const char* name : {"A/Vehicles", "A/notes"}) fs::create_directories(mods / name);
  LoadMods();
  // The kinds of a mod are worked out from its folders, whatever their case: Vehicles counts and
  // notes does not.
  EXPECT_THAT(engine::ReadFile(mods / "A/config.json"), AllOf(HasSubstr("\"A\""), HasSubstr("\"VEHICLES\"")));

  const std::string byHand = R"({"title":"Mine", "desc":null, "itemId":null, "modTypes":["VEHICLES"], "order":-3})";
  Write("A/config.json", byHand);
  LoadMods();
  // The kinds listed still match the folders, so the file must stay as it is, down to its spacing
  // and null values.
  EXPECT_EQ(engine::ReadFile(mods / "A/config.json"), byHand);

  // A new kind of folder makes the list out of date, which is when the file is written again. The
  // load after that shows that the title and the order set by hand have come through the
  // rewriting.
  fs::create_directories(mods / "A/calls");
  LoadMods();
  EXPECT_THAT(engine::ReadFile(mods / "A/config.json"), HasSubstr("\"CALLS\""));
  LoadMods();
  ASSERT_THAT(allMods, ElementsAre(Titled("Mine")));
  EXPECT_EQ(allMods[0].order, -3);
}

TEST_F(Mods, AnUnreadableConfigurationIsKeptBesideTheNewOne) {
  Write("A/config.json", R"({"title": "Mine",)");
  // This is valid JSON but no configuration, so the mod gets a new one with its folder's name as
  // the title.
  Write("B/config.json", "null");
  LoadMods();
  EXPECT_THAT(allMods, ElementsAre(Titled("A"), Titled("B")));
  EXPECT_EQ(engine::ReadFile(mods / "A/config.json.unreadable"), R"({"title": "Mine",)");
  EXPECT_THAT(engine::ReadFile(mods / "A/config.json"), HasSubstr("\"A\""));
}

TEST_F(Mods, OneThatCantBeWrittenWorks) {
  for (const char* name : {"A/hats", "B/hats"}) fs::create_directories(mods / name);
  Write("B/config.json", "{");
  {
    // Writing fails inside this block while reading still works. A can't get its first
    // configuration, and B can neither keep its broken one aside nor get a new one, yet both must
    // be listed with what was worked out in memory.
    const FileSizeLimit full(0, FileSizeLimit::FAIL);
    LoadMods();
  }
  EXPECT_THAT(allMods, ElementsAre(Titled("A"), Titled("B")));
  EXPECT_EQ(ModsLoader::GetModsOfType(ModType::HATS).size(), 2u);
}

TEST_F(Mods, NothingIsWrittenWhereALinkLeadsAway) {
  const fs::path program = folder / "program";
  // A configuration that can't be parsed would normally be set aside and replaced. Behind a link
  // it belongs to something else, so it must stay and no second file may appear next to it.
  engine::WriteFile(program / "config.json", "{// its own form\n}");
  fs::create_directories(program / "faces");
  fs::create_directories(folder / "other/hats");
  fs::create_directories(mods);
  fs::create_directory_symlink(program, mods / "A");
  fs::create_directory_symlink(folder / "other", mods / "B");
  LoadMods();
  EXPECT_THAT(allMods, ElementsAre(Titled("A"), Titled("B")));
  // The path goes through the link and is not resolved, just as the title is the link's name and
  // not that of the folder behind it.
  EXPECT_THAT(ModsLoader::GetModsOfType(ModType::FACES), ElementsAre(mods / "A/faces"));
  EXPECT_THAT(engine::ListFiles(program), ElementsAre(program / "config.json"));
  EXPECT_THAT(engine::ListFiles(folder / "other"), IsEmpty());
}

TEST_F(Mods, WhatHasNoEndStopsNeitherTheStartNorTheGame) {
  fs::create_directories(mods / "A/languages");
  // Reading /dev/zero never comes to an end, and opening a pipe for reading waits until somebody
  // writes to it. Both have to be recognised by their type before they are opened, and the link
  // below that leads to itself must not be followed for ever.
  fs::create_symlink("/dev/zero", mods / "A/config.json");
  ASSERT_EQ(mkfifo((mods / "A/languages/en-US.txt").c_str(), 0600), 0);
  fs::create_symlink("loop", mods / "loop");
  // Runs this long must get through the readers of properties and of popularities without bringing
  // the start down. The log shows that the icon's name arrives whole and that the weapon behind
  // the blanks is still found.
  const std::string letters(14'000, 'a'), blanks(14'000, ' ');
  Write("A/popularities/p.csv", "incident;AT\n" + letters + ";1");
  Write("A/incidents/long.xml", "<incidentTypes><incident id='rep_a'><scene id='yard' properties='icon = " + letters +
                                    "; weapon" + blanks + "= e_odd'/></incident></incidentTypes>");
  Start();
  EXPECT_THAT(allMods, ElementsAre(Titled("A")));
  EXPECT_THAT(log.lines, AllOf(Contains(HasSubstr(letters + ".png")), Contains(HasSubstr("\"e_odd\"")),
                               Contains(HasSubstr("p.csv - line 2 "))));
}

TEST_F(Mods, APublishedOneCountsOnce) {
  // The id is larger than a signed 64-bit number can be, and a double could not tell it from the
  // one ending in 1. It has to be read as an unsigned integer, or the third mod would be taken for
  // a copy too.
  Write("A/config.json", R"({"title": "first", "itemId": 18000000000000000000})");
  Write("B/config.json", R"({"title": "copy", "itemId": 18000000000000000000})");
  Write("C/config.json", R"({"title": "other", "itemId": 18000000000000000001})");
  LoadMods();
  // Of two mods with the same id the first by folder name stays.
  EXPECT_THAT(allMods, ElementsAre(Titled("first"), Titled("other")));
}

TEST_F(Mods, OneFromElsewhereIsOnlyRead) {
  EXPECT_FALSE(ModsLoader::HasMods());
  fs::create_directories(mods / "A");
  EXPECT_TRUE(ModsLoader::HasMods());
  LoadMods();
  const fs::path shop = folder / "shop";
  const std::string config = R"({"title": "Sold", "modTypes": ["CALLS"]})";
  engine::WriteFile(shop / "config.json", config);
  // The vehicles folder is not among the kinds in the configuration. For a mod from elsewhere that
  // list decides, so the folder is ignored, and the file is not brought up to date as it would be
  // for a local mod.
  for (const char* file : {"b.png", "a.png", "Calls/c/c_c.xml", "vehicles/v.xml"}) engine::WriteFile(shop / file, "");
  ModsLoader::LoadWorkshopConfig(shop);
  ModsLoader::LoadWorkshopConfig(folder / "nowhere");
  EXPECT_THAT(log.lines.back(), HasSubstr("nowhere"));
  EXPECT_THAT(allMods, ElementsAre(Titled("A"), Titled("Sold")));
  // The first picture by name is the thumbnail, although b.png was written before it.
  EXPECT_EQ(allMods[1].thumbnail, shop / "a.png");
  EXPECT_THAT(ModsLoader::GetModsOfType(ModType::CALLS), ElementsAre(shop / "Calls"));
  EXPECT_THAT(ModsLoader::GetModsOfType(ModType::VEHICLES), IsEmpty());
  EXPECT_EQ(engine::ReadFile(shop / "config.json"), config);
  // Only A lies in the game's own mods folder, so the mod from the shop is not counted here.
  EXPECT_EQ(std::ranges::distance(ModsLoader::LocalMods()), 1);
}

TEST_F(Mods, IncidentsFollowTheGamesOwn) {
  const std::string type = R"(<incidentTypes><incident id="rep_ufo" properties="type = crime; popularity = )";
  const std::string scene = R"("><scene id="field"/></incident></incidentTypes>)";
  TwoMods();
  Write("soon/incidents/ufo.xml", type + "2" + scene);
  Write("late/Incidents/ufo.xml", type + "3" + scene);
  Write("late/Incidents/broken.xml", "<incidentTypes><incident");
  Start();
  // Files are listed here, not incidents: the two for rep_ufo and the broken one each count.
  EXPECT_EQ(IncidentsOverrides::modsIncidents.size(), 3u);
  EXPECT_THAT(log.lines, Contains(AllOf(StartsWith("Failed to load "), HasSubstr("late/Incidents/broken.xml"))));
  // Both mods define the same id, and the one that loads later decides, so the popularity is 3 and
  // not 2.
  EXPECT_EQ(IncidentTypes().GetIncidentTypeByID("rep_ufo")->popularity, 3);
}

TEST_F(Mods, VehiclesAreAddedOrReplaced) {
  TwoMods();
  // The element's name plays no part: this entry is the same as a vehicle's except for its tag,
  // and it must be read like one.
  const std::string tank = "<ofAnyName" + Vehicle("ve_tank", 5).substr(std::string_view("<vehicle").size());
  Write("soon/vehicles/a.xml", "<all>" + Vehicle("ve_polcar", 1) + tank + "</all>");
  Write("late/VEHICLES/a.xml", "<all><vehicle");
  // The broken a.xml next to this file must not keep it from being read. Its first entry lacks
  // most attributes and is dropped whole, so that the van's price does not become 3.
  Write("late/VEHICLES/b.xml", "<all><vehicle id='ve_polvan' price='3'/>" + Vehicle("ve_polcar", 2) + "</all>");
  Draw("soon/vehicles/ve_polcar.png", 11);
  Draw("late/VEHICLES/ve_polcar.png", 12);
  Write("soon/languages/en-US.txt", R"({"text.names.ve_tank": "Tank"})");
  Start();
  LXManager::ReloadLocSet();  // an earlier test may have set the same language
  EXPECT_EQ(LXManager::Get("text.names.ve_tank"), "Tank");
  const GameContent& content = GameContent::instance();
  // A known id is replaced where it stands, so the police car is still at the front, now with the
  // later mod's price. A new id goes to the end.
  EXPECT_EQ(content.GetAllVehicles().front()->price, 2);
  EXPECT_EQ(content.GetAllVehicles().back()->id, "ve_tank");
  EXPECT_GT(content.GetVehicleTypeById("ve_polvan")->price, 3) << "half an entry changes nothing";
  EXPECT_EQ(WidthOf(content.GetVehicleTypeById("ve_polcar")->VehicleIcon()), 12);
  EXPECT_THAT(log.lines, Contains(AllOf(StartsWith("error when trying to load vehicle mod: "), HasSubstr("a.xml"))));
}

TEST_F(Mods, PicturesThatCantBeUsedAreLeftOut) {
  Draw("A/vehicles/small.png", 9, 9);
  // The first two pictures lie just inside the limits and the next two just outside: a side of 9
  // is accepted and 8 is not, and the longest side may be MAX_MOD_PICTURE_SIDE but not one more.
  Draw("A/vehicles/largest.png", MAX_MOD_PICTURE_SIDE);
  Draw("A/vehicles/narrow.png", 8, 32);
  Draw("A/vehicles/huge.png", 9, MAX_MOD_PICTURE_SIDE + 1);
  Write("A/vehicles/ve_polcar.png", "no picture");
  Start();
  // The file for ve_polcar is no picture, so the game's own one must still be there under that
  // name.
  for (const char* name : {"small", "largest", "ve_polcar"}) EXPECT_GT(WidthOf(std::string("Vehicles/") + name), 0);
  for (const char* name : {"narrow", "huge"}) EXPECT_FALSE(Pictures().SpriteContains(std::string("Vehicles/") + name));
  // A missing picture gives a tile and not null, so its width would prove nothing. That is why the
  // check above asks SpriteContains.
  EXPECT_TRUE(Pictures().GetSprite("Vehicles/huge")) << "a tile stands in its place";
  EXPECT_FALSE(engine::Fonts::Current().FindSprite("Vehicles/huge"));
  EXPECT_THAT(log.lines, Contains(StartsWith("error when trying to load sprite: ")).Times(3));
}

// Files are weighed before anybody opens them, so those here are empty behind their size.
TEST_F(Mods, WhatIsTooMuchIsLeftOutAndTheOthersHaveTheirRoom) {
  // Making the file longer sets its size without writing that much text, and the size is what gets
  // weighed.
  const auto claim = [&](const std::string& file, size_t bytes) {
    Write(file, "");
    fs::resize_file(mods / file, bytes);
  };
  const std::vector<uint8_t> png = engine::EncodePng({MAX_MOD_PICTURE_SIDE, MAX_MOD_PICTURE_SIDE});
  for (int i = 0; i < 40; ++i) {  // the start of a picture is enough to tell its size
    // A PNG states its width and height within its first 33 bytes, so 40 are enough to weigh it by
    // its pixels.
    Write("greedy/faces/x/" + std::to_string(i) + ".png", {reinterpret_cast<const char*>(png.data()), 40});
    claim("greedy/languages/" + std::to_string(i) + ".txt", engine::LARGEST_TEXT);
  }
  for (const char* file : {"greedy/incidents/a.xml", "greedy/popularities/a.csv", "greedy/vehicles/a.xml"})
    claim(file, engine::LARGEST_TEXT);
  Draw("zoo/faces/x/cat.png", 128);
  Write("zoo/languages/en-US.txt", "{}");
  Write("zoo/incidents/escape.xml", "<incidentTypes/>");
  LoadMods();
  const auto count = [&](const char* folder, const char* extension) {
    return ModFiles::FilesIn(mods / folder, extension).size();
  };
  // Pictures are counted by pixels: as many of the largest size get in as MOST_PIXELS has room
  // for, and the rest of the 40 are left out.
  EXPECT_EQ(count("greedy/faces/x", ".png"), ModFiles::MOST_PIXELS / (MAX_MOD_PICTURE_SIDE * MAX_MOD_PICTURE_SIDE));
  // Texts of different kinds draw on one common allowance. Of these 43 files, each of the largest
  // size, fewer than 20 may get in.
  EXPECT_LT(count("greedy/incidents", ".xml") + count("greedy/popularities", ".csv") +
                count("greedy/vehicles", ".xml") + count("greedy/languages", ".txt"),
            20u);
  // The allowance belongs to a mod and not to all of them together, so zoo, which comes after
  // greedy, still gets its three files.
  EXPECT_EQ(count("zoo/faces/x", ".png") + count("zoo/languages", ".txt") + count("zoo/incidents", ".xml"), 3u);
  // Many files are left out, but the player is told once for the mod and not once for each file.
  EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr("greedy/"), HasSubstr("the mod is too large"))).Times(1));
  EXPECT_THAT(log.lines, testing::Not(Contains(HasSubstr("zoo/"))));
}

TEST_F(Mods, TheLastCallAndTheFirstWorkIconWin) {
  TwoMods();
  for (const char* file : {"soon/calls/x/c_ufo.xml", "late/calls/y/c_ufo.xml", "late/calls/z/notes.txt"})
    Write(file, "");
  Draw("soon/incidents/WorksIcons/saw.png", 11);
  Draw("late/incidents/WorksIcons/saw.png", 12);
  Start();
  // A call is known by its file's name and kept with the folder it lies in. The later mod takes
  // the id over, and the log names both folders. A folder without a call's file, such as z, adds
  // nothing.
  EXPECT_THAT(CustomCalls::calls, ElementsAre(Pair("c_ufo", mods / "late/calls/y")));
  EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr("late/calls/y"), HasSubstr("soon/calls/x"))));
  EXPECT_EQ(GetAllCallsIds(false).back(), "c_ufo");
  // Icons go the other way round: the first mod to bring a name keeps it, so the width is 11 and
  // not 12.
  EXPECT_EQ(WidthOf(GetWorkTooltipSprite(WorkType::TECH, "saw", Pictures()).icon), 11);
}

TEST_F(Mods, ACopyBesideACallIsLeftOutByName) {
  // The three files name the same incident inside, so only the file's name can tell the call from
  // its copies. The one beginning with a dot is the kind macOS leaves beside a file on foreign
  // disks.
  for (const char* file : {"c_ladder", "c_ladder (Kopie)", "._c_ladder"})
    Write("A/calls/ladder/" + std::string(file) + ".xml", "<data><incident id='c_ladder'/></data>");
  LoadMods();
  EXPECT_THAT(CustomCalls::calls, ElementsAre(Pair("c_ladder", mods / "A/calls/ladder")));
  EXPECT_THAT(log.lines, Contains(HasSubstr("c_ladder (Kopie).xml is left out")));
}

TEST_F(Mods, FacesJoinTheirSets) {
  // The number is taken before the start because the mod's picture is added to the game's own
  // dogs. There is no such set for cats, so theirs holds the mod's picture alone.
  const size_t dogs = FacesDatabase::instance().idFaces.at("dog").size();
  Draw("A/faces/dog/one.png", 11);
  Draw("A/faces/cat/one.png", 12);
  Write("A/faces/cat/two.png", "no picture");
  Start();
  EXPECT_EQ(FacesDatabase::instance().idFaces.at("dog").size(), dogs + 1);
  EXPECT_THAT(FacesDatabase::instance().idFaces.at("cat"), ElementsAre("one"));
  PersonDetails pet;
  pet.photoName = "one";
  pet.photoId = "dog";
  // Two sets have a picture called one, so a photo must be found by its set and name together, or
  // one animal would get the other's face.
  EXPECT_EQ(WidthOf(pet.Photo()), 11);
  pet.photoId = "cat";
  EXPECT_EQ(WidthOf(pet.Photo()), 12);
}

TEST_F(Mods, EachSetOfHatsBeginsWithTheBuiltInOnes) {
  FacesDatabase& faces = FacesDatabase::instance();
  // This has to be a copy, since the start changes defaultHats when a mod has a default folder.
  const FacesDatabase::Hats builtIn = faces.defaultHats;
  TwoMods();
  Draw("soon/hats/default/medic.png", 11);
  Draw("late/hats/Default/police.png", 12);
  Draw("late/hats/pl/doctor.png", 13);
  Draw("late/hats/pl/Police.png", 14);
  Start();
  // No mod has a folder for this country, so it gets the default hats: the mods' police hat and,
  // where they are silent or overridden by nothing, what the test expects below.
  faces.InitializeHatProvider("DE");
  EXPECT_EQ(WidthOf(faces.GetTeamMemberHat(HatType::POLICE)), 12);
  EXPECT_EQ(faces.GetTeamMemberHat(HatType::MEDIC), builtIn.at(HatType::MEDIC));
  faces.InitializeHatProvider("PL");
  EXPECT_EQ(WidthOf(faces.GetTeamMemberHat(HatType::MEDIC_DOCTOR)), 13);
  // A country's set starts from the built-in hats and not from the mods' default folder, so the
  // police hat is not the one of width 12. Police.png does not replace it either: folder names may
  // differ in case, but a hat's name may not.
  EXPECT_EQ(faces.GetTeamMemberHat(HatType::POLICE), builtIn.at(HatType::POLICE));
  EXPECT_THAT(log.lines, Contains(StartsWith("Couldnt assign hat Police")));
}

TEST_F(Mods, PopularitiesReplaceWholeLists) {
  // The second column is a district, the first a country. Windows line ends and blank lines are
  // passed over, a short row fills the columns it has, and neither never nor nan counts as a
  // number. The district thus ends up with an empty list, which still takes the place of its own.
  Write("A/popularities/a.csv", "incident;PL;1234\r\ntheft;0.5;never\r\n\r\nfire;2\r\nflood;nan;\r\n");
  // The third row has more cells than the header. Nothing from this file is used, or DE would have
  // theft in its list.
  Write("A/popularities/b.csv", "incident;DE\ntheft;9\nfire;1;1\n");
  // The header may come after blank lines, and the country's code is put in capitals.
  Write("A/popularities/blank.csv", "\n\nincident;fr\ntheft;0.7\n");
  Write("A/popularities/y.json", "{");
  // This list for PL is not used, since a.csv has one as well, and the two are not mixed. The one
  // for DE is used.
  Write("A/popularities/z.json", R"({"countries": [{"isoCode": "PL", "incidents": [{"id": "riot", "popularity": 7}]},
                                                   {"isoCode": "DE", "incidents": [{"id": "riot", "popularity": 3}]}],
                                     "districts": [{"id": 5000000000, "incidents": [{"id": "riot", "popularty": 2},
                                         {"id": "theft", "popularity": "often"}]}]})");
  LoadMods();
  EXPECT_THAT(
      IncidentsOverrides::countryPopularities,
      ElementsAre(Pair("DE", ElementsAre(FieldsAre("riot", 3))), Pair("FR", ElementsAre(FieldsAre("theft", 0.7f))),
                  Pair("PL", ElementsAre(FieldsAre("theft", 0.5f), FieldsAre("fire", 2)))));
  EXPECT_THAT(
      IncidentsOverrides::districtsPopularities,
      ElementsAre(Pair(1234, IsEmpty()), Pair(5'000'000'000, ElementsAre(FieldsAre("riot", testing::IsNan()),
                                                                         FieldsAre("theft", testing::IsNan())))));
  EXPECT_THAT(log.lines, AllOf(Contains(HasSubstr("b.csv - line 3")), Contains(HasSubstr("y.json - ")),
                               Contains(AllOf(HasSubstr("z.json"), HasSubstr("popularty"))),
                               Contains(AllOf(HasSubstr("z.json"), HasSubstr("often")))));
}

TEST_F(Mods, AConfigurationKeepsWhatTheGameDoesNotKnow) {
  const std::string byHand = R"({"title": "Mine", "author": "me"})";
  Write("A/config.json", byHand);
  // The new folder would normally bring the configuration up to date. Writing it again would lose
  // the author, which the game has no field for, so the file is left as it is.
  fs::create_directories(mods / "A/calls");
  LoadMods();
  EXPECT_THAT(allMods, ElementsAre(Titled("Mine")));
  EXPECT_EQ(engine::ReadFile(mods / "A/config.json"), byHand);
}

// Fills one mod with typical slips, one or two to a file, and expects each to be told once with
// its file and, where there is one, its line. Much of the text is laid out for those line numbers,
// so adding or removing a line in it changes what the table below has to say.
TEST_F(Mods, NamesThatLeadNowhereAreToldWithTheirPlace) {
  fs::create_directories(mods / "A/vehicle");
  fs::create_directories(mods / "A/incidents/WorkIcons");
  Write("A/popularities/commas.csv", "incident,PL\nrep_a,5");
  Write("A/popularities/typo.csv", "incident;PL\n\nno_such_thing;5");
  Write("A/vehicles/v.xml", "<all>\n" + Vehicle("ve_bare", 5) + "</all>");
  Write("A/calls/odd/c_odd.xml", R"xml(<data>
    <incident id="c_odd" properties="type = medcal">
      <scene id="yard" poi="BUILDING">
        <techWork id="scaffold" properties="icon = sawr"/>
      </scene>
      <dialog>
        <dialogOption id="1" operator="caller" default="ende"/>
        <dialogOption id="end" operator="operator" actionOnEnd="Action(hangupp)"/>
        <dialogOption id="1" operator="caller"/>
      </dialog>
    </incident></data>)xml");
  Write("A/calls/odd/lang/en-US.txt",
        "{\n\"incident.c_odd.dialog.1\": \"[[2.5]] Help! [[address]], no, [[ADRESS]]!\"}");
  Write("A/popularities/land.json", "{\"countries\": [\n{\"isoCode\": \"Austria\"}]}");
  Draw("A/hats/Austria/police.png", 9);
  Write("A/incidents/odd.xml", R"xml(<incidentTypes>
    <incident id="rep_odd" properties="type = L(crime, crme)">
      <scene id="yard" poi="BUILDNG" properties="iconMap = chese">
        <suspect properties="weapon = [3:e_fist | 1:e_knif]"/>
        <techWork properties="icon = hammr"/>
      </scene>
      <scene id="shed" background="Moon" properties="delayedSpawn = True">
        <techWork id="lock" properties="blockedBy = L(hinge, lok)" actionOnEnd="AAR += opened; SpwnScene(yard)"/>
        <techWork id="hinge" actionOnEnd="If($lock.done, SpawnScene(nowhere), SpawnScene(shed))"/>
      </scene>
    </incident></incidentTypes>)xml");
  Write("A/popularities/bare.csv", "rep_burglary;5\nrep_theft;1");
  Write("A/popularities/short.csv", "incident;PL;DE\nrep_burglary;5");
  // Most of these lie one folder too high or have the wrong extension, so no loader would pick
  // them up. The last is a file macOS puts into folders by itself, and it must be passed over
  // without a word.
  for (const char* misplaced : {"A/incidents/saw.png", "A/calls/c_loose.xml", "A/faces/x.png", "A/hats/police.png",
                                "A/hats/default/swat.jpg", "A/calls/odd/voices.txt", "A/calls/.DS_Store"})
    Write(misplaced, "");
  Write("A/hats/default/nurse.png", "");
  // A folder with the name of a kind lies directly among the mods here, where it is taken for a
  // mod of its own.
  fs::create_directories(mods / "vehicles");
  Write("A/vehicles/broken.xml", "<all>\n<vehicle id=\"x\" price=5/></all>");
  Write("A/vehicles/own.xml", "<all>" + Vehicle("ve_polcar", 2) + "</all>");
  Start();
  const std::pair<const char*, const char*> mistakes[] = {{"A/vehicle: ", "no folder"},
                                                          {"WorkIcons: ", "WorksIcons"},
                                                          {"commas.csv:1: ", "incident,PL"},
                                                          {"typo.csv:3: ", "no_such_thing"},
                                                          {"v.xml:2: ", "ve_bare.png"},
                                                          {"v.xml:2: ", "text.names.ve_bare"},
                                                          {"c_odd.xml:2: ", "medcal"},
                                                          {"c_odd.xml:4: ", "sawr"},
                                                          {"c_odd.xml:7: ", "ende"},
                                                          {"c_odd.xml:8: ", "dialog.end"},
                                                          {"c_odd.xml:8: ", "\"hangupp\""},
                                                          {"c_odd.xml:9: ", "called \"1\""},
                                                          {"odd/lang/en-US.txt:2: ", "[[ADRESS]]"},
                                                          {"odd/voices.txt: ", "sounds"},
                                                          {"swat.jpg: ", "expected .png"},
                                                          {"bare.csv:1: ", "header"},
                                                          {"short.csv:2: ", "2 cells, expected 3"},
                                                          {"saw.png: ", "incidents/WorksIcons"},
                                                          {"c_loose.xml: ", "calls/<any name>"},
                                                          {"x.png: ", "faces/<set>"},
                                                          {"hats/police.png: ", "hats/default"},
                                                          {"hats/default/nurse.png", "hat nurse"},
                                                          {"MyMods/vehicles: ", "folder of its own"},
                                                          {"broken.xml:2: ", "price=5"},
                                                          {"own.xml:1: ", "ve_polcar replaces"},
                                                          {"land.json:2: ", "\"Austria\""},
                                                          {"hats/Austria: ", "no such country"},
                                                          {"odd.xml:2: ", "\"crme\""},
                                                          {"odd.xml:2: ", "incident.rep_odd.rep_odd"},
                                                          {"odd.xml:3: ", "BUILDNG"},
                                                          {"odd.xml:3: ", "chese"},
                                                          {"odd.xml:4: ", "e_knif"},
                                                          {"odd.xml:5: ", "hammr"},
                                                          {"odd.xml:7: ", "\"Moon\""},
                                                          {"odd.xml:8: ", "\"lok\""},
                                                          {"odd.xml:8: ", "\"opened\""},
                                                          {"odd.xml:8: ", "\"SpwnScene\""},
                                                          {"odd.xml:9: ", "\"nowhere\""}};
  for (const auto& [where, what] : mistakes)
    EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr(where), HasSubstr(what))).Times(1)) << where;
  EXPECT_THAT(log.lines, testing::Not(Contains(HasSubstr(".DS_Store"))));
}

TEST_F(Mods, ALinkToAllOfAComputerDoesNotHoldUpTheStart) {
  const fs::path computer = folder / "computer";
  fs::create_directories(computer);
  // The loop runs up to and including the limit and so makes one entry too many. Links that lead
  // nowhere are enough, because the entries are counted before anyone looks behind them.
  for (int i = 0; i <= ModFiles::MOST_FILES_OF_A_MOD; ++i) fs::create_symlink("nowhere", computer / std::to_string(i));
  fs::create_directories(mods / "A");
  fs::create_directory_symlink(computer, mods / "A/faces");
  Start();
  EXPECT_THAT(log.lines, Contains(HasSubstr("A/faces: there are too many files")));
}

TEST_F(Mods, NonsenseIsRefusedByFileAndLine) {
  // Each pair is a piece of the text Vehicle makes and what replaces it. The first must match that
  // text exactly, since replace throws when find has found nothing.
  const std::pair<std::string, std::string> faults[] = {{R"(maxSpeed="90")", R"(maxSpeed="NaN")"},
                                                        {R"(price="5")", R"(price="-5")"},
                                                        {R"(id="ve_odd")", ""},
                                                        {R"(teammembersSeats="2")", R"(teammembersSeats="100000")"},
                                                        {R"(type="POLICE")", R"(type="99")"}};
  for (const auto& [sound, faulty] : faults) {
    std::string entry = Vehicle("ve_odd", 5);
    Write("A/vehicles/V.XML",
          "<all>\n" + entry.replace(entry.find(sound), sound.size(), faulty) + Vehicle("ve_good", 5) + "</all>");
    // A decimal comma makes 0,5 no number.
    Write("A/popularities/p.csv", "incident;PL\nrep_a;0,5");
    // The rounds share one log and one catalogue. Without clearing both, messages and vehicles
    // from an earlier round could make a later one pass.
    log.lines.clear();
    GameContent::instance() = {};
    Start();
    EXPECT_EQ(GameContent::instance().GetAllVehicles().back()->id, "ve_good") << faulty;
    // When the id itself is cut out, the entry could only turn up under an empty one, so that is
    // looked for too.
    for (const char* id : {"ve_odd", ""}) EXPECT_FALSE(GameContent::instance().GetVehicleTypeById(id)) << faulty;
    EXPECT_THAT(log.lines, AllOf(Contains(HasSubstr("V.XML:2")), Contains(HasSubstr("p.csv:2")))) << faulty;
  }
}

}  // namespace
}  // namespace corvantis
