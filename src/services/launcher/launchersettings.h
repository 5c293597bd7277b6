// What the panel of other games lists. The list that ships is empty.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/members.h"
#include "engine/jobs/jobs.h"

namespace corvantis {

struct ListedGame {
  static constexpr const char* typeName = "ListedGame";
  static void Describe(engine::Members<ListedGame>& members);

  std::string id;    // in the store
  std::string link;  // empty: its page there

  std::string Address() const;                // empty where there is no store
  std::filesystem::path PictureFile() const;  // the fetched one, else a shipped one; empty without either
};

struct LauncherSettings {
  static constexpr const char* typeName = "LauncherSettings";
  static void Describe(engine::Members<LauncherSettings>& members);

  // The list comes from outside and names files and pages. So a game whose id isn't all digits is dropped, and so is
  // an address that is no web page. Throws for what is no JSON.
  static LauncherSettings Parse(const std::string& json);
  // The list that was fetched last, else the shipped one.
  static LauncherSettings Read();

  std::string publisherName, publisherWebsite;
  float timeToLoad = 0;  // seconds that the panel's circle turns for
  std::vector<ListedGame> games;
};

// Fetches the list and its pictures from `launcherServer`, for the next time that the panel opens.
[[nodiscard]] engine::Job RefreshLauncher();

}  // namespace corvantis
