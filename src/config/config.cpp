/*
 * Loads, saves and resets the two trees of settings, the developer's and the player's, each from a
 * JSON file in the player's folder, and reads the dispatchers' settings from the game's data. A
 * file is parsed over the defaults, corrected, and written back if its text would now differ; one
 * that can't be read is set aside for a file of defaults. Saving hands the text to a writer for
 * each type, whose answer may come late. It sets a shared flag that stops a later load from
 * replacing player settings that never reached the disk.
 */
#include "config/config.h"

#include <exception>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <system_error>

#include "config/dispatcherconfig.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "core/device/systemscore.h"
#include "core/serialization/serializer.h"
#include "core/text/commonlanguages.h"
#include "core/text/lang.h"
#include "engine/app/application.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/jobs/latestfile.h"
#include "engine/text/words.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

constexpr const char* DEV_FILE = "Config/devConfig.json";
constexpr const char* PLAYER_FILE = "Config/playerConfig.json";
// Looked up in the folder of the game's data, whereas the two above belong to the player's folder.
constexpr const char* DISPATCHER_FILE = "Config/dispatchers.json";

// Skips a UTF-8 byte order mark and white space and then looks at the first character only;
// whether the rest is well formed shows in the reading.
bool IsObject(std::string_view json) {
  if (json.starts_with("\xEF\xBB\xBF")) json.remove_prefix(3);
  return engine::Trimmed(json).starts_with('{');
}

// What the text lacks keeps its default; what it has too much is logged, so that a misspelt name is found.
template <class T>
T Parse(std::string_view json, const std::string& source, engine::Problems& problems) {
  // An empty file or a bare list ends here and counts as unreadable.
  if (!IsObject(json)) throw std::invalid_argument("there are no settings in it");
  T settings;
  engine::ReadGraph(engine::TypeOf<T>(), &settings, json, problems, Serializer::LARGEST_NUMBER);
  for (const engine::Problem& problem : problems) engine::LogWarning(source + ": " + problem.text);
  return settings;
}

template <class T>
T Parse(std::string_view json, const std::string& source) {
  engine::Problems logged;
  return Parse<T>(json, source, logged);
}

// Overloads, so that the LoadConfigFile template can correct either tree with the same call.
void Correct(DevConfig& settings) { settings.Correct(); }
void Correct(PlayerConfig& settings) {
  if (settings.preferredLanguage.empty()) settings.preferredLanguage = CommonLanguages::EN_US;
  // Earlier versions wrote down a limit that nobody had asked for.
  GameplayOptions& gameplay = settings.options.gameplay;
  // The limit stays on only together with orientationWasDetermined.
  gameplay.limit30FPS = gameplay.limit30FPS && gameplay.orientationWasDetermined;
}

// Without a folder for the player, as in most tests, there are no files.
bool HasFiles() { return !engine::GameFolders().user.empty(); }

// The static is separate for each T, so a load that waits for its own writer isn't held up by the
// other settings.
template <class T>
engine::LatestFile& Writer() {
  static engine::LatestFile writer;
  return writer;
}

// The text is made before this returns, so later changes to `settings` don't get into the write.
// Without a folder nothing is written and `ended` isn't called.
template <class T>
void SaveConfigFile(const T& settings, const char* name, Config::Ended ended = {}) {
  if (!HasFiles()) return;
  engine::Log("SaveConfigFile");
  Writer<T>().Write(engine::GameFolders().user / name, Serializer::ObjectToJson(settings, true), std::move(ended));
}

// Whoever wrote it by hand finds the misspelt lines there.
void KeepText(const fs::path& file, std::string_view text) {
  const fs::path kept = file.native() + ".old";
  engine::WriteFile(kept, text);
  engine::LogWarning(file.string() + " is written anew; as it was it is kept as " + kept.filename().string());
}

// None where there is no file, or none that can be read: that one is kept under another name, and the defaults take its
// place.
template <class T>
std::optional<T> LoadConfigFile(const char* name) {
  // A save may still be on its way to the disk; read too early, the file could hold the older
  // text.
  Writer<T>().Finish();
  const fs::path file = engine::GameFolders().user / name;
  std::error_code outOfReach;
  // With an error code an unreachable folder counts as no file instead of throwing.
  if (!HasFiles() || !fs::exists(file, outOfReach)) return {};
  try {
    const std::string text = engine::ReadFile(file);
    engine::Problems problems;
    T settings = Parse<T>(text, name, problems);
    Correct(settings);
    // Has to come before the save below, which writes only what the type knows and would lose the
    // lines that caused problems.
    if (!problems.empty()) KeepText(file, text);
    // Adds settings the file lacked and corrected values; an unchanged file isn't touched.
    if (Serializer::ObjectToJson(settings, true) != text) SaveConfigFile(settings, name);
    return settings;
  } catch (const std::exception& failure) {
    engine::LogError(std::string("Error when loading config ") + T::typeName + ": " + failure.what());
  }
  engine::Guarded([&] {
    // First, since the defaults would otherwise overwrite the unreadable file. If this throws,
    // they aren't written.
    engine::SetAside(file);
    SaveConfigFile(T(), name);
  });
  return {};
}

}  // namespace

