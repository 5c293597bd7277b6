#include "mods/modfiles.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <map>

#include "core/graphics/stringtosprite.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"
#include "engine/text/format.h"
#include "mods/modpicture.h"
#include "mods/startrecord.h"

namespace corvantis::ModFiles {
namespace {

namespace fs = std::filesystem;

struct FilePlace {
  ModType type;
  std::string_view extension;
  int folders;  // between the type's and the file
  const char* where;
  int weight;  // what each byte counts: some become a hundred times as large
};
constexpr int DEEPEST = 2;
constexpr FilePlace PLACES[] = {
    {ModType::VEHICLES, ".xml", 0, "vehicles", 8},
    {ModType::VEHICLES, ".png", 0, "vehicles", 0},
    {ModType::LANGUAGES, ".txt", 0, "languages", 1},
    {ModType::FACES, ".png", 1, "faces/<set>", 0},
    {ModType::HATS, ".png", 1, "hats/default or hats/<country code>", 0},
    {ModType::CALLS, ".xml", 1, "calls/<any name>", 4},
    {ModType::CALLS, ".txt", 2, "calls/<any name>/lang", 1},
    {ModType::CALLS, ".ogg", 2, "calls/<any name>/sounds", 0},
    {ModType::CALLS, ".wav", 2, "calls/<any name>/sounds", 0},
    {ModType::INCIDENTS, ".xml", 0, "incidents", 8},
    {ModType::INCIDENTS, ".png", 1, "incidents/WorksIcons", 0},
    {ModType::POPULARITIES, ".csv", 0, "popularities", 8},
    {ModType::POPULARITIES, ".json", 0, "popularities", 8},
};

constexpr int64_t LEAST = 4096;  // bytes or pixels that a file counts, however small

struct Load {
  int64_t bytes = 0, pixels = 0;

  bool FitsInto(const Load& room) const { return bytes <= room.bytes && pixels <= room.pixels; }
  double Share() const { return std::max(double(bytes) / MOST_BYTES, double(pixels) / MOST_PIXELS); }
  Load& operator+=(const Load& other) { return bytes += other.bytes, pixels += other.pixels, *this; }
  Load& operator-=(const Load& other) { return bytes -= other.bytes, pixels -= other.pixels, *this; }
};

struct Entry {
  bool isFolder = false;
  Load load;
};
using Entries = std::map<fs::path, Entry>;

Entries admitted;

void Warn(const fs::path& file, const std::string& mistake) { engine::LogWarning(file.string() + ": " + mistake); }

// Null, and the mistake in the log, for what nobody reads there.
const FilePlace* PlaceOf(ModType type, const fs::path& file, int folders) {
  if (file.filename() == "voices.txt") {
    Warn(file, "the game can't speak, a mod's call brings its recordings in sounds");
    return nullptr;
  }
  std::string known;
  for (const FilePlace& place : PLACES) {
    if (place.type != type) continue;
    if (engine::EqualIgnoringCase(place.extension, file.extension().native())) {
      if (place.folders == folders) return &place;
      Warn(file, std::string("nobody reads it here, it belongs in ") + place.where);
      return nullptr;
    }
    known.append(known.empty() ? "" : " or ").append(place.extension);
  }
  Warn(file, "nobody reads such a file, expected " + known);
  return nullptr;
}

// One whose size can't be told counts as the largest; one that is refused for its size takes nothing.
int64_t PixelsOf(const fs::path& file, int64_t bytes) {
  constexpr int BYTES_OF_A_PIXEL = 4;
  std::array<uint8_t, 1 << 16> start;
  std::ifstream stream(file, std::ios::binary);
  stream.read(reinterpret_cast<char*>(start.data()), start.size());
  engine::Vector2Int size = engine::SizeOfPicture({start.data(), static_cast<size_t>(stream.gcount())});
  if (size.x == 0 || size.y == 0) size = {MAX_MOD_PICTURE_SIDE, MAX_MOD_PICTURE_SIDE};
  const bool isRead = std::max(size.x, size.y) <= MAX_MOD_PICTURE_SIDE;
  return std::max(isRead ? StringToSprite::RoomFor(size) : 0, bytes / BYTES_OF_A_PIXEL);
}

Load Weigh(const fs::path& file, const FilePlace& place) {
  std::error_code gone;
  auto bytes = static_cast<int64_t>(fs::file_size(file, gone));
  if (gone) return {};
  if (bytes == 0 && fs::is_symlink(file, gone)) bytes = engine::LARGEST_TEXT;  // /proc has files without a size
  if (place.extension == ".png") return {.pixels = std::max(PixelsOf(file, bytes), LEAST)};
  return {.bytes = std::max(bytes, LEAST) * place.weight};
}

// What one mod brings.
class Delivery {
 public:
  Delivery(const ModConfig& mod, int& filesLeft)
      : filesLeft_(filesLeft), fewestLeft_(std::max(filesLeft - MOST_FILES_OF_A_MOD, 0)) {
    for (size_t index = 0; index < mod.modTypes.size(); ++index) {
      StartRecord::Reading(mod.typeFolders[index]);
      Look(mod.modTypes[index], mod.typeFolders[index], 0);
    }
  }

