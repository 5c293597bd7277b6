#include "model/assets/stringtosprite.h"

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"

namespace corvantis {

void StringToSprite::LoadFolder(const std::filesystem::path& root, const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(root / folder)) return engine::LogWarning("No pictures in " + folder.string());
  for (const std::filesystem::path& file : engine::ListFiles(root / folder, ".png")) {
    try {
      Add((folder / file.stem()).generic_string(), engine::LoadPicture(file));
    } catch (const std::exception& failure) {
      engine::LogError(std::string("Error while loading image: ") + failure.what());
    }
  }
}

}  // namespace corvantis
