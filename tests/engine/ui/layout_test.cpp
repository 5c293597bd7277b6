/*
 * Builds small layouts and compares where their elements land with places worked out by hand. Most
 * expectations are strings of left, top, width and height counted from the upper left corner,
 * while the tests that read a Rect or a Position directly count y upwards. Changes made to
 * elements after building take effect at the next layout, so tests run a frame between a change
 * and its check, or leave it out to show that nothing has moved yet.
 */
#include "engine/ui/graphics/line.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/interfacetest.h"
#include "engine/ui/layout/layoutelement.h"

namespace engine {
namespace {

using testing::ElementsAre;

class LayoutTest : public InterfaceTest {
 protected:
  // The places of "a" and "b" in one string.
  std::string Places(const std::string& layout) {
    // Each case gets its own canvas and throws it away again, with a frame to let it go, so that a
    // table of cases doesn't pile up canvases in one world.
    Build(layout);
    EXPECT_EQ(layouts->Problems(), 0) << layout;
    const std::string places = Place("a") + ", " + Place("b");
    canvas->Destroy();
    Frame();
    return places;
  }
};

TEST_F(LayoutTest, ElementsStandWhereTheirAttributesSay) {
  // Percentages refer to the canvas. In the third case the width is 25% of 1920 = 480 and the
  // right margin 192, so the left edge is at 1920 - 192 - 480 = 1248, and the top at 540 - 8 =
  // 532. An axis with a size but no edge is centered: (1920 - 200) / 2 = 860.
  const std::pair<const char*, const char*> cases[] = {
      {"", "0 0 1920 1080"},
      {"left='16' top='80' width='400' bottom='16'", "16 80 400 984"},
      {"right='10%' width='25%' top='50%-8' height='8'", "1248 532 480 8"},
      {"width='200' height='100'", "860 490 200 100"},
      {"left='50%' right='50%' top='0' bottom='0'", "960 0 0 1080"},
      {"right='10' bottom='20'", "1880 1020 30 40"},  // as large as what it holds
  };
  for (const auto& [attributes, place] : cases) {
    const std::string b = "<Box width='30' height='40' name='b'/>";
    // Only the beginning is compared, because the place of "b" follows that of "a" in the string.
    EXPECT_THAT(Places("<Row name='a' " + std::string(attributes) + ">" + b + "</Row>"), testing::StartsWith(place));
  }
}

// Flexible elements first get their minimum, then share the rest by weight: of 300, "b" takes 30,
// and the other 270 split 1 to 2 into 90 and 30 + 180 = 210. When room is short, "a" can give 300
// and "b" 200, and 300 are missing, so each gives 60% of that: 400 - 180 = 220 and 200 - 120 = 80.
// Fixed widths give nothing and run over the edge.
TEST_F(LayoutTest, GroupsShareTheirRoom) {
  struct Case {
    const char *group, *attributes, *children, *places;
  };
  // With expands the children become equally wide, (300 - 20) / 2 = 140, unless one needs more:
  // 190 leaves 110 for the other. A grid without a cell size divides its width by the columns,
  // (300 - 10) / 2 = 145, and makes a row as high as its highest cell. With cells of 90 three fit,
  // 3 * 90 + 2 * 10 = 290, and aligning them to the right starts them at 10.
  const Case cases[] = {
      {"Row", "", "<Box name='a' width='50' height='20'/><Box name='b' width='60'/>", "0 40 50 20, 50 0 60 100"},
      {"Row", "spacing='10' padding='5 7'", "<Box name='a' width='50'/><Box name='b' flexibleWidth='1'/>",
       "5 7 50 86, 65 7 230 86"},
      {"Row", "horizontal='RIGHT'", "<Box name='a' width='50'/><Box name='b' width='60'/>",
       "190 0 50 100, 240 0 60 100"},
      {"Row", "", "<Box name='a' flexibleWidth='1'/><Box name='b' flexibleWidth='2' minWidth='30'/>",
       "0 0 90 100, 90 0 210 100"},
      // Too little room: all give way by the same part of what they can.
      {"Row", "", "<Box name='a' preferredWidth='400' minWidth='100'/><Box name='b' preferredWidth='200'/>",
       "0 0 220 100, 220 0 80 100"},
      {"Row", "", "<Box name='a' width='250'/><Box name='b' width='100'/>", "0 0 250 100, 250 0 100 100"},
      {"Row", "expands='true' spacing='20'", "<Box name='a'/><Row name='b'><Box width='90'/></Row>",
       "0 0 140 100, 160 0 140 100"},
      {"Row", "expands='true'", "<Box name='a'/><Row name='b'><Box width='190'/></Row>", "0 0 110 100, 110 0 190 100"},
      {"Column", "", "<Box name='a' height='20'/><Box name='b' height='30' width='40'/>", "0 0 300 20, 0 20 40 30"},
      {"Column", "vertical='BOTTOM' horizontal='CENTER' stretches='false'",
       "<Box name='a' height='20' width='100'/><Row name='b'><Box width='40' height='10'/></Row>",
       "100 70 100 20, 130 90 40 10"},
      {"Column", "",
       "<Box height='50' active='false'/><Box name='a' ignoresLayout='true' right='0' width='9' top='0' height='9'/>"
       "<Box name='b' height='10'/>",
       "291 0 9 9, 0 0 300 10"},
      {"Grid", "columns='2' spacing='10 6'", "<Box name='a' height='20'/><Box height='30'/><Box name='b' height='10'/>",
       "0 0 145 30, 0 36 145 10"},
      {"Grid", "cellSize='90 40' spacing='10' horizontal='RIGHT'", "<Box name='a'/><Box/><Box/><Box name='b'/>",
       "10 0 90 40, 10 50 90 40"},
      {"Column", "",
       "<Grid columns='3' name='a'><Box height='10'/><Box/><Box/><Box height='5'/></Grid><Box name='b' height='1'/>",
       "0 0 300 15, 0 15 300 1"},
  };
  // The group is 300 by 100 in the canvas's upper left corner, so places on the canvas are also
  // places in the group.
  for (const Case& one : cases)
    EXPECT_EQ(Places("<" + std::string(one.group) + " left='0' top='0' width='300' height='100' " + one.attributes +
                     ">" + one.children + "</" + one.group + ">"),
              one.places)
        << one.group << " " << one.attributes << one.children;
}

TEST_F(LayoutTest, PanelsFollowTheirTexts) {
  Build(
      "<Column name='panel' left='0' top='0' width='120' padding='10' spacing='5'>"
      "  <Row name='row'><Text name='text' size='14' lineHeight='20' text='one'/></Row>"
      "  <Box name='below' height='8'/>"
      "</Column>");
  // Two paddings of 10, one line of 20, the spacing of 5 and the box of 8 make 53. All but the
  // line is the 33 used below.
  EXPECT_EQ(Place("panel"), "0 0 120 53");
  Text& text = *canvas->Find("text")->Get<Text>();
  text.SetText("one two three four five six seven");
  EXPECT_EQ(Get("panel").Height(), 53);  // until the next layout
  // Laying out the panel alone is enough to pass the text's new height up through the row.
  Get("panel").LayOut();
  const auto lines = static_cast<float>(text.Layout().Lines().size());
  EXPECT_GT(lines, 2);
  EXPECT_EQ(Get("panel").Height(), 33 + 20 * lines);
  // At 400 wide the text has 380 and fits on one line again, so the box below moves back up to 10
  // + 20 + 5 = 35.
  Get("panel").SetSize(Axis::HORIZONTAL, 400);
  Frame();
  EXPECT_EQ(Place("below"), "10 35 380 8");
}

struct SizeListener : Component {
  // Shared by all listeners, so the order across objects can be checked. It also outlasts a test,
  // so whoever uses it clears it first.
  static inline std::vector<std::string> heard;
  void RectChanged() override {
    heard.push_back(Object().name + " " + std::to_string(Rectangle::Of(Object())->Width()));
  }
};

TEST_F(LayoutTest, ComponentsHearOfNewSizesOnce) {
  Build(
      "<Row name='row' left='0' top='0' height='50' width='300'><Box name='a' width='100'/><Box name='b' "
      "flexibleWidth='1'/></Row>");
  for (const char* name : {"a", "b"}) canvas->Find(name)->Add<SizeListener>();
  SizeListener::heard.clear();
  // Changes both width and height, yet "a" is to be told once, and not before the frame lays out
  // the row. "b" then hears of the 300 - 120 = 180 that are left to it.
  Get("a").SetSize({120, 30});
  EXPECT_THAT(SizeListener::heard, ElementsAre());
  Frame();
  EXPECT_THAT(SizeListener::heard, ElementsAre("a 120.000000", "b 180.000000"));
}

TEST_F(LayoutTest, ChildrenThatComeGoAndMoveAreLaidOut) {
  Build(
      "<Column name='list' left='0' top='0' width='100'><Box name='a' height='10'/><Box name='b' height='20'/></Column>"
      "<Rectangle name='outside' left='500' top='0' width='10' height='10'/>");
  // The order becomes "b", "a", and then the copy, which is added last: "a" starts below 20, the
  // copy below 20 + 10.
  canvas->Find("b")->SetSiblingIndex(0);
  SceneObject& copy = world.Copy(*canvas->Find("b"), canvas->Find("list"));
  copy.name = "c";
  Frame();
  EXPECT_EQ(Place("a") + ", " + Place("c"), "0 20 100 10, 0 30 100 20");
  // The position is that of the middle: 20 down to the upper edge and half of the height of 10.
  EXPECT_EQ(Get("a").Position().y, -25);  // from the upper left corner, like every child of a group
  canvas->Find("b")->SetActive(false);
  // With "b" inactive and the copy elsewhere, the list shrinks to the 10 of "a".
  copy.SetParent(canvas->Find("outside"), SceneObject::Keep::LOCAL_PLACE);
  Frame();
  EXPECT_EQ(Place("a") + ", " + Place("list"), "0 0 100 10, 0 0 100 10");
  EXPECT_EQ(Get("c").GetCanvas(), canvas->Get<Canvas>());
  copy.SetParent(canvas->Find("list"));
  canvas->Find("a")->Destroy();
  Frame();
  Frame();
  EXPECT_EQ(Place("c"), "0 0 100 20");
}

TEST_F(LayoutTest, WhatLeavesItsGroupStaysAsItWas) {
  Build(
      "<Column name='list' left='0' top='0' width='100'><Box name='a' height='10'/><Row name='b'><Box "
      "height='20'/></Row>"
      "<Box name='c' height='10'/></Column>");
  // An element that ignores the layout keeps the place the group gave it last, while "c" moves up
  // into the gap and the two overlap.
  canvas->Find("b")->Add<LayoutElement>().SetIgnoresLayout(true);
  Frame();
  EXPECT_EQ(Place("b") + ", " + Place("c"), "0 10 100 20, 0 10 100 10");
  // Neither a new parent nor a group that is switched off moves anything by itself. From here on,
  // sizes and offsets set by hand stay.
  canvas->Find("b")->SetParent(canvas);
  canvas->Find("list")->Get<Column>()->SetEnabled(false);
  Frame();
  EXPECT_EQ(Place("b") + ", " + Place("c"), "0 10 100 20, 0 10 100 10");
  Get("b").SetSize(Axis::HORIZONTAL, 50);
  // The offsets are the lower left and upper right corners from the parent's upper left one, with
  // y upwards: x from 5 to 15, y from -10 to 0.
  Get("c").SetOffsets({5, -10}, {15, 0});
  EXPECT_EQ(Place("b") + ", " + Place("c"), "0 10 50 20, 5 0 10 10");
}

TEST_F(LayoutTest, ObjectsAndRectanglesAgreeOnTheirPlaces) {
  Screen::Set({.size = {960, 540}, .interfaceScale = 2});  // one canvas pixel is one pixel
  Build(
      "<Rectangle name='parent' left='100' top='100' width='200' height='100'><Box name='a' width='20' "
      "height='20'/></Rectangle>");
  Rectangle& a = Get("a");
  // The parent spans 100 to 300 across and, counted from the bottom of 540, 340 to 440 upwards.
  // Its middle, where "a" is centered, is (200, 390).
  EXPECT_EQ(a.Object().Position(), Vector3(200, 390));
  a.Object().SetPosition({210, 400, 0});
  EXPECT_EQ(a.Position(), Vector2(10, 10));
  // A position is measured from the parent's middle to the pivot: (200 - 90, 390 - 40) is the
  // middle of "a", and half its size less gives the corner (100, 340).
  a.SetPosition({-90, -40});
  EXPECT_EQ(a.OnScreen(), Rect(100, 340, 20, 20));
  // Moving a pivot changes what positions mean, but not where the rectangle is.
  a.SetPivot({0, 0});
  EXPECT_EQ(a.OnScreen(), Rect(100, 340, 20, 20));
  a.SetOffsets({1, 2}, {31, 42});
  EXPECT_EQ(a.Size(), Vector2(30, 40));
  // InParent counts from the parent's lower left corner: its middle (100, 50) plus the offset (1,
  // 2). So the parent's own pivot has no part in it.
  EXPECT_EQ(a.InParent(), Rect(101, 52, 30, 40));
  Get("parent").SetPivot({1, 1});
  EXPECT_EQ(a.InParent(), Rect(101, 52, 30, 40));
}

TEST_F(LayoutTest, TheCanvasFollowsTheScreen) {
  struct Case {
    Vector2Int size;
    float scale, width, chosen = 1;
  };
  Build("<Rectangle name='a'/>");
  // The width in canvas units is the screen's width divided by the scale, as in 1280 / 0.85 =
  // 1506. The chosen scale isn't simply multiplied in: on 900 by 1600, 1.5 gives 1.875 and 0.8
  // gives 1.5.
  for (const Case& one : {Case{{3840, 2160}, 2, 1920}, Case{{1280, 720}, 0.85f, 1506}, Case{{800, 450}, 0.625f, 1280},
                          Case{{1080, 2340}, 2.25f, 480}, Case{{900, 1600}, 1.875f, 480, 1.5f},
                          Case{{900, 1600}, 1.5f, 600, 0.8f}, Case{{800, 853}, 1, 800}}) {
    Screen::Set({.size = one.size, .interfaceScale = one.chosen});
    // No layout is run in between, so the canvas has to answer for the new screen right away.
    // OnScreen is in pixels of the screen, Width in canvas units.
    EXPECT_FLOAT_EQ(canvas->Get<Canvas>()->Scale(), one.scale);
    EXPECT_EQ(RoundToInt(Get("a").Width()), one.width);
    EXPECT_EQ(RoundToInt(Get("a").OnScreen().height), one.size.y);
  }
}

}  // namespace
}  // namespace engine
