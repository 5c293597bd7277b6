/*
 * Keeps pictures in two atlases and finds them by name. LoadFolder and Add fill atlas_ at once;
 * OfferFolder only notes files in unread_, and each moves to offered_ when Find first needs it or
 * when ReadAhead has read it. Lookups go through Find, which asks atlas_ first, so a picture there
 * hides an offered one of the same name.
 */
#include "core/graphics/stringtosprite.h"

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"
#include "engine/jobs/jobs.h"

namespace corvantis {
namespace {

void LoadInto(engine::Atlas& atlas, std::string_view name, const std::filesystem::path& file) {
  // Caught for each file, so that one broken picture doesn't end the loading of a whole folder.
  try {
    atlas.Add(name, engine::LoadPicture(file));
  } catch (const std::exception& failure) {
    engine::LogError(std::string("Error while loading image: ") + failure.what());
  }
}

}  // namespace

void StringToSprite::LoadFolder(const std::filesystem::path& root, const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(root / folder)) return engine::LogWarning("No pictures in " + folder.string());
  for (const std::filesystem::path& file : engine::ListFiles(root / folder, ".png"))
    LoadInto(atlas_, (folder / file.stem()).generic_string(), file);
}

void StringToSprite::OfferFolder(const std::filesystem::path& folder) {
  for (const std::filesystem::path& file : engine::ListFiles(folder, ".png")) unread_[file.stem()].file = file;
}

void StringToSprite::ReadAhead(const std::string& name) {
  const auto unread = unread_.find(name);
  // Nothing to do for a name that was never offered, was already read or is being read now.
  if (unread == unread_.end() || unread->second.reading.IsRunning()) return;
  // The path is copied into the job, so the reading doesn't reach into unread_.
  const auto read = [file = unread->second.file](std::stop_token) { return engine::LoadPicture(file); };
  const auto keep = [this, name](std::future<engine::Picture> picture) {
    // If the reading threw, get() throws it again here, before anything is added.
    offered_.Add(name, picture.get());
    unread_.erase(name);
  };
  unread->second.reading = engine::Jobs::Current().Run(read, keep);
}

engine::Sprite StringToSprite::GetSprite(std::string_view name) const {
  const engine::Sprite sprite = Find(name);
  return sprite ? sprite : defaultSprite;
}

engine::Sprite StringToSprite::Find(std::string_view name) const {
  if (const engine::Sprite sprite = atlas_.Find(name)) return sprite;
  if (const auto file = unread_.find(name); file != unread_.end()) {
    LoadInto(offered_, name, file->second.file);
    // Erased even when the loading failed, so a broken file is tried and logged once, not at each
    // lookup.
    unread_.erase(file);
  }
  return offered_.Find(name);
}

}  // namespace corvantis
