/*
 * Plays duties in a running game and checks when incidents come, where their scenes stand and what
 * their scripts bring about. Most tests start a quiet duty, put written scenes on the map and let
 * game time pass before looking at the scene list or at positions. The spawner, the city and the
 * scene list all belong to the one running game, which the fixture holds for the length of a test.
 * Scenes exist in the incident instance before they appear on the map, which is why some tests
 * move or strip a location first.
 */
#include "incidents/generation/incidentspawner.h"

#include <gmock/gmock.h>

#include "city/cityarea.h"
#include "city/location.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/generation/simpleincidentsgenerator.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/incidentlocation.h"
#include "map/roads/navconnection.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Spawning : testing::Test {
  static std::vector<std::string> IdsOnMap() {
    std::vector<std::string> ids;
    // Scenes that have ended can still be in the list, so they are filtered out. The order of the
    // list is kept, and tests compare against it.
    for (const Scene* scene : DutyGame::Game().sceneList)
      if (!scene->HasEnded()) ids.push_back(scene->incidentScene->id);
    return ids;
  }
  static IncidentSpawner& Spawner() { return *DutyGame::Game().incidentSpawner; }

  DutyGame game;
};

TEST_F(Spawning, IncidentsComeThroughoutADutyButNotWhileLockedNorAtItsEnd) {
  game.Level().answerCalls = false;
  // No duty has been started yet, so asking for an incident by its id yields nothing.
  EXPECT_FALSE(Spawner().SpawnIncident("rep_fall"));
  std::vector<float> times;
  game.Game().IncidentAdded.Add(&game.Game(),
                                [&](Incident&) { times.push_back(TimeController::TimeSinceDutyStart()); });
  // Locked before the duty starts, so that nothing slips in during the first 200.
  Spawner().locked = true;
  game.StartDuty();
  game.PlayFor(200);
  EXPECT_THAT(times, IsEmpty());
  Spawner().locked = false;
  game.PlayUntil([&] { return !game.IsOnDuty(); });
  // An assertion that stops the test, because front and back below must not be called on an empty
  // vector.
  ASSERT_GE(times.size(), 8u);
  // The first incident is expected right when the lock opens, not a fresh interval later.
  EXPECT_NEAR(times.front(), 200, 2);
  EXPECT_LT(times.back(), 2400 - 120);
  EXPECT_THAT(game.errors, IsEmpty());
}

TEST_F(Spawning, ASceneAtAGivenPositionHasNoKindOfPlace) {
  game.StartQuietDuty();
  // The position is taken from a road, yet the kind of place must stay NONE: a bare position is
  // not traced back to what lies there.
  const engine::Vector3 street = game.Game().cityArea->GetPoiOfType(PoiType::ROAD)->position;
  const Scene& scene = *Spawner().SpawnIncidentAt("rep_feverchild", street)->scenes.at(0);
  EXPECT_EQ(scene.incidentScene->location->position, street);
  EXPECT_EQ(scene.incidentScene->location->poiType, PoiType::NONE);
}

TEST_F(Spawning, WildAnimalsAreMetOnRoadsNearAPark) {
  game.StartQuietDuty();
  const MapObjects parks = game.Game().cityArea->GetPoisOfType(PoiType::PARK);
  for (const char* type : {"rep_deer", "rep_ducklings"}) {
    const engine::Vector3 place = game.Spawn(type).scenes.at(0)->Position();
    EXPECT_TRUE(std::ranges::any_of(parks, [&](const auto& park) { return Distance(park->GetPoint(), place) < 1.6f; }));
    // A point that is its own nearest path lies on a road. Later tests use the same check.
    EXPECT_EQ(IncidentLocation::GetNearestPath(place), place);
  }
}

