#include "core/text/notifications.h"

#include <gmock/gmock.h>

#include "core/update/runninggame.h"
#include "core/update/updatesystem.h"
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

TEST_F(NotificationsTest, ComeOneAfterAnotherEachForItsTimeOrUntilClosed) {
  Notifications::Show("first", NotificationType::INFO, 2);
  Notifications::Show("second", NotificationType::FAILURE, 0);
  Notifications::Show("third", NotificationType::SUCCESS, 3);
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

TEST_F(NotificationsTest, AnUnknownTypeIsShownAsInformation) {
  const LogRecord log;
  Notifications::Show("odd", static_cast<NotificationType>(7), 0);
  EXPECT_THAT(log.lines, testing::ElementsAre("Unsupported notification type 7"));
  EXPECT_EQ(Shown("icon").Get<engine::Icon>()->Name(), "information");
}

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
