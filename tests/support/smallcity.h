// A city without a map: square districts in a row, each with a police station in its middle and no roads.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/poi/mapshare.h"
#include "city/spawnpoints.h"
#include "config/cityconfig.h"
#include "map/data/osmpoi.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

// A district for each number: its career points. Ids count from 1.
inline std::shared_ptr<corvantis::CityArea> SmallCity(const std::vector<int>& careerPoints) {
  using namespace corvantis;
  const CityGeometryConfig config;
  CityArea::DistrictList districts;
  for (const int points : careerPoints) {
    const auto bounds = std::make_shared<DistrictBounds>();
    bounds->id = std::ssize(districts) + 1;
    bounds->name = "District " + std::to_string(bounds->id);
    bounds->SetCareerPoints(points);
    const float x = 10.f * districts.size();
    bounds->bounds = {std::make_shared<OsmPolygon>()};
    bounds->bounds[0]->worldCoordinates = {{x, 0, 0}, {x + 10, 0, 0}, {x + 10, 0, -10}, {x, 0, -10}, {x, 0, 0}};
    const auto station = std::make_shared<OsmPOI>();
    station->worldCoordinates = {{x + 5, 0, -5}};
    auto places = std::make_unique<AreaPOI>(MapShare(), config);
    places->AddPoi(station, PoiType::POLICE_STATION, false);
    districts.push_back(std::make_shared<District>(bounds, DistrictShape(*bounds), std::move(places)));
  }
  const DistrictsData data;
  return std::make_shared<CityArea>(&data, std::move(districts), std::make_unique<SpawnPoints>(MapShare(), config),
                                    WebMercatorMapper(7'000'000, 1'400'000, 14, 10));
}
