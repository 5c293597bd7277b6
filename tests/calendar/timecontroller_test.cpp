/*
 * Checks how wishes for a speed turn into game time, change events and the speed shown.
 * TimeController is used through static calls, so the fixture brings it to a known pause before
 * each test and then records both kinds of event. Its two questions, whether a call is going on
 * and whether the screen is view-only, are answered from flags that a test can set at any time.
 */
#include "calendar/timecontroller.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/gameconfig.h"
#include "engine/base/clock.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::ElementsAre;
using enum TimeSpeeds;

// Each test begins with a clock that stands still.
class TimeControllerTest : public testing::Test, public engine::Subscriber {
 protected:
  // The order counts. The questions get their answers before a speed is wished for, speed 1 comes
  // before the pause so that UnPauseGame has a speed to return to, and the recorders join last so
  // that these first changes aren't in their lists.
  TimeControllerTest() {
    TimeController::HasConversation.Add(this, [this](bool& answer) { answer = inCall; });
    TimeController::IsViewOnly.Add(this, [this](bool& answer) { answer = viewOnly; });
    TimeController::SetTimeSpeed1();
    TimeController::PauseGame();
    TimeController::TimeSpeedChanged.Add(this, &TimeControllerTest::OnChange);
    TimeController::ShownSpeedChanged.Add(this, &TimeControllerTest::OnShown);
  }

  void OnChange(TimeSpeeds speed) {
    changes.push_back(speed);
    // Asked inside the event, which tells whether the pause has taken effect by then.
    pausedMeanwhile.push_back(TimeController::Paused());
  }
  void OnShown(TimeSpeeds speed) { shown.push_back(speed); }

  const KeepSettings settings;
  bool inCall = false, viewOnly = false;
  std::vector<TimeSpeeds> changes, shown;
  std::vector<bool> pausedMeanwhile;
};

TEST_F(TimeControllerTest, EverySpeed) {
  struct Case {
    void (*wish)();
    TimeSpeeds speed;
    float gameSeconds;
    TimeSpeeds shown;
  };
  // Neighbours in this table differ in speed, and the first differs from the pause at the start,
  // so the first wish of each case makes a change. FIVE and MANAGEMENT are both shown as FOUR.
  const Case cases[] = {
      {TimeController::SetTimeSpeed1, ONE, 1, ONE},
      {TimeController::SetTimeSpeed2, TWO, 5, TWO},
      {TimeController::SetTimeSpeed3, THREE, 10, THREE},
      {TimeController::SetTimeSpeed4, FOUR, 20, FOUR},
      {TimeController::SetTimeSpeed5, FIVE, 300, FOUR},
      {TimeController::SetDeploymentTimeSpeed, MANAGEMENT, 100, FOUR},
      {TimeController::SetCallSpeed, ONE, 1, ONE},
      {TimeController::PauseGame, PAUSE, 0, PAUSE},
  };
  engine::TheClock().Advance(0.5);
  for (const Case& c : cases) {
    SCOPED_TRACE(engine::NameOf(c.speed));
    changes.clear();
    c.wish();
    EXPECT_THAT(changes, ElementsAre(c.speed));
    EXPECT_EQ(TimeController::CurrentTimeSpeed(), c.speed);
    // Half a second has passed on the clock, so TWO, with 5 game seconds to a second, gives 2.5. A
    // new speed counts at once, without another step of the clock.
    EXPECT_EQ(TimeController::GameTimeDelta(), c.gameSeconds / 2);
    EXPECT_EQ(shown.back(), c.shown);
    c.wish();
    EXPECT_EQ(changes.size(), 1u) << "nothing has changed";
  }
}

TEST_F(TimeControllerTest, HandlersStillSeeTheOldPause) {
  TimeController::SetTimeSpeed3();
  TimeController::PauseGame();
  TimeController::UnPauseGame();
  EXPECT_THAT(changes, ElementsAre(THREE, PAUSE, THREE));
  // The event comes before the switch: leaving the pause still reads as paused, and entering it as
  // running.
  EXPECT_THAT(pausedMeanwhile, ElementsAre(true, false, true));
  EXPECT_THAT(shown, ElementsAre(THREE, PAUSE, THREE));
  EXPECT_FALSE(TimeController::Paused());
  TimeController::UnPauseGame();
  EXPECT_EQ(changes.size(), 3u);
}

