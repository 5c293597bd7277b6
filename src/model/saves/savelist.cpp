#include <algorithm>
#include <charconv>
#include <climits>
#include <set>

#include "city/records/districtbounds.h"
#include "city/records/districtsdata.h"
#include "core/serialization/serializer.h"
#include "core/text/crc32.h"
#include "core/text/lxmanager.h"
#include "engine/text/format.h"
#include "model/level/leveldata.h"
#include "model/saves/gamesaves.h"
#include "model/saves/levelfile.h"
#include "model/saves/savesfolder.h"

namespace corvantis::GameSaves {
namespace {

namespace fs = std::filesystem;

constexpr const char* UNKNOWN_DATA = "?";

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

std::optional<SaveData> ReadInfo(const fs::path& save) try {
  if (!fs::exists(InfoPath(save))) return std::nullopt;
  const auto info = Serializer::ParseJsonFast<SaveData>(engine::ReadFile(InfoPath(save)));
  if (!info || info->saveVersion.empty()) throw std::invalid_argument("It holds no info");
  if (info->stamp != StampOf(save)) {  // copied, or written by a game that crashed before it wrote the info
    const std::string text = engine::ReadFile(save);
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
  const bool isAutoSave = name.find("_autosave") != std::string::npos;
  const std::string text = engine::ReadFile(save);
  const SaveData info = InfoOf(*LevelFromText(text), name, isAutoSave, WrittenAt(save));
  RenewInfo(save, text, info);
  return info;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  engine::LogError("Could not reinit save info file " + save.string());
  return std::nullopt;
}

SaveData EntryOf(const fs::path& save) {
  if (const auto info = ReadInfo(save)) return *info;
  if (const auto info = RebuildInfo(save)) return *info;
  engine::LogWarning("ther exits json file that not exits in SaveDataInfo");
  return {.fileName = save.stem(),
          .dateTimestamp = ToTicks(WrittenAt(save)),
          .country = "???",
          .region = "???",
          .problemWhenRead = true,
          .saveVersion = SAVE_VERSION};
}

std::vector<fs::path> SaveFiles() {
  FinishWriting();
  if (std::error_code none; !fs::is_directory(GetSaveDirectory(), none)) return {};
  std::vector<fs::path> files = engine::ListFiles(GetSaveDirectory(), ".json");
  std::erase_if(files, [](const fs::path& file) {
    const std::string name = file.filename();
    return !name.starts_with(SAVE_PREFIX) || name.ends_with(INFO_ENDING);
  });
  return files;
}

bool IsListed(std::string_view name) {
  return std::ranges::any_of(SaveFiles(), [&](const fs::path& file) {
    return file.stem() == name && EntryOf(file).saveVersion == SAVE_VERSION;
  });
}

}  // namespace

SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time) {
  SaveData info{.fileName = std::move(name),
                .dateTimestamp = ToTicks(time),
                .country = UNKNOWN_DATA,
                .region = UNKNOWN_DATA,
                .isCampane = level.campaignData.isCampaignPlay,
                .dutyNumber = level.dutyNumber,
                .isAutoSave = isAutoSave,
                .cityName = UNKNOWN_DATA,
                .saveVersion = SAVE_VERSION,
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

std::vector<SaveData> TryLoadSaveData() {
  std::vector<SaveData> list;
  for (const fs::path& file : SaveFiles()) list.push_back(EntryOf(file));
  return list;
}

std::vector<SaveData> NewestFirst() {
  std::vector<SaveData> list = TryLoadSaveData();
  std::ranges::stable_sort(list, std::greater(), &SaveData::dateTimestamp);
  return list;
}

fs::path PathOf(const SaveData& entry) { return GetSaveDirectory() / (entry.fileName + ".json"); }

bool DeleteSave(const SaveData& entry) try {
  FinishWriting();
  fs::remove(PathOf(entry));
  fs::remove(InfoPath(PathOf(entry)));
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
  while (taken.contains(slot)) ++slot;
  return GetSaveFileFromSlot(slot);
}

std::optional<fs::path> GetLastSavePath() {
  const std::vector<SaveData> list = NewestFirst();
  const auto newest = std::ranges::find_if(list, &SaveData::IsValid);
  return newest == list.end() ? std::nullopt : std::optional(PathOf(*newest));
}

bool HasSave() { return !SaveFiles().empty(); }
bool HasFreeAutosave() { return IsListed(FREE_GAME_AUTOSAVE); }
bool HasCampaignAutosave(std::string_view campaignCity) { return IsListed(GetAutoSaveName(campaignCity)); }

}  // namespace corvantis::GameSaves