  double Share() const { return load_.Share(); }

  void AdmitInto(Load& room) {
    int leftOut = 0;
    const fs::path* first = nullptr;
    for (auto& [path, entry] : entries_)
      if (entry.load.FitsInto(room))
        room -= entry.load, admitted.emplace(path, entry);
      else if (leftOut++ == 0)
        first = &path;
    if (leftOut > 0)
      engine::LogError(engine::Format("{0}: the mod is too large. Files left out from here on: {1}; see docs/limits.md",
                                      first->string(), leftOut));
  }

 private:
  void Look(ModType type, const fs::path& folder, int folders) try {
    if (!Counts(folder)) return;
    std::error_code nowhere;  // a link may lead there
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
      if (!Counts(folder)) return;
      if (entry.path().filename().native().starts_with('.')) continue;
      if (entry.is_directory(nowhere)) {
        entries_.emplace(entry.path(), Entry{.isFolder = true});
        if (folders <= DEEPEST) Look(type, entry.path(), folders + 1);
      } else if (entry.is_regular_file(nowhere)) {
        if (const FilePlace* place = PlaceOf(type, entry.path(), folders))
          Add(entry.path(), Weigh(entry.path(), *place));
      }
    }
  } catch (const fs::filesystem_error& failure) {
    engine::LogWarning("error when loading mod: " + folder.string() + " - " + failure.what());
  }

  // False once there are too many.
  bool Counts(const fs::path& folder) {
    if (isFull_) return false;
    isFull_ = filesLeft_ == fewestLeft_;
    if (isFull_)
      Warn(folder, "there are too many files, the rest of the mod is left out");
    else
      --filesLeft_;
    return !isFull_;
  }

  void Add(const fs::path& file, const Load& load) {
    entries_.emplace(file, Entry{.load = load});
    load_ += load;
  }

  int& filesLeft_;
  const int fewestLeft_;
  bool isFull_ = false;
  Entries entries_;
  Load load_;
};

std::vector<fs::path> In(const fs::path& folder, bool folders) {
  std::vector<fs::path> found;
  for (auto entry = admitted.upper_bound(folder); entry != admitted.end(); ++entry) {
    const fs::path& path = entry->first;
    if (!path.native().starts_with(folder.native() + '/')) break;
    if (entry->second.isFolder == folders && path.parent_path() == folder) found.push_back(path);
  }
  return found;
}

}  // namespace

void Admit(const std::vector<ModConfig>& mods) {
  admitted.clear();
  int filesLeft = MOST_FILES;
  std::vector<Delivery> deliveries;
  for (const ModConfig& mod : mods) deliveries.emplace_back(mod, filesLeft);
  std::vector<Delivery*> lightestFirst;
  for (Delivery& delivery : deliveries) lightestFirst.push_back(&delivery);
  std::ranges::stable_sort(lightestFirst, {}, &Delivery::Share);
  Load room{.bytes = MOST_BYTES, .pixels = MOST_PIXELS};
  for (Delivery* delivery : lightestFirst) delivery->AdmitInto(room);
}

std::vector<fs::path> FilesIn(const fs::path& folder, std::string_view extension) {
  StartRecord::Reading(folder);
  std::vector<fs::path> files = In(folder, false);
  std::erase_if(files,
                [&](const fs::path& file) { return !engine::EqualIgnoringCase(file.extension().native(), extension); });
  return files;
}

std::vector<fs::path> FoldersIn(const fs::path& folder) { return In(folder, true); }

}  // namespace corvantis::ModFiles
