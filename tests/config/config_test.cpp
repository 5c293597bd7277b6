/*
 * Checks how the settings are read, corrected, written back and handed over to a single game.
 * There are two files in the player's folder, one with the developers' settings and one with the
 * player's, and a third for the dispatchers in the game's own folder. Most tests write a file,
 * create a Config, which loads at once, and then look at the values, the log and what is on the
 * disk. Loading a second time shows whether a result lasts.
 */
#include "config/config.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unicode/locid.h>
#include <unistd.h>

#include <functional>

#include "config/careerconfig.h"
#include "config/cityconfig.h"
#include "config/dificultysconfig.h"
#include "config/dispatcherconfig.h"
#include "config/economyconfig.h"
#include "config/eventconfig.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "config/storyconfig.h"
#include "config/technicalconfig.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "engine/data/path.h"
#include "script/script.h"
#include "support/datafolder.h"
#include "support/logrecord.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;
using engine::ReadFile;
using engine::WriteFile;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// The folders are made before the two paths, which are derived from them. Nothing is written until
// a test does so or creates a Config.
class ConfigTest : public testing::Test {
 protected:
  const TestFolders folders;
  const fs::path dev = folders.User() / "Config/devConfig.json";
  const fs::path player = folders.User() / "Config/playerConfig.json";
};

TEST_F(ConfigTest, FirstStart) {
  // The language of the machine is read while the settings are created. It is put back straight
  // afterwards, because it holds for the whole process and later tests would see the change.
  const icu::Locale machine;
  UErrorCode status = U_ZERO_ERROR;
  icu::Locale::setDefault(icu::Locale("de", "AT"), status);
  const Config config;
  icu::Locale::setDefault(machine, status);

  EXPECT_EQ(config.devConfig.overrideProdConfigVersion, 1);
  EXPECT_EQ(config.devConfig.game->dutyTime, 2400);
  EXPECT_FALSE(fs::exists(dev)) << "the defaults of a later version would never be seen";
  EXPECT_TRUE(fs::is_directory(folders.User() / "Maps"));
  // Unlike the developers' file, the player's is written at the first start. Austrian German leads
  // to the one German language there is, de-DE.
  const auto written = Serializer::ParseJsonFast<PlayerConfig>(ReadFile(player));
  EXPECT_EQ(written->preferredLanguage, "de-DE");
  EXPECT_EQ(written->lat, 1000);
  EXPECT_TRUE(written->wasCleanExit);
}

TEST_F(ConfigTest, ALimitOfFramesThatEarlierVersionsWroteDownIsLifted) {
  // The file claims a limit both times. It counts only if orientationWasDetermined is set as well,
  // so the expected value is the same as hasChosen.
  for (const bool hasChosen : {false, true}) {
    WriteFile(player, std::string(R"({"options": {"gameplay": {"limit30FPS": true, "orientationWasDetermined": )") +
                          (hasChosen ? "true}}}" : "false}}}"));
    EXPECT_EQ(Config().playerConfig.options.gameplay.limit30FPS, hasChosen);
  }
}

