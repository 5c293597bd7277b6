#include <gmock/gmock.h>

#include "catalogue/gamecontent.h"
#include "catalogue/mailtype.h"
#include "level/mails.h"
#include "mails/mailgenerator.h"
#include "mails/mailinstance.h"
#include "mails/mails.h"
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

TEST(MailPanel, OpensWithTheNewestLetter) {
  ManagedGame game;
  const auto send = [&] {
    LevelDataHelper::SendMails({MailGenerator::GenerateMailInstance(*Mails::Beer(game.Level()), 1, 1)});
  };
  for (int i = 0; i < 20; ++i) send();
  game.ClickAndSettle("mailPanelButton");
  const engine::Vector2 first = game.PlaceOf("mailHead#1").Center();
  game.application.input.MoveMouse(first);
  game.application.input.TurnWheel({0, -20});
  game.Wait(0.5);
  EXPECT_NE(game.PlaceOf("mailHead#1").Center(), first);
  for (int i = 0; i < 2; ++i) game.ClickAndSettle("mailPanelButton");
  EXPECT_EQ(game.PlaceOf("mailHead#1").Center(), first);
}

TEST(MailPanel, AnUnknownIconLeavesTheSendersFace) {
  ManagedGame game;
  MailType& type = *GameContent::instance().GetMailOfType("mail_beer");
  LevelDataHelper::SendMails({MailGenerator::GenerateMailInstance(*Mails::Beer(game.Level()), 1, 1)});
  for (const auto& [icon, isKnown] : {std::pair("bird", false), {"beer", true}}) {
    type.iconId = icon;
    game.ClickAndSettle("mailPanelButton");
    EXPECT_EQ(game.Shows("mailHead/senderIcon"), isKnown) << icon;
    game.ClickAndSettle("mailPanelButton");
  }
}

TEST(MailPanel, ALetterOfAnyLengthOpensWithLargePictures) {
  ManagedGame game;
  const auto mail = MailGenerator::GenerateMailInstance(*Mails::Beer(game.Level()), 1, 1);
  mail->id = "mail_vehicle_unlocked_single";
  mail->subjectProperties = {"Van"};
  const std::string picture = "%><sprite name=\"medic\"></size></margin>\n", start = "<margin=1em><size=";
  mail->bodyProperties = {std::string(30'000, '\n') + "One:\n\n" + start + "300" + picture + "\nVan\n\n"};
  LevelDataHelper::SendMails({mail});
  game.ClickAndSettle("mailPanelButton");
  game.ClickAndSettle("mailHead/~" + mail->Subject());
  EXPECT_THAT(game.TextOf("contentPreview"), testing::EndsWith("\n\nOne:\n" + start + "500" + picture + "Van"));
}

}  // namespace
}  // namespace corvantis