TEST_F(Spawning, TimersRunTheirScriptsUnlessSwitchedOffOrTheSceneHasEnded) {
  game.StartQuietDuty();
  game.SpawnScenes(R"x(
    <scene id="first" properties="timeToReact = 100">
      <techWork properties="workAmount = 9"/>
      <timer properties="time = 20" actionOnEnd="SpawnScene(second); off.isActive = False"/>
      <timer id="off" properties="time = 40" actionOnEnd="SpawnScene(never)"/>
      <timer properties="time = 104" actionOnEnd="SpawnScene(never)"/>
    </scene>
    <scene id="second" properties="delayedSpawn = True; timeToReact = 0"><techWork properties="workAmount = 9"/></scene>
    <scene id="never" properties="isActive = False"><techWork properties="workAmount = 9"/></scene>)x");
  game.PlayFor(15);
  EXPECT_THAT(IdsOnMap(), ElementsAre("first"));
  game.PlayFor(60);
  EXPECT_THAT(IdsOnMap(), ElementsAre("first", "second"));
  game.PlayFor(100);
  EXPECT_THAT(IdsOnMap(), ElementsAre("second"));
}

TEST_F(Spawning, ATimerReadsAndChangesTheRunningCountdown) {
  game.StartQuietDuty();
  const Scene& scene = game.SpawnScene(R"x(
    <scene properties="timeToReact = 500">
      <techWork properties="workAmount = 9"/>
      <timer properties="time = 20" actionOnEnd="timeToReact += If($playerReacted, 0, -300)"/>
      <timer properties="time = 50" actionOnEnd="stopDecreasingTimeToReact = True"/>
    </scene>)x");
  game.PlayFor(100);
  // Nobody reacts, so at 20 the countdown drops from 480 to 180. It reaches 150 at 50, where it is
  // stopped, and the remaining 50 change nothing.
  EXPECT_NEAR(scene.timeToReact, 150, 3);
  EXPECT_THAT(game.errors, IsEmpty());
}

TEST_F(Spawning, AWaitingSceneIsMovedToFreePlacesAndAppearsOnce) {
  game.StartQuietDuty();
  Incident& incident = game.SpawnScenes(R"x(
    <scene id="a"><techWork/></scene>
    <scene id="b" properties="delayedSpawn = True"><techWork/></scene>)x");
  IncidentScene &first = *incident.incidentInstance->scenes.at(0), &moved = *incident.incidentInstance->scenes.at(1);
  // A copy of the first position, but a reference to the second, so place shows each move below.
  // This holds as long as the location object is changed and not replaced.
  const engine::Vector3 taken = first.location->position, &place = moved.location->position;
  const auto isBeside = [&] {
    return place != taken && Distance(place, taken) < 1.5f && IncidentLocation::GetNearestPath(place) == place;
  };
  EXPECT_TRUE(IncidentLocation::RandomSpawnNear(moved, first, 0.5f) && isBeside());

  const CityArea& city = *game.Game().cityArea;
  IncidentLocation::SetInCityCentre(moved, PoiType::NONE);
  // The map centre is a flat point, and its y becomes the z of the position.
  EXPECT_EQ(place, (engine::Vector3{city.MapCenterPoint().x, 0, city.MapCenterPoint().y}));
  IncidentLocation::SetInCityCentre(moved, PoiType::HOSPITAL);
  EXPECT_TRUE(std::ranges::count(city.GetPoisOfType(PoiType::HOSPITAL), place, &IObjectOnMap::GetPoint));

  // Starts far from the first scene, so that ending up beside it shows a real move.
  moved.location->position = {-50, 0, 50};
  IncidentLocation::SetNearestPosition(moved, taken, 0.3f);
  EXPECT_TRUE(isBeside());

  EXPECT_TRUE(incident.SpawnSceneOnce("b"));
  EXPECT_FALSE(incident.SpawnSceneOnce("b"));
  EXPECT_THAT(IdsOnMap(), ElementsAre("a", "b"));
}