// What people write into devConfig.json, and what comes of it in the game and in the file.
TEST_F(ConfigTest, EditedByHand) {
  // A case is the text of the file, the path of one setting, the value it must have in the game
  // and in the file, and a piece of text that the log must contain.
  struct Case {
    std::string text;
    std::string setting, value;
    std::string logged;
  };
  // A misspelt name is logged and the default stays. A value of the wrong type is logged too,
  // while its neighbours still count: maxRank is 7 next to a bad dutyTime. Numbers out of range
  // are put right: month 13 becomes 6, cellsPerTile 0 becomes 1 and 1000000 becomes 64.
  const Case cases[] = {
      {R"({"game": {"dutyTime": 100}})", "game.dutyTime", "100", ""},
      {R"({"game": {"dutyTime": 100}})", "game.healAmount", "10", ""},
      {R"({"game": {"dutytime": 100}})", "game.dutyTime", "2400", "dutytime"},
      {R"({"game": {"dutyTime": "long", "maxRank": 7}})", "game.dutyTime", "2400", "game.dutyTime: \"long\""},
      {R"({"game": {"dutyTime": "long", "maxRank": 7}})", "game.maxRank", "7", ""},
      {R"({"game": 5, "fpsCounter": true})", "fpsCounter", "true", "game: \"5\""},
      {R"({"gmae": {"dutyTime": 100}})", "game.dutyTime", "2400", "gmae"},
      {R"({"game": {"month": 13}})", "game.month", "6", ""},
      {R"({"game": {"month": 0}})", "game.month", "6", ""},
      {R"({"cityGeometry": {"cellsPerTile": 0}})", "cityGeometry.cellsPerTile", "1", ""},
      {R"({"cityGeometry": {"cellsPerTile": 1000000}})", "cityGeometry.cellsPerTile", "64", ""},
      {R"({"game": {"economy": {"moneyForOneCareerPoint": 1}}})", "game.economy.moneyForOneCareerPoint", "3800", ""},
      {R"({"game": {"dificultyConfig": {"listDificultyConfig": []}}})",
       "game.dificultyConfig.listDificultyConfig.3.noActivePause", "true", ""},
      {R"({"incidents": {"categories": ["crime"]}})", "incidents.categories", R"(["crime"])", ""},
      {R"({"trafficConfig": {"DisplayMode": 0}})", "trafficConfig.DisplayMode", "NONE", ""},
      {R"({"game": {"dispatcherConfig": {"urgencyModifier": 9}}})", "game.dispatcherConfig.urgencyModifier", "3", ""},
      {R"({"game": {"careerPointsConfig": {"listLimitsEficientToCarrerPointEasy": [{"end": 100, "value": 9}]}}})",
       "game.careerPointsConfig.listLimitsEficientToCarrerPointNormal.3.value", "3", ""},
  };
  // A copy, since its text is changed below. The trace is written before that and shows the case
  // as it stands in the list.
  for (Case c : cases) {
    SCOPED_TRACE(c.text + " " + c.setting);
    // Goes in right after the opening brace, so {"game": 5} becomes {"overrideProdConfigVersion":
    // 1, "game": 5}. With another version the file would not be used.
    WriteFile(dev, c.text.insert(1, R"("overrideProdConfigVersion": 1, )"));
    // Has to exist before the Config, which logs while it loads.
    const LogRecord log;
    Config config;
    EXPECT_EQ(engine::TextAt(engine::Value::Of(&config.devConfig), c.setting), c.value);
    EXPECT_THAT(log.lines, Contains(HasSubstr(c.logged)));
    // The file holds every setting afterwards, with the values that the game corrected.
    const std::string file = ReadFile(dev);
    // None of the cases mentions this setting, so its presence shows that the file was completed.
    EXPECT_THAT(file, HasSubstr("\"groundFollowerOptymalization\""));
    DevConfig written = *Serializer::ParseJsonFast<DevConfig>(file);
    *written.game->dispatcherConfig = *config.devConfig.game->dispatcherConfig;  // comes from a file of its own
    EXPECT_EQ(engine::TextAt(engine::Value::Of(&written), c.setting), c.value) << "in the file";
    // Now the corrected file is read; a value that changed again here would drift with each start.
    config.Load();
    EXPECT_EQ(engine::TextAt(engine::Value::Of(&config.devConfig), c.setting), c.value) << "after a second start";
  }
}

TEST_F(ConfigTest, MisspeltLinesAreKeptBesideTheFile) {
  const std::string byHand = R"({"overrideProdConfigVersion": 1, "game": {"dutyTyme": 100}})";
  WriteFile(dev, byHand);
  Config config;
  // The first load moved the text aside and wrote a corrected file. The second must not put that
  // corrected text in place of the one written by hand.
  config.Load();
  EXPECT_EQ(ReadFile(dev.string() + ".old"), byHand);
  EXPECT_THAT(ReadFile(dev), Not(HasSubstr("dutyTyme")));
}

TEST_F(ConfigTest, FileOfAnotherVersionIsLeftAside) {
  // The version differs from the 1 that is expected, so the value isn't used, and the file isn't
  // rewritten either.
  WriteFile(dev, R"({"overrideProdConfigVersion": 0, "game": {"dutyTime": 100}})");
  Config config;
  config.Reload();
  EXPECT_EQ(config.devConfig.game->dutyTime, 2400);
  EXPECT_EQ(Serializer::ParseJsonFast<DevConfig>(ReadFile(dev))->game->dutyTime, 100);
}

