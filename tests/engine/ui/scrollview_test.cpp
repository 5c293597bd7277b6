/*
 * Drives a scroll view with wheel, drag, keyboard and bar, and reads the result from its vertical
 * offset. The fixture builds ten rows of 100 in a view of 300, so the offset runs from 0 to 1000 -
 * 300 = 700. The view starts at 100 on the canvas, which makes a pointer at y = 250 lie 150 below
 * its upper edge.
 */
#include "engine/ui/controls/scrollview.h"

#include "engine/graphics/drawlist.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/widgettest.h"

namespace engine {
namespace {

class ScrollViewTest : public WidgetTest {
 protected:
  // Ten rows of 100 in a view of 300.
  ScrollViewTest() {
    std::string rows;
    for (int i = 0; i < 10; ++i)
      rows += "<Button name='row" + std::to_string(i) + "' style='button' height='100' Box.radius='0'/>";
    Build(
        "<ScrollView name='list' style='scrollView' left='100' top='100' width='200' height='300'>"
        "  <Column name='content' left='0' right='0' top='0'>" +
        rows +
        "</Column>"
        "  <ScrollBar name='bar' style='scrollBar' top='0' bottom='0'/></ScrollView>");
    EXPECT_EQ(layouts->Problems(), 0);
  }
  ScrollView& View() { return Part<ScrollView>("list"); }
  float Offset() { return View().Offset().y; }
};

TEST_F(ScrollViewTest, TheContentStaysInsideTheView) {
  PointAt(200, 150);
  input.TurnWheel({0, -1});
  Frame();
  EXPECT_EQ(Offset(), 80);
  // Fifty steps of 80 would be far more than there is, so the offset stops at 700.
  input.TurnWheel({0, -50});
  Frame();
  EXPECT_EQ(Offset(), 700);
  EXPECT_EQ(View().Part(Axis::VERTICAL), 1);
  // Five rows are left, and the offset has to come back to 500 - 300 = 200. With a single row the
  // content is shorter than the view, so all of it is seen.
  for (int i = 9; i > 4; --i) canvas->Find("row" + std::to_string(i))->Destroy();
  Rest();
  EXPECT_EQ(Offset(), 200);
  for (int i = 4; i > 0; --i) canvas->Find("row" + std::to_string(i))->Destroy();
  Rest();
  EXPECT_EQ(Offset(), 0);
  EXPECT_EQ(View().Seen(Axis::VERTICAL), 1);
}

TEST_F(ScrollViewTest, ADragScrollsGlidesAndIsNoClick) {
  int clicks = 0;
  Part<Button>("row1").Clicked.Add(&View(), [&] { ++clicks; });
  PointAt(200, 250);
  Press(true);
  EXPECT_EQ(Part<Button>("row1").State(), ControlState::PRESSED);
  // Moves in steps of 20 from 250 to 150, so the content follows by 100 and still has speed when
  // it is let go.
  for (int y = 230; y >= 150; y -= 20) PointAt(200, static_cast<float>(y));
  EXPECT_EQ(Offset(), 100);
  EXPECT_NE(Part<Button>("row1").State(), ControlState::PRESSED);
  Press(false);
  EXPECT_EQ(clicks, 0);
  const float released = Offset();
  Frame();
  EXPECT_GT(Offset(), released);
  for (int i = 0; i < 300; ++i) Frame();
  const float rested = Offset();
  Frame();
  EXPECT_EQ(Offset(), rested);
  // The glide ran out by itself, rather than being stopped by the end of the content.
  EXPECT_LT(rested, 700);
}

TEST_F(ScrollViewTest, WhatHasTheKeyboardIsSeen) {
  input.Focus(&Part<Button>("row2"));
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "row3");
  // Row 3 ends at 400, which needs 400 - 300 = 100 and a margin of 8. Going back to row 2 changes
  // nothing, as it is still within 108 to 408.
  EXPECT_EQ(Offset(), 108);
  Keys({keys::TAB}, {keys::LEFT_SHIFT});
  EXPECT_EQ(Offset(), 108);
  Keys({keys::TAB, keys::TAB}, {keys::LEFT_SHIFT});
  // At the first row the margin gives way to the limit of 0.
  EXPECT_EQ(Offset(), 0);
}

TEST_F(ScrollViewTest, TheBarShowsAndMovesWhatIsSeen) {
  // 300 long, its handle 90.
  PointAt(296, 120);
  Press(true);
  // The handle is 300 * 300 / 1000 = 90 long and can travel 210. Half of that, 105, scrolls by
  // half of 700.
  PointAt(296, 225);
  EXPECT_NEAR(Offset(), 350, 1);
  Press(false);
  PointAt(296, 390);
  // A press on the bar beyond the handle brings the handle there at once, here as far as it goes.
  Press(true);
  EXPECT_EQ(Offset(), 700);
  Press(false);
}

TEST_F(ScrollViewTest, OnlyWhatIsSeenIsDrawn) {
  auto count = [&] {
    size_t boxes = 0;
    for (const DrawList* list : canvas->Get<Canvas>()->Draw()) boxes += list->Boxes().size();
    return boxes;
  };
  // At the top three rows are in view, and at 350 parts of four, rows 3 to 6, hence one more box.
  EXPECT_LE(count(), 6u);  // the rows, the view and its bar
  View().SetOffset({0, 350});
  Frame();
  EXPECT_LE(count(), 7u);
}

}  // namespace
}  // namespace engine
