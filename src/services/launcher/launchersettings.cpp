#include "services/launcher/launchersettings.h"

#include <map>

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/net/address.h"
#include "engine/net/http.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

constexpr const char* LAUNCHER_DIR_NAME = "Launcher";
constexpr const char* SETTINGS_FILE = "launcherSettings.json";
constexpr size_t MOST_GAMES = 24, LONGEST_ID = 20, MOST_BYTES = 4 << 20;

fs::path Fetched(const std::string& name) { return engine::GameFolders().user / LAUNCHER_DIR_NAME / name; }
fs::path Shipped(const std::string& name) { return engine::GameFolders().data / LAUNCHER_DIR_NAME / name; }

bool IsGameId(const std::string& id) {
  return !id.empty() && id.size() <= LONGEST_ID && id.find_first_not_of("0123456789") == id.npos;
}

void KeepIfWebPage(std::string& address) {
  if (!engine::IsWebPage(address)) address.clear();
}

std::optional<std::string> Download(const std::string& address, std::stop_token stop) {
  const engine::HttpResponse answer = engine::Fetch({.address = address, .maxBytes = MOST_BYTES}, stop);
  if (!answer.IsOk()) engine::Log(answer.error + ": " + address);
  return answer.IsOk() ? std::optional(answer.body) : std::nullopt;
}

// Nothing is kept of a list whose pictures can't all be had. Its own file is the last by name, and so written last.
void DownloadAll(const WebServiceConfig& servers, std::stop_token stop) {
  const auto list = Download(WebAddress(servers.launcherServer, "launcher/CorvantisMobDemo.json"), stop);
  if (!list) return;
  std::map<fs::path, std::string> files = {{Fetched(SETTINGS_FILE), *list}};
  for (const ListedGame& game : LauncherSettings::Parse(*list).games) {
    if (servers.storePictureServer.empty()) break;
    const auto picture =
        Download(WebAddress(servers.storePictureServer, "steam/apps/" + game.id + "/header.jpg"), stop);
    if (!picture) return;
    files[Fetched(game.id + ".jpg")] = *picture;
  }
  for (const auto& [file, bytes] : files) engine::WriteFile(file, bytes);
}

}  // namespace

void ListedGame::Describe(engine::Members<ListedGame>& m) { m("id", &ListedGame::id)("link", &ListedGame::link); }

std::string ListedGame::Address() const {
  const std::string& store = Config::instance().devConfig.webService->storeServer;
  return link.empty() && !store.empty() ? WebAddress(store, "app/" + id) : link;
}

fs::path ListedGame::PictureFile() const {
  for (const fs::path& file : {Fetched(id + ".jpg"), Shipped(id + ".jpg")})
    if (fs::exists(file)) return file;
  return {};
}

void LauncherSettings::Describe(engine::Members<LauncherSettings>& m) {
  m("publisherName", &LauncherSettings::publisherName)("publisherWebsite", &LauncherSettings::publisherWebsite);
  m("timeToLoad", &LauncherSettings::timeToLoad)("steamAppsIds", &LauncherSettings::games);
}

LauncherSettings LauncherSettings::Parse(const std::string& json) {
  const auto settings = Serializer::ParseJsonFast<LauncherSettings>(json);
  if (!settings) throw std::invalid_argument("The list of other games is empty");
  std::erase_if(settings->games, [](const ListedGame& game) { return !IsGameId(game.id); });
  if (settings->games.size() > MOST_GAMES) settings->games.resize(MOST_GAMES);
  for (ListedGame& game : settings->games) KeepIfWebPage(game.link);
  KeepIfWebPage(settings->publisherWebsite);
  return *settings;
}

LauncherSettings LauncherSettings::Read() {
  for (const fs::path& file : {Fetched(SETTINGS_FILE), Shipped(SETTINGS_FILE)}) try {
      if (fs::exists(file)) return Parse(engine::ReadFile(file));
    } catch (const std::exception& failure) {
      engine::LogWarning(file.string() + ": " + failure.what());
    }
  return {};
}

engine::Job RefreshLauncher() {
  const WebServiceConfig& servers = *Config::instance().devConfig.webService;
  if (servers.launcherServer.empty()) return {};
  const auto report = [](std::future<void> result) {
    try {
      result.get();
    } catch (const std::exception& failure) {
      engine::LogWarning(std::string("The list of other games was not renewed: ") + failure.what());
    }
  };
  return engine::Jobs::Current().Run([servers](std::stop_token stop) { DownloadAll(servers, stop); }, report,
                                     engine::JobKind::WAITING);
}

}  // namespace corvantis