TEST_F(ConfigTest, BrokenFilesAreKept) {
  // An empty file, JSON that is no object, JSON that breaks off and text that is no JSON at all
  // are treated alike.
  for (const char* broken : {"", "null", "[]", R"({"lat": 53.5,)", "lat = 53.5"}) {
    SCOPED_TRACE(broken);
    // New folders for each text, so that a copy left by the previous round can't satisfy the
    // checks.
    const TestFolders fresh;
    const fs::path file = fresh.User() / "Config/playerConfig.json", devFile = fresh.User() / "Config/devConfig.json";
    WriteFile(file, broken);
    WriteFile(devFile, broken);
    const LogRecord log;
    const Config config;
    EXPECT_THAT(log.lines, Contains(HasSubstr("Error when loading config PlayerConfig")));
    EXPECT_EQ(config.playerConfig.lat, 1000);
    EXPECT_EQ(config.devConfig.overrideProdConfigVersion, 1);
    // The text is kept under another name to the letter, and a new file with the defaults takes
    // the old place. That goes for the developers' file too, which a first start would not create.
    EXPECT_EQ(ReadFile(file.string() + ".unreadable"), broken);
    EXPECT_EQ(ReadFile(devFile.string() + ".unreadable"), broken);
    EXPECT_EQ(ReadFile(file), Serializer::ObjectToJson(config.playerConfig, true));
    EXPECT_EQ(Serializer::ParseJsonFast<DevConfig>(ReadFile(devFile))->game->dutyTime, 2400);
  }
}

// Root may write anywhere, so the test becomes nobody meanwhile.
void AsNobody(const std::function<void()>& run) {
  const uid_t before = geteuid();
  // Changes the effective user alone, so that root can change back afterwards. For anyone else it
  // sets the same user again and alters nothing. If it fails, run is not called.
  ASSERT_EQ(seteuid(before ? before : 65534), 0);
  run();
  ASSERT_EQ(seteuid(before), 0);
}

TEST_F(ConfigTest, ReadOnlyFolder) {
  WriteFile(player, R"({"lat": 53.5})");
  // The folder above has to stay open to others, or the files would be out of reach altogether
  // instead of read-only.
  fs::permissions(folders.User().parent_path(), fs::perms(0755));
  fs::permissions(player, fs::perms(0444));
  for (const fs::path& folder : {player.parent_path(), folders.User()}) fs::permissions(folder, fs::perms(0555));
  const LogRecord log;
  AsNobody([&] {
    Config config;
    EXPECT_EQ(config.playerConfig.lat, 53.5f);
    config.playerConfig.lon = 13.25f;
    config.SavePlayerConfig();
    // Saving has failed by now, so reading the file again would lose the longitude. The values in
    // memory have to win in this case.
    config.Load();
    EXPECT_EQ(config.playerConfig.lon, 13.25f) << "until the game ends";
  });
  for (const fs::path& folder : {folders.User(), player.parent_path()}) fs::permissions(folder, fs::perms(0755));
  EXPECT_EQ(ReadFile(player), R"({"lat": 53.5})");
  // The failure to save is not thrown, so the log is where it shows.
  EXPECT_THAT(log.lines, Contains(HasSubstr("playerConfig.json")));
}

TEST_F(ConfigTest, FolderThatCantBeEntered) {
  WriteFile(player, R"({"lat": 53.5})");
  // Without the right to enter, nothing inside can be read or even looked up. That must not be
  // taken for a first start or a broken file: the game runs on defaults, and the file is the same
  // afterwards.
  fs::permissions(player.parent_path(), fs::perms::none);
  const LogRecord log;
  AsNobody([] { EXPECT_NO_THROW(EXPECT_EQ(Config().playerConfig.lat, 1000)); });
  fs::permissions(player.parent_path(), fs::perms(0755));
  EXPECT_EQ(ReadFile(player), R"({"lat": 53.5})");
  EXPECT_THAT(log.lines, Contains(HasSubstr("Permission denied")));
}

