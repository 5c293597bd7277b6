#include "map/data/citydata.h"

#include <algorithm>
#include <mutex>

#include "map/data/minigriddata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {
namespace {

// Tiles are also decoded on workers.
std::mutex mutex;
std::vector<CityData*> all;

}  // namespace

void CityData::Describe(engine::Members<CityData>& m) {
  m("buildings", &CityData::buildings)("highways", &CityData::highways);
  m("constructionAreas", &CityData::constructionAreas)("poi", &CityData::poi);
  m("minigridData", &CityData::minigridData)("intersectingAreas", &CityData::intersectingAreas);
}

CityData::CityData() {
  const std::lock_guard lock(mutex);
  all.push_back(this);
}

CityData::~CityData() {
  const std::lock_guard lock(mutex);
  std::erase(all, this);
}

std::vector<CityData*> CityData::AllCityData() {
  const std::lock_guard lock(mutex);
  return all;
}

void CityData::CleanStatic() {
  for (CityData* data : AllCityData()) data->CleanStaticLocal();
}

void CityData::CleanStaticLocal() {
  const auto clean = [](const auto& shapes) {
    for (const auto& shape : shapes) shape->CleanStaticLocal();
  };
  clean(buildings);
  clean(constructionAreas);
  clean(highways);
  clean(poi);
  highways.clear();
  poi.clear();
}

}  // namespace corvantis
