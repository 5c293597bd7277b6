/*
 * Checks the tagged string that chains of RichTextBuilder calls produce.
 */
#include "core/text/richtextbuilder.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

// The last call stands outermost, so bold comes first only if called first. AddSpace is the
// exception: its tag goes in front of the text and has no closing partner.
TEST(RichText, PutsEachTagAroundTheEarlierOnes) {
  const auto text = [] { return RichTextBuilder("A"); };
  for (const auto& [built, tagged] :
       {std::pair{text().ChangeToBold(), "<b>A</b>"},
        {text().ChangeLineAlignment("center").ChangeSize(120), "<size=120%><align=center>A</align></size>"},
        {text().ChangeColor("00ffdb").ChangePosition(50), "<pos=50%><color=#00ffdb>A</color></pos>"},
        {text().AddSpace(2).AddVerticalOffSet(0.35f), "<voffset=0.35em><space=2em>A</voffset>"},
        {text().SupText().SubText(), "<sub><sup>A</sup></sub>"}})
    EXPECT_EQ(built.GetResult(), tagged);
}

}  // namespace
}  // namespace corvantis
