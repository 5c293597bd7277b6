/*
 * Plays short duties to their end and reads the summary screen that follows: points, money,
 * reports, times and what the buttons lead to. The usual path is to start a quiet duty, spawn one
 * or more scenes, solve or ignore them, wait until the incident list is empty, end the duty and
 * let two frames pass before looking at the screen. That order matters, since the summary tells of
 * incidents that have ended. Several tests then compare the screen with the level or with the last
 * save.
 */
#include <gmock/gmock.h>

#include <map>

#include "catalogue/predefinedsquad.h"
#include "city/cityarea.h"
#include "city/location.h"
#include "config/gameconfig.h"
#include "config/technicalconfig.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "duty/takedistricts.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/rectangle.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/mails.h"
#include "level/saves/gamesaves.h"
#include "mails/mails.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "story/scenariosprogress.h"
#include "support/dutygame.h"
#include "ui/state/managementcontroller.h"
#include "ui/summary/figures.h"
#include "ui/toolkit/popupwindow.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

class Summary : public testing::Test, public DutyGame {
 protected:
  Summary() : DutyGame("oswego", Screens::ALL) {}

  // A solved incident is worth 8 points of reputation and an ignored one costs 3. The duty is
  // ended as lost when the incident wasn't solved, which decides the buttons a test finds
  // afterwards.
  void PlayOneIncident(bool solves) {
    StartQuietDuty();
    Scene& scene =
        SpawnScene(R"(<scene properties="opinionOnSuccess = 8; opinionOnIgnore = -3"><policeWork/></scene>)");
    if (solves)
      scene.incidentScene->Solve(true);
    else
      scene.incidentScene->Ignore(true);
    RunUntil([] { return Game().incidentList.empty(); });
    Game().EndDuty(!solves);
    Frames(2);
  }
};

TEST_F(Summary, TellsTheDutyAndAwardsItsPointsOnce) {
  // Both are read before the duty, so that the tests compare what it added.
  const int money = Level().money, points = Level().careerPoints;
  PlayOneIncident(true);
  EXPECT_EQ(TextOf("dutyTitle"), "Duty 1 is over");
  EXPECT_EQ(TextOf("efficiency"), "100.00%");
  EXPECT_EQ(TextOf("reputation"), "+8 of 8");
  EXPECT_FALSE(Shows("details"));
  Click("head");
  EXPECT_TRUE(Shows("details"));
  const std::string profit = CurrencyCharacters::GetFormattedAmount(Level().money - money);
  EXPECT_EQ(TextOf("total/strong/value"), "+" + profit);

  // Fetched while the summary is still open. The direct call after the click acts as a second
  // press on the same button, and the points must still rise by 3 just once.
  engine::Button& next = *Shown("nextDutyButton").Get<engine::Button>();
  Click("nextDutyButton");
  next.Clicked();
  EXPECT_EQ(Level().careerPoints, points + 3);
  EXPECT_FALSE(Shows("summary"));
  EXPECT_EQ(GameSaves::ReadSave(*GameSaves::GetLastSavePath())->dutyNumber, 1);
}

TEST_F(Summary, EachMovementOfTheAccountHasItsRow) {
  // Turns a formatted amount back into a number: the digits are kept and a leading minus gives the
  // sign, so "-1,200" becomes -1200. The sign is read first, because the minus is erased with the
  // other characters.
  const auto amount = [](std::string text) {
    const int sign = text.starts_with("-") ? -1 : 1;
    std::erase_if(text, [](char each) { return each < '0' || each > '9'; });
    return sign * std::stoi(text);
  };
  StartQuietDuty();
  Level().dificulty = Dificulty::HARD;
  PredefinedSquad help;
  help.price = 300;
  LevelDataHelper::Buy(help);
  LevelDataHelper::GiveTicket(50);
  LevelDataHelper::AddMoneyReward(1000);
  int paid = 0;
  engine::Subscriber story;  // which goes on once the bill is paid
  Game().DutyEnded.Add(&story, [&] {
    // The salaries are noted before the added experience makes them rise. The upkeep row has to
    // show this earlier sum, which proves that the bill isn't worked out again later.
    paid = LevelDataHelper::GetMembersSalaries(false);
    Level().squads.front()->members.front()->AddExperience(100000);
    EXPECT_GT(LevelDataHelper::GetMembersSalaries(false), paid);
    LevelDataHelper::AddMoneyReward(200);
  });
  Game().EndDuty(false);
  Frames(2);
  // Finds a row by its translated label, steps up to the row itself and reads the value beside it,
  // so the test doesn't depend on the order of the rows.
  const auto valueOf = [this](const std::string& row) {
    const engine::SceneObject& label = Shown("moreInfo/~" + LXManager::Get("text.descriptions." + row));
    return label.Parent()->Find("value")->Get<engine::Text>()->GetText();
  };
  EXPECT_EQ(valueOf("OvertimePenalty"), CurrencyCharacters::GetFormattedAmount(0)) << "without a sign";
  std::map<std::string, int> rows;
  int sum = 0;
  for (const std::string row :
       {"Base income", "Rewards", "Fines", "DutySummaryUpkeep", "Vehicle maintenance", "DutySummaryCalledIn"})
    sum += rows[row] = amount(valueOf(row));
  EXPECT_EQ(rows["DutySummaryUpkeep"], -paid);
  // The 1000 granted during the duty counts twice, the 200 granted after its end once.
  EXPECT_EQ(rows["Rewards"], 2 * 1000 + 200);
  EXPECT_EQ(sum, amount(TextOf("total/strong/value")));
}

