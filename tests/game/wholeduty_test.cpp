// The rules together, in the real program without a window.
#include <gmock/gmock.h>

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "city/cityarea.h"
#include "duty/dutyresult.h"
#include "engine/text/format.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "level/saves/gamesaves.h"
#include "staff/dispatcher.h"
#include "support/complaints.h"
#include "support/unitgame.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

using testing::IsEmpty;

class WatchedGame : public DutyGame, public engine::Subscriber {
 public:
  explicit WatchedGame(std::string_view city, uint64_t seed = 1) : DutyGame(city, Screens::NONE, seed) { Watch(); }

  void Watch() {
    Game().SceneAdded.Add(this, [this](Scene& scene) {
      Note(engine::Format("{0} at {1}, {2}", scene.GetIncidentId(), scene.Position().x, scene.Position().z));
    });
    Game().callWindow->CallStarted.Add(this, [this] { ++calls, Note(Game().callWindow->currentConv->id); });
    Game().DutySettled.Add(this, [this](const DutyResult& settled) { result = settled; });
  }
  void PlayIdleDuty() {
    StartDuty();
    PlayUntil([] { return !IsOnDuty(); });
  }

  std::vector<std::string> story, warnings;
  int calls = 0;
  DutyResult result{DutySummaryState::NONE};

 private:
  void Note(const std::string& what) {
    story.push_back(engine::Format("{0}: {1}", TimeController::TimeSinceDutyStart(), what));
  }

  const engine::LogListener listener_ = engine::ListenToLog([this](const engine::LogMessage& message) {
    if (IsComplaint(message)) warnings.push_back(message.text);
  });
};

TEST(WholeDuty, WhereNobodyActsAllTimesOutAndTheGameIsLost) {
  WatchedGame game("neubrandenburg");
  GameSaves::FinishWriting();
  EXPECT_TRUE(GameSaves::OpenSave(GameSaves::GetLastSavePath().value(), false));
  EXPECT_EQ(game.Game().unitList.size(), game.Level().squads.size());
  EXPECT_GE(game.Level().squads.size(), 5);

  for (Unit* unit : game.Game().unitList) unit->SetPatrolling(false);  // a patrol takes on what it passes
  game.PlayIdleDuty();
  const Statistics& duty = *game.Level().dutiesStatistics.at(0);
  EXPECT_EQ(game.calls, 4);
  EXPECT_GE(duty.NumberOfIncidentsTimedOut(), 10);
  EXPECT_EQ(duty.NumberOfIncidentsResolved(), 0);
  EXPECT_EQ(game.result.state, DutySummaryState::GAMEOVER);
  EXPECT_THAT(game.Game().incidentList, IsEmpty());
  EXPECT_THAT(game.warnings, IsEmpty());
}

TEST(WholeDuty, TheSameSeedGivesTheSameDuty) {
  const auto storyOf = [](uint64_t seed) {
    WatchedGame game("oswego", seed);
    game.StartDuty();
    game.PlayFor(1200);
    return game.story;
  };
  const auto story = storyOf(7);
  EXPECT_GT(story.size(), 5);
  EXPECT_EQ(storyOf(7), story);
  EXPECT_NE(storyOf(8), story);
}

TEST(WholeDuty, ACallThatIsTalkedThroughLeavesItsIncidentOnTheMap) {
  DutyGame game;
  game.StartDuty();
  CallWindow& line = *game.Game().callWindow;
  game.application.console.Run("EnableCheats");
  game.application.console.Run("StartCall c_pan_fire");
  game.PlayUntil([&] { return line.IsRinging(); });
  const auto call = line.currentConv;
  line.StartConversation();
  game.RunUntil([&] {
    if (line.dialogue->WaitingForAnswer()) line.dialogue->ChooseDialogueOption(*line.dialogue->Answers().front());
    return !call->rolling;
  });
  game.PlayUntil([&] { return call->isLocationSet; });

  EXPECT_GT(call->transcript.size(), 2);
  ASSERT_TRUE(call->callIncident);
  EXPECT_TRUE(call->callIncident->FindScene(call->incidentScene->id));
  EXPECT_THAT(game.errors, IsEmpty());
}

