#include <algorithm>
#include <charconv>
#include <climits>
#include <ranges>
#include <set>

#include "calendar/ticks.h"
#include "core/collections/queries.h"
#include "core/serialization/serializer.h"
#include "core/text/crc32.h"
#include "core/text/lxmanager.h"
#include "engine/text/format.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "level/saves/levelfile.h"
#include "level/saves/savesfolder.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "story/campaign.h"

namespace corvantis::GameSaves {
namespace {

namespace fs = std::filesystem;

constexpr const char* UNKNOWN_DATA = "?";
constexpr size_t LARGEST_INFO = 64 << 10;  // it takes half a kilobyte

int64_t highestNumber = 0;          // that the main thread has seen
std::set<std::string> triedInVain;  // saves with their stamps; the program's next version may read them

engine::DateTime WrittenAt(const fs::path& file) {
  const engine::DateTime now = engine::TheClock().Now();
  std::error_code gone;
  const fs::file_time_type written = fs::last_write_time(file, gone);
  if (gone) return now;
  return now - std::chrono::duration_cast<std::chrono::milliseconds>(fs::file_time_type::clock::now() - written);
}

// Changes with every write, so that the list needn't read the save itself.
std::string StampOf(const fs::path& save) {
  std::error_code gone;
  return engine::Format("{0} {1}", fs::file_size(save, gone),
                        fs::last_write_time(save, gone).time_since_epoch().count());
}

// What stands beside the save, though perhaps for an earlier state of it.
std::optional<SaveData> ReadInfo(const fs::path& save) try {
  if (!fs::exists(InfoPath(save))) return std::nullopt;
  const auto info = Serializer::ParseJsonFast<SaveData>(engine::ReadFile(InfoPath(save), LARGEST_INFO));
  if (!info || info->saveVersion.empty()) throw std::invalid_argument("It holds no info");
  if (info->problemWhenRead) return std::nullopt;  // for an earlier version, which wrote that down
  info->fileName = save.stem();                    // the files may have been renamed
  info->isAutoSave = IsAutosave(save);
  if (info->number < 1) info->number = std::max<int64_t>(info->dateTimestamp, 1);  // of a version that gave no numbers
  return *info;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not load save info file " + InfoPath(save).string());
  return std::nullopt;
}

// Campaigns that were won before the end of 2026 have no mark. But whoever wins his first one opens the last career
// stage for all games, and the campaign's last autosave is older than that. Files that were copied don't tell when.
bool HasEndedCampaign(const SaveData& save) {
  if (!save.isCampane || !save.isAutoSave || save.dutyNumber < LAST_CAMPAIGN_DUTY) return false;
  std::error_code none;
  const auto opened = fs::last_write_time(GetSaveDirectory() / GLOBAL_PROGRESS_FILE, none);
  if (none || opened < fs::last_write_time(PathOf(save), none)) return false;
  if (WrittenAt(PathOf(save)) > FromTicks(save.dateTimestamp) + std::chrono::seconds(10)) return false;
  const auto progress = LoadGlobalProgress();
  return progress && progress->maxUnlockedCareerStage == CareerStage::PRINCIPAL;
}

// Of a save that was copied, or written by an earlier version, or by a game that crashed before it wrote the info.
SaveData RenewInfo(const fs::path& save) {
  const std::string text = engine::ReadFile(save, LARGEST_SAVE);
  const uint32_t checksum = Crc32::Of(text);
  std::optional<SaveData> info = ReadInfo(save);
  const bool hasMark = info && info->begun;
  if (!info || info->checksum != checksum) info = InfoOf(*LevelOfSave(text), save, WrittenAt(save));
  if (!info->begun) info->begun = LevelOfSave(text)->startDateTs;
  info->isWon |= !hasMark && HasEndedCampaign(*info);
  info->checksum = checksum;
  Writes().Add([info = *info] { WriteInfo(info); });
  return *info;
}

// It keeps its place in the list: who continues it is offered the backup.
SaveData StandIn(const fs::path& save) {
  engine::LogWarning("ther exits json file that not exits in SaveDataInfo");
  const auto info = ReadInfo(save);
  return {.fileName = save.stem(),
          .dateTimestamp = ToTicks(WrittenAt(save)),
          .number = info ? info->number : 1,
          .country = "???",
          .region = "???",
          .problemWhenRead = true,
          .saveVersion = SAVE_VERSION};
}

SaveData EntryOf(const fs::path& save) try {
  if (const auto info = InfoBeside(save)) return *info;
  return triedInVain.contains(save.string() + StampOf(save)) ? StandIn(save) : RenewInfo(save);
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not reinit save info file " + save.string());
  triedInVain.insert(save.string() + StampOf(save));
  return StandIn(save);
}

bool IsListed(std::string_view name) {
  return std::ranges::any_of(TryLoadSaveData(),
                             [&](const SaveData& save) { return save.fileName == name && save.IsValid(); });
}

void MarkUpTo(int64_t lastNumber, int64_t begun, std::vector<SaveData>& saves) {
  for (SaveData& save : saves)
    if (save.begun == begun && save.number <= lastNumber && !std::exchange(save.isWon, true))
      Writes().Add([save] { WriteInfo(save); });
}

}  // namespace

bool IsAutosave(const fs::path& save) { return save.stem().native().find("_autosave") != std::string::npos; }

fs::path InfoPath(fs::path save) { return save.replace_extension(INFO_ENDING); }

int64_t NextNumber() { return highestNumber = std::max(ToTicks(engine::TheClock().Now()), highestNumber + 1); }

std::vector<fs::path> ListedFiles() try {
  if (!fs::is_directory(GetSaveDirectory())) return {};
  std::vector<fs::path> files = engine::ListFiles(GetSaveDirectory(), ".json");
  std::erase_if(files, [](const fs::path& file) {
    const std::string name = file.filename();
    return !name.starts_with(SAVE_PREFIX) || !IsSaveFile(name);
  });
  return files;
} catch (const fs::filesystem_error& failure) {
  engine::LogException(failure);
  return {};
}

std::optional<SaveData> InfoBeside(const fs::path& save) {
  const auto info = ReadInfo(save);
  return info && info->begun && info->stamp == StampOf(save) ? info : std::nullopt;
}

bool IsOfLaterVersion(const fs::path& save) {
  const auto info = ReadInfo(save);
  return info && IsLaterVersion(info->saveVersion);
}

SaveData InfoOf(const LevelData& level, const fs::path& save, engine::DateTime time) {
  const bool isAutoSave = IsAutosave(save);
  SaveData info{.fileName = save.stem(),
                .dateTimestamp = ToTicks(time),
                .number = !isAutoSave && level.playersSave ? level.playersSave : ToTicks(time),
                .begun = level.startDateTs,
                .country = UNKNOWN_DATA,
                .region = UNKNOWN_DATA,
                .isCampane = level.campaignData.isCampaignPlay,
                .dutyNumber = level.dutyNumber,
                .playersSave = level.playersSave,
                .isAutoSave = isAutoSave,
                .cityName = UNKNOWN_DATA,
                .saveVersion = level.saveVersion.empty() ? SAVE_VERSION : level.saveVersion,
                .isScenario = level.isScenario};
  const DistrictsData* city = level.districtsData.get();
  if (!city) return info;
  info.cityName = city->LocalizedName();
  info.lat = city->lat;
  info.lon = city->lon;
  if (const DistrictBounds* first = city->areas.empty() ? nullptr : city->areas.front().get()) {
    info.region = first->region;
    info.isoCode = first->isoCode;
    info.country = first->country;
  }
  return info;
}

void WriteInfo(SaveData info) {
  info.stamp = StampOf(PathOf(info));
  engine::WriteFile(InfoPath(PathOf(info)), Serializer::ObjectToJsonFast(info));
}

// Nor does anybody want to go on from the middle of a game that he has won since.
void MarkAsWon(int64_t startDateTs) {
  std::vector<SaveData> saves = TryLoadSaveData();
  MarkUpTo(INT64_MAX, startDateTs, saves);
}

std::vector<SaveData> TryLoadSaveData() {
  FinishWriting();
  std::vector<SaveData> list;
  // Saves are numbered by the clock, which may have been wrong by years, then or now. What claims more is the oldest.
  const int64_t highest = ToTicks(engine::TheClock().Now() + std::chrono::years(100));
  for (const fs::path& file : ListedFiles()) {
    SaveData& save = list.emplace_back(EntryOf(file));
    if (save.number > highest) save.number = 1;
    highestNumber = std::max(highestNumber, save.number);
  }
  // Earlier versions marked no more than the last autosave of a game that was won.
  for (const SaveData& save : std::vector(list))
    if (save.isWon) MarkUpTo(save.number, save.begun, list);
  return list;
}

std::vector<SaveData> NewestFirst() {
  std::vector<SaveData> list = TryLoadSaveData();
  std::ranges::stable_sort(list, std::greater(), &SaveData::number);
  return list;
}

fs::path PathOf(const SaveData& entry) { return GetSaveDirectory() / (entry.fileName + ".json"); }

bool DeleteSave(const SaveData& entry) try {
  FinishWriting();
  RemoveSave(PathOf(entry));
  return true;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return false;
}

std::string NextSlotName() {
  FinishWriting();
  const std::string prefix = std::string(SAVE_PREFIX) + "slot";
  int next = 1;
  for (const fs::path& file : ListedFiles()) {
    const std::string name = file.stem();
    int slot = 0;
    if (name.starts_with(prefix)) std::from_chars(name.data() + prefix.size(), name.data() + name.size(), slot);
    if (slot < INT_MAX / 2) next = std::max(next, slot + 1);
  }
  // Also what can't be listed has its name.
  while (fs::exists(fs::symlink_status(GetSavePath(GetSaveFileFromSlot(next))))) ++next;
  return GetSaveFileFromSlot(next);
}

std::optional<fs::path> GetLastSavePath() {
  return FirstOrNullable(NewestFirst() | std::views::filter(&SaveData::IsValid) | std::views::transform(PathOf));
}

bool HasSave() {
  FinishWriting();
  return !ListedFiles().empty();
}

bool HasFreeAutosave() { return IsListed(FREE_GAME_AUTOSAVE); }
bool HasCampaignAutosave(std::string_view campaignCity) { return IsListed(GetAutoSaveName(campaignCity)); }

}  // namespace corvantis::GameSaves
