#include <gmock/gmock.h>

#include "mails/mailgenerator.h"
#include "mails/mailinstance.h"
#include "mails/mails.h"
#include "model/level/mails.h"
#include "support/managedgame.h"

namespace corvantis {
namespace {

TEST(MailPanel, AMailIsReadAnsweredAndDeleted) {
  ManagedGame game;
  const auto mail = MailGenerator::GenerateMailInstance(*Mails::Beer(game.Level()), 1, 1);
  LevelDataHelper::SendMails({mail});
  game.ClickAndSettle("mailPanelButton");
  game.ClickAndSettle("mailHead/~" + mail->Subject());
  EXPECT_TRUE(mail->seen);
  game.ClickAndSettle("answer#2");
  EXPECT_EQ(mail->usedOption, 2);
  game.ClickAndSettle("deleteBtn");
  EXPECT_TRUE(mail->deleted);
  EXPECT_FALSE(game.Shows("mailHead/~" + mail->Subject()));
  EXPECT_THAT(game.errors, testing::IsEmpty());
}

}  // namespace
}  // namespace corvantis
