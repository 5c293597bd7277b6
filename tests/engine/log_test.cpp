/*
 * Checks that a log file stops growing at some length, and that a link in its place isn't
 * followed.
 */
#include "engine/base/log.h"

#include <gtest/gtest.h>

#include "engine/files/file.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

TEST(LogFile, EndsSomewhereAndSparesWhatALinkLeadsTo) {
  const TemporaryFolder folder;
  WriteFile(folder / "letter", "the player's own");
  std::filesystem::create_symlink(folder / "letter", folder / "log.txt");
  LogToFile(folder / "log.txt");
  // Forty lines of 1 MiB each are more than the log takes, so its closing line must appear.
  const std::string mistake(1 << 20, 'x');
  for (int i = 0; i < 40; ++i) Log(mistake);
  LogToFile({});
  EXPECT_TRUE(ReadFile(folder / "log.txt", LARGEST_FILE).ends_with("x\nThe log is too long, and ends here\n"));
  EXPECT_EQ(ReadFile(folder / "letter"), "the player's own");
}

}  // namespace
}  // namespace engine
