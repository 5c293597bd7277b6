#include <gmock/gmock.h>

#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "incidents/live/incidentscene.h"
#include "map/paths/pathfinder.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "support/unitgame.h"
#include "units/command/baseorders.h"
#include "units/movement/patroltask.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// What a player can tell a unit to do.
struct OrderKind {
  const char* name;
  std::function<void(bool queued)> give;
  std::function<bool()> isDone;  // or, for what has no end, under way
};

class QueuedOrders : public testing::Test, public UnitGame {
 public:
  ~QueuedOrders() override { EXPECT_THAT(errors, IsEmpty()); }

  Scene& SceneWith(const std::string& items) { return SpawnScene("<scene id=\"s\">" + items + "</scene>"); }

  OrderKind Drive(Unit& unit) {
    const engine::Vector3 place = RoadAwayFrom(unit);
    return {"drive",
            [=](bool queued) { queued ? Orders().SelectedUnitsQueuedMove(place) : Orders().SelectedUnitsMove(place); },
            [&unit, place] { return ToVector2WithoutY(unit.Position() - place).Length() < 0.1f; }};
  }
  OrderKind Incident(Unit& unit) {
    const char* work = unit.SquadType() == ObjectType::POLICE    ? "policeWork"
                       : unit.SquadType() == ObjectType::MEDICAL ? "medicalWork"
                                                                 : "techWork";
    Scene& scene = SceneWith("<" + std::string(work) + R"( id="w" properties="workAmount = 20"/>)");
    return {"incident", [marker = engine::Ref<Scene>(&scene)](bool queued) { marker->SendSelectedUnits(queued); },
            [data = scene.incidentScene] { return data->solveType == SolveType::SOLVED; }};
  }
  OrderKind Base(Unit& unit) {
    return {"base", [&unit](bool queued) { GoToBase(unit, queued); }, [&unit] { return unit.squad->isInBase; }};
  }
  OrderKind Patrol(Unit& unit) {
    return {"patrol", [](bool) { Orders().SelectedUnitsPatrol(); },
            [&unit] { return unit.GetTaskExecuter().Current<PatrolTask>() != nullptr; }};
  }
  OrderKind Water(Unit& unit) {
    const auto fetch = [&unit](bool queued) {
      unit.squad->SubstractWater(unit.squad->WaterAmount());
      RefillWater(unit, queued);
    };
    return {"water", fetch, [&unit] { return unit.squad->IsTankFull(); }};
  }

  using Kind = OrderKind (QueuedOrders::*)(Unit&);
  void TryPair(Unit& unit, Kind first, Kind second) {
    Selection().DeselectAllUnits();
    Selection().SelectUnitWithoutDeselect(unit);
    TimeController::SetTimeSinceDutyStart(0);  // all of them take longer than a duty
    unit.AbortAllTasks();
    unit.PlaceAt(RoadAwayFrom(unit));
    unit.squad->isInBase = false;
    const OrderKind before = (this->*first)(unit), after = (this->*second)(unit);
    SCOPED_TRACE(std::string(after.name) + " behind " + before.name);
    before.give(false);
    PlayFor(5);
    after.give(true);
    bool wasDone = first == &QueuedOrders::Patrol;  // which gives way
    EXPECT_NO_THROW(PlayUntil([&] { return (wasDone |= before.isDone()) && after.isDone(); }));
  }
};

TEST_F(QueuedOrders, OfEveryKindFollowThoseOfEveryKind) {
  using Q = QueuedOrders;
  const std::pair<Unit&, std::vector<Kind>> UNITS[] = {
      {AddUnit("ve_polcar"), {&Q::Drive, &Q::Incident, &Q::Base, &Q::Patrol}},
      {AddUnit("ve_firetruck"), {&Q::Drive, &Q::Incident, &Q::Water}},
      {AddUnit("ve_medtrans"), {&Q::Drive, &Q::Incident, &Q::Base}},
  };
  StartQuietDuty();
  for (const auto& [unit, kinds] : UNITS)
    for (const Kind first : kinds)
      for (const Kind second : kinds) TryPair(unit, first, second);
}

