/*
 * Plays the city's disasters in a running game and checks what they leave on the map. A test
 * shortens the waits in the event settings, starts an event with chosen parameters, talks through
 * its call if it has one, and then lets time pass. Results are read from three sides: the
 * incidents that appeared, the disaster state kept in the story, and the popularity of incident
 * types per district. Settings have to be changed before the event starts. EndDuty closes a run,
 * so that the next case of a loop begins from a clean state, and log complaints are gathered over
 * the whole test.
 */
#include <gmock/gmock.h>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/eventconfig.h"
#include "content/incidents/incidenttype.h"
#include "devtools/autoplay/dutyplayer.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/map/scenehints.h"
#include "map/iobjectonmap.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/disasters/concertevent.h"
#include "support/complaints.h"
#include "support/eventgame.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

struct Disasters : testing::Test, EventGame {
  static EventConfig& Settings() { return *Config::instance().devConfig.eventConfig; }
  static const DisasterState& State() { return Game().story->disasters; }

  // The waits that only keep the player in suspense.
  Disasters() {
    Settings().blackoutEventConfig.delayBeforeEventStarts = 5;
    Settings().blackoutEventConfig.maxDelayBeforeFirstIncidentsShowUp = 6;
    Settings().tornadoEventConfig.delayBeforeEventStart = 5;
  }

  // Counts appearances, not types: an incident type that came three times adds three, as long as
  // it carries the tag.
  ptrdiff_t Appeared(const std::string& tag) const {
    const IncidentSet tagged = IncidentsTagged(tag);
    return std::ranges::count_if(
        appeared, [&](const std::string& id) { return std::ranges::count(tagged.Elements(), id, &IncidentType::id); });
  }
  // Districts in which the type can currently turn up, in the order of the generator's tables. The
  // type must be listed in every table, since the result of Find is used directly. The small
  // threshold keeps rounding remains from counting as popularity.
  static std::vector<std::shared_ptr<District>> DistrictsWith(const std::string& typeId) {
    std::vector<std::shared_ptr<District>> districts;
    for (DistrictProbabilities& table : Game().incidentsGenerator->districtIncidentData)
      if (table.Find(typeId)->recalculatedPopularity > 0.001f) districts.push_back(table.district);
    return districts;
  }
  // Moves the clock without playing the time between, so 0.5 is the middle of the duty and 1 its
  // end. Play on for a while afterwards to let the game react.
  static void SkipTo(float shareOfDuty) {
    TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() * shareOfDuty);
  }
  // As the autoplayer does.
  void WorkUntil(const std::function<bool()>& done) {
    DutyPlayer player(Game());
    // Also ends when the duty does, so a caller must check for itself whether its goal was
    // reached.
    while (!done() && IsOnDuty()) {
      player.ReportCalls();
      player.SendSquads();
      PlayFor(10);
    }
  }

  // Declared before the listener that writes to it: members are destroyed in reverse order, so the
  // list outlives the listener.
  std::vector<std::string> complaints;
  const engine::LogListener listener = engine::ListenToLog([this](const engine::LogMessage& message) {
    if (IsComplaint(message)) complaints.push_back(message.text);
  });
};

