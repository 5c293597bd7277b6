#include <gmock/gmock.h>

#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "support/writtenlayout.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/holdablebutton.h"
#include "ui/toolkit/controls/listofbuttons.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/controls/uicollapse.h"
#include "ui/toolkit/popupwindow.h"
#include "ui/toolkit/swipemanager.h"
#include "ui/toolkit/tooltips/tooltip.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

struct Counter : engine::Subscriber {
  explicit Counter(engine::Event<>& event) {
    event.Add(this, [this] { ++count; });
  }
  int count = 0;
};

TEST(Tooltips, TheInnermostIsShownAfterARestAndStaysOnTheScreen) {
  WrittenLayout game(R"(<Box name="card" right="0" bottom="0" width="300" height="100" TooltipTrigger.tooltip="Card">
    <Box name="badge" right="0" bottom="0" width="20" height="20" add="TooltipTrigger"/></Box>)");
  game.Get<TooltipTrigger>("badge").SetTooltip(TooltipContent{.title = "Badge", .status = "New"});
  game.PointAt("badge");
  game.Wait(0.2);
  EXPECT_FALSE(Tooltip::IsShown());
  game.Wait(0.4);
  EXPECT_EQ(game.TextOf("fade/title"), "Badge");
  const engine::Rect panel = game.PlaceOf("fade/panel");
  EXPECT_TRUE(panel.Right() < 1920 && panel.y > 0);

  game.PointAt("card");
  game.Wait(0.6);
  EXPECT_EQ(game.TextOf("fade/text"), "Card");
  EXPECT_FALSE(game.Shows("fade/status"));
  game.Shown("card").SetActive(false);
  game.Frames(1);
  EXPECT_FALSE(Tooltip::IsShown());
}

TEST(Tooltips, WhatComesUpUnderARestingPointerWaitsUntilThatMoves) {
  WrittenLayout game(
      R"(<Rectangle><Box name="first" left="0" top="0" width="300" height="100" TooltipTrigger.tooltip="First"/>
    <Box name="late" left="0" top="0" width="300" height="100" active="false" TooltipTrigger.tooltip="Late"/></Rectangle>)");
  game.PointAt("first");
  game.Wait(0.6);
  EXPECT_EQ(game.TextOf("fade/text"), "First");
  game.Get<TooltipTrigger>("late").Object().SetActive(true);
  game.Wait(0.6);
  EXPECT_FALSE(Tooltip::IsShown());
  game.application.input.MoveMouse(game.application.input.MousePosition() + engine::Vector2{3, 0});
  game.Wait(0.6);
  EXPECT_EQ(game.TextOf("fade/text"), "Late");
  game.Click("late");
  game.Wait(0.6);
  EXPECT_FALSE(Tooltip::IsShown()) << "who clicks knows what it is";
}

TEST(Blocking, ReasonsAreIndependentAndTheFirstIsTold) {
  WrittenLayout game(R"(<Button name="buy" style="button" width="80" add="ButtonInteractableChange"/>)");
  auto& lock = game.Get<BlockingForReason>("buy");
  const Counter changes(lock.blockingChange), clicks(game.Get<engine::Button>("buy").Clicked);
  lock.SetBlocking(true, BlockReason::MONEY);
  lock.SetBlocking(true, BlockReason::ONLY_VIEW);
  game.Click("buy");
  game.Wait(0.6);
  EXPECT_EQ(game.TextOf("blockedBy"), "Not during a duty.");
  lock.SetBlocking(false, BlockReason::ONLY_VIEW);
  game.Wait(0.3);
  EXPECT_EQ(game.TextOf("blockedBy"), "Not enough money.");
  EXPECT_EQ(clicks.count, 0);
  lock.SetBlocking(false, BlockReason::MONEY);
  game.Click("buy");
  EXPECT_EQ(clicks.count, 1);
  EXPECT_EQ(changes.count, 2);
}

TEST(HoldableButtons, ActOnceAndOnlyWhenHeldToTheEnd) {
  WrittenLayout game(
      R"(<HoldableButton name="sell" style="button" width="80"><Box name="fill" style="holdFill"/></HoldableButton>)");
  const Counter sold(game.Get<engine::Button>("sell").Clicked);
  game.Click("sell");
  game.Hold("sell", 0.4);
  EXPECT_EQ(sold.count, 0);
  game.Hold("sell", 3);
  EXPECT_EQ(sold.count, 1);

  game.PointAt("sell");
  game.application.console.Run("button true");
  game.Wait(2);
  game.application.input.MoveMouse({});
  game.Frames(1);
  game.PointAt("sell");
  game.Wait(2);
  game.application.console.Run("button false");
  game.Frames(2);
  EXPECT_EQ(sold.count, 2) << "the pointer left it and came back during one press";
}