TEST_F(QueuedOrders, StayBehindAnOrderForWhichTheSquadFirstLeavesItsStage) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene &old = SceneWith(R"(<policeWork id="w" properties="workAmount = 5000"/>)"),
        &forgotten = SceneWith(R"(<policeWork id="w" properties="workAmount = 20"/>)");
  const OrderKind drive = Drive(unit), incident = Incident(unit);
  Selection().SelectUnit(unit);
  old.SendSelectedUnits(false);
  forgotten.SendSelectedUnits(true);
  PlayUntil([&] { return !old.onsite->teamMembers.empty(); });
  drive.give(false);
  incident.give(true);
  EXPECT_TRUE(unit.atOnsite);
  PlayUntil(drive.isDone);
  EXPECT_FALSE(incident.isDone());
  PlayUntil(incident.isDone);
  PlayUntilIdle(unit);
  EXPECT_FALSE(old.HasEnded() || forgotten.HasEnded());
}

TEST_F(QueuedOrders, AreFollowedOnceTheCrewHasNothingLeftToDo) {
  Unit &engine = AddUnit("ve_firetruck"), &ambulance = AddUnit("ve_medtrans");
  StartQuietDuty();
  Scene& scene = SceneWith(R"(<techWork id="t" properties="workAmount = 20"/>
                              <medicalWork id="m" properties="workAmount = 5000; blockedBy = t"/>)");
  const OrderKind next = Incident(engine), tooEarly = Incident(ambulance);
  for (const auto& [unit, order] : {std::pair(&engine, next), std::pair(&ambulance, tooEarly)}) {
    Selection().DeselectAllUnits();
    Selection().SelectUnitWithoutDeselect(*unit);
    scene.SendSelectedUnits(false);
    order.give(true);
  }
  PlayUntil(next.isDone);
  EXPECT_FALSE(scene.HasEnded() || tooEarly.isDone());
  EXPECT_EQ(ambulance.atOnsite, scene.onsite);
}

class RefusedOrders : public QueuedOrders {
 protected:
  // No road leads to a place in its middle any more.
  static void ShutIn(engine::Vector3 place) {
    for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes()) {
      const float distance = Distance(node.position, place);
      node.walkable = distance < 1.3f || distance > 3;
    }
  }
};

TEST_F(RefusedOrders, LeaveAUnitWhatItHadToDoAndSelected) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene &work = SceneWith(R"(<policeWork id="w" properties="workAmount = 50000"/>)"),
        &next = SceneWith(R"(<policeWork id="w" properties="workAmount = 20"/>)"),
        &shutIn = SceneWith(R"(<policeWork id="w" properties="workAmount = 20"/>)");
  int refusals = 0;
  engine::Subscriber listener;
  Game().radio->Said.Add(&listener,
                         [&](const RadioReport& said) { refusals += said.message->line == RadioLine::UNABLE; });
  const std::pair<const char*, std::function<UnitOrders::Units()>> ORDERS[] = {
      {"drive", [&] { return Orders().Move({&unit}, shutIn.Position(), false), UnitOrders::Units(); }},
      {"incident", [&] { return shutIn.SendSelectedUnits(false); }},
      {"queued drive", [&] { return Orders().Move({&unit}, shutIn.Position(), true), UnitOrders::Units(); }},
      {"queued incident", [&] { return shutIn.SendSelectedUnits(true), UnitOrders::Units(); }},
  };
  Selection().SelectUnit(unit);
  for (const bool isAtWork : {false, true}) {
    if (isAtWork)
      work.SendSelectedUnits(false);
    else
      Orders().SelectedUnitsMove(RoadAwayFrom(unit));
    next.SendSelectedUnits(true);
    if (isAtWork) PlayUntil([&] { return !work.onsite->teamMembers.empty(); });
    ShutIn(shutIn.Position());
    for (const auto& [name, give] : ORDERS) {
      SCOPED_TRACE(std::string(name) + (isAtWork ? " from a stage" : " on the road"));
      Wait(3);  // or nobody would repeat it on the radio
      refusals = 0;
      const auto before = unit.GetTaskExecuter().AllTasks();
      for (Unit* sent : give()) Selection().DeselectUnit(*sent);
      Frames(20);
      EXPECT_EQ(unit.GetTaskExecuter().AllTasks(), before);
      EXPECT_EQ(refusals, 1);
      EXPECT_TRUE(unit.isSelected);
    }
    ShutIn({1000, 0, 1000});
  }
}

