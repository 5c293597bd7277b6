/*
 * Checks how the voices of calls and the emergency greeting are found, cached and forgotten. The
 * fixture points the game at a temporary folder, the tests write sounds into it, and Voice loads
 * them by option. Voices and the table of custom calls live in static storage, so the destructor
 * clears both before it puts the former game folders back.
 */
#include "catalogue/assets/resourcesloader.h"

#include <gmock/gmock.h>

#include "catalogue/assets/getaudioresponse.h"
#include "engine/audio/clip.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "mods/customcalls.h"
#include "support/logrecord.h"
#include "support/sounds.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ResourcesLoaderTest : public testing::Test {
 protected:
  ~ResourcesLoaderTest() override {
    ResourcesLoader::CleanStatic();
    CustomCalls::calls.clear();
    engine::SetGameFolders(before);
  }
  void Write(const char* file, float seconds) { engine::WriteFile(folder / file, MakeWav(seconds)); }
  ResourcesLoader::Clip Voice(const char* option) {
    return ResourcesLoader::LoadDialogOptionFrom(folder / "Calls/c_cat/", "c_cat", option);
  }

  TemporaryFolder folder;
  // Switches the folders and keeps the former ones for the destructor. It has to be declared after
  // folder, since members are initialised in the order of their declaration.
  engine::Folders before = engine::SetGameFolders({folder.Path(), {}});
  LogRecord log;
};

TEST_F(ResourcesLoaderTest, VoicesAreReadOnceADuty) {
  Write("Calls/c_cat/sounds/c_cat_1.wav", 0.5f);
  const auto clip = Voice("1");
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->name, "c_cat_1");
  EXPECT_EQ(Voice("1"), clip);
  GetAudioResponse response(folder / "Calls/c_cat", "c_cat", "1");
  EXPECT_FALSE(response.IsDone());
  EXPECT_EQ(response.GetAudioClip(), clip);
  EXPECT_TRUE(response.IsDone());

  ResourcesLoader::CleanStatic();
  // The old clip is still held here, so a clip that is read anew cannot get the same address, and
  // the comparison is reliable.
  EXPECT_NE(Voice("1"), clip);
}

TEST_F(ResourcesLoaderTest, MissingOrBrokenSoundsAreSearchedOnce) {
  EXPECT_FALSE(Voice("2"));
  EXPECT_FALSE(Voice("2"));
  // Two requests leave one line in the log: a failed search is remembered just like a found clip.
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("audiClipnotExists filepath2=")));

  engine::WriteFile(folder / "Calls/c_cat/sounds/c_cat_3.ogg", "no sound");
  EXPECT_FALSE(Voice("3"));
  EXPECT_FALSE(Voice("/../../secret"));
}

TEST_F(ResourcesLoaderTest, ModsComeFirstButHideNothing) {
  Write("Calls/c_cat/sounds/c_cat_1.wav", 0.5f);
  Write("Calls/c_cat/sounds/c_cat_2.wav", 0.5f);
  Write("mod/sounds/c_cat_1.wav", 0.25f);
  CustomCalls::calls["c_cat"] = folder / "mod";
  // The lengths tell which file was read: 0.25 seconds is the mod's, 0.5 the game's. The mod lacks
  // the second voice, so the search goes on in the game's folder.
  EXPECT_FLOAT_EQ(Voice("1")->Length(), 0.25f);
  EXPECT_FLOAT_EQ(Voice("2")->Length(), 0.5f);
}

TEST_F(ResourcesLoaderTest, CachedSoundsOutliveTheDuty) {
  Write("Audio/Whats/112_what.wav", 0.5f);
  const auto greeting = ResourcesLoader::Load112WhatsYourEmergency();
  ASSERT_TRUE(greeting);
  ResourcesLoader::CleanStatic();
  EXPECT_EQ(ResourcesLoader::Load112WhatsYourEmergency(), greeting);
}

}  // namespace
}  // namespace corvantis
