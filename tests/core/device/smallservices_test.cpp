/*
 * Covers small services that do not depend on each other: rounding, text and checksum helpers, a
 * device id, a hardware score, a frame rate display and a loader of asset bundles. The helpers are
 * called directly. The display and the loader work over many frames, so their tests set up a
 * PlayedGame and let it run before they read results.
 */
#include <gmock/gmock.h>

#include "catalogue/assets/resourcesloader.h"
#include "core/device/deviceid.h"
#include "core/device/dlcbundleloader.h"
#include "core/device/fpsdisplay.h"
#include "core/device/systemscore.h"
#include "core/text/crc32.h"
#include "core/text/rot13.h"
#include "engine/files/file.h"
#include "engine/ui/layout/layouts.h"
#include "script/commonscriptfunctions.h"
#include "support/logrecord.h"
#include "support/playedgame.h"
#include "support/sounds.h"

namespace corvantis {
namespace {

using namespace std::literals;

TEST(RoundWithWarning, NamesOnlyPositiveFractionsThatMatter) {
  const LogRecord log;
  EXPECT_EQ(CommonScriptFunctions::RoundWithWarning(12.7f, "careerPoints"), 12);
  EXPECT_EQ(CommonScriptFunctions::RoundWithWarning(3.005f, "x"), 3);
  EXPECT_EQ(CommonScriptFunctions::RoundWithWarning(-2.5f, "x"), -2);
  // 1e20 does not fit an int, and converting it directly would be undefined behaviour, so the
  // result stops at INT_MAX.
  EXPECT_EQ(CommonScriptFunctions::RoundWithWarning(1e20f, "x"), INT_MAX);
  // Only 12.7 is named: the fraction of 3.005 is too small, -2.5 is negative and 1e20 has no
  // fraction.
  EXPECT_THAT(log.lines, testing::ElementsAre("Fractional amount of careerPoints dropped 0.700"));
}

// In ASCII "[" follows "Z" and "`" precedes "a", so both would expose a letter range that is one
// too wide.
TEST(Rot13, TurnsLatinLettersOnly) { EXPECT_EQ(Rot13::Transform("abc XYZ 1ä[`"), "nop KLM 1ä[`"); }

TEST(Crc32, SkipsZerosAndWhatFollowsThem) {
  EXPECT_EQ(Crc32::CountCrcNoZeros("123456789"), 0xCBF43926);
  // The sv suffix keeps the zero byte and the "B" behind it in the text; the sum must still be
  // that of "A".
  EXPECT_EQ(Crc32::CountCrcNoZeros("A\0B"sv), Crc32::CountCrcNoZeros("A"));
  // A text that starts with a zero byte is not the same as an empty text, whose sum is 0.
  EXPECT_EQ(Crc32::CountCrcNoZeros("\0"sv), 0xD202EF8D);
  EXPECT_EQ(Crc32::CountCrcNoZeros(""), 0u);
}

TEST(DeviceId, StaysWithItsInstallation) {
  const TemporaryFolder folder;
  const auto idOf = [&](const char* installation) {
    // Preferences are opened anew on each call, so the equal id does not come from an object still
    // in memory.
    engine::Preferences preferences(folder / installation);
    return DeviceId(preferences);
  };
  const std::string first = idOf("one");
  EXPECT_EQ(idOf("one"), first);
  EXPECT_NE(idOf("other"), first);
}

TEST(SystemScore, WhatIsNotKnownIsNotLittle) {
  constexpr int GB = 1024;
  // A 0 means not known. It does not pull these scores down to 0 but can cost the top one: 4
  // processors of unknown speed give 1, while 16 still reach 2. One value known to be low, such as
  // 2000 MB of graphics memory, is enough for 0.
  const std::pair<SystemPower, int> cases[] = {
      {{8 * GB, 32 * GB, 16, 0}, 2},
      {{8 * GB, 32 * GB, 4, 3000}, 2},
      {{8 * GB, 16000, 16, 3000}, 1},
      {{0, 32 * GB, 16, 3000}, 1},
      {{0, 0, 0, 0}, 1},
      {{2000, 32 * GB, 16, 3000}, 0},
      {{8 * GB, 8000, 16, 3000}, 0},
      {{8 * GB, 32 * GB, 4, 1500}, 0},
      {{8 * GB, 32 * GB, 4, 0}, 1},
  };
  for (const auto& [power, score] : cases)
    EXPECT_EQ(GetSystemScore(power), score)
        << power.graphicsMemoryMB << " " << power.memoryMB << " " << power.processors << " " << power.processorMHz;
}

TEST(FpsDisplay, MeasuresWhetherOrNotItIsShown) {
  PlayedGame game;
  engine::Layouts::Current().Build("FpsDisplay");
  game.Wait(1);
  // The text is switched off, yet its content and the averages below must be current.
  EXPECT_FALSE(game.Shown("text").Get<engine::Text>()->IsEnabled());
  EXPECT_EQ(game.TextOf("text"), "60 fps");
  EXPECT_NEAR(FpsDisplay::instance->frameAvarage, 60, 0.01);
  EXPECT_NEAR(FpsDisplay::instance->frameCountMin, 60, 0.01);
  EXPECT_EQ(FpsDisplay::instance->frameAvarageInMidDuty, 0);
}

TEST(DlcBundleLoader, ADamagedBundleDoesNotKeepTheOthersOut) {
  PlayedGame game;
  engine::WriteFile(game.folder / "bundles/a/c_lost.xml", "<call/>");
  // This is not audio, so "c_lost" must be missing from the result while "c_cat" from the other
  // bundle still loads.
  engine::WriteFile(game.folder / "bundles/a/c_lost_1.ogg", "no sound");
  engine::WriteFile(game.folder / "bundles/b/c_cat.xml", "<call/>");
  engine::WriteFile(game.folder / "bundles/b/c_cat_1.wav", MakeWav(1));
  auto& loader = game.application.world.Create("Bundles").Add<DlcBundleLoader>();
  loader.assetBundleDir = game.folder / "bundles";
  const auto loading = loader.StartRoutine(loader.LoadAssetBundles());
  // Loading is a routine that needs frames to advance, so the results can be read only after it
  // has ended.
  game.RunUntil([&] { return !game.application.world.routines.Running(loading); });
  EXPECT_THAT(loader.dlcConversations, testing::ElementsAre(testing::Pair("c_cat", "<call/>")));
  EXPECT_TRUE(ResourcesLoader::LoadDialogOptionFrom("dlc", "c_cat", "1"));
}

}  // namespace
}  // namespace corvantis
