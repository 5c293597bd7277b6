#include <gmock/gmock.h>

#include "ui/menus/credits/authorslibrary.h"

namespace corvantis {
namespace {

TEST(SupportersInTheCredits, FillTheRowsInTheirOrder) {
  std::vector<std::string> names = NamesIn("Ada, Bo,,\r\n Cleo\nDan,Eve\n");
  EXPECT_THAT(names, testing::ElementsAre("Ada", "Bo", "Cleo", "Dan", "Eve"));
  for (const char* row : {"Ada\nBo", "Cleo\nDan", "Eve", ""}) EXPECT_EQ(TakeNames(names, 2), row);
  EXPECT_THAT(names, testing::IsEmpty());
}

}  // namespace
}  // namespace corvantis
