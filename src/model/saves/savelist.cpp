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
#include "engine/base/guarded.h"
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

// Changes with every write, so that the list needn't read the save itself.
std::string StampOf(const fs::path& save) {
  return engine::Format("{0} {1}", fs::file_size(save), fs::last_write_time(save).time_since_epoch().count());
}

// Of a file that was copied, or whose info is missing.
SaveData RenewInfo(const fs::path& save, std::string_view saveText, SaveData info) {
  info.fileName = save.stem();  // the files may have been renamed
  Writes().Add([save, checksum = Crc32::Of(saveText), info] { WriteInfo(save, checksum, info); });
  return info;
}

std::shared_ptr<SaveData> ParseInfo(const fs::path& save) {
  const auto info = Serializer::ParseJsonFast<SaveData>(engine::ReadFile(InfoPath(save), LARGEST_INFO));
  if (!info || info->saveVersion.empty()) throw std::invalid_argument("It holds no info");
  if (info->number == 0) info->number = info->dateTimestamp;  // of a version that gave no numbers
  info->number = std::max<int64_t>(info->number, 1);
  return info;
}

int64_t BegunIn(std::string_view saveText) {
  constexpr std::string_view NAME = R"("startDateTs":)";
  int64_t begun = 0;
  if (const size_t found = saveText.find(NAME); found != saveText.npos)
    std::from_chars(saveText.data() + found + NAME.size(), saveText.data() + saveText.size(), begun);
  return begun;
}

// Copied, or written by an earlier version, or by a game that crashed before it wrote the info.
std::optional<SaveData> AdoptInfo(const fs::path& save, std::string_view text) try {
  if (!fs::exists(InfoPath(save))) return std::nullopt;
  const auto info = ParseInfo(save);
  const bool isOfThis = !info->problemWhenRead && info->checksum == Crc32::Of(text);
  info->begun = BegunIn(text);
  return isOfThis ? std::optional(RenewInfo(save, text, *info)) : std::nullopt;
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

// As the info tells that the game wrote for an earlier state of the file. Any other is the oldest.
int64_t NumberOfDamaged(const fs::path& save) try { return ParseInfo(save)->number; } catch (const std::exception&) {
  return 1;
}

SaveData StandIn(const fs::path& save) {
  engine::LogWarning("ther exits json file that not exits in SaveDataInfo");
  return {.fileName = save.stem(),
          .dateTimestamp = ToTicks(WrittenAt(save)),
          .number = NumberOfDamaged(save),
          .country = "???",
          .region = "???",
          .problemWhenRead = true,
          .saveVersion = SAVE_VERSION};
}

// `unreadable` counts the bytes that were tried in vain.
SaveData EntryOf(const fs::path& save, size_t& unreadable) try {
  static std::set<std::string> inVain;  // until the program ends: its next version may read them
  if (const auto info = InfoBeside(save)) return *info;
  const std::string state = save.string() + StampOf(save);
  if (unreadable > MOST_UNREADABLE || inVain.contains(state)) return StandIn(save);
  const std::string text = engine::ReadFile(save, LARGEST_SAVE);
  if (const auto info = AdoptInfo(save, text)) return *info;
  if (const auto info = RebuildInfo(save, text)) return *info;
  unreadable += text.size();
  inVain.insert(state);
  return StandIn(save);
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return StandIn(save);
}

std::vector<fs::path> SaveFiles() try {
  FinishWriting();
  return ListedFiles();
} catch (const fs::filesystem_error& failure) {
  engine::LogException(failure);
  return {};
}

bool IsListed(std::string_view name) {
  size_t unreadable = 0;
  return std::ranges::any_of(
      SaveFiles(), [&](const fs::path& file) { return file.stem() == name && EntryOf(file, unreadable).IsValid(); });
}

std::vector<SaveData> Entries() {
  std::vector<SaveData> list;
  size_t unreadable = 0;
  // Saves are numbered by the clock, which may have been wrong by years, then or now. What claims more is the oldest.
  const int64_t highest = ToTicks(engine::TheClock().Now() + std::chrono::years(100));
  for (const fs::path& file : SaveFiles()) {
    SaveData& save = list.emplace_back(EntryOf(file, unreadable));
    if (save.number > highest) save.number = 1;
    highestNumber = std::max(highestNumber, save.number);
  }
  return list;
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

// Earlier versions marked no more than the last autosave of a game that was won.
void MarkEarlierWins(const std::vector<SaveData>& list) {
  for (const SaveData& save : list)
    if (save.isWon || HasEndedCampaign(save)) MarkAsWon(save.begun);
  Writes().Add([] { ChangeOwnSaves([](OwnSaves&) {}); });
}

}  // namespace

bool IsAutosave(const fs::path& save) { return save.stem().native().find("_autosave") != std::string::npos; }

int64_t NextNumber() { return highestNumber = std::max(ToTicks(engine::TheClock().Now()), highestNumber + 1); }

std::vector<fs::path> ListedFiles() {
  if (std::error_code none; !fs::is_directory(GetSaveDirectory(), none)) return {};
  std::vector<fs::path> files = engine::ListFiles(GetSaveDirectory(), ".json");
  std::erase_if(files, [](const fs::path& file) {
    const std::string name = file.filename();
    return !name.starts_with(SAVE_PREFIX) || name.ends_with(INFO_ENDING);
  });
  return files;
}

std::optional<SaveData> InfoBeside(const fs::path& save) try {
  const auto info = ParseInfo(save);
  if (info->problemWhenRead || info->stamp != StampOf(save)) return std::nullopt;
  info->fileName = save.stem();
  return *info;
} catch (const std::exception&) {
  return std::nullopt;
}

bool IsOfLaterVersion(const fs::path& save) try {
  return IsLaterVersion(ParseInfo(save)->saveVersion);
} catch (const std::exception&) {
  return false;
}

SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time) {
  SaveData info{.fileName = std::move(name),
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

void WriteInfo(const fs::path& save, uint32_t checksum, SaveData info) {
  info.checksum = checksum;
  info.stamp = StampOf(save);
  engine::WriteFile(InfoPath(save), Serializer::ObjectToJsonFast(info));
}

// Nor does anybody want to go on from the middle of a game that he has won since.
void MarkAsWon(int64_t startDateTs) {
  const auto mark = [=](const fs::path& save) {
    const auto info = ParseInfo(save);
    if (info->begun != startDateTs) return;
    info->isWon = true;
    engine::WriteFile(InfoPath(save), Serializer::ObjectToJsonFast(*info));
  };
  Writes().Add([mark] {
    for (const fs::path& save : ListedFiles()) engine::Guarded([&] { mark(save); });
  });
}

std::vector<SaveData> TryLoadSaveData() {
  std::vector<SaveData> list = Entries();
  if (std::error_code none; fs::exists(OwnSavesFile(), none)) return list;
  MarkEarlierWins(list);
  return Entries();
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
