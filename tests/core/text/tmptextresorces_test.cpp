/*
 * Builds an index over a temporary data folder of empty files and checks its listings, its lookups
 * and the lists it derives from file names.
 */
#include "core/text/tmptextresorces.h"

#include <gmock/gmock.h>

#include "engine/files/file.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(TmpTextResorces, ListsTheDataFolder) {
  const TemporaryFolder folder;
  for (const char* file :
       {"Mails/b.xml", "Mails/a.xml", "Mails2/c.xml", "Calls/c_cat/c_cat.xml", "Calls/c_cat/sounds/c_cat_1.ogg",
        "Calls_911/c_cat/c_cat.xml", "Calls_911/c_911_dog/c_911_dog.xml", "Incidents/README.md", "Incidents/fire.xml",
        "Story_Module/storyModules_freegame.xml"})
    engine::WriteFile(folder / file, "");
  const TmpTextResorces index(folder.Path());

  // Results are sorted and start with a slash at the data folder, whether the question was
  // relative or absolute, with or without a final slash.
  EXPECT_THAT(index.HelpGetFiles("/Mails"), ElementsAre("/Mails/a.xml", "/Mails/b.xml"));
  EXPECT_THAT(index.HelpGetFiles(folder.Path().string() + "/Mails2/"), ElementsAre("/Mails2/c.xml"));
  // Whole folder names must match: "/Mail" is no shorter way to ask for "/Mails".
  EXPECT_THAT(index.HelpGetFiles("/Mail"), IsEmpty());
  EXPECT_TRUE(index.HelpFileExistsExists("\\Mails\\a.xml"));
  EXPECT_FALSE(index.HelpFileExistsExists("/Mails"));
  EXPECT_TRUE(index.HelpDirectoryExists(folder.Path().string() + "/Mails"));
  // The sound file beside the call adds no id, and README.md below is no incident type.
  EXPECT_THAT(index.allCallsIdsAllCallsIds, ElementsAre("c_cat"));
  EXPECT_THAT(index.allCallsIdsAllCallsIdswith911CallsOnlnywith911Calls, ElementsAre("c_911_dog"));
  EXPECT_THAT(index.listIncidentTypes, ElementsAre(Tuple<std::string, std::string>("fire", "/Incidents/fire.xml")));
  EXPECT_EQ(index.storyModuleListDataFreegame, "/Story_Module/storyModules_freegame.xml");
  // A story list whose file is absent is an empty string.
  EXPECT_EQ(index.storyModuleListDataCampane, "");
}

}  // namespace
}  // namespace corvantis
