// What the data folder holds, listed once: "/Mails/mails.xml".
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/tuple.h"

namespace corvantis {

class TmpTextResorces {
 public:
  static const TmpTextResorces& Get();
  explicit TmpTextResorces(std::filesystem::path folder);

  // Sorted.
  std::vector<std::string> fileInStreamingAssets, listDirectorysInStreamingAssets;
  std::vector<std::string> allCallsIdsAllCallsIds;
  std::vector<std::string> allCallsIdsAllCallsIdswith911CallsOnlnywith911Calls;  // ids that only the 911 set has
  std::vector<Tuple<std::string, std::string>> listIncidentTypes;                // names and paths of their files
  // The files of the campaign and of free play; empty where there is none.
  std::string storyModuleListDataCampane, storyModuleListDataFreegame;

  // These take paths with the data folder in front or without it.
  bool HelpFileExistsExists(std::string_view path) const;
  bool HelpDirectoryExists(std::string_view path) const;
  // All files below the folder.
  std::vector<std::string> HelpGetFiles(std::string_view path) const;

 private:
  std::string PathInside(std::string_view path) const;
  std::vector<std::string> NamesOfFoldersIn(const std::string& folder) const;

  std::filesystem::path folder_;
};

}  // namespace corvantis