TEST(HoldableButtons, AreNotPressedByTheTapOfAKey) {
  WrittenLayout game(
      R"(<HoldableButton name="sell" style="button" width="80"><Box name="fill" style="holdFill"/></HoldableButton>)");
  auto& sell = game.Get<engine::Button>("sell");
  const Counter sold(sell.Clicked);
  game.application.input.Focus(&sell);
  game.Press(engine::keys::RETURN);
  game.Wait(2);
  EXPECT_EQ(sold.count, 0);
  game.application.input.PressKey(engine::keys::RETURN, true);
  game.Wait(3);
  game.application.input.PressKey(engine::keys::RETURN, false);
  game.Frames(2);
  EXPECT_EQ(sold.count, 1);
}

TEST(HoldableButtons, SayWhatTheyDoWhileTheyAreHeld) {
  WrittenLayout game(R"(<HoldableButton name="sell" style="button"><Box name="fill" style="holdFill"/>
    <Text name="caption" alpha="1" text="Sell"/><Text name="progressText" active="false"/></HoldableButton>)");
  game.Get<HoldableButton>("sell").SetProgressText("Selling...");
  game.PointAt("sell");
  game.application.console.Run("button true");
  game.Wait(0.3);
  const auto& caption = game.Get<engine::CanvasGroup>("caption");
  EXPECT_TRUE(game.Shows("~Selling...") && caption.Alpha() == 0);
  game.application.console.Run("button false");
  game.Wait(1);
  EXPECT_TRUE(!game.Shows("~Selling...") && caption.Alpha() == 1);
}

TEST(Labels, ShareTheSizeAtWhichTheWidestFits) {
  WrittenLayout game(R"(<Column width="60" add="AutoSizeTextGroup" textObjects="one two" minSize="8" maxSize="20">
    <Text name="one" text="Map"/><Text name="two" text="Statistics"/></Column>)");
  game.Frames(3);
  const float size = game.Get<engine::Text>("one").Style().size;
  EXPECT_TRUE(size > 8 && size < 20) << size;
  EXPECT_EQ(game.Get<engine::Text>("two").Style().size, size);
  EXPECT_EQ(game.Get<engine::Text>("two").Layout().Lines().size(), 1);
}

TEST(Labels, HaveMoreRoomBetweenTheirLinesInKorean) {
  WrittenLayout game(R"(<Text name="report" style="body" add="LineOffset" text="Done"/>)");
  const auto lineHeight = [&] {
    game.Get<engine::Text>("report").Object().SetActive(false);
    game.Get<engine::Text>("report").Object().SetActive(true);
    return game.Get<engine::Text>("report").Style().lineHeight;
  };
  const float usual = lineHeight();
  Config::instance().playerConfig.preferredLanguage = "ko-KO";
  EXPECT_EQ(lineHeight(), usual + 6);
  Config::instance().playerConfig.preferredLanguage = "en-US";
  EXPECT_EQ(lineHeight(), usual);
}

TEST(Tabs, ShowOnePage) {
  WrittenLayout game(R"(<Row style="tabs" top="0" width="200" TabManager.pages="one two">
    <Toggle name="tab" style="tabButton"/><Toggle name="tab" style="tabButton"/></Row>
    <Rectangle name="one"/><Rectangle name="two"/>)");
  EXPECT_TRUE(game.Shows("one") && !game.Shows("two"));
  game.Click("tab#2");
  game.Click("tab#2");
  EXPECT_TRUE(!game.Shows("one") && game.Shows("two"));
}

