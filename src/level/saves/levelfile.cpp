#include "level/saves/levelfile.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_set>
#include <utility>

#include "city/poi/spawnedpois.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "mails/maildata.h"
#include "mails/mailinstance.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "script/delayedscript.h"
#include "script/scriptcontext.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

// Holds the outlines of the neighbours that aren't played while the level is written.
class OutlinesAside {
 public:
  explicit OutlinesAside(const LevelData& level) {
    if (!level.neighboursData) return;
    for (const auto& area : level.neighboursData->areas)
      if (area && !(level.districtsData && std::ranges::count(level.districtsData->areas, area)))
        aside_.emplace_back(area.get(), std::exchange(area->bounds, {}));
  }
  ~OutlinesAside() {
    for (auto& [area, bounds] : aside_)
      if (area->bounds.empty()) area->bounds = std::move(bounds);
  }
  OutlinesAside(const OutlinesAside&) = delete;
  OutlinesAside& operator=(const OutlinesAside&) = delete;

 private:
  std::vector<std::pair<DistrictBounds*, std::vector<std::shared_ptr<OsmPolygon>>>> aside_;
};

// Nulls, and what a list names again.
template <class... Lists>
void Tidy(Lists&... lists) {
  std::unordered_set<const void*> seen;
  const auto isSuperfluous = [&](const auto& one) { return !one || !seen.insert(one.get()).second; };
  ((seen.clear(), std::erase_if(lists, isSuperfluous)), ...);
}

void FillGaps(Statistics& duty) {
  std::erase_if(duty.lastDutyMemberEvents, [](const TeamMemberEvent& event) { return !event.member; });
}

// A file can say null where the game never leaves one.
void FillGaps(LevelData& level) {
  if (!level.progressData) level.progressData = std::make_shared<ProgressData>();
  if (!level.spawnedPois) level.spawnedPois = std::make_shared<SpawnedPois>();
  if (!level.neighboursData) level.neighboursData = level.districtsData;
  Tidy(level.squads, level.members, level.injuredMembers, level.dispatchers, level.vehicles, level.gears,
       level.buyableMembers, level.FacilityInstances, level.mails, level.allObjectives, level.storyModulesList,
       level.currentStoryModulesList, level.notReloadableStoryModules, level.dutiesStatistics,
       level.progressData->unlockedVehicles, level.progressData->unlockedGears);
  for (auto& group : level.unitGroups)
    if (group) Tidy(*group);
  if (level.neighboursData && level.neighboursData != level.districtsData) Tidy(level.neighboursData->areas);
  for (const auto& squad : level.squads) {
    Tidy(squad->members, squad->injuredMembers);
    std::erase_if(squad->deadMembers, [](const DeadMember& dead) { return !dead.member; });
  }
  for (const auto* modules :
       {&level.storyModulesList, &level.currentStoryModulesList, &level.notReloadableStoryModules})
    for (const auto& module : *modules) Tidy(module->objectives);
  for (const auto& mail : level.mails)
    if (mail->mailData) Tidy(mail->mailData->vehicleInstance, mail->mailData->gearTypes);
  level.mailBox.DropDamaged();
  for (const MailToSend& waiting : level.mailBox.MailsToSend())
    Tidy(waiting.data->vehicleInstance, waiting.data->gearTypes);
  for (const auto& duty : level.dutiesStatistics) FillGaps(*duty);
  if (level.activeStatistics) FillGaps(*level.activeStatistics);
}

void Require(bool holds, const char* complaint) {
  if (!holds) throw std::invalid_argument(complaint);
}

template <class... Lists>
void RequireAppearances(const Lists&... people) {
  const auto hasOne = [](const auto& person) { return person->appearance != nullptr; };
  Require((std::ranges::all_of(people, hasOne) && ...), "A person has no appearance");
}

// A longer row of replies couldn't be written again.
void CheckReplies(const MailInstance* mail) {
  for (int replies = 0; mail; mail = mail->inReplyTo.get())
    Require(replies++ < engine::MAX_JSON_NESTING / 2, "Its mails answer each other without an end");
}

void CheckMails(const LevelData& level) {
  for (const auto& mail : level.mails) CheckReplies(mail.get());
  for (const MailToSend& waiting : level.mailBox.MailsToSend()) CheckReplies(waiting.inReplyTo.get());
  for (const auto& event : level.eventQueue)
    if (const auto* script = dynamic_cast<const DelayedScript*>(event.get()))
      for (const auto& object : script->Context) CheckReplies(dynamic_cast<const MailInstance*>(object.get()));
}

// What the rules take for granted and no default can stand in for.
void CheckStaff(const LevelData& level) {
  RequireAppearances(level.members, level.injuredMembers, level.dispatchers, level.buyableMembers);
  for (const auto& squad : level.squads) {
    RequireAppearances(squad->members, squad->injuredMembers);
    Require(!squad->vehicle || squad->vehicle->assignedSquad.lock() == squad, "A squad's vehicle isn't assigned to it");
    for (const auto& member : squad->members)
      Require(member->assignedSquad.lock() == squad, "A squad's member isn't assigned to it");
  }
}

template <class... Lists>
void RequireEnds(const Lists&... lists) {
  constexpr size_t LONGEST = 10'000;
  Require(((lists.size() <= LONGEST) && ...), "One of its lists is far too long");
}

void Check(const LevelData& level) {
  RequireEnds(level.squads, level.members, level.dispatchers, level.vehicles, level.gears, level.FacilityInstances);
  CheckStaff(level);
  CheckMails(level);
}

}  // namespace

std::optional<std::string> LevelToText(LevelData& level, bool isAutoSave, const std::filesystem::path& file) try {
  Check(level);  // what couldn't be loaded mustn't take the place of a save
  std::optional<OutlinesAside> outlines;
  if (isAutoSave && level.freeGameCitySugestionOsmId) {
    level.createShortsSaveWitchOutBounds =
        Config::instance().devConfig.optimizationConfig->createShortsSaveWitchOutBounds ||
        level.campaignData.isCampaignPlay;
    if (level.createShortsSaveWitchOutBounds) outlines.emplace(level);
  }
  std::optional<std::string> text = Serializer::TextForFile(file, level, engine::JsonLayout::COMPACT);
  Require(!text || text->size() <= LARGEST_SAVE, "It has grown too large");
  return text;
} catch (const std::invalid_argument& failure) {
  engine::LogError(file.filename().string() + " isn't written, since it couldn't be loaded: " + failure.what());
  return std::nullopt;
}

std::shared_ptr<LevelData> LevelFromText(std::string_view text) {
  const auto level = Serializer::ParseObjectGraph<LevelData>(text);
  if (!level) throw std::invalid_argument("The file holds no level");
  FillGaps(*level);
  Check(*level);
  return level;
}

}  // namespace corvantis
