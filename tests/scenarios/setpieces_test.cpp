/*
 * Plays the big events of a duty, such as fire, convoy, protest and chase, and checks what their
 * callers say, which incidents appear and how they end. A typical test starts an event with
 * planned answers, talks through its call or lets it pass, lets time run and then reads scenes,
 * statistics or burning cells. Delays and distances in the shared event configuration are changed
 * before the event starts. The tests under SetPieceRules call single rules directly instead,
 * without the fixture's running game.
 */
#include <gmock/gmock.h>

#include "city/location.h"
#include "config/eventconfig.h"
#include "core/text/lxmanager.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "level/weather.h"
#include "level/weatherforecast.h"
#include "onsite/items/injuredobject.h"
#include "onsite/onsitescene.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/setpieces/bigfireevents.h"
#include "scenarios/events/setpieces/bigparksfinder.h"
#include "scenarios/events/setpieces/convoy.h"
#include "scenarios/events/setpieces/protestevent.h"
#include "script/script.h"
#include "simulation/fire/cityfire.h"
#include "story/objectives/objectivefunclibrary.h"
#include "support/eventgame.h"
#include "ui/toolkit/camera/screenshake.h"
#include "units/chase/scenemovement.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

struct SetPieces : testing::Test, EventGame, engine::Subscriber {
  SetPieces() : EventGame("neubrandenburg") {}
  // Errors gathered while playing fail a test even if its own expectations hold.
  ~SetPieces() override { EXPECT_THAT(errors, testing::IsEmpty()); }

  // Given as an event's data, it selects the campaign's course, whose callers open with lines of
  // their own, such as "1camp" or "1internat".
  static inline const Params CAMPAIGN = {{"campaign", {}}};

  static size_t BurningCells() { return CityFire::Current()->Grid().BurningTiles().size(); }
  static float SpeedOf(const Scene& scene) { return SceneMovement::Of(scene)->GetTaskExecuter().maxSpeed; }
  static std::string ChaseEffectiveness() {
    const auto library = std::make_shared<ObjectiveFuncLibrary>();
    return ExecScript({engine::Value::Of(library)}, "FinalChaseEffectiveness()", "test", "chase").ToText();
  }
  Scene& StartWithoutCall(const std::string& id, const std::string& callId, Params answers = {}, Params data = {}) {
    // Set before the start, so that it holds from the first call on. A failed start throws,
    // because gtest's ASSERT macros need a function that returns void.
    Level().answerCalls = false;
    if (!StartEvent(id, std::move(answers), std::move(data))) throw std::runtime_error(id + " didn't start");
    return *AwaitIncident(callId).FirstScene();
  }
  long CountAppeared(std::string_view prefix) const {
    return std::ranges::count_if(appeared, [=](const std::string& id) { return id.starts_with(prefix); });
  }
};

TEST_F(SetPieces, EveryPlannedAnswerIsSaidAndTheDutyMayEndRightAfter) {
  // name is the key under which an answer is planned, question the one put to the caller. The two
  // can differ, as with behaviour and behavior.
  const struct {
    const char *event, *name, *question;
    std::vector<std::string> answers;
  } plans[] = {
      {"event_bigfire", "size", "size", {"size_small", "size_medium", "size_large"}},
      {"event_bigfire", "spread", "spread", {"spread_none", "spread_slow", "spread_quick"}},
      {"event_final_chase", "w", "w", {"w_east", "w_west", "w_north", "w_south"}},
      {"event_vip", "who", "who", {"who_foreign_multi", "who_foreign", "who_politician", "who_convict"}},
      {"event_vip",
       "dang",
       "dang",
       {"dang_none", "dang_civaggressive", "dang_civedivided", "dang_terrorists", "dang_terrorists2"}},
      {"event_vip", "demons", "demons", {"demons_none", "demons_protests", "demons_riot"}},
      {"event_protest", "where", "where", {"w_building"}},
      {"event_protest", "how_many", "how_many", {"many_small", "many_medium", "many_large"}},
      {"event_protest", "behaviour", "behavior", {"beh_peacefull", "beh_dontknow", "beh_aggressive"}},
      {"event_protest",
       "moving",
       "moving",
       {"moving_east", "moving_west", "moving_north", "moving_south", "moving_location", "moving_no"}},
  };
  EventConfig& config = *Config::instance().devConfig.eventConfig;
  config.vipEventConfig.delayBeforeStart = config.finalChaseEventConfig.delayBeforeStart = 0;
  for (const auto& plan : plans)
    for (const std::string& answer : plan.answers) {
      const bool needsParameters = plan.event == std::string("event_final_chase");
      ASSERT_TRUE(StartEvent(plan.event, {{plan.name, answer}}, needsParameters ? CAMPAIGN : Params())) << answer;
      const auto call = TalkThrough({plan.question});
      EXPECT_TRUE(WasSaid(*call, answer)) << answer;
      EXPECT_THAT(Transcript(*call), testing::Each(testing::Not(testing::HasSubstr("[[")))) << answer;
      // The duty is cut off while the event may still be going on. The rounds share one game, so a
      // scene or a burning cell left over would spoil the next one.
      PlayFor(5);
      EndDuty();
      EXPECT_TRUE(Game().sceneList.empty() && BurningCells() == 0) << answer;
    }
}