TEST_F(Summary, WhoIsStillAboardAtTheEndIsDeliveredWithinTheDuty) {
  StartQuietDuty();
  Scene& scene = SpawnScene("<scene><policeWork/></scene>");
  const auto takes = [aboard = Passenger{scene.incidentScene, std::make_shared<IncidentInjured>(), false}](
                         const Unit* unit) { return unit->squad->AddPassenger(aboard); };
  // any_of stops at the first unit with room, so the injured person is taken aboard once.
  ASSERT_TRUE(std::ranges::any_of(Game().unitList, takes));
  // A duty begins at 08: and lasts twelve hours, so half of it gives 14:. The report must keep to
  // this hour although the passenger is still aboard when the duty ends.
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() / 2);
  scene.incidentScene->Solve(true);
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  Click("head");
  EXPECT_THAT(TextOf("aarText/time"), testing::StartsWith("14:"));
}

TEST_F(Summary, TheReportIsWholeWhereNobodyCame) {
  StartQuietDuty();
  Scene& scene = SpawnScene("<scene><policeWork/></scene>");
  scene.incidentScene->AddAarText("A ring lay under the sofa.", true);
  scene.incidentScene->Ignore(true);
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  Click("head");
  std::vector<std::string> lines;
  for (const auto* line : engine::FindElements("aarText/reportLine"))
    lines.push_back(line->Get<engine::Text>()->GetText());
  // The order counts: first the text added to the scene, then the line that says how it ended.
  EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("A ring lay under the sofa."),
                                          testing::EndsWith("was given up.")));
}

TEST_F(Summary, AnIncidentOfSeveralScenesShowsThoseThatHaveEnded) {
  StartQuietDuty();
  // Scene c isn't active and doesn't take place, so there are two results to show, those of a and
  // b.
  Incident& incident = SpawnScenes(R"(<scene id="a" properties="opinionOnSuccess = 1"><policeWork/></scene>
    <scene id="b" properties="opinionOnSuccess = 1"><policeWork/></scene>
    <scene id="c" properties="isActive = False"><policeWork/></scene>)");
  incident.scenes.at(0)->SetReport(SceneType::POLICE, "As the player calls it", "");
  incident.scenes.at(0)->incidentScene->additionalOpinion = 5;
  incident.AutoSolve(ForceFinishType::SOLVE_ALL);
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  EXPECT_EQ(TextOf("incidentList/reputation"), "+6 of 6") << "nobody earns more than there was";
  EXPECT_EQ(TextOf("scene/title"), "Test") << "it has no text of its own";
  EXPECT_EQ(TextOf("scene/result"), "Resolved");
  EXPECT_EQ(engine::FindElements("incidentList/result").size(), 2) << "of the scenes alone";
  // The scenes are open at first here, and a click on the incident's head folds them away.
  Click("incidentList/head");
  EXPECT_FALSE(Shows("scene/result"));
  // Positive points get a plus, zero has no sign, and decimals appear where there are any.
  EXPECT_EQ(GetPointsString(-2.5f) + GetPointsString(0) + GetPointsString(2.25f), "-2.5+0+2.25");
}

TEST_F(Summary, AnIncidentOfWhichOneSceneTookPlaceIsNoGroup) {
  StartQuietDuty();
  SpawnScenes(R"(<scene id="a"><policeWork/></scene><scene id="b" properties="isActive = False"><policeWork/></scene>)")
      .AutoSolve(ForceFinishType::SOLVE_ALL);
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  // One title means that the scene isn't listed again beneath its incident.
  EXPECT_EQ(engine::FindElements("incidentList/title").size(), 1);
}

TEST_F(Summary, IncidentsOfOneHourStandThereOnTheLineWithoutHidingEachOther) {
  StartQuietDuty();
  // A fifteenth of twelve hours is 48 minutes after the start.
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() / 15);
  for (int i = 0; i < 12; ++i) {
    IncidentScene& scene = *SpawnScene("<scene properties='opinionOnIgnore = -3'><policeWork/></scene>").incidentScene;
    // Scenes 0, 4 and 8 are ignored and the other nine solved, so that marks of both shapes have
    // to share the place.
    if (i % 4 == 0)
      scene.Ignore(true);
    else
      scene.Solve(true);
  }
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  const engine::Rect line = engine::Rectangle::Of(Shown("outcomeLine"))->OnScreen();
  std::vector<engine::Rect> marks;
  for (const char* shape : {"filled", "hollow"})
    for (const auto* mark : engine::FindElements(std::string("outcomeLine/") + shape))
      marks.push_back(engine::Rectangle::Of(*mark)->OnScreen());
  ASSERT_EQ(marks.size(), 12);
  for (size_t i = 0; i < marks.size(); ++i) {
    // Marks may be moved aside to keep clear of each other, but by no more than 1/24 of the line,
    // which is half of one of the twelve hours.
    EXPECT_NEAR((marks[i].Center().x - line.x) / line.width, 1 / 15., 1 / 24.) << "half an hour";
    // Comparing each mark with those before it covers every pair once.
    for (size_t other = 0; other < i; ++other) EXPECT_FALSE(marks[i].Overlaps(marks[other]));
  }
}

