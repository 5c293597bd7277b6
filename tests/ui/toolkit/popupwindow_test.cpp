#include "ui/toolkit/popupwindow.h"

#include <gtest/gtest.h>

#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/ui/controls/button.h"
#include "support/gametexts.h"
#include "support/playedgame.h"

namespace corvantis {
namespace {

class PopUpWindowTest : public testing::Test, protected PlayedGame {
  GameTexts texts_{"de-DE"};
};

TEST_F(PopUpWindowTest, ANoticeHasOneButtonAndOutlastsEscape) {
  PopUpWindow::CreateNotice("Note");
  Press(engine::keys::ESCAPE);
  EXPECT_FALSE(Shows("cancelButton") || Shows("optionalButton"));
  Click("confirmationButton");
  EXPECT_FALSE(PopUpWindow::IsPopUpWindowActive());
}

TEST_F(PopUpWindowTest, AnAnswerMayOpenTheNextOneAndEscapeCancels) {
  int cancelled = 0;
  const PopUp second{.text = "Sure?", .cancelEvent = [&] { ++cancelled; }, .cancelText = "No"};
  PopUpWindow::CreatePopUpWindow({.text = "Go?", .confirmationEvent = [&] { PopUpWindow::CreatePopUpWindow(second); }});
  Frames(1);
  EXPECT_EQ(TextOf("confirmationButton"), "Ja");
  Click("confirmationButton");
  EXPECT_EQ(TextOf("text"), "Sure?");
  Press(engine::keys::ESCAPE);
  EXPECT_EQ(cancelled, 1);
  EXPECT_FALSE(Shows("text"));
}

TEST_F(PopUpWindowTest, KeysNoLongerPressTheButtonBehindIt) {
  int questions = 0;
  auto& behind = engine::World::Current().Create("behind").Add<engine::Button>();
  behind.Clicked.Add(&behind, [&] { ++questions, PopUpWindow::CreateNotice("Sure?"); });
  engine::Input::Current().Focus(&behind);
  for (int times = 0; times < 2; ++times) Press(engine::keys::RETURN);
  EXPECT_EQ(questions, 1);
}

TEST_F(PopUpWindowTest, NotToBeAskedAgainIsStoredAtOnce) {
  Config::instance().playerConfig.options.gameplay.dontShowSuggestedCityPopUp = false;
  Config::instance().SavePlayerConfig();
  PopUpWindow::CreateNotice("Play here?");
  EXPECT_FALSE(Shows("dontShowAgainToggle"));
  PopUpWindow::ShowToggle();
  Frames(1);
  Click("dontShowAgainToggle");
  EXPECT_TRUE(Config().playerConfig.options.gameplay.dontShowSuggestedCityPopUp);
}

}  // namespace
}  // namespace corvantis