TEST_F(SetPieces, ABigFireWaitsForItsCallAndIsLitOnce) {
  int lit = 0;
  CityFire::Current()->StartBurning.Add(this, [&](Incident&) { ++lit; });
  StartEvent("event_bigfire", {{"size", "size_small"}});
  AwaitCall();
  EXPECT_EQ(BurningCells(), 0u);
  Line().StartConversation();
  Listen();
  Answer("where");
  EXPECT_THAT(lit, testing::AllOf(testing::Ge(1), testing::Le(5)));
  // With the fire put out here, a cell that burns after the rest of the call could only come from
  // a second lighting.
  CityFire::Current()->Grid().PutOutAll();
  TalkThrough();
  EXPECT_EQ(BurningCells(), 0u);
}

TEST_F(SetPieces, TheCallerTellsOfTheWeatherInWhichTheCallRings) {
  const auto blow = [](float windSpeed) {
    const auto dry = std::make_shared<WeatherForecast>(WeatherForecast::DEFAULT_CONDITIONS);
    dry->precipitation = {}, dry->windSpeed.fill(windSpeed);
    LevelDataHelper::UpdateWeatherForecast(dry);
  };
  // The delay leaves room for the weather to change: the event starts in a wind of 1, but at 10,
  // well before the call at 30, it becomes 9. A wind judged at the start wouldn't give
  // spread_quick.
  Config::instance().devConfig.eventConfig->bigFireConfig.delayBeforeCallStarts = 30;
  blow(1);
  StartEvent("event_bigfire");
  PlayFor(10);
  blow(9);
  EXPECT_TRUE(WasSaid(*TalkThrough({"spread"}), "spread_quick"));
}

TEST_F(SetPieces, ABigFireIsLitInTheGivenCellAlsoWhereItsCallIsMissed) {
  BigFireGrid& grid = CityFire::Current()->Grid();
  const auto cell = *BigParksFinder::GetPositionForBigFire(grid);
  // The first cell lies off the map, so the second has to be taken.
  StartEvent("campaign_bigfire", {}, {CellOffTheMap(), CellAt(grid.CenterOf(cell)), {"call", "c_op_areafire"}});
  Line().schedule.SetUpNextDuty(9);
  AwaitCall();
  // Nobody answers, and the call runs out. The fire has to be lit all the same, and in that cell
  // alone.
  PlayUntil([] { return !Line().currentConv; });
  EXPECT_THAT(grid.BurningTiles(), testing::ElementsAre(cell));
}

