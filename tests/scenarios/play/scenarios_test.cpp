// The scenarios' files. The tests autoplay-sc_* win and lose each of them.
#include <gmock/gmock.h>

#include "city/choice/districtchoice.h"
#include "city/search/foundcity.h"
#include "config/config.h"
#include "config/dispatcherconfig.h"
#include "config/gameconfig.h"
#include "core/serialization/serializer.h"
#include "core/text/languagetexts.h"
#include "level/saves/levelfile.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "scenarios/scenariodata.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

struct Scenarios : testing::Test, RunningLevel {
  void Write(const std::string& id, const std::string& scenario, const std::string& districts) const {
    // The file inside has to bear the folder's name, as in own/own.json. An empty text for the
    // districts leaves districts.json unwritten, which is another case than "{}".
    std::filesystem::create_directory(directory.Path() / id);
    engine::WriteFile(directory.Path() / id / (id + ".json"), scenario);
    if (!districts.empty()) engine::WriteFile(directory.Path() / id / "districts.json", districts);
  }

  const TemporaryFolder directory;
};

TEST_F(Scenarios, ThoseThatCanBeReadAreListedByDate) {
  // Folder "a" has the later date and "f" the earlier, so a list in the order of the folders would
  // fail. The four between them have one flaw each: no districts.json, broken JSON, a city name
  // that leads out of its folder, and a month past 12.
  Write("a", R"({"id": "late", "year": 2020, "month": 5, "city": "oswego"})", "{}");
  Write("b", R"({"id": "no districts", "city": "oswego"})", "");
  Write("c", "{", "{}");
  Write("d", R"({"id": "no city", "city": "../oswego"})", "{}");
  Write("e", R"({"id": "no month", "month": 13, "city": "oswego"})", "{}");
  Write("f", R"({"id": "early", "year": 2020, "month": 4, "city": "oswego"})", "{}");
  // The record has to exist before the scenarios are read. Each of the four rejected folders adds
  // its line without keeping the other two from the list.
  const LogRecord log;
  EXPECT_THAT(
      ScenarioData::GetScenarios(directory.Path()),
      testing::ElementsAre(testing::Field(&ScenarioData::id, "early"), testing::Field(&ScenarioData::id, "late")));
  EXPECT_THAT(log.lines, testing::Contains(testing::HasSubstr("Fail read Scenario")).Times(4));
  EXPECT_THAT(ScenarioData::GetScenarios(directory.Path() / "none"), testing::IsEmpty());
}

TEST_F(Scenarios, OneMayBringItsOwnDistrictsWithZerosForWhatIsNotTold) {
  const auto own = BuiltinCities::ReadDistricts("oswego");
  own->areas.resize(2);
  // Zeros stand for what a file doesn't tell. With no id to start from, the suggestion has to fall
  // on the first area.
  own->bbox = {}, own->initialBounds = {}, own->initialId = 0;
  Write("own", R"({"id": "own"})", Serializer::SaveObjectGraphToString(*own));
  const auto read = ScenarioData::Read(directory.Path() / "own").districtsData;
  EXPECT_EQ(DistrictChoice(read, {}).Count(), 2u);
  EXPECT_EQ(FoundCity::Of(read).suggestion.osmId, own->areas[0]->id);
}

TEST_F(Scenarios, TheirSettingsLeaveTheDispatchersAlone) {
  // The configuration used next doesn't mention this value. If it replaced the whole object, the 7
  // would be lost.
  Config::instance().devConfig.game->dispatcherConfig->urgencyModifier = 7;
  Config::instance().UseGameConfig(R"({"game": {"dutyTime": 900}})");
  EXPECT_EQ(Config::instance().devConfig.game->dispatcherConfig->urgencyModifier, 7);
}

// Starts with the first listed district and clicks on to those that become enabled. The count at
// the end matches if each could be reached. ids must not be empty, since at(0) throws.
void ExpectOnePiece(const ScenarioData& scenario, const std::vector<int64_t>& ids) {
  DistrictChoice choice(scenario.districtsData, {.points = 1000});
  choice.Give({ids.at(0)});
  const auto& areas = scenario.districtsData->areas;
  // A click can enable a district that stands earlier in areas, so one pass may not do. If areas
  // runs A, B, C and the way leads from C over B to A, the first round takes B and the second A.
  for (size_t round = 0; round < ids.size(); ++round)
    for (size_t district = 0; district < areas.size(); ++district)
      if (std::ranges::count(ids, areas[district]->id) && choice.StateOf(district) == DistrictTagState::Enabled)
        choice.Click(district);
  EXPECT_EQ(choice.Chosen().size(), ids.size());
}

// Eight keys belong to the scenario itself, for an id "x" from text.descriptions.x.title on. Each
// objective adds three: its name, its description and the text for failing.
std::vector<std::string> TextKeysOf(const ScenarioData& scenario) {
  std::vector<std::string> keys;
  for (const char* part : {"title", "region", "teaser", "desc", "objective", "easy", "medium", "hard"})
    keys.push_back("text.descriptions." + scenario.id + "." + part);
  const auto story = StoryModuleListData::FromFile(scenario.scenarioDirectoryPath / "storyModules_scenario.xml");
  for (const auto& module : story->storyModules)
    for (const auto& objective : module->objectives)
      keys.insert(keys.end(), {"text.names." + objective->id, "text.descriptions." + objective->id,
                               "text.descriptions." + objective->id + "_fail"});
  return keys;
}

TEST_F(Scenarios, TheShippedOnesHaveTheirTextsAndThreeDifficulties) {
  const auto shipped = ScenarioData::GetScenarios(ScenarioData::Directory());
  // A scenario that can't be read is left out of the list with a log line, so the exact number
  // reveals it. Adapt it when scenarios are added or removed.
  ASSERT_EQ(shipped.size(), 7u);
  engine::Problems problems;
  const auto languages = {ReadLanguage("en-US", problems), ReadLanguage("de-DE", problems)};
  for (const ScenarioData& scenario : shipped) {
    SCOPED_TRACE(scenario.id);
    for (const std::string& key : TextKeysOf(scenario))
      for (const auto& texts : languages) EXPECT_TRUE(texts.contains(key)) << key;
    EXPECT_EQ(scenario.districtsData->stagesDistricts.size(), 3u);
    for (const auto& difficulty : scenario.districtsData->stagesDistricts) ExpectOnePiece(scenario, difficulty.list);
    for (const char* level : {"levelData_easy.json", "levelData.json", "levelData_hard.json"})
      EXPECT_NO_THROW(LevelFromText(engine::ReadFile(scenario.scenarioDirectoryPath / level))) << level;
  }
}

}  // namespace
}  // namespace corvantis
