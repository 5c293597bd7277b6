/*
 * Points XDG_DATA_HOME at a temporary folder, so that FindFolders creates the player's folder
 * there and not in the real home. A user folder that is passed in wins, and then nothing is
 * created below the home.
 */
#include "engine/files/folders.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "support/temporaryfolder.h"

namespace engine {
namespace {

TEST(FoldersTest, PlayersFilesGoWhereTheDesktopKeepsThem) {
  const TemporaryFolder home;
  setenv("XDG_DATA_HOME", home.Path().c_str(), 1);
  const Folders found = FindFolders("game", {.data = "/shipped", .user = {}});
  EXPECT_EQ(found.user, home / "game");
  EXPECT_TRUE(std::filesystem::is_directory(found.user));
  EXPECT_EQ(found.data, "/shipped");
  EXPECT_EQ(FindFolders("other", {.data = "/shipped", .user = "/chosen"}).user, "/chosen");
  EXPECT_FALSE(std::filesystem::exists(home / "other"));
  unsetenv("XDG_DATA_HOME");
}

}  // namespace
}  // namespace engine