TEST_F(Disasters, ABlackoutsCallNamesItsDistrictsAndItsCauseDecidesWhatIsToBeMended) {
  const struct {
    // One row per cause: the district to name, how many districts go dark, and the incidents that
    // have to be mended, in their order of appearance. The power plant leaves nothing to mend.
    const char *where, *cause;
    size_t districts;
    std::vector<std::string> faults;
  } cases[] = {{"w_district1", "thereason_powerplant", 1, {}},
               {"w_district2", "thereason_search", 2, {"rep_blackout_search"}},
               {"w_district3", "thereason_line", 3, {"rep_blackout_line"}},
               {"w_district2", "thereason_car", 2, {"rep_blackout_line", "rep_caraccident"}}};
  for (const auto& [where, cause, districts, faults] : cases) {
    SCOPED_TRACE(cause);
    ASSERT_TRUE(StartEvent("event_blackout", {{"where", where}, {"thereason", cause}}));
    PlayUntil([&] { return !appeared.empty(); });
    EXPECT_EQ(State().darkDistricts.size(), districts);
    EXPECT_FALSE(State().onEmergencyPower);  // the centre goes dark after the first reports of it
    AwaitCall();
    // The opening incidents are all there by the time the phone rings.
    EXPECT_EQ(Appeared("event_blackout"), 10);
    EXPECT_TRUE(State().onEmergencyPower);
    const auto call = TalkThrough({"where", "thereason"});
    EXPECT_TRUE(WasSaid(*call, where) && WasSaid(*call, cause));
    // Asserted, because back() on an empty list is undefined.
    ASSERT_EQ(State().darkDistricts.size(), districts);
    EXPECT_THAT(Transcript(*call), Contains(HasSubstr(State().darkDistricts.back()->DistrictName())));
    PlayFor(20);
    EXPECT_FALSE(State().onEmergencyPower);
    // The ten opening incidents and one more entry come first, so whatever stands from index 11 on
    // must be the faults of this cause and nothing else. For thereason_powerplant that rest is
    // empty.
    EXPECT_EQ(std::vector(appeared.begin() + 11, appeared.end()), faults);
    EXPECT_THAT(DistrictsWith("rep_dark_lift"), testing::UnorderedElementsAreArray(State().darkDistricts));

    // The second half of the duty has its own kind of trouble: looters where lifts were stuck
    // before.
    SkipTo(0.5f);
    PlayFor(20);
    EXPECT_EQ(DistrictsWith("rep_dark_looters").size(), districts);
    // Mending the first fault is enough. For thereason_car that is the line, and the lights return
    // although the car accident is still open.
    if (!faults.empty()) Solve(*FindIncident(faults[0]));
    // Without a fault there is nothing to solve, and the districts stay dark until EndDuty.
    EXPECT_EQ(State().darkDistricts.size(), faults.empty() ? districts : 0);
    EXPECT_EQ(DistrictsWith("rep_dark_looters").empty(), !faults.empty());
    EndDuty();
  }
  EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Disasters, AnAnnouncedPowerCutDarkensAnotherDistrictEachDuty) {
  std::vector<std::shared_ptr<District>> struck;
  for (int duty = 0; duty < 2; ++duty) {
    ASSERT_TRUE(StartEvent("event_powercut"));
    PlayFor(10);
    ASSERT_EQ(State().darkDistricts.size(), 1u);
    struck.push_back(State().darkDistricts.front());
    EXPECT_GT(Appeared("event_blackout_2"), 0);
    // While the cut lasts, everything on the map lies in the dark district.
    for (const auto& incident : Game().incidentList) EXPECT_EQ(incident->districtId, struck.back()->Id());
    EndDuty();
    EXPECT_THAT(State().darkDistricts, IsEmpty());
  }
  // The district struck in the first duty must not be drawn again in the second.
  EXPECT_NE(struck[0], struck[1]);
}

TEST_F(Disasters, ATornadoComesFromItsSideAndCrossesTheCityWithDamageByItsSize) {
  // The delays match the waits column: when_1 lets the tornado move at once, while 40 and 80 keep
  // it at its start during the first PlayFor(10).
  Settings().tornadoEventConfig.delayBeforeMainIncidentSpawnConfig = {.when_1 = 0, .when_2 = 40, .when_3 = 80};
  Settings().tornadoEventConfig.tornadoSpeed = 0.03f;
  // howdev is not handed to StartEvent but has to be said in the call to match the size: small
  // goes with 1, medium with 2 and large with 3.
  const struct {
    const char *where, *size, *howdev, *when;
    engine::Vector3 heading;
    bool waits;
  } cases[] = {{"w_west", "size_small", "howdev_1", "when_1", {1, 0, 0}, false},
               {"w_east", "size_large", "howdev_3", "when_2", {-1, 0, 0}, true},
               {"w_north", "size_medium", "howdev_2", "when_3", {0, 0, -1}, true},
               {"w_south", "size_medium", "howdev_2", "when_1", {0, 0, 1}, false}};
  std::vector<ptrdiff_t> damage;
  for (const auto& [where, size, howdev, when, heading, waits] : cases) {
    SCOPED_TRACE(where);
    ASSERT_TRUE(StartEvent("event_tornado", {{"where", where}, {"size", size}, {"when", when}}));
    const auto call = TalkThrough({"size", "howdev", "where", "when"});
    for (const char* line : {where, size, howdev, when}) EXPECT_TRUE(WasSaid(*call, line)) << line;
    const engine::Vector3 start = State().tornado->Position();
    PlayFor(10);
    EXPECT_EQ(State().tornado->Position() == start, waits);
    PlayUntil([] { return !State().tornado; });
    // The dot product measures the way travelled along the expected heading. From w_west the scene
    // must end more than 3 further along x; a move to the side or backwards does not count.
    EXPECT_GT(Dot(call->incidentScene->location->position - start, heading), 3);
    EXPECT_EQ(call->incidentScene->solveType, SolveType::SOLVED);
    damage.push_back(Appeared("event_tornado"));
    EndDuty();
  }
  // Index 1 is the large tornado and index 0 the small one, so the order of the cases matters
  // here.
  EXPECT_GT(damage[1], 2 * damage[0]);
  EXPECT_THAT(complaints, IsEmpty());
}