TEST_F(Spawning, ScenesThatBringMoreOfThemselvesFindNoRoomInTheEnd) {
  const std::string twins = R"x(<techWork id="w" properties="workAmount = 60"/>
                               <timer id="t" properties="time = 1" actionOnEnd="SpawnScene(brood); SpawnScene(brood)"/>)x";
  // The incidents below have no scene called brood, so SpawnScene has to find it among these
  // generic scenes.
  game.Game().incidentTypes->Add(
      WrittenType(R"(<incident id="generic_scenes"><scene id="brood" poi="ROAD">)" + twins + "</scene></incident>"));
  game.StartQuietDuty();
  Incident& first = game.SpawnScenes("<scene>" + twins + "</scene>");
  game.PlayFor(60);
  // Each scene brings two more after 1, so the count grows 1, 3, 7, 15 and so on until the limit
  // for one incident stops it.
  EXPECT_NEAR(first.incidentInstance->scenes.size(), 95, 5) << "as many as an incident's scripts may add";
  EXPECT_NO_THROW(game.SpawnScene("<scene id=\"s\"><techWork id=\"w\"/></scene>")) << "there is room for others";
  for (int others = 0; others < 2; ++others) {
    game.SpawnScenes("<scene>" + twins + "</scene>");
    game.PlayFor(60);
  }
  // Two more such incidents would pass 200 together with the first, so here the limit for the
  // whole map holds.
  EXPECT_EQ(game.Game().sceneList.size(), 200u);
  EXPECT_THAT(game.errors, testing::SizeIs(3)) << "one for each incident";
}

TEST_F(Spawning, TheSimpleGeneratorDrawsByPopularityWhateverTheStage) {
  IncidentTypes& types = *game.Game().incidentTypes;
  for (const auto& type : types.GetIncidentTypes()) type->popularity = 0;
  types.Add(WrittenType("<incident id='rare' properties='popularity = 1'><scene/></incident>"));
  types.Add(WrittenType("<incident id='common' properties='stage = 4; popularity = 3'><scene/></incident>"));
  std::map<std::string, int> drawn;
  // A new generator for each draw, so no draw can depend on the one before. With popularities 1
  // and 3, common should come about 200 * 3/4 = 150 times.
  for (int i = 0; i < 200; ++i) ++drawn[SimpleIncidentsGenerator(types).NewRandomIncident()->type->id];
  EXPECT_EQ(drawn.size(), 2u);
  EXPECT_NEAR(drawn["common"], 150, 25);
}

TEST_F(Spawning, ScenesStandWhereTheyAreToldOrElseOnARoad) {
  game.StartQuietDuty();
  const Incident& incident = game.SpawnScenes(R"x(
    <scene id="a" properties="locationClusterName = here"><techWork/></scene>
    <scene properties="locationClusterName = here" poi="BUILDING"><techWork/></scene>
    <scene properties="location = Near($a.location)"><techWork/></scene>
    <scene id="lost" properties="delayedSpawn = True"><techWork/></scene>)x");
  const engine::Vector3 first = incident.scenes.at(0)->Position();
  // The shared cluster name outweighs the BUILDING asked for by the second scene.
  EXPECT_EQ(incident.scenes.at(1)->Position(), first);
  EXPECT_NEAR(Distance(incident.scenes.at(2)->Position(), first), 1, 0.5);
  EXPECT_FALSE(IncidentLocation::CanSpawnAt(first));
  EXPECT_TRUE(IncidentLocation::CanSpawnAt(IncidentLocation::RandomPositionNear(first, 1).value()));
  const engine::Vector3 moved{1, 0, -1};
  incident.scenes.at(2)->Object().SetPosition(moved);
  // Occupancy follows the object on the map, not the place where the scene was first put.
  EXPECT_TRUE(std::ranges::count(IncidentLocation::Occupants().scenes, moved));

  const auto lost = incident.incidentInstance->FindScene("lost");
  // A waiting scene without a location must be given one on a road when it is spawned.
  lost->location = nullptr;
  incident.incidentInstance->onSceneSpawnAction("lost", nullptr);
  EXPECT_TRUE(lost->location && lost->location->road);
  // A position given outright is used even though CanSpawnAt has just refused it as taken.
  EXPECT_EQ(Spawner().SpawnIncidentAt("rep_fall", first)->scenes.at(0)->Position(), first);
}

TEST_F(Spawning, ASceneFarFromAnyStreetIsBroughtWithinReach) {
  game.StartQuietDuty();
  const auto instance = game.Game().incidentsGenerator->NewIncidentByID("rep_fall");
  instance->scenes.at(0)->location->position = {-50, 0, 50};
  // The instance was moved off the streets after it was built, so the correction has to happen
  // while spawning.
  const engine::Vector3 position = Spawner().SpawnIncident(instance)->scenes.at(0)->Position();
  EXPECT_EQ(IncidentLocation::GetNearestPath(position), position);
}

}  // namespace
}  // namespace corvantis
