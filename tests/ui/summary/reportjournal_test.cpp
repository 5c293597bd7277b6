#include "ui/summary/reportjournal.h"

#include <gmock/gmock.h>

#include "support/callgame.h"
#include "support/onsitegame.h"
#include "units/command/unitorders.h"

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

  std::vector<std::string> Report(const IncidentScene& of) const { return TextsOf(journal_, of); }
  static bool HasLeftWithPassengers(const Squad& squad) {
    return !squad.Passengers().empty() && !squad.unit->atOnsite &&
           squad.unit->Status() == UnitStatusType::GOING_TO_BASE;
  }

 private:
  ReportJournal journal_;
};

TEST_F(Journal, WhatACallTellsOfAPatientIsKnownOnceMedicsHaveComeWhoeverElseWasThere) {
  Stage(R"(<injured id="cyclist" properties="hp = 60; needsHospital = True"/><suspect id="parker"/>)");
  const auto scene = data;
  scene->AddAarText("A vessel had burst.", true);
  Send("re_patrol");
  PlayUntil([&] { return Item("parker").Done(); });
  EXPECT_THAT(Report(*scene), ElementsAre(EndsWith("arrived."), HasSubstr("had a word")));
  const auto ambulance = Send("re_ambulance");
  PlayUntil([&] { return scene->allSquadsWhichVisitedOnSite.size() == 2; });
  EXPECT_THAT(Report(*scene).back(), HasSubstr("A vessel had burst."));
  PlayUntil([&] { return HasLeftWithPassengers(*ambulance); });
  EXPECT_THAT(Report(*scene), ElementsAre(EndsWith("arrived."), HasSubstr("had a word"), EndsWith("arrived."),
                                          HasSubstr("A vessel had burst."), HasSubstr("left for the hospital")));
}

TEST(CallJournal, WhatThePlayerHearsOnThePhoneStandsAtOnce) {
  CallGame game("neubrandenburg");
  ReportJournal journal;
  journal.Follow(game.Game());
  game.StartQuietDuty();
  const auto call = game.PickUp({"c_bathroom_floor"});
  for (const char* answer : {"ask_where", "ask_what", "get_up", "ask_key"}) game.Answer(answer);
  EXPECT_EQ(call->incidentScene->aarMessages.size(), 3u);  // what the key was good for is for the crew to tell
  EXPECT_THAT(TextsOf(journal, *call->incidentScene),
              ElementsAre(HasSubstr("told us the address"), HasSubstr("fallen again")));
}

TEST_F(Journal, EachArrivalIsToldAndAllPassengers) {
  const std::string prisoner = R"(<suspect properties="prison = True"/>)";
  Stage(prisoner);
  const auto patrol = Send("re_patrol");
  PlayUntil([&] { return HasLeftWithPassengers(*patrol); });
  Stage(prisoner + prisoner);
  const auto scene = data;
  Game().unitOrders->GoToScene({patrol->unit}, *this->scene);
  PlayUntil([&] { return scene->suspectsTransportedToJail == 2; });
  const auto arrival = EndsWith("arrived."), cuffs = EndsWith("handcuffed."),
             leavingWithBoth = EndsWith("Suspects on board: 2"), leaving = EndsWith("Suspects on board: 1"),
             delivery = EndsWith("Taken to the station: 1");
  EXPECT_THAT(Report(*scene), ElementsAre(HasSubstr("sent"), arrival, cuffs, cuffs, leavingWithBoth, delivery, arrival,
                                          leaving, delivery));
}

TEST_F(Journal, WhoWasSentForLaterIsReportedOnArrival) {
  Stage(R"(<policeWork id="door" properties="workAmount = 300"/>)");
  const auto patrol = Send("re_patrol");
  PlayUntil([&] { return patrol->unit->atOnsite; });
  Stage(R"(<policeWork id="door"/>)");
  Game().unitOrders->EnqueueScene({patrol->unit}, *scene);
  PlayUntil([&] { return !scene->unitsOnWay.empty(); });
  EXPECT_THAT(Report(*data), ElementsAre());
  PlayUntil([&] { return patrol->unit->atOnsite == stage; });
  EXPECT_THAT(Report(*data), ElementsAre(EndsWith("arrived.")));
}

}  // namespace
}  // namespace corvantis