// The fallback is not silent: the reach is that of size_small, and exactly one complaint names the
// unknown value.
TEST_F(Disasters, ATornadoOfAnUnknownSizeIsASmallOne) {
  StartEvent("event_tornado", {{"size", "size_huge"}});
  TalkThrough();
  EXPECT_EQ(State().tornadoReach, Settings().tornadoEventConfig.IncidentSpawnMaxDistanceConfig.size_small);
  EXPECT_THAT(complaints, testing::ElementsAre("No value: size_huge in dictionary"));
}

TEST_F(Disasters, APlaneLandsSafelyOnlyOnASiteThatWasSolved) {
  // The film is due at 70, within the flight of 100. The last part of the test turns this order
  // round.
  Settings().planeCrashEventConfig.timeFly = 100;
  Settings().planeCrashEventConfig.delayBeforeStartingCutScene = 70;
  engine::Subscriber screen;
  int films = 0, shakes = 0;
  // Ends each film as soon as it is requested, so that the game goes on without a screen to show
  // it.
  Game().story->films.Requested.Add(&screen, [&](const std::string&) { ++films, Game().story->films.End(); });
  Game().story->ShakeAsked.Add(&screen, [&](const ShakeConfig&) { ++shakes; });
  // IN_PROGRESS stands for a site that nobody touches; it must turn out like a failed one.
  for (const SolveType fate : {SolveType::SOLVED, SolveType::TIMEOUT, SolveType::IN_PROGRESS}) {
    SCOPED_TRACE(static_cast<int>(fate));
    const engine::Vector3 place = EventPlaces::InCity()->position;
    // The first cell is off the map, so the site has to come from the second.
    ASSERT_TRUE(StartEvent("event_planecrash", {}, {CellOffTheMap(), CellAt(place)}));
    Incident& site = *TalkThrough()->callIncident;
    const auto plane = AwaitIncident("rep_plane").FirstScene()->incidentScene;
    EXPECT_LT(Distance(site.FirstScene()->Position(), place), 1);
    EXPECT_NEAR(Distance(State().plane->Position(), site.FirstScene()->Position()), 2.2f, 0.05f);
    PlayFor(1);
    EXPECT_FALSE(plane->sceneHints->Has(HintType::CHASE));
    // The plane's address is the district it is flying over, not that of its landing site.
    EXPECT_EQ(plane->location->address, State().plane->MyDistrict()->DistrictName());
    if (fate != SolveType::IN_PROGRESS) {
      if (fate == SolveType::SOLVED)
        Solve(site);
      else
        Fail(site);
    }
    // Twice the flight time, so the plane is down and the incidents that follow have appeared.
    PlayFor(200);
    const bool isSafe = fate == SolveType::SOLVED;
    EXPECT_EQ(plane->solveType, isSafe ? SolveType::SOLVED : SolveType::IGNORED);
    EXPECT_EQ(Appeared("event_planecrash_on_success") > 0, isSafe);
    EXPECT_EQ(Appeared("event_planecrash_on_failed") > 0, !isSafe);
    EXPECT_FALSE(FindIncident("c_pre_planecrash"));
    EndDuty();
  }
  // One film and one shake per fate, whether the landing went well or not.
  EXPECT_EQ(films, 3);
  EXPECT_EQ(shakes, 3);

  // Now the film would be due at 150, after the plane has landed at 100, so the count must stay at
  // three.
  Settings().planeCrashEventConfig.delayBeforeStartingCutScene = 150;
  StartEvent("event_planecrash");
  TalkThrough();
  PlayFor(250);
  EXPECT_EQ(films, 3) << "its mayday comes after it is down";
  EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Disasters, TheSquadsOfANewGameCanDoWhatEachEventAsks) {
  // No opening incidents, so the squads have the task itself to deal with.
  Settings().blackoutEventConfig.amountOfIncidentToSpawnAtStart = 0;
  const struct {
    const char *event, *cause, *task;
  } cases[] = {{"event_planecrash", "", "rep_plane"},
               {"event_blackout", "thereason_line", "rep_blackout_line"},
               {"event_blackout", "thereason_search", "rep_blackout_search"},
               {"event_nuclearwaste", "", "rep_nuclearewaste"}};
  for (const auto& [event, cause, task] : cases) {
    // Not every one of these events has a call; waiting for one that does not come would stall the
    // test.
    if (StartEvent(event, {{"thereason", cause}})->GetCallCount() > 0) TalkThrough();
    // The reference turns false once the incident is gone, which ends the work below. The instance
    // is held separately, because its opinion effect is read after that.
    const engine::Ref<Incident> incident = &AwaitIncident(task);
    const auto instance = incident->incidentInstance;
    WorkUntil([&] { return !incident; });
    EXPECT_GE(instance->opinionEffect, 14) << task;
    EndDuty();
  }
  EXPECT_THAT(complaints, IsEmpty());
}

