/*
 * Checks that the shipped cities are listed by file name without ending, one of them ahead of the
 * alphabet, and that unknown, damaged or outside ids are refused with an exception.
 */
#include "map/records/builtincities.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "map/records/districtsdata.h"
#include "support/testfolders.h"

using namespace corvantis;

TEST(BuiltinCities, AreListedAndReadByIdAlone) {
  const TestFolders folders;
  const auto folder = folders.Data() / "BuiltinMaps/DistrictsData";
  // The last file lands one folder higher, so "../secret" names a readable file and is refused for
  // its id alone.
  for (const char* file : {"zug.json", "aachen.json", "neubrandenburg.json", "notes.txt", "../secret.json"})
    engine::WriteFile(folder / file, R"({"name": "Town", "areas": [{"bounds": [{"x": [0], "y": [0]}]}]})");
  EXPECT_THAT(BuiltinCities::List(), testing::ElementsAre("neubrandenburg", "aachen", "zug"));
  EXPECT_EQ(BuiltinCities::ReadDistricts("zug")->LocalizedName(), "Town");

  engine::WriteFile(folder / "torn.json", R"({"name": )");
  engine::WriteFile(folder / "hollow.json", R"({"areas": [null]})");
  for (const char* id : {"../secret", "", "atlantis", "torn", "hollow"})
    EXPECT_THROW(BuiltinCities::ReadDistricts(id), std::exception) << id;
}
