// A start that a mod ends, and the next one.
#include "mods/startrecord.h"

#include <gmock/gmock.h>

#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "mods/modsloader.h"
#include "support/filesizelimit.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

struct StartRecordTest : testing::Test, HeadlessGame {
  ~StartRecordTest() override {
    fs::remove_all(mods);
    StartRecord::Begin();
    ModsLoader::Scan();
  }

  void AddMods() {
    for (const char* name : {"bad", "good"}) fs::create_directories(mods / name / "faces");
  }
  // As the next run of the program would.
  void StartAgain() {
    StartRecord::Begin();
    ModsLoader::Scan();
  }
  void EndWhileReading(const fs::path& file) {
    StartAgain();
    StartRecord::Reading(mods / "read-before-it" / "faces");
    StartRecord::Reading(file);
  }

  const fs::path mods = folder / "MyMods", record = folder / StartRecord::FILE_NAME;
};

TEST_F(StartRecordTest, AfterAStartThatAModEndedAllAreLeftOutUntilThePlayerTakesThemBack) {
  AddMods();
  EndWhileReading(mods / "bad/faces/dog/one.png");
  for (int start = 0; start < 2; ++start) {
    StartAgain();
    StartRecord::AllRead();
    StartRecord::ReachedMenu();
    EXPECT_TRUE(StartRecord::leavesModsOut);
    EXPECT_EQ(StartRecord::stoppedAt, "bad");
    EXPECT_THAT(ModsLoader::allMods, IsEmpty());
  }
  StartRecord::TakeModsBack();
  StartAgain();
  EXPECT_THAT(ModsLoader::allMods, SizeIs(2));
}

TEST_F(StartRecordTest, OnlyAStartThatEndedOnTheWayCostsMods) {
  std::optional<FileSizeLimit> full;
  const std::pair<const char*, std::function<void()>> harmless[] = {
      {"the menu came", [] { StartRecord::ReachedMenu(); }},
      {"the mod is gone", [&] { fs::remove_all(mods / "bad"); }},
      {"a power cut left an empty file", [&] { fs::resize_file(record, 0); }},
      {"the file can't be changed, nor could it be afterwards", [&] { full.emplace(0, FileSizeLimit::FAIL); }}};
  for (const auto& [what, happens] : harmless) {
    AddMods();
    EndWhileReading(mods / "bad/faces");
    happens();
    StartAgain();
    full.reset();
    EXPECT_FALSE(StartRecord::leavesModsOut) << what;
    EXPECT_THAT(ModsLoader::allMods, testing::Not(IsEmpty())) << what;
    StartRecord::ReachedMenu();
    fs::remove(record);
  }
}

TEST_F(StartRecordTest, WithoutModsThereIsNoRecord) {
  StartAgain();
  EXPECT_FALSE(fs::exists(record));
}

struct FailedStart : testing::Test, PlayedGame {
  void Start() {
    fs::create_directories(folder / "MyMods/bad/faces");
    StartRecord::Begin();
    AppInit::OnBeforeSceneLoadRuntimeMethod();
    DefineScenes();
    ReturnToMenu();
    Frames(6);
  }
  ~FailedStart() override {
    fs::remove_all(folder / "MyMods");
    StartRecord::Begin();
    GameContent::instance() = {};
  }
  const fs::path record = folder / StartRecord::FILE_NAME;
};

TEST_F(FailedStart, TheMenuNamesTheModAndAsksWhetherToReadItAgain) {
  engine::WriteFile(record, "bad/");
  Start();
  EXPECT_THAT(TextOf("text"), HasSubstr("“bad”"));
  Click("cancelButton");
  EXPECT_EQ(engine::ReadFile(record), "bad/");
  ReturnToMenu();
  Frames(6);
  EXPECT_FALSE(Shows("text")) << "once a run";
}

TEST_F(FailedStart, AStartThatReachesTheMenuLeavesNothingBehind) {
  Start();
  EXPECT_FALSE(fs::exists(record));
}

}  // namespace
}  // namespace corvantis
