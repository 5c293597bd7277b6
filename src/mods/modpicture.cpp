#include "mods/modpicture.h"

#include <stdexcept>

#include "core/graphics/stringtosprite.h"
#include "engine/base/log.h"
#include "engine/graphics/picturefile.h"
#include "mods/modsloader.h"

namespace corvantis {
namespace {

int64_t PixelsOfAllMods() {
  int64_t pixels = 0;
  for (const ModConfig& mod : ModsLoader::allMods) pixels += mod.pixels;
  return pixels;
}

}  // namespace

bool LoadSprite(const std::filesystem::path& file, std::string_view name, StringToSprite& pictures) try {
  ModConfig* mod = ModsLoader::ModOf(file);
  if (mod && PixelsOfAllMods() > MAX_MOD_PIXELS)
    throw std::runtime_error("The mods' pictures have more than " + std::to_string(MAX_MOD_PIXELS) + " pixels already");
  const engine::Picture picture = engine::LoadPicture(file, MAX_MOD_PICTURE_SIDE);
  if (picture.width == 8 || picture.height == 8) throw std::runtime_error("The picture has a width or height of 8");
  if (mod) mod->pixels += int64_t{picture.width} * picture.height;
  pictures.Add(name, picture);
  return true;
} catch (const std::exception& failure) {
  engine::LogError("error when trying to load sprite: " + file.string() + " - " + failure.what());
  return false;
}

}  // namespace corvantis
