/*
 * Builds small interfaces from markup and asks the canvas two things: which elements lie under a
 * point, and what it draws. The hit tests go through Hits, which returns names with the nearest
 * first. The drawing tests change elements between calls of Draw and compare the lists that come
 * back, by their contents or by their addresses. Some changes need a Frame or a step of the clock
 * before they show.
 */
#include "engine/ui/canvas.h"

#include "engine/base/clock.h"
#include "engine/graphics/drawlist.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/interfacetest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class CanvasTest : public InterfaceTest {
 protected:
  // Names of what is under the point, counted from the upper left corner.
  std::vector<std::string> Hits(float x, float y) {
    std::vector<PointerHit> hits;
    // The surface counts from the bottom of a screen 1080 high, while the markup counts from the
    // top.
    Canvas::Surface().FindHits({x, 1080 - y}, hits);
    std::vector<std::string> names;
    for (const PointerHit& hit : hits) names.push_back(hit.object->name);
    return names;
  }
};

TEST_F(CanvasTest, HitsComeNearestFirstThroughGroupsAndMasks) {
  Build(
      "<Box name='back'/>"
      "<Mask name='window' left='100' top='100' width='100' height='100'>"
      "  <Box name='long' left='0' top='0' width='50' height='500'/>"
      "</Mask>"
      "<Rectangle catchesPointer='false'>"
      "  <Box name='seenThrough'/><Box name='stubborn' CanvasGroup.ignoresParents='true' left='0' top='0' width='9' "
      "height='9'/>"
      "</Rectangle>"
      "<Box name='small' left='300' top='100' width='10' height='10' hitMargin='5' Text.text='x'/>");
  EXPECT_THAT(Hits(500, 500), ElementsAre("back"));
  EXPECT_THAT(Hits(110, 150), ElementsAre("long", "back"));
  // The long box reaches down to 600, but its mask ends at 200.
  EXPECT_THAT(Hits(110, 250), ElementsAre("back"));
  // The rectangle lets the pointer through for everything within it, except for the box whose own
  // group ignores its parents.
  EXPECT_THAT(Hits(5, 5), ElementsAre("stubborn", "back"));
  // The margin of 5 widens the box from 300 to 295, so 297 hits it and 294 doesn't.
  EXPECT_THAT(Hits(297, 97), ElementsAre("small", "back"));
  EXPECT_THAT(Hits(294, 97), ElementsAre("back"));
  canvas->Find("long")->SetActive(false);
  // As the first sibling it's drawn before the others and so lies behind them.
  canvas->Find("small")->SetSiblingIndex(0);
  EXPECT_THAT(Hits(110, 150), ElementsAre("back"));
  EXPECT_THAT(Hits(305, 105), ElementsAre("back", "small"));
}

TEST_F(CanvasTest, TurnedAndScaledElementsAreHitWhereTheyAreSeen) {
  Build(
      "<Rectangle name='turned' width='200' height='20'><Box name='end' right='0' width='20' top='0' bottom='0'/>"
      "</Rectangle>");
  // The bar is centred on the screen and reaches from 860 to 1060, and its end takes the last 20
  // of that.
  EXPECT_THAT(Hits(1055, 540), ElementsAre("end"));
  canvas->Find("turned")->SetLocalRotation(Quaternion::Euler({0, 0, 90}));
  EXPECT_THAT(Hits(1055, 540), ElementsAre());
  // A quarter turn to the left carries the right end to the top, between 440 and 460.
  EXPECT_THAT(Hits(960, 445), ElementsAre("end"));
  canvas->Find("turned")->SetLocalScale({2, 2, 1});
  // Doubling moves the end from 80 to 100 above the centre to between 160 and 200, which is 340 to
  // 380 from the top.
  EXPECT_THAT(Hits(960, 345), ElementsAre("end"));
  EXPECT_TRUE(Get("end").Contains({960, 1080 - 345}));
}

TEST_F(CanvasTest, HigherCanvasesAreNearer) {
  Build("<Box name='low'/>");
  Write("high", "<Canvas order='5'><Box name='high' left='0' top='0' width='10' height='10'/></Canvas>");
  layouts->Build("high");
  EXPECT_THAT(Hits(5, 5), ElementsAre("high", "low"));
  EXPECT_THAT(Hits(50, 5), ElementsAre("low"));
}

TEST_F(CanvasTest, OfTwoEqualCanvasesTheLaterIsNearer) {
  Build("<Box name='early'/>");
  Write("late", "<Canvas><Box name='late'/><Box left='0' top='0' width='10' height='10'/></Canvas>");
  layouts->Build("late");
  // The point lies beside the small box without a name, so just the two full ones are left to
  // compare.
  EXPECT_THAT(Hits(50, 5), ElementsAre("late", "early"));
}

