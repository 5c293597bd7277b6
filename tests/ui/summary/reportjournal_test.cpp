#include "ui/summary/reportjournal.h"

#include <gmock/gmock.h>

#include "support/callgame.h"
#include "support/onsitegame.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

std::vector<std::string> TextsOf(const ReportJournal& journal, const IncidentScene& scene) {
  std::vector<std::string> texts;
  for (const auto& line : journal.ReportOf(scene)) texts.push_back(line.text);
  return texts;
}

class Journal : public testing::Test, public OnsiteGame {
 protected:
  Journal() {
    journal_.Follow(Game());
    for (Unit* unit : Game().unitList) unit->SetPatrolling(false);  // or it might come by
  }

  std::vector<ReportJournal::Line> Lines(const IncidentScene& of) const { return journal_.ReportOf(of); }
  std::vector<std::string> Report(const IncidentScene& of) const { return TextsOf(journal_, of); }

 private:
  ReportJournal journal_;
};

TEST_F(Journal, EveryLineStandsAtTheHourItWasLastWritten) {
  Stage(R"(<policeWork id="door"/>)");
  data->AddAarText("Told by the caller.", true);
  PlayFor(200);
  for (const char* neighbor : {"One neighbor.", "Another one."}) data->AddAarText(neighbor);
  PlayFor(200);
  data->AddAarText("Told by the caller.", true);
  EXPECT_THAT(Report(*data), ElementsAre("One neighbor.", "Another one.", "<b>Told by the caller.</b>"));
  const auto lines = Lines(*data);
  EXPECT_LT(lines[1].time, lines[2].time);
}

TEST_F(Journal, ItTellsOfArrivalsAndPassengersOnce) {
  const std::string prisoner = R"(<suspect properties="prison = True"/>)";
  Stage(prisoner + prisoner);
  Send("re_patrol");
  PlayUntil([&] { return data->suspectsTransportedToJail == 2; });
  EXPECT_THAT(Report(*data), ElementsAre(EndsWith("arrived."), EndsWith("handcuffed."), EndsWith("handcuffed."),
                                         EndsWith("Suspects on board: 2"), EndsWith("Taken to the station: 2")));
}

TEST(CallJournal, WhatWasSaidOnThePhoneStandsAtOnce) {
  CallGame game("neubrandenburg");
  ReportJournal journal;
  journal.Follow(game.Game());
  game.StartQuietDuty();
  const auto call = game.PickUp({"c_bathroom_floor"});
  for (const char* answer : {"ask_where", "ask_what", "get_up", "ask_key"}) game.Answer(answer);
  EXPECT_THAT(TextsOf(journal, *call->incidentScene),
              ElementsAre(HasSubstr("told us the address"), HasSubstr("fallen again"), HasSubstr("spare key")));
}

}  // namespace
}  // namespace corvantis