TEST_F(SetPieces, AConvoyWaitsStopsBeforeARiotAndGoesOnWhenThatHasFailed) {
  Scene& scene = StartWithoutCall("event_vip", "c_op_vip", {{"demons", "demons_riot"}, {"dang", "dang_none"}});
  // Held apart from the scene, since it is read after the incident list has emptied.
  const auto data = scene.incidentScene;
  const engine::Vector3 start = scene.Position();
  for (Unit* unit : Game().unitList) unit->SetPatrolling(false);  // or one that comes by ends the riot
  Incident& riot = AwaitIncident("rep_vip_riot");
  // Without this the riot could run out of time by itself. It has to last until Fail ends it and
  // lets the convoy go on.
  riot.FirstScene()->stopDecreasingTimeToReact = true;
  EXPECT_GE(CountAppeared("rep_vip_"), 5);
  PlayFor(100);
  EXPECT_LT(Distance(scene.Position(), start), 0.2f);

  const Convoy& convoy = *scene.Object().Get<Convoy>();
  PlayUntil([&] { return convoy.HasDeparted() && convoy.IsHeldUp() && SpeedOf(scene) == 0; });
  const int points = data->OpinionOnSuccess();
  PlayFor(60);
  EXPECT_LE(data->OpinionOnSuccess(), points - 2);
  Fail(riot);
  EXPECT_GT(SpeedOf(scene), 0);
  PlayUntil([] { return Game().incidentList.empty(); });
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  EXPECT_GE(std::ranges::count_if(Stats().incidentsRemovedFromMap, [](auto& post) { return post.opinionEffect < 0; }),
            5);
}

TEST_F(SetPieces, TheSummitsThreeConvoysArriveAtTheGivenCellEvenInOvertime) {
  const engine::Vector3 end = EventPlaces::InCity()->position;
  Config::instance().devConfig.eventConfig->vipEventConfig.vipSlowedSpeed = 100;
  TimeController::SetDutyTime(1500);
  std::vector<std::string> arrived;
  // A convoy is noted when its scene ends, and only within 1 of the given place, so one that ends
  // on the way is missing from the list.
  Game().SceneEnded.Add(this, [&](Scene& scene) {
    if (scene.Object().Get<Convoy>() && Distance(scene.Position(), end) < 1) arrived.push_back(scene.GetIncidentId());
  });
  StartEvent("event_vip", {}, {CellAt(end, "city", "end")});
  EXPECT_TRUE(WasSaid(*TalkThrough(), "1camp"));
  TalkThrough();
  TalkThrough();
  PlayUntil([] { return !IsOnDuty(); });
  EXPECT_THAT(arrived, testing::UnorderedElementsAre("c_op_vip", "c_op_vip1", "c_op_vip2"));
}

TEST_F(SetPieces, AMarchBringsIncidentsUntilItArrives) {
  Config::instance().devConfig.eventConfig->protestEventConfig.distanceFromStartPositionToEndPosition = 2;
  const Scene& crowd = StartWithoutCall("event_protest", "c_op_riot_protests", {{"how_many", "many_large"}});
  const auto march = crowd.incidentScene;
  PlayUntil([&] { return march->HasEnded(); });
  EXPECT_LT(TimeController::TimeSinceDutyStart(), 1500);
  // Counted once the march has arrived. The same number 150 later shows that nothing came after
  // it.
  const long incidents = CountAppeared("rep_protest_");
  EXPECT_GT(incidents, 1);
  PlayFor(150);
  EXPECT_EQ(CountAppeared("rep_protest_"), incidents);
}

TEST_F(SetPieces, AMarchAtASummitKnowsOfItAndIsNoHarderThanAnother) {
  // Both runs get the same size, so the work could differ by the summit alone. The amount is read
  // before EndDuty, because the duty's end clears the scenes.
  const auto workAfter = [&](Params answers) {
    answers.push_back({"how_many", "many_medium"});
    StartEvent("event_protest", std::move(answers));
    const auto call = TalkThrough({"end"});
    const float work = call->incidentScene->ItemsOf<IncidentWork>().front()->workAmount;
    EndDuty();
    return std::pair(WasSaid(*call, "summit"), work);
  };
  const auto [isUsualCallAboutIt, usualWork] = workAfter({});
  EXPECT_FALSE(isUsualCallAboutIt);
  EXPECT_EQ(workAfter({{"firstConversationElement", "1summit"}}), std::pair(true, usualWork));
}

TEST_F(SetPieces, TheSummitsProtestTurnsViolentAfterItsSecondCallAndEndsWithTheDutysTime) {
  StartEvent("event_protest", {}, CAMPAIGN);
  const auto first = TalkThrough();
  EXPECT_TRUE(WasSaid(*first, "1internat"));
  const auto second = TalkThrough();
  EXPECT_EQ(second->id, "c_op_riot_protests_2");
  EXPECT_LT(Distance(second->incidentScene->location->position, first->incidentScene->location->position), 4);
  EXPECT_EQ(CountAppeared("rep_protest_bins") + CountAppeared("rep_protest_flare"), 0);
  // Neither bins nor flares may come as early as the second call. They belong to the violent part
  // that follows.
  PlayFor(700);
  EXPECT_GT(CountAppeared("rep_protest_bins") + CountAppeared("rep_protest_flare"), 0);
  Game().DutyTimeElapsed();
  EXPECT_EQ(first->incidentScene->solveType, SolveType::SOLVED);
}