// The first Config is gone at the end of the inner block, so the second knows only what the file
// tells it.
TEST_F(ConfigTest, PlayerSettings) {
  {
    Config config;
    config.playerConfig.preferredLanguage = "pl-PL";
    config.playerConfig.invokedCallsCount = {{"c_fire", 3}};
    config.playerConfig.tutorialsToSkip = {"first"};
    config.playerConfig.idCallsRatingStars = {"c_fire"};
    config.playerConfig.options.audio.main = 0;
    config.playerConfig.options.controls.bossMode = 1;
    config.playerConfig.preferredControlsType = MobileControlsType::Classic;
    config.playerConfig.display.searchAreasEnable = config.playerConfig.display.extraUnitInfoEnable = true;
    config.SavePlayerConfig();
  }
  Config config;
  // A volume of 0 is a choice and must not be taken for a missing value.
  EXPECT_EQ(config.playerConfig.options.audio.main, 0);
  config.ResetPlayerOptions();
  // Loading again shows that the reset reached the file. The language and the counts of calls
  // survive it, while options, controls, display, skipped tutorials and rated calls go back to
  // their defaults.
  config.Load();
  EXPECT_EQ(config.playerConfig.preferredLanguage, "pl-PL");
  EXPECT_EQ(config.playerConfig.invokedCallsCount.at(0).invokedCount, 3u);
  EXPECT_TRUE(config.playerConfig.tutorialsToSkip.empty());
  EXPECT_TRUE(config.playerConfig.idCallsRatingStars.empty());
  EXPECT_EQ(config.playerConfig.options.audio.main, 0.75f);
  EXPECT_EQ(config.playerConfig.options.controls.bossMode, 'n');
  EXPECT_FALSE(config.playerConfig.HasClassicControls());
  EXPECT_FALSE(config.playerConfig.display.searchAreasEnable || config.playerConfig.display.extraUnitInfoEnable);
}

TEST_F(ConfigTest, DevelopersSaveAndReset) {
  Config config;
  config.devConfig.game->dutyTime = 100;
  // Writes the developers' file on purpose, which an ordinary start does not do.
  config.SaveDeveloperUseOnly();
  config.Load();
  EXPECT_EQ(config.devConfig.game->dutyTime, 100);
  config.playerConfig.lat = 53.5f;
  // Takes back both kinds of settings, on the disk as well, as the load after it shows.
  config.Reset();
  config.Load();
  EXPECT_EQ(config.devConfig.game->dutyTime, 2400);
  EXPECT_EQ(config.playerConfig.lat, 1000);
}

TEST_F(ConfigTest, DispatchersComeFromTheGamesFolder) {
  const fs::path file = folders.Data() / "Config/dispatchers.json";
  // Gives two values only. A setting that is left out, such as bombModifier with its 10, keeps the
  // default.
  WriteFile(file, R"({"urgencyModifier": 4, "medicsConfig": {"needDoctorModifier": 8}})");
  Config config;
  EXPECT_EQ(config.devConfig.game->dispatcherConfig->urgencyModifier, 4);
  EXPECT_EQ(config.devConfig.game->dispatcherConfig->medicsConfig.needDoctorModifier, 8);
  EXPECT_EQ(config.devConfig.game->dispatcherConfig->policemansConfig.bombModifier, 10);
  // Once the file is broken the default of 3 returns, not the 4 that was loaded before.
  WriteFile(file, "{");
  config.Load();
  EXPECT_EQ(config.devConfig.game->dispatcherConfig->urgencyModifier, 3);
}

TEST(Config, ShippedDispatchersFitTheirSettings) {
  const auto shipped = Serializer::LoadObjectGraph<DispatcherConfig>(DataFolder() / "Config/dispatchers.json");
  engine::Problems problems;
  // Writes out all settings in the order in which the game declares them. Comparing texts
  // therefore notices a missing setting as well as one in the wrong place.
  const std::string all = engine::WriteGraph(*shipped, engine::JsonLayout::COMPACT, problems);
  std::string text = ReadFile(DataFolder() / "Config/dispatchers.json");
  // Removes the layout from the file to match the compact form. Blanks inside a text would be
  // removed too, so a setting whose text contains one would make the comparison fail.
  std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
  EXPECT_EQ(text, all) << "a setting is missing, or stands elsewhere";
}