// Here the line is mended in the first half: the lifts are cured at once, yet the looters still
// come with the second half. Mended after the middle, as in the blackout test above, the line ends
// the looters too.
TEST_F(Disasters, ALineThatIsMendedEarlyEndsOnlyTheFirstHalfsTrouble) {
  Settings().blackoutEventConfig.amountOfIncidentToSpawnAtStart = 0;
  StartEvent("event_blackout", {{"thereason", "thereason_line"}});
  TalkThrough();
  Incident& line = AwaitIncident("rep_blackout_line");
  PlayFor(5);
  EXPECT_FALSE(DistrictsWith("rep_dark_lift").empty());
  Solve(line);
  EXPECT_THAT(DistrictsWith("rep_dark_lift"), IsEmpty());
  SkipTo(0.5f);
  PlayFor(20);
  EXPECT_FALSE(DistrictsWith("rep_dark_looters").empty());
}

TEST_F(Disasters, AFaultThatNobodyWentToIsNoSuccess) {
  Settings().blackoutEventConfig.amountOfIncidentToSpawnAtStart = 0;
  StartEvent("event_blackout", {{"thereason", "thereason_line"}});
  TalkThrough();
  const auto fault = AwaitIncident("rep_blackout_line").incidentInstance;
  // The time runs out with the fault still open, and an untouched fault must cost opinion.
  SkipTo(1);
  PlayFor(5);
  EXPECT_LT(fault->opinionEffect, 0);
}

TEST_F(Disasters, SquadsAtAConcertPreventTroubleAndEarnItsPoints) {
  // With nobody there trouble is certain. Help lowers the chance, but even 4 of each kind leave
  // 0.2.
  EXPECT_FLOAT_EQ(ConcertEvent::ChanceToSpawn(0, 0, 0), 1);
  EXPECT_FLOAT_EQ(ConcertEvent::ChanceToSpawn(2, 0, 0), 0.55f);
  EXPECT_FLOAT_EQ(ConcertEvent::ChanceToSpawn(1, 1, 1), 0.3f);
  EXPECT_FLOAT_EQ(ConcertEvent::ChanceToSpawn(4, 4, 4), 0.2f);

  Settings().concertEventConfig.delayBetweenIncidents = 30;
  StartEvent("event_concert");
  Scene& concert = *AwaitIncident("rep_concert").FirstScene();
  const auto data = concert.incidentScene;
  PlayFor(200);
  EXPECT_GE(Appeared("event_concert"), 2);
  // Trouble has come by now, but a concert without squads earns no extra points.
  EXPECT_EQ(data->additionalOpinion, 0);
  for (Unit* unit : Game().unitList) unit->EnqueueSolveIncidentTask(concert, true, false);
  PlayFor(600);
  EXPECT_GE(data->additionalOpinion, 10);
  SkipTo(1);
  PlayUntil([] { return !FindIncident("rep_concert"); });
  // The concert has no effect of its own: what the squads earned there is the whole result.
  EXPECT_EQ(data->finalOpinionEffect, data->additionalOpinion);
  EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Disasters, AWasteTransportDrawsTroubleUntilItIsOnItsWay) {
  StartEvent("event_nuclearwaste");
  PlayFor(500);
  Solve(AwaitIncident("rep_nuclearewaste"));
  // Counted right after the transport is solved. The same count 300 later shows that its trouble
  // has stopped.
  const ptrdiff_t trouble = Appeared("event_nuclearwaste");
  EXPECT_GE(trouble, 2);
  PlayFor(300);
  EXPECT_EQ(Appeared("event_nuclearwaste"), trouble);
}