class AnsweredOrders : public QueuedOrders {
 protected:
  std::vector<std::string> AnswersTo(const std::function<void()>& order) {
    Wait(3);  // or it would be the same answer still
    std::vector<std::string> said;
    engine::Subscriber listener;
    Game().radio->Said.Add(&listener, [&](const RadioReport& report) { said.emplace_back(report.message->id); });
    order();
    Frames(5);
    return said;
  }
};

TEST_F(AnsweredOrders, AlsoWhereTheyBeginLaterOrCannotBeFollowed) {
  Unit &police = AddUnit("ve_polcar"), &ambulance = AddUnit("ve_medvan"), &soldiers = AddUnit("ve_armytruck");
  StartQuietDuty();
  EXPECT_THAT(AnswersTo([&] { SetPatrolling(police, true); }), ElementsAre("patrolonway"));
  EXPECT_THAT(AnswersTo([&] { SetPatrolling(police, false); }), ElementsAre("roger"));
  Orders().Move({&police}, RoadAwayFrom(police), false);
  EXPECT_THAT(AnswersTo([&] { SetPatrolling(police, true); }), ElementsAre("roger"));
  EXPECT_FALSE(police.GetTaskExecuter().Current<PatrolTask>());
  EXPECT_THAT(AnswersTo([&] { Orders().Move({&police}, RoadAwayFrom(police), true); }), ElementsAre("roger"));
  EXPECT_THAT(AnswersTo([&] { GoToBase(police); }), ElementsAre("rtb"));
  EXPECT_THAT(AnswersTo([&] { GoToBase(police); }), ElementsAre("rtb"));
  EXPECT_THAT(AnswersTo([&] { SetPatrolling(ambulance, true); }), ElementsAre("unable"));
  EXPECT_THAT(AnswersTo([&] { GoToBase(soldiers); }), ElementsAre("unable"));
}

TEST_F(AnsweredOrders, TellWhyASquadStaysWithTheInjuredEveryTime) {
  Unit& police = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = SceneWith(R"(<injured id="i" properties="hp = 90; needsHospital = True"/>)");
  Orders().GoToScene({&police}, scene);
  PlayUntil([&] { return !scene.onsite->squads.empty(); });
  std::string last;
  engine::Subscriber listener;
  Game().radio->Said.Add(&listener, [&](const RadioReport& report) { last = report.text; });
  const auto leave = [&] { Orders().Move({&police}, RoadAwayFrom(police), false); };
  EXPECT_THAT(AnswersTo(leave), ElementsAre("cant_inj"));
  EXPECT_THAT(AnswersTo(leave), ElementsAre("unable"));
  EXPECT_THAT(last, testing::EndsWith(LXManager::Get("text.refusals.INJURED_HERE")));
}

TEST_F(AnsweredOrders, ASquadThatDrivesOffCanStillBeCalledBackOrSentElsewhere) {
  Unit& police = AddUnit("ve_polcar");
  StartQuietDuty();
  const char* work = R"(<policeWork id="w" properties="workAmount = 50000"/>)";
  Scene& first = SceneWith(work);
  Orders().GoToScene({&police}, first);
  for (Scene* wanted : {&first, &SceneWith(work)}) {
    PlayUntil([&] { return first.onsite && !first.onsite->teamMembers.empty(); });
    Orders().Move({&police}, RoadAwayFrom(police), false);
    PlayUntil([&] { return first.onsite->IsDrivingOff(*police.squad); });
    EXPECT_EQ(Orders().GoToScene({&police}, *wanted).size(), 1u);
    PlayUntil([&] { return !police.atOnsite; });
    PlayUntil([&] { return police.atOnsite != nullptr; });
    EXPECT_EQ(police.atOnsite, wanted->onsite);
  }
}

TEST_F(AnsweredOrders, WhoIsSentOnHasNotTurnedBack) {
  Unit& police = AddUnit("ve_polcar");
  StartQuietDuty();
  const char* work = R"(<policeWork id="w" properties="workAmount = 20"/>)";
  Scene &first = SceneWith(work), &second = SceneWith(work);
  const auto data = first.incidentScene;
  Orders().GoToScene({&police}, first);
  Frames(5);
  Orders().GoToScene({&police}, second);
  PlayUntil([&] { return !second.unitsOnWay.empty(); });
  EXPECT_THAT(data->GenerateAAR(), testing::HasSubstr("was sent on to"));
  EXPECT_THAT(data->GenerateAAR(), testing::Not(testing::HasSubstr("turned back")));
}

}  // namespace
}  // namespace corvantis
