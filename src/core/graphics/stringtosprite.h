#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "engine/graphics/atlas.h"
#include "engine/jobs/job.h"

namespace corvantis {

// Where the pictures stand that content and mods name for a work.
inline constexpr const char* WORK_PICTURES_FOLDER = "Graphics/Icons/Works/";

// Pictures by name: "Vehicles/ve_polcar". They are read at the start, so that no frame waits for one.
class StringToSprite {
 public:
  // The PNG files in a folder below the root, named by their paths without the ending. A broken one is logged.
  void LoadFolder(const std::filesystem::path& root, const std::filesystem::path& folder);
  // Of many small ones that are seldom shown: each is read when it is first asked for, by its file's name alone.
  void OfferFolder(const std::filesystem::path& folder);
  // One that will soon be asked for: it is read on another thread.
  void ReadAhead(const std::string& name);
  // In the place of one that has this name.
  void Add(std::string_view name, const engine::Picture& picture) { atlas_.Add(name, picture); }

  // The pixels that a picture of this size takes.
  static int64_t RoomFor(engine::Vector2Int size) { return engine::Atlas::RoomFor(size.x, size.y, PAGE_SIZE); }

  engine::Sprite defaultSprite;  // for an unknown name
  engine::Sprite GetSprite(std::string_view name) const;
  bool SpriteContains(std::string_view name) const { return static_cast<bool>(Find(name)); }

 private:
  struct Unread {
    std::filesystem::path file;
    engine::Job reading;
  };
  engine::Sprite Find(std::string_view name) const;

  static constexpr int PAGE_SIZE = 2048 + 64;  // most sides are powers of two, and have an edge around them
  engine::Atlas atlas_{PAGE_SIZE, engine::Texture::Filter::MIPMAPS};
  mutable std::map<std::string, Unread, std::less<>> unread_;
  mutable engine::Atlas offered_{1024, engine::Texture::Filter::MIPMAPS};  // small: its mipmaps are made anew for each
};

}  // namespace corvantis