TEST_F(Disasters, AnEarthquakeStrikesByTheSizeOfTheCityAndLeavesItFrail) {
  StartQuietDuty();
  // The baseline: before the quake no district knows this type.
  EXPECT_THAT(DistrictsWith("rep_quake_house"), IsEmpty());
  ASSERT_TRUE(StartEvent("event_earthquake"));
  PlayFor(200);
  // One incident for every two career points, and afterwards every district of the city can have
  // collapsing houses.
  EXPECT_EQ(Appeared("event_earthquake"), Game().cityArea->CareerPoints() / 2);
  EXPECT_EQ(DistrictsWith("rep_quake_house"), Game().cityArea->districts);
  EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Disasters, HousesCaveInWhereHousesStand) {
  // A higher rate than by default gives enough scenes to judge; the count at the end makes sure
  // that the loop did not pass for want of any.
  Settings().earthquakeEventConfig.incidentsPerCP = 3;
  ASSERT_TRUE(StartEvent("event_earthquake"));
  PlayFor(200);
  const MapObjects houses = Game().cityArea->GetPoisOfType(PoiType::BUILDING);
  int met = 0;
  for (const auto& scene : Game().sceneList) {
    // Scenes whose type does not ask for a building may lie anywhere.
    if (!std::ranges::count(scene->incidentInstance->type->GetPOIRequired(), PoiType::BUILDING)) continue;
    ++met;
    EXPECT_TRUE(std::ranges::any_of(
        houses, [&](const auto& house) { return Distance(house->GetPoint(), scene->Position()) < 0.1f; }))
        << scene->GetIncidentId() << " at " << scene->incidentScene->location->address;
  }
  EXPECT_GT(met, 10);
}

// A scene that no squad can finish would keep the duty going for ever.
TEST_F(Disasters, NoneOutlastsADutyThatEndsInItsMiddle) {
  Settings().planeCrashEventConfig.timeFly = 100;
  Settings().blackoutEventConfig.amountOfIncidentToSpawnAtStart = 1;
  // Scenes of scenario types are the event's own to finish; when the time is up, those left over
  // must be of the other sort.
  const auto isLeftToSquads = [](const Scene* scene) { return !scene->incidentInstance->type->isScenario; };
  for (const char* id : {"event_blackout", "event_tornado", "event_planecrash", "event_concert", "event_nuclearwaste"})
    for (const bool withCalls : {true, false})
      for (const bool atOnce : {true, false}) {
        // Five events, with and without answered calls, ended at once or after their time: twenty
        // runs, each named in a failure.
        SCOPED_TRACE(testing::PrintToString(std::tuple(id, withCalls, atOnce)));
        Level().answerCalls = withCalls;
        // Without a call to wait for, the event gets some time instead and must have brought at
        // least one incident.
        const bool rings = StartEvent(id)->GetCallCount() > 0 && withCalls;
        if (rings)
          AwaitCall();
        else
          PlayFor(25);
        EXPECT_TRUE(rings || !appeared.empty());
        if (!atOnce) {
          // The time runs out while the phone is still ringing, so the call is taken after the
          // duty's end and the event must cope with that.
          SkipTo(1);
          Frames(2);
          if (rings) TalkThrough();
          PlayFor(150);
          EXPECT_TRUE(std::ranges::all_of(Game().sceneList, isLeftToSquads));
        }
        EndDuty();
        EXPECT_THAT(State().darkDistricts, IsEmpty());
        EXPECT_FALSE(State().onEmergencyPower || State().tornado || State().plane);
        EXPECT_THAT(Game().incidentList, IsEmpty());
      }
  EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
}  // namespace corvantis