TEST_F(ConfigTest, SettingsOfAGame) {
  Config config;
  config.devConfig.webService->generateAddresses = {"maps.example.org"};
  // The whole state before the failed attempts. Settings that can't be read must throw and change
  // nothing, not even in part.
  const std::string own = Serializer::ObjectToJson(config.devConfig, false);
  for (const char* broken : {"", "null", "{\"game\":"})
    EXPECT_THROW(config.UseGameConfig(broken), std::invalid_argument) << broken;
  EXPECT_EQ(Serializer::ObjectToJson(config.devConfig, false), own);

  const LogRecord log;
  // A game may bring its own rules, such as the length of a duty, penalties or the first story
  // module. Where servers, folders, developers' commands and checks are concerned, the values it
  // sends are passed over and the player's own stay.
  config.UseGameConfig(R"({
    "devCommands": true,
    "webService": {"generateAddresses": ["elsewhere.example.org"], "skipCache": true},
    "debuggingConfig": {"VerifyEventHandlers": false},
    "scriptingConfig": {"funcCallVerification": "NONE"},
    "cityGeometry": {"quadSize": 0, "cellsPerTile": 0, "minRoadsCount": 20},
    "incidents": {"callsDB": "/etc", "callsImportSpreadSheetId": "key", "callTimeoutPenalty": -3},
    "storyModulesConfig": {"scenariosDirectory": "../", "sc": {"StoryModulesPath": "../x", "StartModuleName": "sm_x"}},
    "game": {"dutyTime": 600, "difficulty": "NaN"}, "unknown": 1})");
  const DevConfig& settings = config.devConfig;
  EXPECT_EQ(settings.game->dutyTime, 600);
  // "NaN" is no difficulty, so the default stays; it is taken from a new GameConfig to keep the
  // test independent of the number.
  EXPECT_EQ(settings.game->difficulty, GameConfig().difficulty);
  EXPECT_EQ(settings.incidents->callTimeoutPenalty, -3);
  EXPECT_EQ(settings.storyModulesConfig->sc.StartModuleName, "sm_x");
  EXPECT_EQ(settings.cityGeometry->minRoadsCount, 20);
  // Values from a game are corrected like those from the file: 0 becomes 1.
  EXPECT_EQ(settings.cityGeometry->cellsPerTile, 1);
  EXPECT_THAT(log.lines, Contains(HasSubstr("\"unknown\"")));

  // From here on come the settings that a game can't change, though each of them stands in the
  // text above.
  EXPECT_EQ(settings.webService->generateAddresses, std::vector<std::string>{"maps.example.org"});
  EXPECT_FALSE(settings.webService->skipCache);
  EXPECT_FALSE(settings.devCommands);
  EXPECT_TRUE(settings.debuggingConfig->VerifyEventHandlers);
  EXPECT_EQ(settings.scriptingConfig->funcCallVerification, FuncCallVerificationLevel::ERROR);
  EXPECT_EQ(settings.cityGeometry->quadSize, 4);
  EXPECT_EQ(settings.incidents->callsDB, "Calls");
  EXPECT_EQ(settings.incidents->callsImportSpreadSheetId, "");
  EXPECT_EQ(settings.storyModulesConfig->scenariosDirectory, "/Story_Module/Scenarios/");

  config.Reload();
  EXPECT_EQ(config.devConfig.game->dutyTime, 2400) << "the next game has its own";
}

TEST_F(ConfigTest, SettingsByName) {
  Config config;
  // Refers to config and doesn't copy it, so changes by name show up in the fields at once.
  const engine::Value all = engine::Value::Of(&config);
  // The path is followed member by member, and the text is turned into the type of the field: a
  // number here, the name of an enum value below.
  engine::SetAt(all, "devConfig.incidents.incidentTimesMin", "15");
  EXPECT_EQ(config.devConfig.incidents->incidentTimesMin, 15);
  engine::SetAt(all, "devConfig.eventConfig.earthquakeEventConfig.shakeConfig.screenShakeMode", "EASE_IN");
  EXPECT_EQ(config.devConfig.eventConfig->earthquakeEventConfig.shakeConfig.screenShakeMode, ScreenShakeMode::EASE_IN);
  EXPECT_EQ(engine::TextAt(all, "devConfig.game.membersAvailability.fire.y"), "4");
  // One letter is missing in the name. An unknown path throws, so a typing mistake doesn't pass
  // unnoticed.
  EXPECT_THROW(engine::SetAt(all, "devConfig.incidents.incidentTimeMin", "15"), std::invalid_argument);
  // Scripts get the same root and can therefore use the same paths.
  RunScript({all}, "devConfig.game.economy.initialMoney = 7");
  EXPECT_EQ(config.devConfig.game->economy->initialMoney, 7);
}