TEST(WholeDuty, AUnitThatComesNearGivesTheFullTimeAgainButNotOneThatStays) {
  DutyGame game;
  game.StartQuietDuty();
  Scene& scene = game.SpawnScene(R"(<scene properties="timeToReact = 500"><injured/></scene>)");
  game.PlayFor(100);
  game.Game().unitList.front()->PlaceAt(scene.Position());
  game.PlayFor(50);
  EXPECT_NEAR(scene.timeToReact, 450, 2);
  EXPECT_TRUE(scene.spoted);
  EXPECT_TRUE(scene.isNew) << "to the player";
}

TEST(WholeDuty, AUnitThatKeepsPassingASceneDoesNotHoldTheOvertimeOpen) {
  DutyGame game;
  game.StartQuietDuty();
  const engine::Vector3 place =
      game.SpawnScene(R"(<scene properties="timeToReact = 60"><injured/></scene>)").Position();
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() - 100);
  int turns = 0;
  for (; game.IsOnDuty() && turns < 100; ++turns) {
    game.Game().unitList.front()->PlaceAt(place + engine::Vector3{turns % 2 * 0.5f, 0, 0});
    game.PlayFor(10);
  }
  EXPECT_THAT(turns, testing::AllOf(testing::Gt(12), testing::Lt(100)));
}

TEST(WholeDuty, AStationThatAUnitSetsUpServesAfterTwentySecondsAndUntilTheEnd) {
  UnitGame game;
  game.StartQuietDuty();
  const CityArea& city = *game.Game().cityArea;
  const size_t stations = city.Stations().size();
  game.AddUnit("ve_firepost").DeployPoi();
  game.PlayFor(19);
  EXPECT_EQ(city.Stations().size(), stations);
  game.PlayFor(3);
  EXPECT_EQ(city.Stations().size(), stations + 1);
  game.Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
  EXPECT_EQ(city.Stations().size(), stations);
}

TEST(WholeDuty, ADutyWaitsForItsLastSceneAndTenQuietSeconds) {
  DutyGame game;
  game.StartQuietDuty();
  Scene& scene = game.SpawnScene(R"(<scene properties="scripted = True"><injured/></scene>)");
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime());
  game.Wait(12);
  ASSERT_TRUE(game.IsOnDuty());

  game.Spawn("rep_fall").AutoSolve(ForceFinishType::SOLVE_ALL);
  scene.incidentScene->Solve(true);
  game.Wait(9.9);
  EXPECT_TRUE(game.IsOnDuty());
  game.Wait(0.2);
  EXPECT_FALSE(game.IsOnDuty());
}

TEST(WholeDuty, AListenerThatFailsDoesNotKeepTheSummaryAway) {
  WatchedGame game("oswego");
  game.Game().DutyEnded.Add(&game, [] { throw std::runtime_error("broken"); });
  game.StartQuietDuty();
  game.Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
  EXPECT_EQ(game.result.state, DutySummaryState::REGULAR);
  EXPECT_EQ(game.errors.size(), 1);
}

TEST(WholeDuty, ASavedGameGoesOnInAnotherRunOfTheProgram) {
  const TemporaryFolder kept;
  const std::filesystem::path save = kept.Path() / "game.json";
  size_t squads = 0;
  int money = 0;
  {
    DutyGame first;
    first.StartDuty();
    first.PlayFor(800);
    first.Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
    first.Game().StartInManagementDeployment(false);
    squads = first.Level().squads.size(), money = first.Level().money;
    GameSaves::FinishWriting();
    std::filesystem::copy_file(GameSaves::GetLastSavePath().value(), save);
  }
  DutyGame second("", Screens::NONE, 2);
  LoadSave(save, false);
  second.EnterGame();
  EXPECT_EQ(second.Level().dutyNumber, 1);
  EXPECT_EQ(second.Level().money, money);
  EXPECT_EQ(second.Game().unitList.size(), squads);

  second.StartDuty();
  second.PlayUntil([&] { return !second.Game().sceneList.empty() && second.Game().callWindow->IsRinging(); });
  EXPECT_THAT(second.errors, IsEmpty());
}