TEST_F(SetPieces, TheTestingSwitchesPlayThemAsTheCampaignDoes) {
  EventConfig& config = *Config::instance().devConfig.eventConfig;
  config.vipEventConfig.campaignVipConfig.isTestingEnable = config.finalChaseEventConfig.isTestingEnable =
      config.protestEventConfig.protestCampaignEventConfig.isTestingEnable = true;
  for (const auto& [event, firstLine] :
       {std::pair{"event_vip", "1camp"}, {"event_protest", "1internat"}, {"event_final_chase", "1"}}) {
    // Started without CAMPAIGN, so the switches alone have to bring the campaign's first lines.
    ASSERT_TRUE(StartEvent(event)) << event;
    EXPECT_TRUE(WasSaid(*TalkThrough(), firstLine)) << event;
    EndDuty();
  }
}

TEST_F(SetPieces, AProtestThatIsLocatedInOvertimeDoesNotHoldTheDuty) {
  StartEvent("event_protest");
  AwaitCall();
  // The time is up before the call is answered, so the place becomes known in overtime. The scene
  // then has to end within 5.
  Game().DutyTimeElapsed();
  const auto call = TalkThrough();
  PlayFor(5);
  EXPECT_TRUE(call->incidentScene->HasEnded());
}

TEST_F(SetPieces, TheLastChaseIsWonOnlyWithTheAttackerCaughtAndThePresidentAlive) {
  using Deed = std::function<void(Incident&)>;
  const auto solve = [](Incident& chase, const char* id) { chase.FindScene(id)->incidentScene->Solve(); };
  // Pairs what happens with the effectiveness expected after it. The runner's time runs out, the
  // injured person dies though both scenes are solved, or the wreck fails: each gives 0. With both
  // solved and nobody dead it is 1.
  const std::pair<Deed, const char*> courses[] = {
      {[&](Incident& chase) { solve(chase, "wreck"), chase.FindScene("runningScene")->timeToReact = 0; }, "0"},
      {[&](Incident& chase) {
         // The layout has to be there before the death, so that mainText exists when the
         // notification is told.
         engine::Layouts::Current().Build("Notifications");
         InjuredObject::Died(*chase.FindScene("wreck")->incidentScene->ItemsOf<IncidentInjured>().front());
         EXPECT_EQ(TextOf("mainText"), LXManager::Get("text.descriptions.notif_president_died")) << "told at once";
         solve(chase, "wreck"), solve(chase, "runningScene");
       },
       "0"},
      {[&](Incident& chase) { solve(chase, "runningScene"), chase.FailSceneById("wreck"); }, "0"},
      {[&](Incident& chase) { solve(chase, "wreck"), solve(chase, "runningScene"); }, "1"},
  };
  Config::instance().devConfig.eventConfig->finalChaseEventConfig.delayBeforeStart = 0;
  for (const auto& [deed, effectiveness] : courses) {
    deed(*StartWithoutCall("event_final_chase", "c_op_final_chase", {}, CAMPAIGN).incident);
    PlayUntil([] { return Game().incidentList.empty(); });
    EXPECT_EQ(ChaseEffectiveness(), effectiveness);
    EndDuty();
  }
}

TEST_F(SetPieces, AQueueWaitsForAFilmOnlyWhereSomebodyShowsIt) {
  struct PlainEvent : ScenarioEvent {};
  const auto event = std::make_shared<PlainEvent>();
  bool isThrough = false;
  // The cutscene must not hold the queue. The video is requested from the subscriber below and
  // holds it until films.End(). The wait of 0 at the end marks that the queue got past both.
  event->Enqueue<PlayCutsceneEventAction>("unseen");
  event->Enqueue<PlayVideoEventAction>("seen");
  event->Enqueue<WaitForSecondEventAction>(0).actionOnEnd = [&] { isThrough = true; };
  std::string shown;
  Game().story->films.Requested.Add(this, [&](const std::string& name) { shown = name; });
  event->RunScenarioEvent();
  Frames(20);
  EXPECT_EQ(shown, "seen");
  EXPECT_FALSE(isThrough);
  Game().story->films.End();
  Frames(5);
  EXPECT_TRUE(isThrough);
}

