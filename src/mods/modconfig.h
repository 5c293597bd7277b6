#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enumerators.h"
#include "engine/base/members.h"

namespace corvantis {

// The folders that a mod can have, in any letter case.
enum class ModType { LANGUAGES, POPULARITIES, VEHICLES, INCIDENTS, FACES, HATS, CALLS };
ENUMERATORS(ModType, LANGUAGES, POPULARITIES, VEHICLES, INCIDENTS, FACES, HATS, CALLS)
std::optional<ModType> TypeOfFolder(const std::filesystem::path& folder);

// One mod, as its "config.json" describes it.
struct ModConfig {
  static constexpr const char* typeName = "ModConfig";
  static void Describe(engine::Members<ModConfig>& members);

  static constexpr const char* CONFIG_FILE = "config.json";

  // Makes the file where it is missing or unreadable, and keeps its types up to date, as far as it can be written;
  // nothing is where a link leads out of the mods' folder. Throws where the folder can't be read.
  static ModConfig Load(const std::filesystem::path& directory);
  // As a service delivered it: the file is only read, and has only the types that it names. Throws where that fails.
  static ModConfig LoadWorkshopItem(const std::filesystem::path& directory);

  std::string title, desc, language, visibility;
  std::optional<uint64_t> itemId;  // of a published one
  std::vector<ModType> modTypes;
  int order = 0;  // lower ones load first

  // Not saved.
  std::vector<std::filesystem::path> typeFolders;  // for each of `modTypes`
  std::filesystem::path thumbnail;                 // the first picture beside the file, if any
  bool isWorkshopItem = false;
};

}  // namespace corvantis
