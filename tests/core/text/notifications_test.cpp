/*
 * Shows notices in a played game and reads from the scene which one is visible, where it stands
 * and which icon it has. The tests call Notifications::Show, let time or frames pass, and then
 * look at the objects of the layout that the fixture builds.
 */
#include "core/text/notifications.h"

#include <gmock/gmock.h>

#include "core/update/runninggame.h"
#include "core/update/updatesystem.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "support/logrecord.h"
#include "support/playedgame.h"

namespace corvantis {
namespace {

class NotificationsTest : public testing::Test, protected PlayedGame {
 protected:
  NotificationsTest() {
    application.world.Create("UpdateSystem").Add<UpdateSystem>();
    engine::Layouts::Current().Build("Notifications");
  }
};

// Notices wait in a queue. "first" is still there at 1.9 of its 2 seconds; "second" has duration 0
// and stays for a whole minute until it is accepted. "third" lasts 3 seconds, seen at 2.8 and gone
// at 3.3. The repeated "first" was dropped, or it would follow now.
TEST_F(NotificationsTest, ComeOneAfterAnotherEachForItsTimeOrUntilClosed) {
  Notifications::Show("first", NotificationType::INFO, 2);
  Notifications::Show("second", NotificationType::FAILURE, 0);
  Notifications::Show("third", NotificationType::SUCCESS, 3);
  Notifications::Show("first", NotificationType::INFO, 2);  // is still to be seen
  Wait(1.9);
  EXPECT_EQ(TextOf("mainText"), "first");
  Wait(60);
  EXPECT_EQ(TextOf("mainText"), "second");
  Click("acceptButton");
  Wait(2.8);
  EXPECT_EQ(TextOf("mainText"), "third");
  Wait(0.5);
  EXPECT_FALSE(Shows("mainPanel"));
}

// The screen with the highest order wins, not the newest: 30 is created before 10 and is still
// chosen. The places 90 wide are passed over. Once the front screen is inactive, the next one
// takes the notice.
TEST_F(NotificationsTest, StandWhereTheScreenInFrontHasRoomForThem) {
  const auto addScreen = [](int order, engine::Vector2 middle) {  // with a place that is too narrow, and one that isn't
    engine::SceneObject& screen = engine::World::Current().Create("screen");
    screen.Add<engine::Canvas>().SetOrder(order);
    engine::SceneObject& narrow = engine::World::Current().Create("narrow", &screen);
    engine::Rectangle::For(narrow).SetSize({90, 56});
    narrow.Add<NoticePlace>();
    engine::SceneObject& room = engine::World::Current().Create("room" + std::to_string(order), &screen);
    engine::Rectangle::For(room).SetPosition(middle);
    engine::Rectangle::For(room).SetSize({300, 56});
    room.Add<NoticePlace>();
    return engine::Ref<engine::SceneObject>(&screen);
  };
  // Compares one corner and the width with a tolerance of 1; the height is not checked.
  const auto standsIn = [this](const char* room) {
    const engine::Rect notice = PlaceOf("mainPanel"), place = PlaceOf(room);
    return Distance(notice.Min(), place.Min()) < 1 && std::abs(notice.width - place.width) < 1;
  };
  Notifications::Show("news", NotificationType::INFO, 0);
  Wait(1);
  EXPECT_TRUE(standsIn("usualPlace"));
  const auto front = addScreen(30, {-200, -400});
  addScreen(10, {});
  Frames(2);
  EXPECT_TRUE(standsIn("room30"));
  front->SetActive(false);
  Frames(2);
  EXPECT_TRUE(standsIn("room10"));
}

// A value outside the handled types is logged but the notice is not lost.
TEST_F(NotificationsTest, AnUnknownTypeIsShownAsInformation) {
  const LogRecord log;
  Notifications::Show("odd", static_cast<NotificationType>(7), 0);
  EXPECT_THAT(log.lines, testing::ElementsAre("Unsupported notification type 7"));
  EXPECT_EQ(Shown("icon").Get<engine::Icon>()->Name(), "information");
}

// Duty 1 lies below the limit of 2, so the notice is dropped, not put off: without a game the next
// one is shown at once in its stead.
TEST_F(NotificationsTest, EarlyDutiesShowNoneButTheMenuDoes) {
  struct : RunningGame {
    std::optional<int> DutyNumber() const override { return 1; }
  } game;
  Notifications::instance->ShowNotificationFromDutyNumber = 2;
  SetGame(&game);
  Notifications::Show("too early", NotificationType::INFO, 0);
  SetGame(nullptr);
  Notifications::Show("in the menu", NotificationType::INFO, 0);
  EXPECT_EQ(TextOf("mainText"), "in the menu");
}

}  // namespace
}  // namespace corvantis