TEST(Tabs, ShowTheFirstTwoPagesTogetherForADispatcher) {
  WrittenLayout game(R"(<Row name="tabs" style="tabs" top="0" width="200" TabManager.pages="one two three">
    <Toggle name="tab" style="tabButton"/><Toggle name="tab" style="tabButton"/><Toggle name="tab" style="tabButton"/></Row>
    <Rectangle name="one"/><Rectangle name="two"/><Rectangle name="three"/>)");
  auto& tabs = game.Get<TabManager>("tabs");
  const auto shown = [&] {
    std::string pages;
    for (const char* page : {"one", "two", "three"}) pages += game.Shows(page) ? page + std::string(" ") : "";
    return pages;
  };
  for (const auto& [selected, pages] : {std::pair{0, "one "}, {1, "two "}, {2, "three "}}) {
    tabs.SelectTab(selected);
    tabs.ForDispatcherShow();
    EXPECT_EQ(shown(), "one two ");
    tabs.ForDispatcherHide();
    EXPECT_EQ(shown(), pages);
  }
}

TEST(MenusOfActions, CloseOnAChoiceAndOnAPressElsewhere) {
  WrittenLayout game(R"(<Box name="elsewhere"/>
    <Toggle name="more" style="iconButton" left="0" top="0" UiToggler.target="menu" closesOnPressOutside="true"/>
    <include layout="ListOfButtons" name="menu" opener="more" left="0" top="44"/>)");
  int saved = 0;
  game.Get<ListOfButtons>("menu").Add("Save", [&] { ++saved; });
  for (const char* pressed : {"~Save", "elsewhere", "more"}) {
    game.Click("more");
    game.WaitFor("menu");
    game.Click(pressed);
    EXPECT_FALSE(game.Shows("menu") || game.Get<engine::Button>("more").IsOn()) << pressed;
  }
  EXPECT_EQ(saved, 1);
}

TEST(Collapsing, SlidesToTheHeightOfItsContent) {
  WrittenLayout game(R"(<Column top="0" width="200"><Rectangle name="body" style="collapse">
    <Column name="content" left="0" right="0" top="0"><Box height="90"/></Column></Rectangle></Column>)");
  bool ended = false;
  game.Get<UiCollapse>("body").Expand([&] { ended = true; });
  game.Wait(0.1);
  EXPECT_THAT(game.PlaceOf("body").height, testing::AllOf(testing::Gt(0), testing::Lt(90)));
  game.Wait(0.2);
  EXPECT_TRUE(ended);
  EXPECT_EQ(game.PlaceOf("body").height, 90);
  game.Get<UiCollapse>("body").Collapse();
  game.Wait(0.3);
  EXPECT_EQ(game.PlaceOf("body").height, 0);
}

TEST(ARowDraggedAside, IsDeletedOnlyWhereItIsDroppedOnTheTrash) {
  WrittenLayout game(R"(<Button name="row" style="row" add="DeleteLabel" left="300" width="400" height="50" padding="0">
    <Button name="deleteBtn" style="iconButton"/><include layout="SwipeTrash" name="trash"/></Button>
    <Rectangle name="swipes" add="SwipeManager"/>)");
  const Counter deleted(game.Get<engine::Button>("deleteBtn").Clicked), chosen(game.Get<engine::Button>("row").Clicked),
      swiped(game.Get<SwipeManager>("swipes").OnSwipeLeft);
  for (const auto& [distance, deletions] : {std::pair{-250.0f, 0}, {100.0f, 0}, {180.0f, 1}, {250.0f, 1}}) {
    game.PointAt("row");
    game.application.console.Run("button true");
    const float before = game.PlaceOf("deleteBtn").x;
    game.application.input.MoveMouse(game.PlaceOf("row").Center() + engine::Vector2{distance, 0});
    game.Frames(3);
    EXPECT_NEAR(game.PlaceOf("deleteBtn").x, before + distance, 1) << "it follows the pointer";
    EXPECT_TRUE(game.Shows("trash"));
    game.application.console.Run("button false");
    game.Wait(0.3);
    EXPECT_EQ(deleted.count, deletions) << distance;
    EXPECT_NEAR(game.PlaceOf("deleteBtn").x, game.PlaceOf("row").x, 0.01);
    EXPECT_FALSE(game.Shows("trash"));
  }
  EXPECT_EQ(chosen.count, 0);
  EXPECT_EQ(swiped.count, 0);
}

