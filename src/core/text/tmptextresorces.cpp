#include "core/text/tmptextresorces.h"

#include <algorithm>
#include <iterator>

#include "config/config.h"
#include "config/storyconfig.h"
#include "engine/files/folders.h"

namespace corvantis {

const TmpTextResorces& TmpTextResorces::Get() {
  static TmpTextResorces index(engine::GameFolders().data);
  if (index.folder_ != engine::GameFolders().data) index = TmpTextResorces(engine::GameFolders().data);
  return index;
}

TmpTextResorces::TmpTextResorces(std::filesystem::path folder) : folder_(std::move(folder)) {
  constexpr auto OPTIONS = std::filesystem::directory_options::follow_directory_symlink;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder_, OPTIONS))
    (entry.is_directory() ? listDirectorysInStreamingAssets : fileInStreamingAssets)
        .push_back(PathInside(entry.path().string()));
  std::ranges::sort(fileInStreamingAssets);
  std::ranges::sort(listDirectorysInStreamingAssets);

  allCallsIdsAllCallsIds = NamesOfFoldersIn("/Calls/");
  std::ranges::set_difference(NamesOfFoldersIn("/Calls_911/"), allCallsIdsAllCallsIds,
                              std::back_inserter(allCallsIdsAllCallsIdswith911CallsOnlnywith911Calls));

  for (const std::string& file : HelpGetFiles("/Incidents"))
    if (const std::filesystem::path path(file); path.extension() == ".xml")
      listIncidentTypes.emplace_back(path.stem(), file);
  const auto ifThere = [&](const StoryModuleConfig& stories) {
    const std::string path = "/" + stories.StoryModulesPath;
    return HelpFileExistsExists(path) ? path : "";
  };
  const StoryModulesConfig& stories = *Config::instance().devConfig.storyModulesConfig;
  storyModuleListDataCampane = ifThere(stories.campaign);
  storyModuleListDataFreegame = ifThere(stories.freegame);
}

std::string TmpTextResorces::PathInside(std::string_view path) const {
  const std::string root = folder_.string();
  if (path.starts_with(root)) path.remove_prefix(root.size());
  std::string inside(path);
  std::ranges::replace(inside, '\\', '/');
  return inside;
}

std::vector<std::string> TmpTextResorces::NamesOfFoldersIn(const std::string& folder) const {
  std::vector<std::string> names;
  for (const std::string& path : listDirectorysInStreamingAssets)
    if (path.starts_with(folder) && path.find('/', folder.size()) == path.npos)
      names.push_back(path.substr(folder.size()));
  return names;
}

bool TmpTextResorces::HelpFileExistsExists(std::string_view path) const {
  return std::ranges::binary_search(fileInStreamingAssets, PathInside(path));
}

bool TmpTextResorces::HelpDirectoryExists(std::string_view path) const {
  return std::ranges::binary_search(listDirectorysInStreamingAssets, PathInside(path));
}

std::vector<std::string> TmpTextResorces::HelpGetFiles(std::string_view path) const {
  std::string folder = PathInside(path);
  if (!folder.ends_with('/')) folder += '/';
  std::vector<std::string> files;
  std::ranges::copy_if(fileInStreamingAssets, std::back_inserter(files),
                       [&](const std::string& file) { return file.starts_with(folder); });
  return files;
}

}  // namespace corvantis
