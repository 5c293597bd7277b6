#include "map/imagery/mapbundles.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "engine/jobs/onworker.h"
#include "map/records/builtincities.h"

namespace corvantis::MapBundles {
namespace {

struct Loaded {
  std::filesystem::path file;
  std::filesystem::file_time_type installed;
  std::shared_ptr<const MapBundle> bundle;
};
Loaded current;

Loaded Load(const std::string& city, const BundleBbox& tiles, const Loaded& known) {
  const std::filesystem::path folder = BuiltinCities::MapFolder(city) / "Bundles";
  if (std::error_code error; !std::filesystem::is_directory(folder, error)) return {};
  for (std::filesystem::path file : engine::ListFiles(folder, ".json")) {
    try {
      const auto box = engine::ReadRecord<BundleBbox>(engine::ReadFile(file));
      if (!box || !box->Contains(tiles)) continue;
      const auto installed = std::filesystem::last_write_time(file);
      if (file.replace_extension() == known.file && installed == known.installed) return known;
      return {file, installed,
              std::make_shared<MapBundle>(ReadMapBundle(engine::ReadFile(file, engine::LARGEST_FILE)))};
    } catch (const std::exception& failure) {
      engine::LogWarning("Could not read the map bundle " + file.string() + ": " + failure.what());
    }
  }
  return {};
}

auto LoadLater(std::string city, BundleBbox tiles) {
  return engine::OnWorker([city, tiles, known = current](std::stop_token) { return Load(city, tiles, known); },
                          engine::JobKind::WAITING);
}

}  // namespace

engine::Routine Find(std::string city, BundleBbox tiles, RoutineResponse<std::shared_ptr<const MapBundle>> found) {
  const Loaded loaded = co_await LoadLater(city, tiles);
  if (loaded.bundle) current = loaded;
  found.responseObject = loaded.bundle;
}

}  // namespace corvantis::MapBundles
