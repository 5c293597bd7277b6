#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

class StoryModule;

// The story of a kind of game. A story with a piece missing can't be played, so any value that doesn't fit throws.
struct StoryModuleListData {
  static constexpr const char* typeName = "StoryModuleListData";
  static void Describe(engine::Members<StoryModuleListData>& members);

  static std::shared_ptr<StoryModuleListData> FromXml(std::string_view data, std::string dataFileName = "story");
  // Below the data folder.
  static std::shared_ptr<StoryModuleListData> FromStreamingAssets(std::string_view filePath);
  // Null, and logged, where the file can't be read.
  static std::shared_ptr<StoryModuleListData> FromFile(const std::filesystem::path& path);

  std::vector<std::shared_ptr<StoryModule>> storyModules;
};

}  // namespace corvantis