TEST(SetPieceRules, IncidentsAreSpreadEvenlyOverAPath) {
  const auto indices = SpawnIncidentOnPathEventAction::IndicesOnPath;
  // The step is the length divided by the count: 100 / 5 = 20, and neither start nor end is used.
  // For 90 and 4 it is 22, but the last index, 77, lies half a step on and not at 88. For 3 and 5
  // the division gives 0, yet the indices advance by 1.
  EXPECT_THAT(indices(100, 5), testing::ElementsAre(20, 40, 60, 80));
  EXPECT_THAT(indices(90, 4), testing::ElementsAre(22, 44, 66, 77));
  EXPECT_THAT(indices(3, 5), testing::ElementsAre(1, 2));
  EXPECT_THAT(indices(0, 0), testing::IsEmpty());
}

TEST(SetPieceRules, PoliceCalmAProtestByItsSize) {
  EXPECT_FLOAT_EQ(ProtestEvent::ChanceToSpawn(0, "many_large"), 1);
  // The first one lowers the chance by 0.28. Three times that would leave 0.16, but 0.2 is
  // expected, which an unknown size gets as well.
  EXPECT_FLOAT_EQ(ProtestEvent::ChanceToSpawn(1, "many_medium"), 0.72f);
  EXPECT_FLOAT_EQ(ProtestEvent::ChanceToSpawn(3, "many_medium"), 0.2f);
  EXPECT_FLOAT_EQ(ProtestEvent::ChanceToSpawn(2, "no such size"), 0.2f);
}

TEST(SetPieceRules, TheCallerJudgesTheFireByRainAndWind) {
  // Rain comes first, wind second. In dry weather a wind of 6 is enough for quick and 4 is not.
  // Rain of 3 turns quick into slow, and 6 gives none even in a wind of 9.
  EXPECT_STREQ(BigFireEvent::SpreadSpeedBaseOnWeather(0, 6), "spread_quick");
  EXPECT_STREQ(BigFireEvent::SpreadSpeedBaseOnWeather(3, 6), "spread_slow");
  EXPECT_STREQ(BigFireEvent::SpreadSpeedBaseOnWeather(0, 4), "spread_none");
  EXPECT_STREQ(BigFireEvent::SpreadSpeedBaseOnWeather(6, 9), "spread_none");
}

TEST(SetPieceRules, AShakeSwellsAndEndsWhereItBegan) {
  HeadlessGame game;
  engine::SceneObject& eye = game.application.world.Create("eye");
  ScreenShake& shaker = eye.Add<ScreenShake>();
  shaker.Shake(2, 1, ScreenShakeMode::EASE_IN_OUT);
  std::vector<float> offsets;
  game.RunUntil([&] {
    // Taken before the check, so the last offset is the one after the shake has ended, when the
    // eye must be back at exactly 0.
    offsets.push_back(eye.LocalPosition().Length());
    EXPECT_EQ(eye.LocalPosition().y, 0);
    return !shaker.IsShaking();
  });
  EXPECT_NEAR(offsets.size(), 61, 2);
  EXPECT_LT(offsets[2], 0.4f);
  EXPECT_GT(std::ranges::max(offsets), 1);
  EXPECT_EQ(offsets.back(), 0);
}

TEST(SetPieceRules, OnlyABigParkHasAHeart) {
  const auto square = [](int side) {
    std::vector<engine::Vector3> points;
    // Lays the points one apart on the ground: for a side of 5, i = 12 gives x = 2 and z = 2, the
    // middle that is expected as the heart. A side of 3 is too small to have one.
    for (int i = 0; i < side * side; ++i)
      points.push_back({static_cast<float>(i % side), 0, static_cast<float>(i / side)});
    return points;
  };
  EXPECT_THAT(BigParksFinder::HeartsOfParks(square(3)), testing::IsEmpty());
  EXPECT_EQ(BigParksFinder::HeartsOfParks(square(5)).at(0), (engine::Vector3{2, 0, 2}));
}

}  // namespace
}  // namespace corvantis
