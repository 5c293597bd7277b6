/*
 * Lays out short texts with real fonts and checks sizes, line breaks, positions and drawn
 * vertices, mostly by comparing one layout with another, so that few numbers depend on the font.
 * In the fixture, Make builds a layout and fits it to a box, and Width and LinesOf read their
 * answers from such a layout. The fixture's tests share one Fonts object that is loaded once for
 * the suite, so what a test sets on it stays for the tests after it.
 */
#include "engine/text/textlayout.h"

#include <gmock/gmock.h>

#include "engine/graphics/drawlist.h"
#include "engine/graphics/texture.h"
#include "engine/text/fonts.h"
#include "engine/text/format.h"
#include "support/datafolder.h"

namespace engine {
namespace {

// Many expected numbers follow from this style: one em is 20 wide, and a line of unchanged size is
// 30 high.
const TextStyle PLAIN{.size = 20, .lineHeight = 30};

class TextLayoutTest : public testing::Test {
 protected:
  static void SetUpTestSuite() { fonts = new Fonts(DataFolder() / "Fonts"); }
  static void TearDownTestSuite() { delete fonts; }

  // A side of the box that is zero sets no limit in that direction, so the default box lets a text
  // take its natural size.
  static TextLayout Make(std::string text, TextStyle style = PLAIN, Vector2 box = {}) {
    TextLayout layout(*fonts, std::move(text), style);
    layout.Fit(box);
    return layout;
  }
  static float Width(std::string text, TextStyle style = PLAIN) { return Make(std::move(text), style).Size().x; }
  // A line is a range of bytes in the source text, with the end excluded. The strings therefore
  // keep their tags and the blank at the line's end, and an added ellipsis doesn't show up in
  // them.
  static std::vector<std::string> LinesOf(const std::string& text, const TextStyle& style, Vector2 box) {
    const TextLayout layout = Make(text, style, box);
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.Lines()) lines.push_back(text.substr(line.first, line.end - line.first));
    return lines;
  }

