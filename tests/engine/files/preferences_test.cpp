/*
 * Writes preferences through one object and reads them back through another, so that values have
 * to pass through the file. It also puts a folder and then broken JSON where the file belongs, and
 * expects saving to work regardless.
 */
#include "engine/files/preferences.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/files/file.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
 protected:
  const TemporaryFolder folder;
  const std::filesystem::path file = folder / "preferences.json";
};

TEST_F(PreferencesTest, OutliveARun) {
  constexpr float INFINITE = std::numeric_limits<float>::infinity();
  {
    Preferences preferences(file);
    preferences.SetInt("neverShowAgain", 0);
    preferences.SetFloat("scale", 2);
    preferences.SetFloat("limit", INFINITE);
    // Save isn't called in this block, so the values reach the file when the object is destroyed
    // at its end.
    preferences.SetText("city", "Łódź \"quoted\"");
  }
  const Preferences preferences(file);
  // The stored 0 differs from the fallback 7, which shows that a zero isn't taken for a missing
  // value.
  EXPECT_EQ(preferences.GetInt("neverShowAgain", 7), 0);
  EXPECT_EQ(preferences.GetFloat("scale"), 2);
  EXPECT_EQ(preferences.GetFloat("limit"), INFINITE);
  EXPECT_EQ(preferences.GetText("city"), "Łódź \"quoted\"");
  EXPECT_EQ(preferences.GetInt("city", 7), 7) << "a text is no number";
  EXPECT_EQ(preferences.GetText("missing", "none"), "none");
}

TEST_F(PreferencesTest, WhatCannotBeReadHoldsNobodyUp) {
  std::filesystem::create_directory(file);
  Preferences preferences(file);
  preferences.SetInt("a", 1);
  preferences.Save();
  EXPECT_EQ(Preferences(file).GetInt("a"), 1);
}

TEST_F(PreferencesTest, BrokenFileIsKept) {
  WriteFile(file, "{\"city\": ");
  {
    Preferences preferences(file);
    preferences.SetInt("a", 1);
  }
  EXPECT_EQ(Preferences(file).GetInt("a"), 1);
  EXPECT_EQ(ReadFile(folder / "preferences.json.unreadable"), "{\"city\": ");
}

}  // namespace
}  // namespace engine
