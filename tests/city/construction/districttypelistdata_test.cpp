/*
 * Checks that the list of incident multipliers per district type is read from XML and looked up by
 * the type's name, and that the shipped list loads without a word in the log.
 */
#include "city/construction/districttypelistdata.h"

#include <gmock/gmock.h>

#include "core/serialization/serializer.h"
#include "support/logrecord.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

TEST(DistrictTypeList, TellsAMultiplierForEachTypeOfDistrict) {
  const auto list = Serializer::LoadXmlFromText<DistrictTypeListData>(R"(<districtTypes>
      <incident id="a" park="1" industrial="2" buisness="3" residential="4" slums="5"/>
      <incident id="b" park="0.5"/></districtTypes>)");
  const auto& entries = list->IncidentsWithDistrictTypesMultiplier;
  ASSERT_EQ(entries.size(), 2u);
  // Created after the loading, so it holds just what the lookups complain about.
  LogRecord log;
  // The key "buisness" is spelled as in the XML. "mixed" gives 0 silently, "slums" gives 0 with a
  // complaint although the XML has a value for it.
  const std::pair<const char*, float> cases[] = {{"park", 1},        {"industrial", 2}, {"buisness", 3},
                                                 {"residential", 4}, {"mixed", 0},      {"slums", 0}};
  for (const auto& [type, multiplier] : cases) EXPECT_EQ(entries[0].GetMultiplier(type), multiplier) << type;
  EXPECT_EQ(entries[1].incidentId, "b");
  // An attribute that isn't in the XML counts as 0.
  EXPECT_EQ(entries[1].GetMultiplier("residential"), 0);
  EXPECT_THAT(log.lines, testing::ElementsAre("District type slums is not supported"));
}

TEST(DistrictTypeList, TheShippedOneIsReadWithoutComplaint) {
  const TestFolders folders;
  // The source path is relative, so the test must run from the folder that holds data.
  std::filesystem::copy("data/Config", folders.Data() / "Config");
  LogRecord log;
  EXPECT_FALSE(DistrictTypeListData::Load().IncidentsWithDistrictTypesMultiplier.empty());
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

}  // namespace
}  // namespace corvantis
