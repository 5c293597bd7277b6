// A city, loaded as the game does it:
//   HeadlessGame game;
//   LoadedCity city(game, "oswego");
//   city.map->cityArea->…
#pragma once
#include <optional>

#include "city/citytilemap.h"
#include "city/poi/spawnedpois.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "support/headlessgame.h"

class LoadedCity : public engine::Subscriber {
 public:
  // All districts of a shipped city. Throws where it can't be loaded.
  LoadedCity(HeadlessGame& game, std::string_view id) : LoadedCity(corvantis::BuiltinCities::ReadDistricts(id)) {
    game.RunUntil([&] { return IsOver(); });
    if (failure) throw std::runtime_error(*failure);
  }
  // Only begins.
  explicit LoadedCity(std::shared_ptr<corvantis::DistrictsData> districts,
                      std::shared_ptr<corvantis::SpawnedPois> saved = std::make_shared<corvantis::SpawnedPois>())
      : spawnedPois(std::move(saved)) {
    map->MapLoaded.Add(this, [this](corvantis::CityTileMap&) { loaded = true; });
    map->MapFailed.Add(this, [this](const std::string& text) { failure = text; });
    map->GenerateFromCityBounds(std::move(districts), spawnedPois);
  }

  bool IsOver() const { return loaded || failure; }

  const engine::Ref<corvantis::CityTileMap> map = &engine::World::Current().Create("map").Add<corvantis::CityTileMap>();
  const std::shared_ptr<corvantis::SpawnedPois> spawnedPois;
  bool loaded = false;
  std::optional<std::string> failure;
};