Config& Config::instance() {
  static Config config;
  return config;
}

Config::Config() { Load(); }
Config::~Config() = default;

void Config::Load() {
  engine::Log("Loading the settings");
  // Before the dispatchers, whose settings live inside devConfig.game and would be lost if the
  // tree were replaced after them.
  LoadDevConfig();
  LoadDispatcherConfig();
  LoadPlayerConfig();
  if (engine::Application* application = engine::Application::Current())
    application->runInBackground = devConfig.runInBackground;
  if (!HasFiles()) return;
  std::error_code failure;
  fs::create_directories(engine::GameFolders().user / "Maps", failure);
  if (failure) engine::LogError("There is no folder for maps: " + failure.message());
}

void Config::LoadDevConfig() {
  const std::optional<DevConfig> read = LoadConfigFile<DevConfig>(DEV_FILE);
  if (!read) return LoadDefaultDevConfig();
  const bool current = read->overrideProdConfigVersion == DevConfig::curentVersionConfig;
  engine::Log(current ? "devConfig.overrideProdConfigVersion == DevConfig.curentVersionConfig"
                      : "devConfig.overrideProdConfigVersion != DevConfig.curentVersionConfig");
  // Another version discards the whole file, not single values. A file without the number reads as
  // 0, which isn't the current 1, so the built-in settings apply.
  devConfig = current ? *read : DevConfig();
}

// Goes back to the built-in values first, so that a missing folder or a failed read doesn't leave
// those of an earlier load.
void Config::LoadDispatcherConfig() {
  *devConfig.game->dispatcherConfig = {};
  if (engine::GameFolders().data.empty()) return;
  try {
    *devConfig.game->dispatcherConfig =
        Parse<DispatcherConfig>(engine::ReadFile(engine::GameFolders().data / DISPATCHER_FILE), DISPATCHER_FILE);
  } catch (const std::exception& failure) {
    engine::LogError(std::string("The dispatchers keep their built-in settings: ") + failure.what());
  }
}

void Config::LoadPlayerConfig() {
  // The last save failed, so memory is newer than the file, and reading would throw the player's
  // changes away.
  if (*isPlayerUnsaved_) return;
  if (std::optional<PlayerConfig> read = LoadConfigFile<PlayerConfig>(PLAYER_FILE))
    playerConfig = std::move(*read);
  else
    LoadDefaultPlayerConfig();
}

void Config::LoadDefaultDevConfig() {
  devConfig = {};
  devConfig.overrideProdConfigVersion = DevConfig::curentVersionConfig;
}

void Config::LoadDefaultPlayerConfig() {
  playerConfig = {};
  playerConfig.preferredLanguage = Lang::GetDefaultLanguage();
  SetDefaultGraphicOptions(playerConfig.options.graphics);
  // Replaces the plain defaults that LoadConfigFile may just have written, which lack the
  // machine's language.
  SavePlayerConfig();
}

void Config::SavePlayerConfig(Ended ended) {
  // Holds the flag by shared pointer and not through `this`, so the answer may come after the
  // Config is gone. The flag is set before `ended` runs.
  SaveConfigFile(playerConfig, PLAYER_FILE, [isUnsaved = isPlayerUnsaved_, ended = std::move(ended)](bool saved) {
    *isUnsaved = !saved;
    if (ended) ended(saved);
  });
}

void Config::SaveDeveloperUseOnly() {
  // Without the current version the next load would ignore the file.
  devConfig.overrideProdConfigVersion = DevConfig::curentVersionConfig;
  SaveConfigFile(devConfig, DEV_FILE);
  SavePlayerConfig();
}

// The dispatchers' settings go back to the built-in ones as well, being part of devConfig, until
// the next Load reads their file.
void Config::Reset() {
  LoadDefaultDevConfig();
  LoadDefaultPlayerConfig();
  SaveDeveloperUseOnly();
}

// Copies single members from a fresh PlayerConfig, so what isn't named here, such as the language,
// stays.
void Config::ResetPlayerOptions(Ended ended) {
  const PlayerConfig usual;
  playerConfig.options = usual.options;
  playerConfig.preferredControlsType = usual.preferredControlsType;
  playerConfig.display.searchAreasEnable = usual.display.searchAreasEnable;
  playerConfig.display.extraUnitInfoEnable = usual.display.extraUnitInfoEnable;
  playerConfig.tutorialsToSkip.clear();
  playerConfig.idCallsRatingStars.clear();
  SavePlayerConfig(std::move(ended));
}

// Parses and corrects a separate tree, so a throw leaves devConfig as it was. The version isn't
// compared, and nothing is saved.
void Config::UseGameConfig(std::string_view json) {
  auto settings = Parse<DevConfig>(json, "settings of this game");
  settings.Correct();
  devConfig.TakeRules(settings);
}

void Config::Describe(engine::Members<Config>& m) {
  // Binds the holder, because C++ has no pointer to a member that is a reference, as playerConfig
  // is.
  m("devConfig", &Config::devConfig)("playerConfig", &Config::player_);
}

}  // namespace corvantis
