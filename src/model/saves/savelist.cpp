#include <sys/stat.h>

#include <algorithm>
#include <cerrno>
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
constexpr size_t LARGEST_INFO = 64 << 10;      // it takes half a kilobyte
constexpr size_t MOST_UNREADABLE = 128 << 20;  // bytes of saves that one look at the list tries in vain

int64_t highestNumber = 0;  // that the main thread has seen

fs::path InfoPath(fs::path save) { return save.replace_extension(INFO_ENDING); }

engine::DateTime WrittenAt(const fs::path& file) {
  const engine::DateTime now = engine::TheClock().Now();
  std::error_code gone;
  const fs::file_time_type written = fs::last_write_time(file, gone);
  if (gone) return now;
  return now - std::chrono::duration_cast<std::chrono::milliseconds>(fs::file_time_type::clock::now() - written);
}

// Changes with every write, so that the list needn't read the save itself. No archive can choose the inode, so none
// brings a file to which the info beside it belongs. Backups and cloud services leave it as it is, unlike the ctime.
std::string StampOf(const fs::path& save) {
  struct stat file;
  if (stat(save.c_str(), &file) != 0) throw fs::filesystem_error("stat", save, {errno, std::generic_category()});
  return engine::Format("{0} {1} {2} {3}", file.st_size, file.st_mtim.tv_sec, file.st_mtim.tv_nsec, file.st_ino);
}

// Saves are numbered by the clock, which may have been wrong by years, then or now; the next save is newer all the
// same. What claims more is the oldest.
int64_t Believable(int64_t number) {
  return number <= ToTicks(engine::TheClock().Now() + std::chrono::years(100)) ? std::max<int64_t>(number, 1) : 1;
}

// Of a save that wasn't written here, or not with this info.
SaveData RenewInfo(const fs::path& save, std::string_view saveText, SaveData info) {
  info.fileName = save.stem();  // the files may have been renamed
  info.number = Believable(info.number);
  info.origin = SaveOrigin::ELSEWHERE;
  Writes().Add([save, checksum = Crc32::Of(saveText), info] { WriteInfo(save, checksum, info); });
  return info;
}

std::shared_ptr<SaveData> ParseInfo(const fs::path& save) {
  const auto info = Serializer::ParseJsonFast<SaveData>(engine::ReadFile(InfoPath(save), LARGEST_INFO));
  if (!info || info->saveVersion.empty()) throw std::invalid_argument("It holds no info");
  if (info->number == 0) info->number = info->dateTimestamp;  // of a version that gave no numbers
  return info;
}

// Copied, or written by a game that crashed before it wrote the info.
std::optional<SaveData> AdoptInfo(const fs::path& save, std::string_view text) try {
  if (!fs::exists(InfoPath(save))) return std::nullopt;
  const auto info = ParseInfo(save);
  return info->checksum == Crc32::Of(text) ? std::optional(RenewInfo(save, text, *info)) : std::nullopt;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not load save info file " + InfoPath(save).string());
  return std::nullopt;
}

std::optional<SaveData> RebuildInfo(const fs::path& save, std::string_view text) try {
  return RenewInfo(save, text, InfoOf(*LevelFromText(text), save.stem(), IsAutosave(save), WrittenAt(save)));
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
  const auto isWonHere = [](const SaveData& save) { return save.isWon && save.origin != SaveOrigin::ELSEWHERE; };
  for (const SaveData& won : campaigns() | std::views::filter(isWonHere))
    for (SaveData& save : campaigns())
      save.isWon |= save.lat == won.lat && save.lon == won.lon && save.number < won.number;
}

// One that the game has written has an info, though it may be damaged now. Any other is the oldest.
SaveData StandIn(const fs::path& save) {
  engine::LogWarning("ther exits json file that not exits in SaveDataInfo");
  std::error_code none;
  return {.fileName = save.stem(),
          .dateTimestamp = ToTicks(WrittenAt(save)),
          .number = fs::exists(InfoPath(save), none) ? Believable(ToTicks(WrittenAt(save))) : 1,
          .country = "???",
          .region = "???",
          .problemWhenRead = true,
          .saveVersion = SAVE_VERSION};
}

// `unreadable` counts the bytes that were tried in vain.
SaveData EntryOf(const fs::path& save, size_t& unreadable) try {
  if (const auto info = InfoBeside(save)) return *info;
  if (unreadable > MOST_UNREADABLE) return StandIn(save);
  const std::string text = engine::ReadFile(save, LARGEST_SAVE);
  if (const auto info = AdoptInfo(save, text)) return *info;
  if (const auto info = RebuildInfo(save, text)) return *info;
  unreadable += text.size();
  return RenewInfo(save, text, StandIn(save));  // so that it isn't tried again
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return StandIn(save);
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
  size_t unreadable = 0;
  return std::ranges::any_of(
      SaveFiles(), [&](const fs::path& file) { return file.stem() == name && EntryOf(file, unreadable).IsValid(); });
}

}  // namespace

bool IsAutosave(const fs::path& save) { return save.stem().native().find("_autosave") != std::string::npos; }

int64_t NextNumber() { return highestNumber = std::max(ToTicks(engine::TheClock().Now()), highestNumber + 1); }

std::optional<SaveData> InfoBeside(const fs::path& save) try {
  const auto info = ParseInfo(save);
  if (info->stamp != StampOf(save)) return std::nullopt;
  info->fileName = save.stem();
  return *info;
} catch (const std::exception&) {
  return std::nullopt;
}

std::optional<SaveData> OwnInfoBeside(const fs::path& save) {
  auto info = InfoBeside(save);
  return info && info->origin != SaveOrigin::ELSEWHERE ? std::move(info) : std::nullopt;
}

std::optional<int64_t> NumberOf(const fs::path& save) try {
  if (const auto info = InfoBeside(save)) return info->number;
  const auto info = ParseInfo(save);  // some file systems round times and change inodes later
  return info->checksum == Crc32::Of(engine::ReadFile(save, LARGEST_SAVE)) ? std::optional(info->number) : std::nullopt;
} catch (const std::exception&) {
  return std::nullopt;
}

bool HasUnsavedDuties(const fs::path& autosave) try {
  const auto info = OwnInfoBeside(autosave);
  if (!info) return true;
  int saved = 0;
  for (const fs::path& file : engine::ListFiles(autosave.parent_path(), ".json"))
    if (const auto own = IsAutosave(file) ? std::nullopt : OwnInfoBeside(file); own && own->number == info->playersSave)
      saved = own->dutyNumber;
  return info->dutyNumber > saved;
} catch (const std::exception&) {
  return true;
}

bool IsOfLaterVersion(const fs::path& save) try {
  return IsLaterVersion(ParseInfo(save)->saveVersion);
} catch (const std::exception&) {
  return false;
}

std::weak_ptr<const LevelData>& LevelFromElsewhere() {
  static std::weak_ptr<const LevelData> level;
  return level;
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
                .isScenario = level.isScenario,
                .origin = LevelFromElsewhere().lock().get() == &level ? SaveOrigin::PLAYED_ON : SaveOrigin::HERE};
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
  size_t unreadable = 0;
  for (const fs::path& file : SaveFiles()) {
    SaveData& save = list.emplace_back(EntryOf(file, unreadable));
    highestNumber = std::max(highestNumber, save.number);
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
  const auto info = InfoBeside(from);
  engine::WriteFile(to, engine::ReadFile(from, LARGEST_SAVE));
  fs::last_write_time(to, fs::last_write_time(from));
  if (info) WriteInfo(to, info->checksum, *info);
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
