#include "core/serialization/serializer.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "level/saves/savesfolder.h"
#include "story/scenariosprogress.h"

namespace corvantis::GameSaves {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view GLOBAL_UNREADABLE = "Unable to load global progress";
constexpr std::string_view SCENARIOS_UNREADABLE = "Unable to load scenarios progress";

template <class T>
std::shared_ptr<T> Read(const fs::path& file, std::string_view complaint) try {
  return fs::exists(file) ? Serializer::LoadObjectGraph<T>(file) : std::make_shared<T>();
} catch (const std::exception& failure) {
  engine::LogError(complaint);
  engine::LogException(failure);
  return nullptr;
}

// Before the file is replaced.
template <class T>
std::shared_ptr<T> ReadOrSetAside(const fs::path& file, std::string_view complaint) {
  if (const auto stored = Read<T>(file, complaint)) return stored;
  engine::SetAside(file);
  return std::make_shared<T>();
}

}  // namespace

void SaveGlobalProgress(const ProgressData& progress) {
  ProgressData gained;  // without the shops' lists, which are the main thread's
  gained.Merge(progress);
  Writes().Add([gained, file = GetSaveDirectory() / GLOBAL_PROGRESS_FILE] {
    const auto stored = ReadOrSetAside<ProgressData>(file, GLOBAL_UNREADABLE);
    if (stored->Merge(gained) || !fs::exists(file)) Serializer::SaveObjectGraph(file, *stored);
  });
}

void SaveScenarioProgress(const ScenariosProgress& progress) {
  Writes().Add([progress, file = GetSaveDirectory() / SCENARIOS_FILE] {
    try {
      ReadOrSetAside<ScenariosProgress>(file, SCENARIOS_UNREADABLE);
      Serializer::SaveObjectGraph(file, progress);
    } catch (const std::exception& failure) {
      engine::LogWarning(std::string("Error trying to save scenario progress - ") + failure.what());
    }
  });
}

std::shared_ptr<ProgressData> LoadGlobalProgress() {
  FinishWriting();
  return Read<ProgressData>(GetSaveDirectory() / GLOBAL_PROGRESS_FILE, GLOBAL_UNREADABLE);
}

std::shared_ptr<ScenariosProgress> LoadScenarioProgress() {
  FinishWriting();
  return Read<ScenariosProgress>(GetSaveDirectory() / SCENARIOS_FILE, SCENARIOS_UNREADABLE);
}

}  // namespace corvantis::GameSaves