TEST_F(ConfigTest, VotePinStaysInItsFile) {
  // Stands at the top so that the check at the end covers all the loads in between.
  const LogRecord log;
  Config config;
  const engine::Value all = engine::Value::Of(&config);
  engine::SetAt(all, "playerConfig.twitch.PIN", "pin4711");
  config.SavePlayerConfig();
  config.Load();
  EXPECT_EQ(config.playerConfig.twitch.PIN, "pin4711");
  // The mask covers the rights of the group and of others; neither may have any on the file.
  EXPECT_EQ(fs::status(player).permissions() & fs::perms(0077), fs::perms::none);
  // Neither the field itself nor anything that contains it may give the PIN away as text.
  for (const char* path : {"playerConfig", "playerConfig.twitch", "playerConfig.twitch.PIN"})
    EXPECT_THAT(engine::TextAt(all, path), Not(HasSubstr("pin4711"))) << path;
  // The name in the wrong case, a list instead of a text, and JSON that breaks off. For other
  // settings the log quotes the value that didn't fit, as in EditedByHand, which must not happen
  // with the PIN.
  for (const char* mistyped :
       {R"({"twitch": {"pin": "pin4711"}})", R"({"twitch": {"PIN": ["pin4711"]}})", R"({"twitch": {"PIN": "pin4711)"}) {
    WriteFile(player, mistyped);
    config.Load();
  }
  EXPECT_THAT(log.lines, Not(Contains(HasSubstr("pin4711"))));
}

// This test doesn't use the fixture, so no folders have been set up. Even a reset, which writes to
// the files otherwise, may then leave nothing in the current directory.
TEST(Config, WithoutFoldersThereAreNoFiles) {
  const fs::path here = fs::current_path();
  Config config;
  config.Reset();
  EXPECT_FALSE(fs::exists(here / "Config"));
}

TEST(Config, WebAddresses) {
  // An address without a scheme gets https, one that has a scheme keeps it. The second part is
  // joined on with a slash, and without a second part none is added.
  EXPECT_EQ(WebAddress("maps.example.org/tiles/v1.0", "a/b.json"), "https://maps.example.org/tiles/v1.0/a/b.json");
  EXPECT_EQ(WebAddress("http://localhost:8080", "Random"), "http://localhost:8080/Random");
  EXPECT_EQ(WebAddress("maps.example.org/RateCall"), "https://maps.example.org/RateCall");
}

TEST(Config, CareerPointsOfADuty) {
  const CareerPointsConfig settings;
  // The pairs go through the steps from both sides: 49 gives nothing and 50 one point, 89 gives
  // two and 90 three. Beyond 100 no step applies any more, so 101 gives 0 like a negative value.
  const std::pair<int, int> cases[] = {{-1, 0}, {0, 0},  {49, 0},  {50, 1}, {70, 2},
                                       {89, 2}, {90, 3}, {100, 3}, {101, 0}};
  for (const auto& [efficiency, points] : cases)
    EXPECT_EQ(settings.GetCareerPointsFromEfficincy(Dificulty::NORMAL, efficiency), points) << efficiency;
  // Without a difficulty there is no table to look in, so even a perfect duty earns nothing.
  EXPECT_EQ(settings.GetCareerPointsFromEfficincy(std::nullopt, 100), 0);
}

TEST(Config, RulesOfADifficulty) {
  const DificultysConfig settings;
  EXPECT_TRUE(settings.GetDificulty(Dificulty::EXPERT).noActivePause);
  EXPECT_EQ(settings.GetDificulty(Dificulty::HARD).multiplayerRemovingReputationPoint, 2);
  // The settings have no entry for 7. The answer is then a set of fallback rules and not an error.
  const DificultyConfig unknown = settings.GetDificulty(static_cast<Dificulty>(7));
  EXPECT_EQ(unknown.divineTimeToNextIncident, 0.8f);
  EXPECT_FALSE(unknown.noActivePause);
}

}  // namespace
}  // namespace corvantis
