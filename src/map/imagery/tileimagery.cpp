#include "map/imagery/tileimagery.h"

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/texture.h"
#include "map/data/tilefiles.h"
#include "map/imagery/graphicdownloader.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

constexpr int DRAWING_SIDE = 256;  // as if it were a picture

bool Covers(const TileDrawing::Areas& areas, int64_t x, int64_t y) {
  for (size_t i = 0; i < areas.triangles.size(); i += 3) {
    int left = 0, right = 0;
    for (size_t side = 0; side < 3; ++side) {
      const uint16_t* a = &areas.points[2 * areas.triangles[i + side]];
      const uint16_t* b = &areas.points[2 * areas.triangles[i + (side + 1) % 3]];
      const int64_t turn = (b[0] - a[0]) * (y - a[1]) - (b[1] - a[1]) * (x - a[0]);
      left += turn > 0;
      right += turn < 0;
    }
    if ((left == 0) != (right == 0)) return true;
  }
  return false;
}

TileImagery ReadDrawing(std::string_view bytes, TileScale scale, bool isDrawn) {
  const std::shared_ptr<TileDrawing> drawing = ReadTileDrawing(bytes);
  TileImagery imagery;
  for (const auto& areas : drawing->near.areas)
    if (areas->feature == MapFeature::WATER) imagery.water.push_back(areas);
  if (isDrawn) {
    imagery.meshes.emplace(*drawing, scale);
    imagery.names = std::move(drawing->names);
  }
  return imagery;
}

// From the bundle if that has a file of this name. None where the file is missing or damaged.
template <class Read>
std::optional<TileImagery> TryFile(const fs::path& file, const MapBundle* bundle, Read read) try {
  if (const std::string name = file.filename(); bundle && bundle->contains(name)) return read(bundle->at(name));
  if (fs::exists(file)) return read(engine::ReadFile(file, engine::LARGEST_FILE));
  return {};
} catch (const std::exception& failure) {
  engine::LogWarning("Could not read " + file.string() + ": " + failure.what());
  return {};
}

}  // namespace

int TileImagery::Side() const { return picture ? picture->Width() : DRAWING_SIDE; }

bool TileImagery::IsWater(int x, int y) const {
  if (picture) {
    const engine::Picture& pixels = picture->Pixels();
    const uint8_t* pixel = pixels.At(std::min(x, pixels.width - 1), std::max(pixels.height - 1 - y, 0));
    return pixel[0] > 153 && pixel[1] < 102 && pixel[2] < 102;  // pictures mark it red
  }
  constexpr int STEP = TileDrawing::SIZE / DRAWING_SIDE;
  return std::ranges::any_of(water, [&](const auto& areas) {
    return Covers(*areas, x * STEP + STEP / 2, TileDrawing::SIZE - y * STEP - STEP / 2);
  });
}

std::optional<TileImagery> TileSources::Find() const {
  std::optional<TileImagery> found;
  if (builtin) {
    const fs::path drawing = TileFiles::Builtin(tile, "drawing");
    found = TryFile(drawing, bundle.get(), [&](std::string_view bytes) { return ReadDrawing(bytes, scale, isDrawn); });
    if (!found) found = TryFile(drawing.parent_path() / cacheFile.filename(), bundle.get(), ReadTilePicture);
  }
  if (!found && cache) found = TryFile(cacheFile, nullptr, ReadTilePicture);
  return found;
}

TileImagery ReadTilePicture(std::string_view bytes) {
  return {.picture =
              std::make_shared<engine::Texture>(GraphicDownloader::Decode(bytes), engine::Texture::Filter::MIPMAPS)};
}

}  // namespace corvantis