TEST(WholeDuty, LeavingInTheMiddleLeavesNothingAlive) {
  DutyGame game;
  game.StartDuty();
  game.PlayUntil([&] { return !game.Game().sceneList.empty() && game.Game().callWindow->IsRinging(); });
  game.Game().callWindow->StartConversation();
  game.Wait(3);
  std::vector<std::weak_ptr<void>> parts = {game.Game().levelData, game.Game().cityArea,
                                            game.Game().callWindow->currentConv};
  for (const auto& squad : game.Level().squads) parts.push_back(squad);
  for (const auto& incident : game.Game().incidentList) parts.push_back(incident->incidentInstance);
  for (const auto& scene : game.Game().sceneList) parts.push_back(scene->incidentScene);

  ReturnToMenu();
  game.RunUntil([] { return !GameManager::instance; });
  for (size_t i = 0; i < parts.size(); ++i) EXPECT_TRUE(parts[i].expired()) << "part " << i;
  EXPECT_THAT(game.errors, IsEmpty());
}

TEST(WholeDuty, ASceneThatWaitsForEverIsGivenUpInTheEnd) {
  WatchedGame game("oswego");
  game.StartQuietDuty();
  Scene& scene = game.SpawnScene(R"(<scene id="s" properties="ignorable = False; opinionOnIgnore = -7">
                                      <injured id="a" properties="hpchange = 0"/></scene>)");
  scene.PlayerReacted();
  for (Unit* unit : game.Game().unitList) unit->SetPatrolling(unit == game.Game().unitList.front());
  game.PlayFor(TimeController::DutyTime() * 2);
  Unit& late = *game.Game().unitList.back();
  late.MoveToPosition(scene.Position() + engine::Vector3{3, 0, 0}, true);
  game.PlayFor(GameManager::LONGEST_STANDSTILL);
  EXPECT_TRUE(game.IsOnDuty()) << "it goes on for as long as somebody is on the way";
  Unit& patrol = *game.Game().unitList.front();
  Dispatcher::RandomDispatcher()->AssignToArea(*patrol.GetDistrict());
  game.Game().unitOrders->MoveUnit(patrol, UnitGame::RoadAwayFrom(patrol), false);
  game.PlayFor(GameManager::LONGEST_STANDSTILL / 2);
  EXPECT_FALSE(game.IsOnDuty()) << "a dispatcher who calls a patrol back doesn't prolong it";
  EXPECT_LT(game.Level().dutiesStatistics.at(0)->opinion, 0);
  EXPECT_EQ(game.result.state, DutySummaryState::GAMEOVER);
  EXPECT_THAT(game.warnings, testing::ElementsAre(testing::HasSubstr("overdue")));
}

TEST(WholeDuty, WhatHasNoEndIsGivenUpSoonAndWhatGoesOnForEverLater) {
  for (const auto& [countdown, standstills] : {std::pair("1000000000", 1), {"39000", 2}}) {
    SCOPED_TRACE(countdown);
    WatchedGame game("oswego");
    game.StartQuietDuty();
    game.SpawnScene(std::string(R"(<scene id="s" properties="ignorable = False; timeToReact = )") + countdown +
                    R"("><policeWork id="p" properties="workAmount = 1000000000"/></scene>)");
    game.PlayFor(TimeController::DutyTime() - 100);
    for (int times = 0; times < standstills; ++times) game.PlayFor(GameManager::LONGEST_STANDSTILL);
    EXPECT_TRUE(game.IsOnDuty());
    game.PlayFor(GameManager::LONGEST_STANDSTILL);
    EXPECT_FALSE(game.IsOnDuty());
    EXPECT_THAT(game.warnings, testing::ElementsAre(testing::HasSubstr("overdue")));
  }
}

}  // namespace
}  // namespace corvantis
