// The map data of a city that the game ships with, before anything is made of it. For the whole city see LoadedCity.
#pragma once
#include <memory>
#include <string_view>

#include "core/geo/mercator.h"
#include "map/data/citydata.h"
#include "map/data/osmpolygon.h"
#include "map/loading/dataloader.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "support/gametexts.h"

struct BuiltinCity {
  std::shared_ptr<corvantis::DistrictsData> districts;
  corvantis::MapGrid grid;
  std::shared_ptr<corvantis::CityData> data;

  explicit BuiltinCity(std::string_view id) {
    using namespace corvantis;
    const GameTexts texts;
    engine::Jobs jobs;
    districts = BuiltinCities::ReadDistricts(id);
    grid = MapGrid::Covering(districts->areas);
    DataLoader loader(grid, DataFormat::MSGPACK);
    for (engine::Routine loading = loader.Load(); !loading.Done(); jobs.WaitForAll()) loading.Step();
    data = loader.merged;
  }
};
