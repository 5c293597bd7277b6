/*
 * Finds pictures by name in two atlases. LoadFolder fills the first one at once, while OfferFolder
 * only notes where files lie, and Find reads such a file into the second atlas when its name is
 * first asked for. GetSprite puts the default picture in the place of one that is not found.
 */
#include "model/assets/stringtosprite.h"

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"

namespace corvantis {
namespace {

// Catches the failure of a single file, so the rest of a folder is still loaded.
void LoadInto(engine::Atlas& atlas, std::string_view name, const std::filesystem::path& file) {
  try {
    atlas.Add(name, engine::LoadPicture(file));
  } catch (const std::exception& failure) {
    engine::LogError(std::string("Error while loading image: ") + failure.what());
  }
}

}  // namespace

void StringToSprite::LoadFolder(const std::filesystem::path& root, const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(root / folder)) return engine::LogWarning("No pictures in " + folder.string());
  // The folder is part of the name, with forward slashes on every platform.
  for (const std::filesystem::path& file : engine::ListFiles(root / folder, ".png"))
    LoadInto(atlas_, (folder / file.stem()).generic_string(), file);
}

void StringToSprite::OfferFolder(const std::filesystem::path& folder) {
  // Here the name is the file's alone, without its folder. If two folders offer the same name, the
  // later one replaces the earlier.
  for (const std::filesystem::path& file : engine::ListFiles(folder, ".png")) unread_[file.stem()] = file;
}

engine::Sprite StringToSprite::GetSprite(std::string_view name) const {
  const engine::Sprite sprite = Find(name);
  return sprite ? sprite : defaultSprite;
}

engine::Sprite StringToSprite::Find(std::string_view name) const {
  // A picture loaded at the start hides an offered one of the same name, whose file then stays
  // unread.
  if (const engine::Sprite sprite = atlas_.Find(name)) return sprite;
  if (const auto file = unread_.find(name); file != unread_.end()) {
    LoadInto(offered_, name, file->second);
    // Erased only after loading, which still needs the path. It goes even if loading failed, so a
    // broken file is tried and logged once and not at every request.
    unread_.erase(file);
  }
  return offered_.Find(name);
}

}  // namespace corvantis