TEST_F(CanvasTest, OnlyWhatChangedIsDrawnAgain) {
  std::string boxes;
  for (int i = 0; i < 600; ++i)
    boxes += "<Box name='b" + std::to_string(i) + "' left='0' top='0' width='9' height='9'/>";
  Build(boxes);
  Canvas& drawn = *canvas->Get<Canvas>();
  struct Part {
    const void* shapes;
    size_t count;
    Color first;
  };
  auto parts = [&] {
    std::vector<const DrawList*> lists = drawn.Draw();
    return lists;
  };
  const auto before = parts();
  size_t count = 0;
  for (const DrawList* list : before) count += list->Boxes().size();
  EXPECT_EQ(count, 600u);
  // The boxes have to be spread over several lists, or the count of kept lists below would say
  // nothing.
  EXPECT_GT(before.size(), 4u);

  canvas->Find("b300")->Get<Box>()->SetColor(BLACK);
  canvas->Find("b301")->Destroy();
  Frame();
  const auto after = parts();
  count = 0;
  int blacks = 0;
  size_t kept = 0;
  for (const DrawList* list : after) {
    // Counts the lists that are the same objects as before, which shows that they weren't built
    // again.
    kept += std::ranges::count(before, list);
    count += list->Boxes().size();
    for (const DrawList::KeptBox& box : list->Boxes()) blacks += box.fill == BLACK;
  }
  EXPECT_EQ(count, 599u);
  EXPECT_EQ(blacks, 1);
  // The two changed boxes are neighbours, but they may lie on both sides of a border between
  // lists, so up to two lists may be new.
  EXPECT_GE(kept, before.size() - 2);

  // Also what changes after something else has moved.
  canvas->Find("b0")->SetActive(false);
  canvas->Find("b599")->Get<Box>()->SetColor(BLACK);
  // The last box comes last in the last list, since drawing follows the order of the siblings.
  EXPECT_EQ(parts().back()->Boxes().back().fill, BLACK);
}

TEST_F(CanvasTest, ATextThatItsNeighboursLeaveNoRoomIsNotDrawn) {
  Build(
      "<Row left='0' top='0' width='60' height='20'>"
      "  <Text text='A rather long name' wrap='false' ellipsis='true'/>"
      "  <Text name='car' text='car' wrap='false' ellipsis='true' preferredWidth='0' flexibleWidth='1'/>"
      "</Row>");
  // Counts the vertices after a frame, so that the row has laid out its children anew.
  const auto count = [&] {
    Frame();
    size_t vertices = 0;
    for (const DrawList* list : canvas->Get<Canvas>()->Draw()) vertices += list->Vertices().size();
    return vertices;
  };
  const size_t before = count();
  canvas->Find("car")->SetActive(false);
  // If the text without room drew even its ellipsis, hiding it would lower the number. The check
  // that follows makes sure that the long name was drawn at all.
  EXPECT_EQ(count(), before);
  EXPECT_GT(before, 0u);
}

TEST_F(CanvasTest, GroupsFadeAndForbid) {
  Build(
      "<Rectangle name='outer' alpha='0.5'><Rectangle name='inner' alpha='0.5'><Box "
      "name='a'/></Rectangle></Rectangle>");
  // Sits on the innermost box, so what it hears has to come down through both groups.
  struct Listener : Component, CanvasGroupListener {
    int heard = 0;
    void InteractableChanged() override { ++heard; }
  };
  Listener& listener = canvas->Find("a")->Add<Listener>();
  auto alpha = [&] { return canvas->Get<Canvas>()->Draw().at(0)->Boxes().at(0).fill.a; };
  // The opacities of nested groups are multiplied: 0.5 * 0.5 on an opaque box.
  EXPECT_FLOAT_EQ(alpha(), 0.25f);
  CanvasGroup& outer = *canvas->Find("outer")->Get<CanvasGroup>();
  outer.SetAlpha(1);
  EXPECT_FLOAT_EQ(alpha(), 0.5f);
  outer.SetInteractable(false);
  EXPECT_EQ(listener.heard, 1);
  EXPECT_FALSE(CanvasGroup::IsInteractable(listener.Object()));
  // A group that is switched off no longer forbids anything, and the listener is told of that like
  // of any other change.
  outer.SetEnabled(false);
  EXPECT_EQ(listener.heard, 2);
  EXPECT_TRUE(CanvasGroup::IsInteractable(listener.Object()));
}

TEST_F(CanvasTest, WhatWasHiddenFadesOutEvenIfItIsGone) {
  Build("<Box name='panel' color='#FFFFFF' left='0' top='0' width='9' height='9'><Box color='#FFFFFF'/></Box>");
  Canvas& drawn = *canvas->Get<Canvas>();
  drawn.Draw();
  SceneObject& panel = *canvas->Find("panel");
  panel.SetActive(false);
  // The fading starts while the object still exists. It is destroyed right after, so the canvas
  // has to go on with something of its own.
  drawn.FadeOut(panel, 1);
  panel.Destroy();
  Frame();
  TheClock().Advance(0.25);
  // The panel and the box inside it both remain, and after a quarter of the time three quarters of
  // the opacity are left.
  const std::vector<DrawList::KeptBox> boxes = drawn.Draw().at(0)->Boxes();
  ASSERT_EQ(boxes.size(), 2u);
  EXPECT_FLOAT_EQ(boxes[0].fill.a, 0.75f);
  // Now 1.05 have passed in all, so the fading is over and leaves no empty list behind.
  TheClock().Advance(0.8);
  EXPECT_THAT(drawn.Draw(), testing::IsEmpty());
}

}  // namespace
}  // namespace engine
