// A game with units in a city that has a wood to burn.
#pragma once
#include <gtest/gtest.h>

#include "config/simulationconfig.h"
#include "simulation/fire/cityfire.h"
#include "support/unitgame.h"

class FireGame : public UnitGame {
 public:
  explicit FireGame(std::string_view city = "aachen") : UnitGame(city) {}

  // Burns two dozen cells of the wood, and goes on spreading.
  void Burn() {
    corvantis::Config::instance().devConfig.bigFire->spawnChance = 0;
    StartQuietDuty();
    *Game().weather = corvantis::WeatherForecast::DEFAULT_CONDITIONS;
    const engine::Vector2Int woods = grid.MostFlammableCell();
    ASSERT_TRUE(fire.AddFire(woods));
    for (const engine::Vector2Int cell : grid.FireGridCellsInRange(woods, 12))
      if (grid.BurningTiles().size() < 25 && grid[cell].hasRoad && grid[cell].fuel > 1)
        grid.Ignite(cell, corvantis::CityFire::START_FIRE);
    PlayFor(60);
  }

  corvantis::CityFire& fire = *corvantis::CityFire::Current();
  corvantis::BigFireGrid& grid = fire.Grid();
};
