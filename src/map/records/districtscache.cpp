/*
 * Looks up a city's stored districts by its OSM id and returns them only if they hold a good
 * answer. The maps version is part of the file name, so files of another version are not found.
 */
#include "map/records/districtscache.h"

#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "map/records/districtsdata.h"
#include "map/vars.h"

namespace corvantis {

std::filesystem::path DistrictsCacheFile(int64_t osmId) {
  return engine::GameFolders().user / "DistrictsData" / engine::Format("{0}_v{1}.json", osmId, Vars::MAPS_VERSION);
}

std::shared_ptr<DistrictsData> LoadDistrictsDataFromCache(int64_t osmId) try {
  const std::filesystem::path file = DistrictsCacheFile(osmId);
  if (!std::filesystem::exists(file)) return nullptr;
  auto districts = Serializer::ParseJsonFast<DistrictsData>(engine::ReadFile(file));
  // A stored answer with a bad status ends quietly as null, while a throw from Check goes to the
  // handler below and is logged first.
  if (!districts || districts->status != ResponseStatus::OK) return nullptr;
  districts->Check();
  return districts;
} catch (const std::exception& failure) {
  engine::LogError(engine::Format(
      "LoadDistrictsDataFromCacheStatic Error during loading districts data file: {0} - {1}", osmId, failure.what()));
  return nullptr;
}

}  // namespace corvantis