TEST_F(Summary, ADutyCountsThoughThePlayerLeavesBeforeTheSummaryIsClosed) {
  const int points = Level().careerPoints;
  PlayOneIncident(true);
  application.Quitting();
  // Quitting twice must not award the points twice: the save has 3 more than before the duty, not
  // 6.
  application.Quitting();
  const auto saved = GameSaves::ReadSave(*GameSaves::GetLastSavePath());
  EXPECT_EQ(saved->dutyNumber, 1);
  EXPECT_EQ(saved->careerPoints, points + 3);
}

TEST_F(Summary, WorkThatCameToNothingIsNoSuccess) {
  StartQuietDuty();
  // The scene is solved, but its success costs 40 points, and the result goes by the points.
  SpawnScene(R"(<scene properties="opinionOnSuccess = -40"><policeWork/></scene>)").incidentScene->Solve(true);
  RunUntil([] { return Game().incidentList.empty(); });
  Game().EndDuty(false);
  Frames(2);
  EXPECT_EQ(TextOf("resultLine/result"), "Not resolved");
}

TEST_F(Summary, NoDistrictsAreOfferedWhereMemoryIsShort) {
  // With a limit of 0 memory counts as short on any machine. The wish for a district must then end
  // in a popup, with the management screen still there.
  Config::instance().devConfig.optimizationConfig->memoryWhenStopAddDistrict = 0;
  ManagementController::Current().AddDistrictWanted();
  Frames(2);
  EXPECT_TRUE(PopUpWindow::IsPopUpWindowActive());
  EXPECT_TRUE(ManagementController::Current().IsShown());
}

TEST_F(Summary, ALostDutyCanBeTriedAgain) {
  PlayOneIncident(false);
  // After a lost duty the summary has to be asked for with this button before its texts can be
  // read.
  Click("seeSummaryButton");
  EXPECT_EQ(TextOf("reputation"), "-3 of 8");
  Click("head");
  // The incident was ignored right after the duty began, hence the first hour.
  EXPECT_THAT(TextOf("aarText/time"), testing::StartsWith("08:"));
  EXPECT_THAT(TextOf("reportLine"),
              testing::AllOf(testing::EndsWith("was given up."), testing::Not(testing::StartsWith("-"))));
  EXPECT_FALSE(Shows("nextDutyButton"));
  // The duty is played anew and not counted, so the number is 0 again once the game is entered.
  Click("redoButton");
  EnterGame();
  EXPECT_EQ(Level().dutyNumber, 0);
}

TEST_F(Summary, AScenarioThatIsWonKeepsItsMedal) {
  // The scenario has to be named before the duty is played, because the medal is stored under its
  // id. With finishGameAfterDuty set, this one duty ends the scenario, and normal difficulty earns
  // silver.
  Level().isScenario = true, Level().scenarioId = "sc_heat", Level().scenarioDifficulty = Dificulty::NORMAL;
  Config::instance().devConfig.game->finishGameAfterDuty = true;
  PlayOneIncident(true);
  EXPECT_EQ(TextOf("medal"), "Silver medal");
  EXPECT_EQ(GameSaves::LoadScenarioProgress()->FindMedal("sc_heat")->difficulty, Dificulty::NORMAL);
}

TEST_F(Summary, DistrictsAreCheckedBeforeTheyArePaid) {
  Level().careerPoints = 5;
  // A copy, so the missing area is put into the request and not into the level's own districts.
  DistrictsData wanted = *Level().districtsData;
  wanted.areas.back() = nullptr;
  // The request is refused before anything is paid, so the 5 points are still there. Without the
  // empty entry it goes through, costs 2 and leaves 3.
  EXPECT_THROW(TakeDistricts(wanted, 2), std::invalid_argument);
  EXPECT_EQ(Level().careerPoints, 5);
  wanted.areas.pop_back();
  // This mail is still waiting when the count is taken, and it must have been delivered by the
  // time the enlarged game is entered.
  LevelDataHelper::AddMail(Mails::WeatherHeat());
  const size_t mails = Level().mails.size();
  StartGame(TakeDistricts(wanted, 2));
  EnterGame();
  EXPECT_GT(Level().mails.size(), mails) << "what waits is delivered";
  EXPECT_EQ(Level().careerPoints, 3);
  EXPECT_EQ(Game().cityArea->districts.size(), wanted.areas.size());
}

}  // namespace
}  // namespace corvantis
