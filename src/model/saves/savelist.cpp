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
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "model/saves/gamesaves.h"
#include "model/saves/levelfile.h"
#include "model/saves/savesfolder.h"
#include "story/campaign.h"

namespace corvantis::GameSaves {
namespace {

namespace fs = std::filesystem;

constexpr const char* UNKNOWN_DATA = "?";

int64_t highestNumber = 0;  // that the main thread has seen

fs::path InfoPath(fs::path save) { return save.replace_extension(INFO_ENDING); }

engine::DateTime WrittenAt(const fs::path& file) {
  const engine::DateTime now = engine::TheClock().Now();
  std::error_code gone;
  const fs::file_time_type written = fs::last_write_time(file, gone);
  if (gone) return now;
  return now - std::chrono::duration_cast<std::chrono::milliseconds>(fs::file_time_type::clock::now() - written);
}

// Changes with every write, so that the list needn't read the save itself.
std::string StampOf(const fs::path& save) {
  return engine::Format("{0} {1}", fs::file_size(save), fs::last_write_time(save).time_since_epoch().count());
}

void RenewInfo(const fs::path& save, std::string_view saveText, const SaveData& info) {
  Writes().Add([save, checksum = Crc32::Of(saveText), info] { WriteInfo(save, checksum, info); });
}

std::shared_ptr<SaveData> ParseInfo(const fs::path& save) {
  const auto info = Serializer::ParseJsonFast<SaveData>(engine::ReadFile(InfoPath(save)));
  if (!info || info->saveVersion.empty()) throw std::invalid_argument("It holds no info");
  if (info->number == 0) info->number = info->dateTimestamp;  // of a version that gave no numbers
  return info;
}

std::optional<SaveData> ReadInfo(const fs::path& save) try {
  if (!fs::exists(InfoPath(save))) return std::nullopt;
  const auto info = ParseInfo(save);
  if (info->stamp != StampOf(save)) {  // copied, or written by a game that crashed before it wrote the info
    const std::string text = engine::ReadFile(save, LARGEST_SAVE);
    if (info->checksum != Crc32::Of(text)) return std::nullopt;
    RenewInfo(save, text, *info);
  }
  info->fileName = save.stem();  // the files may have been renamed
  return *info;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not load save info file " + InfoPath(save).string());
  return std::nullopt;
}

std::optional<SaveData> RebuildInfo(const fs::path& save) try {
  const std::string name = save.stem();
  const std::string text = engine::ReadFile(save, LARGEST_SAVE);
  const SaveData info = InfoOf(*LevelFromText(text), name, IsAutosave(save), WrittenAt(save));
  RenewInfo(save, text, info);
  return info;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not reinit save info file " + save.string());
  return std::nullopt;
}

// Earlier versions marked scenarios alone. But whoever wins his first campaign opens the last career stage for all
// games, and the campaign's last autosave is older than that.
bool HasEndedCampaign(const fs::path& save, const SaveData& info) {
  if (!info.isCampane || !info.isAutoSave || info.dutyNumber < LAST_CAMPAIGN_DUTY) return false;
  std::error_code none;
  const auto opened = fs::last_write_time(GetSaveDirectory() / GLOBAL_PROGRESS_FILE, none);
  if (none || opened < fs::last_write_time(save, none)) return false;
  const auto progress = LoadGlobalProgress();
  return progress && progress->maxUnlockedCareerStage == CareerStage::PRINCIPAL;
}

// Nor does anybody want to go on from the middle of a campaign that he has won since.
void MarkEarlierStates(std::vector<SaveData>& list) {
  const auto campaigns = [&] { return list | std::views::filter(&SaveData::isCampane); };
  for (const SaveData& won : campaigns() | std::views::filter(&SaveData::isWon))
    for (SaveData& save : campaigns())
      save.isWon |= save.lat == won.lat && save.lon == won.lon && save.number < won.number;
}

SaveData EntryOf(const fs::path& save) {
  if (const auto info = ReadInfo(save)) return *info;
  if (const auto info = RebuildInfo(save)) return *info;
  engine::LogWarning("ther exits json file that not exits in SaveDataInfo");
  return {.fileName = save.stem(),
          .dateTimestamp = ToTicks(WrittenAt(save)),
          .number = ToTicks(WrittenAt(save)),
          .country = "???",
          .region = "???",
          .problemWhenRead = true,
          .saveVersion = SAVE_VERSION};
}

std::vector<fs::path> SaveFiles() try {
  FinishWriting();
  if (std::error_code none; !fs::is_directory(GetSaveDirectory(), none)) return {};
  std::vector<fs::path> files = engine::ListFiles(GetSaveDirectory(), ".json");
  std::erase_if(files, [](const fs::path& file) {
    const std::string name = file.filename();
    return !name.starts_with(SAVE_PREFIX) || name.ends_with(INFO_ENDING);
  });
  return files;
} catch (const fs::filesystem_error& failure) {
  engine::LogException(failure);
  return {};
}

bool IsListed(std::string_view name) {
  return std::ranges::any_of(SaveFiles(),
                             [&](const fs::path& file) { return file.stem() == name && EntryOf(file).IsValid(); });
}

}  // namespace

bool IsAutosave(const fs::path& save) { return save.stem().native().find("_autosave") != std::string::npos; }

int64_t NextNumber() { return highestNumber = std::max(ToTicks(engine::TheClock().Now()), highestNumber + 1); }

std::optional<int64_t> NumberOf(const fs::path& save) try {
  const auto info = ParseInfo(save);
  return info->stamp == StampOf(save) ? std::optional(info->number) : std::nullopt;
} catch (const std::exception&) {
  return std::nullopt;
}

int DutiesOf(const fs::path& save) try { return ParseInfo(save)->dutyNumber; } catch (const std::exception&) {
  return INT_MAX;
}

bool HasUnsavedDuties(const fs::path& autosave) try {
  const auto info = ParseInfo(autosave);
  int saved = 0;
  for (const fs::path& file : engine::ListFiles(autosave.parent_path(), ".json"))
    if (!IsAutosave(file) && NumberOf(file) == info->playersSave) saved = ParseInfo(file)->dutyNumber;
  return info->stamp != StampOf(autosave) || info->dutyNumber > saved;
} catch (const std::exception&) {
  return true;
}

bool IsOfLaterVersion(const fs::path& save) try {
  return IsLaterVersion(ParseInfo(save)->saveVersion);
} catch (const std::exception&) {
  return false;
}

SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time) {
  SaveData info{.fileName = std::move(name),
                .dateTimestamp = ToTicks(time),
                .number = isAutoSave && level.autosaveNumber ? level.autosaveNumber : ToTicks(time),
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

void WriteInfo(const fs::path& save, uint32_t checksum, SaveData info) {
  info.checksum = checksum;
  info.stamp = StampOf(save);
  engine::WriteFile(InfoPath(save), Serializer::ObjectToJsonFast(info));
}

void MarkAsWon(const LevelData& level) {
  Writes().Add([name = GetAutosaveFieldName(level), number = level.autosaveNumber] {
    const fs::path save = GetSavePath(name);
    if (NumberOf(save) != number) return;
    const auto info = ParseInfo(save);
    info->isWon = true;
    WriteInfo(save, info->checksum, *info);
  });
}

std::vector<SaveData> TryLoadSaveData() {
  std::vector<SaveData> list;
  for (const fs::path& file : SaveFiles()) {
    SaveData& save = list.emplace_back(EntryOf(file));
    highestNumber = std::max(highestNumber, std::min(save.number, INT64_MAX / 2));
    save.isWon |= HasEndedCampaign(file, save);
  }
  MarkEarlierStates(list);
  return list;
}

std::vector<SaveData> NewestFirst() {
  std::vector<SaveData> list = TryLoadSaveData();
  std::ranges::stable_sort(list, std::greater(), &SaveData::number);
  return list;
}

fs::path PathOf(const SaveData& entry) { return GetSaveDirectory() / (entry.fileName + ".json"); }

void CopySave(const fs::path& from, const fs::path& to) {
  engine::WriteFile(to, engine::ReadFile(from, LARGEST_SAVE));
  fs::last_write_time(to, fs::last_write_time(from));  // its info goes by that
  if (std::error_code none; fs::exists(InfoPath(from), none))
    engine::WriteFile(InfoPath(to), engine::ReadFile(InfoPath(from)));
}

void RemoveSave(const fs::path& save) {
  fs::remove(save);
  fs::remove(InfoPath(save));
}

bool DeleteSave(const SaveData& entry) try {
  FinishWriting();
  RemoveSave(PathOf(entry));
  return true;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return false;
}

std::string NextSlotName() {
  const std::string prefix = std::string(SAVE_PREFIX) + "slot";
  std::set<int> taken = {0};
  for (const fs::path& file : SaveFiles()) {
    const std::string name = file.stem();
    int slot = 0;
    if (name.starts_with(prefix)) std::from_chars(name.data() + prefix.size(), name.data() + name.size(), slot);
    taken.insert(slot);
  }
  int slot = *taken.rbegin() < INT_MAX ? *taken.rbegin() + 1 : 1;
  // Also what can't be listed has its name.
  while (taken.contains(slot) || fs::exists(fs::symlink_status(GetSavePath(GetSaveFileFromSlot(slot))))) ++slot;
  return GetSaveFileFromSlot(slot);
}

std::optional<fs::path> GetLastSavePath() {
  return FirstOrNullable(NewestFirst() | std::views::filter(&SaveData::IsValid) | std::views::transform(PathOf));
}

bool HasSave() { return !SaveFiles().empty(); }
bool HasFreeAutosave() { return IsListed(FREE_GAME_AUTOSAVE); }
bool HasCampaignAutosave(std::string_view campaignCity) { return IsListed(GetAutoSaveName(campaignCity)); }

}  // namespace corvantis::GameSaves
