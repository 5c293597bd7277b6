// A game on a shipped city that has only the squads which the test adds.
#pragma once
#include "city/cityarea.h"
#include "city/location.h"
#include "level/economy/squads.h"
#include "level/weather.h"
#include "level/weatherforecast.h"
#include "map/paths/pathfinder.h"
#include "staff/initialsquadgenerator.h"
#include "staff/squad.h"
#include "support/dutygame.h"
#include "units/command/squadspawner.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

// Starts a duty in a shipped city, removes its squads and gives tests short ways to add units,
// pick places, close roads and set the weather. The static helpers work on the game that is
// current, so they need a live UnitGame. Typically a test adds a unit, gives it orders and then
// plays until it is idle.
class UnitGame : public DutyGame {
 public:
  explicit UnitGame(std::string_view city = "oswego", corvantis::Screens screens = corvantis::Screens::NONE)
      : DutyGame(city, screens) {
    while (!Level().squads.empty()) corvantis::LevelDataHelper::RemoveSquad(Level().squads.back(), false);
  }

  static corvantis::UnitOrders& Orders() { return *Game().unitOrders; }
  static corvantis::UnitSelection& Selection() { return *Game().unitSelection; }

  // With a full crew, and not on patrol.
  static corvantis::Unit& AddUnit(const std::string& vehicleId) {
    // The squad is random but for its vehicle. Its unit is read only after the squad has been
    // added to the level.
    const auto squad = corvantis::InitialSquadGenerator::GenerateRandom(Level(), vehicleId);
    corvantis::LevelDataHelper::AddSquad(squad, nullptr);
    squad->isPatrollingOn = false;
    return *squad->unit;
  }
  static engine::Vector3 RandomRoad() { return Game().cityArea->GetPoiOfType(corvantis::PoiType::ROAD)->position; }
  static engine::Vector3 RoadAwayFrom(const corvantis::Unit& unit) {
    // Draws again until the road is at least 1 away from the unit, so that an order to go there
    // takes a real drive. It would not end in a city whose roads all lie nearer.
    engine::Vector3 place = RandomRoad();
    while (Distance(place, unit.Position()) < 1) place = RandomRoad();
    return place;
  }
  // No road leads any more to a place in the middle; or the roads are open again.
  static void ShutIn(engine::Vector3 place, bool isShut = true) {
    // Closes the ring of nodes from 1.3 to 3 around the place. Those nearer stay walkable, so the
    // place itself is still a valid goal that just can't be reached from outside. With isShut
    // false, every node of this first graph becomes walkable.
    for (corvantis::CityPointNode& node : corvantis::PathFinder::Current().graphs.front()->Nodes()) {
      const float distance = Distance(node.position, place);
      node.walkable = !isShut || distance < 1.3f || distance > 3;
    }
  }
  static void SetWeather(float wind, float precipitation, bool snow) {
    // Each value fills its whole forecast, so the weather doesn't depend on the hour at which a
    // test looks.
    const auto forecast = std::make_shared<corvantis::WeatherForecast>(corvantis::WeatherForecast::DEFAULT_CONDITIONS);
    forecast->windSpeed.fill(wind);
    forecast->precipitation.fill(precipitation);
    forecast->changeRainToSnow = snow;
    corvantis::LevelDataHelper::UpdateWeatherForecast(forecast);
  }
  void PlayUntilIdle(const corvantis::Unit& unit) {
    // True at once for a unit without tasks, so the order must be given before the call.
    PlayUntil([&] { return !unit.GetTaskExecuter().HasAnyTask(); });
  }
};