  static Fonts* fonts;
};
Fonts* TextLayoutTest::fonts = nullptr;

using Lines = std::vector<std::string>;

TEST_F(TextLayoutTest, TagsMeasureAsWhatTheyShow) {
  TextStyle bold = PLAIN, italic = PLAIN, large = PLAIN;
  bold.weight = FontWeight::BOLD;
  italic.italic = true;
  large.size = 30;
  const float plain = Width("Squad");
  // Relative sizes refer to the size of the style and not to the tag around them: 1.5em within 50%
  // is 1.5 * 20 = 30, not 15. A margin counts on both sides, so 1em adds 2 * 20 = 40. A tag that
  // is never closed holds to the end, and a closing tag without an opening one vanishes.
  const std::pair<const char*, float> cases[] = {
      {"<b>Squad</b>", Width("Squad", bold)},
      {"<i>Squad</i>", Width("Squad", italic)},
      {"<size=30>Squad</size>", Width("Squad", large)},
      {"<size=150%>Squad</size>", Width("Squad", large)},
      {"<size=50%><size=1.5em>Squad</size></size>", Width("Squad", large)},
      {"<color=#FFFFFF>Squad", plain},
      {"<color=FFFFFFFF>Squad</color>", plain},
      {"<align=center>Squad</align>", plain},
      {"<link=\"a b\">Squad</link>", plain},
      {"<voffset=0.35em>Squad</voffset>", plain},
      {"Squad<space=2em>", plain + 40},
      {"<margin=1em>Squad</margin>", plain + 40},
      {"Squad<sprite name=\"shield\">", plain + 20},
      {"</b>Squad</size>", plain},
  };
  for (const auto& [text, width] : cases) EXPECT_NEAR(Width(text), width, 0.01f) << text;
  // Raised text is also smaller, so the pair gets narrower than the same letters side by side.
  EXPECT_LT(Width("m<sup>2</sup>"), Width("m2"));
  // The largest piece decides the height of the whole line: 200% of 30 is 60, though the b keeps
  // its normal size.
  EXPECT_FLOAT_EQ(Make("<size=200%>a</size> b").Size().y, 60);
}

TEST_F(TextLayoutTest, WhatIsNoTagStaysText) {
  TextStyle literal = PLAIN;
  literal.markup = false;
  // The same text is measured with markup switched off. Equal widths mean that nothing was
  // swallowed as a tag, whether its name is unknown, its value can't be read or its bracket never
  // closes.
  for (const char* text : {"a < b > c", "<foo>x</foo>", "<3", "<size=big>x", "<color=#12>x", "<align=up>x",
                           "<sprite name=\"no such\">", "<size=nan>x", "<<b", "x<b", "<>"})
    EXPECT_FLOAT_EQ(Width(text), Width(text, literal)) << text;
}

TEST_F(TextLayoutTest, HostileMarkupIsHarmless) {
  // The loop opens 40000 tags one inside the other in a ladder that is never closed, so work or
  // stack use that grows badly with depth would show here.
  std::string nested, unclosed(100000, '<');
  for (int i = 0; i < 20000; ++i) nested += i % 2 ? "<b>a" : "<size=200%><sup>";
  // The last case states its length, because a string made from a plain literal ends at the first
  // zero byte.
  const std::string cases[] = {nested,
                               unclosed,
                               "<size=1e30>x</size><size=-5>y",
                               "<size=99999999999999999999999999999999999999999999999>x",
                               "<space=1e30><pos=-1e30%><voffset=1e30em>x<margin=1e30>y",
                               "\xFF\xFE<b>\xC3</b>\x01\x02\0x",
                               std::string("\0a\0", 3)};
  DrawList list;
  for (const std::string& text : cases) {
    // The small box and the line limit make wrapping and shortening run over these texts as well,
    // not just the reading of tags.
    const TextLayout layout = Make(text, {.ellipsis = true, .maxLines = 3}, {200, 100});
    layout.Draw(list, {});
    // One infinite or undefined width would spread to everything that is placed after it. The
    // message is limited to 60 bytes because some of the texts are huge.
    EXPECT_TRUE(std::isfinite(layout.Size().x) && std::isfinite(layout.Size().y)) << text.substr(0, 60);
  }
}

TEST_F(TextLayoutTest, LinesEndAtBlanksAndWhereTheScriptAllows) {
  const float two = Width("Going to");
  // The box is exactly as wide as the two words, so the blank after them hangs over the edge
  // without pushing a word to the next line.
  EXPECT_EQ(LinesOf("Going to incident", PLAIN, {two, 0}), Lines({"Going to ", "incident"}));
  // A line break belongs to neither of its lines. Two in a row leave an empty line between them,
  // and one at the end of the text opens a last empty line.
  EXPECT_EQ(LinesOf("Going to\n\nincident\n", PLAIN, {two * 2, 0}), Lines({"Going to", "", "incident", ""}));
  EXPECT_EQ(LinesOf("Horst-Jonas", PLAIN, {Width("Horst-"), 0}), Lines({"Horst-", "Jonas"}));
  EXPECT_EQ(LinesOf("火災現場", PLAIN, {Width("火災") + 1, 0}), Lines({"火災", "現場"}));
  // Tags within a word are no place to break: the word stays whole although it consists of three
  // differently styled pieces.
  EXPECT_EQ(LinesOf("re<b>scue</b>rs go", PLAIN, {Width("re<b>scue</b>rs"), 0}), Lines({"re<b>scue</b>rs ", "go"}));
  // A word that no line can hold is split, one letter at the least.
  EXPECT_EQ(LinesOf("mmmm", PLAIN, {Width("mm"), 0}), Lines({"mm", "mm"}));
  // The box is narrower than a single letter. Each line still takes one, otherwise the breaking
  // would never get to the end.
  EXPECT_EQ(LinesOf("mm", PLAIN, {1, 0}), Lines({"m", "m"}));
}

TEST_F(TextLayoutTest, PreferredSizeHoldsTheText) {
  for (const char* text : {"Two cars collided", "a\nlonger line", "<b>Rescue</b> <size=70%>unit</size>", "11:11"}) {
    // Odd sizes give widths with fractions, where a small rounding error between measuring and
    // fitting would be enough to wrap or shorten the text.
    for (const float size : {11.0f, 12.5f, 14.0f, 17.3f}) {
      const TextStyle style{.size = size, .ellipsis = true};
      TextLayout layout(*fonts, text, style);
      const float width = layout.PreferredWidth();
      // The height is asked for the width that was just found, and the box gets exactly these two
      // numbers with no slack.
      layout.Fit({width, layout.PreferredHeight(width)});
      EXPECT_FALSE(layout.IsCut()) << text << " at " << size;
      // A layout without limits tells how many lines the text has by itself; more than that would
      // mean that the preferred width made it wrap.
      EXPECT_EQ(layout.Lines().size(), Make(text, style).Lines().size()) << text << " at " << size;
    }
  }
  EXPECT_EQ(TextLayout(*fonts, "", PLAIN).PreferredHeight(100), 0);
}

TEST_F(TextLayoutTest, ShortensWhatDoesNotFit) {
  TextStyle style = PLAIN;
  style.ellipsis = true;
  const std::string text = "Going to incident in the old town";
  const float width = Width("Going to incident");
  // Returns the number of lines and whether something was left out, and checks on the way that the
  // result stays within the width of the box.
  const auto shown = [&](const TextStyle& shownStyle, Vector2 box) {
    const TextLayout layout = Make(text, shownStyle, box);
    EXPECT_LE(layout.Size().x, box.x + 0.1f);
    return std::pair(layout.Lines().size(), layout.IsCut());
  };
  EXPECT_EQ(shown(style, {width, 0}), std::pair(size_t{2}, false));
  // The two lines need 60, so at 59 the second one has to go.
  EXPECT_EQ(shown(style, {width, 59}), std::pair(size_t{1}, true));
  // The first line stays even where the box is lower than a line.
  EXPECT_EQ(shown(style, {width, 5}), std::pair(size_t{1}, true));
  style.maxLines = 1;
  EXPECT_EQ(shown(style, {width, 0}), std::pair(size_t{1}, true));
  style.wrap = false;
  EXPECT_EQ(shown(style, {width, 0}), std::pair(size_t{1}, true));
  // The ellipsis needs room of its own, so the last letters of the word give way to it.
  EXPECT_EQ(LinesOf(text, style, {width, 0}), Lines({"Going to incide"}));
  // The blank before the ellipsis is dropped, although the box would have room for it.
  EXPECT_EQ(LinesOf(text, style, {Width("Going …"), 0}), Lines({"Going"}));
  style.ellipsis = false;
  // Without an ellipsis the text may run over the edge, and nothing counts as cut.
  EXPECT_FALSE(Make(text, style, {width, 0}).IsCut());
  // Empty lines beyond the limit hide nothing from the reader, so they don't count as cut either.
  EXPECT_FALSE(Make("Line\n\n", {.ellipsis = true, .maxLines = 1}).IsCut());
}

TEST_F(TextLayoutTest, AutomaticSizeIsTheLargestThatFits) {
  TextStyle style{.lineHeight = 14, .wrap = false, .minSize = 10, .maxSize = 40};
  const std::string text = "District Nord";
  const float widthAt20 = Width(text, {.size = 20});
  EXPECT_FLOAT_EQ(Make(text, style, {widthAt20, 0}).FontSize(), 20);
  // The line height grows along with the size. If it stayed at 14, size 20 would still fit into a
  // height of 15.
  EXPECT_FLOAT_EQ(Make(text, style, {widthAt20, 15}).FontSize(), 15);
  EXPECT_FLOAT_EQ(Make(text, style, {5000, 0}).FontSize(), 40);
  // The smallest size is kept even though the text is too wide for the box.
  EXPECT_FLOAT_EQ(Make(text, style, {10, 0}).FontSize(), 10);
  style.wrap = true;
  // With wrapping only the longer of the two words has to fit the width, which leaves room for
  // larger letters.
  EXPECT_GT(Make(text, style, {widthAt20, 0}).FontSize(), 20);
}

TEST_F(TextLayoutTest, AlignsInItsBox) {
  const Vector2 size = Make("Button").Size();
  for (const auto horizontal : {HorizontalAlignment::LEFT, HorizontalAlignment::CENTER, HorizontalAlignment::RIGHT}) {
    for (const auto vertical : {VerticalAlignment::TOP, VerticalAlignment::MIDDLE, VerticalAlignment::BOTTOM}) {
      TextStyle style = PLAIN;
      style.horizontal = horizontal;
      style.vertical = vertical;
      const Rect rect = Make("Button", style, {200, 100}).Lines()[0].rect;
      // The number behind the alignment serves as a factor: 0 puts the text at the left edge, 1
      // takes half of the free width and 2 all of it.
      EXPECT_FLOAT_EQ(rect.x, (200 - size.x) / 2 * static_cast<int>(horizontal));
      // Heights count upwards from the bottom of the box. A line of 30 in a box of 100 starts at
      // 70 for the top, 35 for the middle and 0 for the bottom.
      EXPECT_FLOAT_EQ(rect.y, 70 - 35.0f * static_cast<int>(vertical));
    }
  }
  const TextLayout mixed = Make("<align=right>a</align>\nb", PLAIN, {200, 0});
  EXPECT_FLOAT_EQ(mixed.Lines()[0].rect.Right(), 200);
  EXPECT_FLOAT_EQ(mixed.Lines()[1].rect.x, 0);
  // The position is a share of the box and not of the text: 50% of 200 puts the b at 100, however
  // wide the a is.
  EXPECT_NEAR(Make("a<pos=50%>b", PLAIN, {200, 0}).Size().x, 100 + Width("b"), 0.01f);
}

TEST_F(TextLayoutTest, TabularDigitsAreEquallyWide) {
  TextStyle style = PLAIN;
  // Makes sure that the font's digits do differ in width, as the comparisons below would otherwise
  // prove nothing.
  EXPECT_LT(Width("11:11", style), Width("00:00", style));
  style.tabularDigits = true;
  for (const char* time : {"11:11", "08:59", "47:32"})
    EXPECT_FLOAT_EQ(Width(time, style), Width("00:00", style)) << time;
}

TEST_F(TextLayoutTest, FindsLinks) {
  // The link runs over a line break and has another tag inside. Its parts end the first line and
  // begin the second, so each line is probed near both of its ends.
  const TextLayout layout = Make("See <link=\"https://example.org\"><b>the\nsource</b></link> here", PLAIN, {300, 0});
  const Rect first = layout.Lines()[0].rect, second = layout.Lines()[1].rect;
  EXPECT_EQ(layout.LinkAt({first.Right() - 2, first.Center().y}), "https://example.org");
  EXPECT_EQ(layout.LinkAt({2, second.Center().y}), "https://example.org");
  EXPECT_EQ(layout.LinkAt({2, first.Center().y}), "");
  EXPECT_EQ(layout.LinkAt({second.Right() - 2, second.Center().y}), "");
  EXPECT_EQ(layout.LinkAt({-5, 500}), "");
}

TEST_F(TextLayoutTest, CaretAndIndexBelongTogether) {
  TextStyle style = PLAIN;
  style.markup = false;
  // Mixes what makes carets hard: letters of two bytes, brackets that are plain text here, a blank
  // before a line break, and a line that starts from right to left.
  const std::string text = "Löschzug <b>\nfi \nשלום ab";
  const TextLayout layout = Make(text, style, {300, 0});
  for (size_t index = 0; index <= text.size(); ++index) {
    // Skips the bytes that continue a code point, since a caret can't stand inside a letter. The
    // index one past the end reads the string's closing zero and is tested as well.
    if ((text[index] & 0xC0) == 0x80) continue;
    const TextLayout::Caret caret = layout.CaretAt(index);
    EXPECT_EQ(layout.IndexAt(caret.bottom + Vector2{0, caret.height / 2}), index);
  }
  // Byte 13 is the line break, as the ö takes two bytes. The caret before it stands at the end of
  // the first line.
  EXPECT_FLOAT_EQ(layout.CaretAt(13).bottom.x, Width("Löschzug <b>", style));
  // Points outside go to the nearest line: far above, on the right, is the end of the first line,
  // and far below is the end of the last.
  EXPECT_EQ(layout.IndexAt({1000, 1000}), 13u);
  EXPECT_EQ(Make("ab\ncd").IndexAt({1000, -1000}), 5u);

  const TextLayout empty = Make("", style, {100, 30});
  EXPECT_FLOAT_EQ(empty.CaretAt(0).height, 30);
  EXPECT_EQ(empty.IndexAt({50, 10}), 0u);
}

TEST_F(TextLayoutTest, WritesFromRightToLeft) {
  // Two Hebrew words within English: the first one stands on the right.
  const std::string text = "see אבג דהו 12";
  const TextLayout layout = Make(text);
  const float first = layout.CaretAt(text.find("א")).bottom.x, second = layout.CaretAt(text.find("ד")).bottom.x;
  EXPECT_GT(first, second);
  EXPECT_GT(second, layout.CaretAt(2).bottom.x);
  const float blank = Width("a b") - Width("a") - Width("b");
  // Reordering moves the words but must neither lose a blank nor add one, so the total is the four
  // words and three blanks.
  EXPECT_FLOAT_EQ(layout.Size().x, Width("see") + Width("אבג") + Width("דהו") + Width("12") + 3 * blank);
}

TEST_F(TextLayoutTest, DrawsLettersOnWholeScreenPixels) {
  DrawList list;
  const TextLayout layout = Make("Ab <color=#FF000080>c</color>", {.size = 13, .color = Color::Hex(0xFFFFFF, 0.5f)});
  // A corner and a scale with fractions, so that the letters reach whole pixels only if drawing
  // rounds their positions after scaling.
  layout.Draw(list, {3.3f, 7.7f}, 1.25f);
  ASSERT_EQ(list.Batches().size(), 1u);
  // Four vertices for each of the three letters; the blank has none.
  ASSERT_EQ(list.Vertices().size(), 12u);
  for (const DrawVertex& vertex : list.Vertices()) {
    const Vector2 pixel = vertex.position * 1.25f;
    EXPECT_NEAR(pixel.x, Round(pixel.x), 1e-3f);
    EXPECT_NEAR(pixel.y, Round(pixel.y), 1e-3f);
  }
  EXPECT_EQ(list.Vertices()[0].color, 0x80FFFFFFu);
  // The first vertex of the c. Red stands in the lowest byte, and the tag's opacity of 0x80 is
  // multiplied with the style's half to 0x40.
  EXPECT_EQ(list.Vertices()[8].color, 0x400000FFu);

  // The letter stands where its caret does, and its picture holds ink.
  const Vector2 a = list.Vertices()[0].position;
  EXPECT_NEAR(a.x, 3.3f, 2);
  EXPECT_NEAR(a.y, 7.7f + layout.Lines()[0].baseline, 2);
  const Texture& texture = *list.Batches()[0].texture;
  // Vertices 4 and 6 are opposite corners of the b, so their mean is the middle of its picture.
  const Vector2 middle = (list.Vertices()[4].uv + list.Vertices()[6].uv) * 0.5f;
  int ink = 0;
  // Adds up the opacity of seven pixels side by side, because the very middle of a b may lie in
  // its hollow. Texture coordinates count from the bottom and pixel rows from the top, hence the
  // turned height.
  for (int x = -3; x <= 3; ++x)
    ink += texture.Pixels().At(static_cast<int>(middle.x * texture.Width()) + x,
                               static_cast<int>((1 - middle.y) * texture.Height()))[3];
  EXPECT_GT(ink, 200);
}

TEST_F(TextLayoutTest, DrawsAnewWhereSomethingChanged) {
  TextLayout layout = Make("Ab", {.outline = 2, .outlineColor = BLACK});
  const auto draw = [&](Vector2 corner, float scale, const Color& tint) {
    DrawList list;
    layout.Draw(list, corner, scale, tint);
    return list.Vertices();
  };
  // The picture that the later draws of the same layout are compared with. Vertices kept from here
  // and handed out again after a change would fail the checks.
  const std::vector<DrawVertex> before = draw({}, 1, WHITE);
  ASSERT_EQ(before.size(), 16u);  // outlines first, letters over them
  EXPECT_EQ(before[0].color, 0xFF000000u);
  EXPECT_EQ(before[8].color, 0xFFFFFFFFu);
  EXPECT_LT(before[0].position.x, before[8].position.x);
  EXPECT_EQ(draw({10, 0}, 1, WHITE)[0].position, before[0].position + Vector2(10, 0));
  EXPECT_EQ(draw({10, 0}, 1, WHITE.WithAlpha(0))[8].color, 0x00FFFFFFu);
  // At twice the scale the letters come from another, larger picture in the texture.
  EXPECT_NE(draw({}, 2, WHITE)[8].uv, before[8].uv);
  // A higher box with the text at its top moves the letters up, which also has to reach what is
  // drawn.
  layout.Fit({0, 100});
  EXPECT_GT(draw({}, 1, WHITE)[0].position.y, before[0].position.y + 50);
}

TEST_F(TextLayoutTest, ShowsPicturesByName) {
  const auto texture = std::make_shared<Texture>(Picture(64, 32));
  fonts->SetSprites([&](std::string_view name) {
    return name == "ambulance_2" ? Sprite{texture, {0, 0, 1, 1}, {64, 32}} : Sprite();
  });
  const TextLayout layout = Make("<size=300%><sprite name=\"ambulance_2\"></size>");
  // The height is 300% of 20, which is 60, and the picture is twice as wide as it is high.
  EXPECT_FLOAT_EQ(layout.Size().x, 120);
  DrawList list;
  layout.Draw(list, {});
  ASSERT_EQ(list.Batches().size(), 1u);
  EXPECT_EQ(list.Batches()[0].texture, texture);
  // The lookup refers to a texture that ends with this test, while the fonts live on.
  fonts->SetSprites({});
}

TEST(Fonts, SaysWhichFileIsMissing) {
  try {
    Fonts fonts("/nowhere");
    FAIL();
  } catch (const std::runtime_error& failure) {
    EXPECT_THAT(failure.what(), testing::HasSubstr("/nowhere/Inter-Regular.otf"));
  }
}

}  // namespace
}  // namespace engine
