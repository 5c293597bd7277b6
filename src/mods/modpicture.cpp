#include "mods/modpicture.h"

#include <stdexcept>

#include "core/graphics/stringtosprite.h"
#include "engine/base/log.h"
#include "engine/graphics/picturefile.h"

namespace corvantis {

bool LoadSprite(const std::filesystem::path& file, std::string_view name, StringToSprite& pictures) try {
  const engine::Picture picture = engine::LoadPicture(file, MAX_MOD_PICTURE_SIDE);
  if (picture.width == 8 || picture.height == 8) throw std::runtime_error("The picture has a width or height of 8");
  pictures.Add(name, picture);
  return true;
} catch (const std::exception& failure) {
  engine::LogError("error when trying to load sprite: " + file.string() + " - " + failure.what());
  return false;
}

}  // namespace corvantis
