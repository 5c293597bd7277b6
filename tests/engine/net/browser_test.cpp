/*
 * Checks which addresses OpenInBrowser accepts and what it hands to the desktop. A script placed
 * first in PATH takes the part of xdg-open, and the test reads its note.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/files/file.h"
#include "engine/net/address.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

// Stands in for the desktop's program that opens addresses, and notes what it was given.
class BrowserTest : public testing::Test {
 protected:
  BrowserTest() : path_(std::getenv("PATH")) {
    // The note is written under another name and then moved, so Opened() never reads half of it.
    // Each argument is followed by a bar.
    WriteFile(folder / "xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.new\" && mv \"$0.new\" \"$0.opened\"\n");
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", (folder.Path().string() + ":" + path_).c_str(), 1);
  }
  ~BrowserTest() override { setenv("PATH", path_.c_str(), 1); }

  std::string Opened() const {
    const std::filesystem::path note = folder / "xdg-open.opened";
    while (!std::filesystem::exists(note)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return ReadFile(note);
  }

  const TemporaryFolder folder;

 private:
  const std::string path_;
};

TEST_F(BrowserTest, OpensPagesAndNothingElse) {
  for (const char* address : {"", "-h", "javascript:alert(1)", "file:///etc/passwd", "mailto:a@b.c", "https://"})
    EXPECT_FALSE(OpenInBrowser(address)) << address;
  EXPECT_TRUE(OpenInBrowser("https://example.org/a b?x=$(id)&y=';ls"));
  // The single bar at the end proves that it was one argument, and $(id) arrives as text because
  // no shell has run it.
  EXPECT_EQ(Opened(), "https://example.org/a%20b?x=$(id)&y=';ls|");
}

}  // namespace
}  // namespace engine