TEST_F(TimeControllerTest, HandlerMayPauseAtOnce) {
  struct Tutorial : Subscriber {
    void OnChange(TimeSpeeds speed) {
      if (speed == TWO) TimeController::PauseGame();
    }
  } tutorial;
  TimeController::TimeSpeedChanged.Add(&tutorial, &Tutorial::OnChange);
  TimeController::SetTimeSpeed2();
  // The pause comes while SetTimeSpeed2 is still telling its handlers, and must not be overwritten
  // when that call goes on.
  EXPECT_TRUE(TimeController::Paused());
  EXPECT_EQ(TimeController::TimeSpeed(), 0);
  EXPECT_EQ(shown.back(), PAUSE);
  TimeController::UnPauseGame();
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), PAUSE) << "the tutorial pauses again";
}

TEST_F(TimeControllerTest, CallKeepsItsSpeed) {
  TimeController::SetTimeSpeed3();
  inCall = true;
  const LogRecord log;
  for (auto* wish :
       {TimeController::PauseGame, TimeController::SetTimeSpeed2, TimeController::SetTimeSpeed3,
        TimeController::SetTimeSpeed4, TimeController::SetTimeSpeed5, TimeController::SetDeploymentTimeSpeed})
    wish();
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), THREE);
  // Six wishes, six refusals: THREE is refused and logged too, although it is the current speed.
  // SetCallSpeed below gets through.
  EXPECT_EQ(std::count(log.lines.begin(), log.lines.end(), "CAN'T CHANGE TIME SPEED DURING A CALL"), 6);
  TimeController::SetCallSpeed();
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), ONE);
  {
    const StoppedClock menu;
    EXPECT_TRUE(TimeController::Paused()) << "the menu stops it all the same";
  }
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), ONE);
}

TEST_F(TimeControllerTest, ManagementScreenThatOnlyShows) {
  viewOnly = true;
  const LogRecord log;
  TimeController::SetTimeSpeed1();
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), PAUSE);
  EXPECT_THAT(log.lines, Contains("cant change time speed on management viewonly mode"));
}

TEST_F(TimeControllerTest, PauseOfEachDifficulty) {
  std::optional<RunningLevel> game(std::in_place);
  for (const auto dificulty : {Dificulty::EASY, Dificulty::NORMAL, Dificulty::HARD, Dificulty::EXPERT}) {
    SCOPED_TRACE(engine::NameOf(dificulty));
    game->Level().dificulty = dificulty;
    TimeController::SetTimeSpeed2();
    shown.clear();
    TimeController::TogglePause();
    EXPECT_EQ(TimeController::Paused(), dificulty != Dificulty::EXPERT);
    // The list was emptied before the toggle, so even a refused pause has to send an event, which
    // puts the button back to TWO.
    EXPECT_EQ(shown.back(), dificulty == Dificulty::EXPERT ? TWO : PAUSE) << "the button shows what is";
    TimeController::TogglePause();
    EXPECT_EQ(TimeController::CurrentTimeSpeed(), TWO);
  }
  game.reset();
  TimeController::TogglePause();
  EXPECT_TRUE(TimeController::Paused()) << "without a level too";
}

TEST_F(TimeControllerTest, GoesOnOnceNobodyStopsItAnyMore) {
  TimeController::SetTimeSpeed3();
  std::optional<StoppedClock> menu(std::in_place), question(std::in_place);
  menu.reset();
  EXPECT_TRUE(TimeController::Paused());
  // The two stops overlap, and time goes on when the second ends. Together they make one PAUSE,
  // not two.
  question.reset();
  EXPECT_THAT(changes, ElementsAre(THREE, PAUSE, THREE));
}

TEST_F(TimeControllerTest, EqualSpeedsAreOne) {
  Config::instance().devConfig.game->managementSpeed = 20;
  TimeController::SetDeploymentTimeSpeed();
  TimeController::SetTimeSpeed4();
  // At 20 the management speed equals that of FOUR, so the second wish changes nothing and the
  // first name stays.
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), MANAGEMENT);
}

TEST_F(TimeControllerTest, TimeOfADuty) {
  TimeController::SetDutyTime(2400);
  // The middle leaves out the first and the last 600 of the 2400, limits included: 601 passed or
  // 601 left is inside, 600 is not. Past the end the time left stays at 0.
  const std::tuple<float, float, bool> cases[] = {{0, 2400, false},  {600, 1800, false}, {601, 1799, true},
                                                  {1799, 601, true}, {1800, 600, false}, {2500, 0, false}};
  for (const auto& [passed, left, inMid] : cases) {
    TimeController::SetTimeSinceDutyStart(passed);
    EXPECT_EQ(TimeController::DutyTimeLeft(), left);
    EXPECT_EQ(TimeController::IsInMidDuty(), inMid) << passed;
  }
}

}  // namespace
}  // namespace corvantis