TEST(Blocking, MovesAndResizesWhatFollowsIt) {
  WrittenLayout game(R"(<Box name="lock" add="BlockingForReason" width="10" height="10"/>
    <Rectangle name="list" left="0" right="0" top="0" bottom="0"
               add="ButtonInteractableChangeActionOnEnabelDisabel" blockingForReason="lock"/>)");
  const engine::Rectangle& list = *engine::Rectangle::Of(game.Shown("list"));
  for (const bool blocked : {false, true, false}) {
    game.Get<BlockingForReason>("lock").SetBlocking(blocked, BlockReason::PROGRESS);
    EXPECT_FLOAT_EQ(list.SizeDelta().y, blocked ? 0 : -14.83f);
    EXPECT_FLOAT_EQ(list.Position().y, blocked ? 0 : -51.815f);
  }
}

TEST(Blocking, HidesAnElementUntilTheLastReasonIsGone) {
  WrittenLayout game(R"(<Box name="shop" add="HiddenWhileBlocked"/>)");
  auto& lock = game.Get<BlockingForReason>("shop");
  lock.SetBlocking(true, BlockReason::PROGRESS);
  lock.SetBlocking(true, BlockReason::ONLY_VIEW);
  lock.SetBlocking(false, BlockReason::PROGRESS);
  EXPECT_FALSE(game.Shows("shop"));
  lock.SetBlocking(false, BlockReason::ONLY_VIEW);
  EXPECT_TRUE(game.Shows("shop"));
}

TEST(AnExclusiveToggle, SwapsItsElementsHoweverItIsSet) {
  WrittenLayout game(R"(<Toggle name="more" style="iconButton" ExclusiveToggle.activeWhenOn="up" activeWhenOff="down">
    <Box name="up"/><Box name="down"/></Toggle>)");
  EXPECT_TRUE(game.Shows("down") && !game.Shows("up"));
  game.Click("more");
  EXPECT_TRUE(game.Shows("up") && !game.Shows("down"));
  game.Get<engine::Toggle>("more").SetOn(false, engine::Tell::NOBODY);
  EXPECT_TRUE(game.Shows("down") && !game.Shows("up"));
}

TEST(Escape, GoesOneStepBackAtATime) {
  WrittenLayout game(R"(<Button name="back" add="EscapeToBack"/><Button name="close" add="EscapeToBack"/>)");
  const Counter back(game.Get<engine::Button>("back").Clicked);
  auto& close = game.Get<engine::Button>("close");
  close.Clicked.Add(&close, [&] { close.Object().SetActive(false); });
  PopUpWindow::CreatePopUpWindow({.text = "Go?", .cancelText = "No"});
  game.Press(engine::keys::ESCAPE);
  EXPECT_TRUE(!PopUpWindow::IsPopUpWindowActive() && game.Shows("close"));
  game.Press(engine::keys::ESCAPE);
  EXPECT_TRUE(!game.Shows("close") && back.count == 0);
  game.Press(engine::keys::ESCAPE);
  EXPECT_EQ(back.count, 1);
}

TEST(Pressing, FailsForWhatThePlayerCouldNotReach) {
  WrittenLayout game(R"(<Button name="under" style="button" width="80"/><Box name="cover" width="200" height="200"/>
    <Button name="outside" style="button" left="-200" width="80"/>
    <Button name="faded" style="button" left="0" width="80" alpha="0"/>)");
  for (const auto& [name, reason] : {std::pair{"under", "covered by cover"},
                                     {"outside", "off the screen"},
                                     {"faded", "not shown"},
                                     {"cover#2", "not shown"}})
    EXPECT_THAT([&] { engine::PlaceToPress(name); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(reason)));
}

TEST(FormsOfTheScreen, ChangeAttributesAndChangeThemBack) {
  WrittenLayout game(R"(<Row name="row" left="0" top="0" width="400" narrow.width="340" portrait.along="VERTICAL">
    <Box name="a" width="50" height="50"/><Box name="b" width="50" height="50"/>
    <Box name="c" active="false" portrait.active="true"/></Row>)");
  const auto turn = [&](engine::Vector2Int size) {
    engine::Screen::Set({.size = size});
    game.Frames(1);
    return game.Get<engine::Rectangle>("row").Width();
  };
  EXPECT_EQ(turn({1280, 720}), 340);
  EXPECT_EQ(turn({480, 960}), 400);
  EXPECT_TRUE(game.Shows("c") && game.PlaceOf("b").y < game.PlaceOf("a").y);
  EXPECT_EQ(turn({1920, 1080}), 400);
  EXPECT_TRUE(!game.Shows("c") && game.PlaceOf("b").y == game.PlaceOf("a").y);
}

}  // namespace
}  // namespace corvantis
