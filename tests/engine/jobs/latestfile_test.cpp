/*
 * Checks that a LatestFile leaves the text of the last Write on disk, creating folders as needed.
 * Finish waits for that, and even without it the text is written before Jobs is gone.
 */
#include "engine/jobs/latestfile.h"

#include <gtest/gtest.h>

#include "engine/files/file.h"
#include "engine/jobs/jobs.h"
#include "support/logrecord.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

TEST(LatestFile, EndsWithTheLastText) {
  const TemporaryFolder folder;
  const std::filesystem::path file = folder / "a" / "settings.json";
  {
    Jobs jobs;
    LatestFile latest;
    for (int i = 0; i <= 200; ++i) latest.Write(file, std::to_string(i));
    latest.Finish();
    EXPECT_EQ(ReadFile(file), "200");
    latest.Write(file, "the end");
  }
  EXPECT_EQ(ReadFile(file), "the end") << "written though both are gone";
}

TEST(LatestFile, FailureIsLogged) {
  const TemporaryFolder folder;
  WriteFile(folder / "taken", "");
  const LogRecord log;
  // A file stands where the folder should be, so the write must fail, and it does so without
  // throwing.
  LatestFile().Write(folder / "taken" / "settings.json", "text");
  ASSERT_EQ(log.lines.size(), 1u);
  EXPECT_NE(log.lines[0].find("taken"), std::string::npos);
}

}  // namespace
}  // namespace engine
