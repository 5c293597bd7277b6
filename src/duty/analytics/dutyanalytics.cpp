#include "duty/analytics/dutyanalytics.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/poi.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "core/collections/saturate.h"
#include "core/device/fpsdisplay.h"
#include "core/text/lxmanager.h"
#include "duty/dutyresult.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/stats/statistics.h"
#include "map/paths/pathfinder.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

using engine::Format;

void SetDefaultValues() {
  POI::countGetNearestAddress = 0;
  if (PathFinder::Exists()) PathFinder::Current().counters = {};
  if (FpsDisplay::instance) FpsDisplay::instance->ResetCounters();
}

// Each counter is sent once under each of these, so that it can be sorted in four ways.
std::vector<std::pair<const char*, std::string>> CounterLabels(const GameManager& game) {
  const std::string& city = game.levelData->districtsData->name;
  const auto& districts = game.cityArea->districts;
  const auto dispatched = std::ranges::count_if(districts, [](const auto& one) { return !!one->GetDispatcher(); });
  const std::string count = Format("dc{0}", districts.size() + 1), duty = Format("dn{0}", game.levelData->dutyNumber);
  return {{"eventLabel", Format("cityName{0}{1} {2}cd{3}", city, duty, count, dispatched)},
          {"cityName", city},
          {"DistrictsCount", count},
          {"DutyNumber", duty}};
}

}  // namespace

void DutyAnalytics::Created() {
  if (gamesLoaded_++ == 0) firstGameLoaded_ = engine::TheClock().Now();
  GameManager& game = *GameManager::instance;
  game.DutyStarted.Add(this, &DutyAnalytics::DebugLogsOnStartDuty);
  game.DutyEnding.Add(this, &DutyAnalytics::SendAnalytics);
  game.DutyEnding.Add(this, SetDefaultValues);
  game.DutySettled.Add(this, &DutyAnalytics::SendEndDutyStats);
}

void DutyAnalytics::DebugLogsOnStartDuty() {
  dutyStartTime_ = engine::TheClock().Time();
  heapOnStartDuty_ = CurrentHeapSize();
  LogOptions();
}

void DutyAnalytics::LogOptions() {
  const auto& options = Config::instance().playerConfig.options;
  engine::Log(Format("hidePath={0} removeMinorRoadsToggle={1} qualityLevel={2}", options.gameplay.hidePath,
                     options.gameplay.removeMinorRoadsToggle, options.graphics.qualityLevel));
  engine::Log(Format("CurrentLocSet={0} HowMuchCharInLastReadLaungageFile={1}", LXManager::CurrentLocSet(),
                     LXManager::HowMuchCharInLastReadLaungageFile()));
  const auto since = std::chrono::floor<std::chrono::seconds>(engine::TheClock().Now() - firstGameLoaded_);
  engine::Log(Format("{0} games were loaded in this run, the first {1} seconds ago", gamesLoaded_, since.count()));
}

std::vector<DutyAnalytics::Counter> DutyAnalytics::Counters() const {
  const HeapSize heap = CurrentHeapSize();
  const RouteCounters routes = PathFinder::Exists() ? PathFinder::Current().counters : RouteCounters();
  std::vector<Counter> counters = {{"heapSizeDifrens", static_cast<double>(heap.reserved - heapOnStartDuty_.reserved)},
                                   {"heapSizeUseDifrens", static_cast<double>(heap.used - heapOnStartDuty_.used)},
                                   {"debugeAstartSearchMaxTime", routes.longestTime, false},
                                   {"debugAvarageAstarSearchTime", routes.time.Value(), false},
                                   {"debugAvarageAstarSearchInMidDuty1000", routes.timeInMidDuty.Value() * 1000},
                                   {"debugCountHowManyTimeStartSearchAstar", static_cast<double>(routes.started)},
                                   {"debugCountHowManyTimeEndSearcgAstar", static_cast<double>(routes.time.count)},
                                   {"debugCountNodeInFindPathAstar", static_cast<double>(routes.nodes), false},
                                   {"totalDistanceAtoBInAllAstarSearch", routes.distance},
                                   {"countGetNearestAddress", static_cast<double>(POI::countGetNearestAddress), false}};
  if (const FpsDisplay* fps = FpsDisplay::instance)
    counters.insert(counters.end(), {{"frameCountMin", fps->frameCountMin, false},
                                     {"frameAvarage", fps->frameAvarage, false},
                                     {"AndroidFrameAvarageInMidDuty", fps->frameAvarageInMidDuty}});
  return counters;
}

void DutyAnalytics::SendAnalytics() {
  const auto labels = CounterLabels(*GameManager::instance);
  for (const Counter& counter : Counters()) {
    engine::Log(Format("{0} ={1}", counter.name, counter.value));
    if (!counter.isSent) continue;
    for (const auto& [action, label] : labels)
      Analytics::LogEvent({counter.name, action, label, static_cast<int64_t>(counter.value)});
  }
  LogOptions();
}

void DutyAnalytics::SendEndDutyStats(const DutyResult& result) {
  const LevelData& level = *GameManager::instance->levelData;
  const std::string duty = Format("Duty{0}", level.dutyNumber), &city = level.neighboursData->name;
  Analytics::LogEvent({"Efficiency", duty, city, Saturated(level.activeStatistics->OverallEfficiency() * 100)});
  Analytics::LogEvent({"Duty result", duty, city, result.state != DutySummaryState::GAMEOVER});
  Analytics::LogEvent({"WallTime", duty, city, static_cast<int64_t>(engine::TheClock().Time() - dutyStartTime_)});
  const std::pair<const char*, int64_t> figures[] = {{"squads", std::ssize(level.squads)},
                                                     {"teamembers", std::ssize(level.members)},
                                                     {"inhospital", std::ssize(level.injuredMembers)},
                                                     {"dispatchers", std::ssize(level.dispatchers)},
                                                     {"money", level.money}};
  for (const auto& [action, value] : figures)
    Analytics::LogEvent(
        {"DutyEndStat-" + LevelDataHelper::GameModeString(), action, Format("dn{0}", level.dutyNumber), value});
}

}  // namespace corvantis
