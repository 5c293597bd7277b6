#include "game/gamemanager.h"

#include <cmath>
#include <numbers>

#include "calendar/scriptedevent.h"
#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "calls/scenarioconversations.h"
#include "catalogue/gamecontent.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "config/weatherconfig.h"
#include "content/calls/allcallsonce.h"
#include "content/incidents/incidenttypes.h"
#include "core/graphics/shaderutils.h"
#include "core/text/currencycharacters.h"
#include "core/update/waitbygameplaytime.h"
#include "dispatch/dispatchersatwork.h"
#include "engine/base/chance.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/calendar.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/levelevents.h"
#include "level/mails.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "level/stats/statistics.h"
#include "level/story.h"
#include "level/weather.h"
#include "level/weatherforecast.h"
#include "mails/mailrules.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "mods/customcalls.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "scenarios/dutystory.h"
#include "staff/squad.h"
#include "story/storymodule.h"
#include "units/command/squadspawner.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/timetoreactrestorer.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/movement/patroltask.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float WIND_FORCE_TO_ANIM = 2;
constexpr float LONGEST_OVERTIME = 12'000;    // game seconds; nobody who plays comes near 1,000
constexpr double QUIET_BEFORE_DUTY_END = 10;  // real seconds since the last scene appeared

void HookStoryModules(const LevelData& level) {
  for (const auto& module : level.storyModulesList) {
    if (!module->IsInProgress()) continue;
    if (module->freegameSpecification && module->freegameSpecification->userHasDeactivated)
      engine::LogError("story module not active because user userHasDeactivated sm.id=" + module->id);
    else
      module->SetupHandlers();
  }
}

void UseCustomConfig(const std::string& json) try {
  Config::instance().UseGameConfig(json);
  TimeController::SetDutyTime(Config::instance().devConfig.game->dutyTime);
} catch (const std::exception& failure) {
  engine::LogError(std::string("error trying to load custom config: ") + failure.what());
}

// Only a summary needs the incidents themselves, and they are large.
void ForgetLastDutysIncidents(const LevelData& level) {
  if (level.dutiesStatistics.empty()) return;
  for (IncidentOutcome& outcome : level.dutiesStatistics.back()->incidentsRemovedFromMap) outcome.instance = nullptr;
}

// So that the log of a crash shows how far the game got.
void LogProgress(int marker) { engine::Log(engine::Format("{0}tartInManagementDeployment", marker)); }

void LogDutyNumber(const LevelData& level) {
  engine::Log(engine::Format("levelData.dutyNumber={0}", level.dutyNumber));
}

// A hired dispatcher calls a patrol back to its post again and again.
bool IsOnPatrol(const Unit& unit) {
  const TaskExecuter& tasks = unit.GetTaskExecuter();
  return tasks.Current<PatrolTask>() ||
         (tasks.Current<MoveTask>() && unit.squad->isPatrollingOn && unit.ControlledByDispatcher());
}

bool IsOnItsWay(const Unit& unit) {
  const TaskExecuter& tasks = unit.GetTaskExecuter();
  return unit.CanMove() && !IsOnPatrol(unit) && tasks.move && !tasks.move->RouteAhead().empty();
}

// Work and countdowns without an end bring the duty's end no nearer.
bool IsWorkedAt(const Scene& scene) {
  constexpr float MOST_WORK = 50'000;  // the longest that incidents bring is 4,900
  return scene.onsite && std::ranges::any_of(scene.onsite->teamMembers, [](const auto& member) {
           const OnsiteItemObject* item = member->WorkingOn();
           return item && (!item->work || item->work->workAmount < MOST_WORK);
         });
}

bool IsRunningOut(const Scene& scene) {
  constexpr float LONGEST = 40'000;  // game seconds; a concert has 9,000
  return scene.IsCountingDown() && scene.timeToReact < LONGEST;
}

engine::Routine ChangeWeather() {
  const float interval = TimeController::DutyTime() / FORECAST_DIV;
  for (int slot = 0; slot < FORECAST_DIV; ++slot) {
    LevelDataHelper::UpdateWeatherTime(slot);
    co_await WaitByGameplayTime(engine::RandomRange(interval * 0.9f, interval * 1.1f));
  }
}

}  // namespace

GameManager::GameManager()
    : radio(std::make_unique<Radio>()),
      unitSelection(std::make_unique<UnitSelection>(*this)),
      unitOrders(std::make_unique<UnitOrders>(*this)),
      dispatchersAtWork_(std::make_unique<DispatchersAtWork>(dispatchersManager, DutyStarted)),
      restorer_(std::make_unique<IncidentTimeToReactRestorer>()) {}

GameManager::~GameManager() = default;

void GameManager::InitializeSingleton() {
  current = this;
  SetGame(this);
  callWindow = &engine::World::Current().Create("CallWindow", &Object()).Add<CallWindow>();
  story = std::make_unique<DutyStory>(*this);
  TimeController::SetDutyTime(Config::instance().devConfig.game->dutyTime);
  DutyEnded.Add(this, &GameManager::RunQueuedEvents);
  LevelDataHelper::WeatherTimeChanged.Add(this, &GameManager::OnWeatherTimeChanged);
  LevelDataHelper::WeatherForecastChanged.Add(this, &GameManager::NewWeather);
}

void GameManager::Destroyed() {
  if (instance.Get() == this) {
    UnhookStoryModules();
    incidentsGenerator.reset();
    SetGame(nullptr);
  }
  SceneSingleton::Destroyed();
}

void GameManager::SetLevelData(std::shared_ptr<LevelData> level) {
  UnhookStoryModules();
  if (level->districtsData && !level->districtsData->areas.empty()) {
    const DistrictBounds& first = *level->districtsData->areas.front();
    CurrencyCharacters::SetCurrentSymbol(first.isoCode, first.region);
  }
  levelData = std::move(level);
  HookStoryModules(*levelData);
  LevelDataChanged(*levelData);
  GameContent::instance().AddGearsDistinct(levelData->progressData->unlockedGears);
  if (!levelData->customConfig.empty()) UseCustomConfig(levelData->customConfig);
}

void GameManager::UnhookStoryModules() {
  if (!levelData) return;
  for (const auto& module : levelData->storyModulesList) module->UnsetHandlers();
}

void GameManager::StartInManagementDeployment(bool justLoaded) {
  LevelData& level = *levelData;
  awaitsManagement_ = false;
  level.progressData->UnlockBasedOnDutyNumber();
  engine::Log(engine::Format("StartInManagementDeployment before GameMode={0}", engine::NameOf(gameMode)));
  gameMode = GameMode::MANAGEMENT;
  engine::Log(engine::Format("StartInManagementDeployment after GameMode={0}", engine::NameOf(gameMode)));
  TimeController::SetDeploymentTimeSpeed();
  LogProgress(743);
  LogDutyNumber(level);
  SetTimeOfDay();
  ManagementStarted(level.dutyNumber);
  LogProgress(749);
  if (!level.weatherData) LevelDataHelper::NewWeather();
  if (level.weatherData != weather) LevelDataHelper::UpdateWeatherForecast(level.weatherData);
  LogProgress(755);
  for (const auto& [id, folder] : CustomCalls::calls) level.GetCallGenerator().AddCall(id);
  if (!justLoaded || !level.activeStatistics) level.activeStatistics = std::make_shared<Statistics>();
  LogProgress(769);
  if (!justLoaded) LevelDataHelper::CheckNewMails();
  LogProgress(772);
  GameSaves::AutosaveChanges();
  LogProgress(775);
}

// A night needs other weather than a day, and has other incidents.
void GameManager::SetTimeOfDay() {
  const bool isNight = LevelDataHelper::NightWanted(levelData->dutyNumber, levelData->isNight);
  if (std::exchange(levelData->isNight, isNight) != isNight) levelData->weatherData = nullptr;
}

void GameManager::StartDuty() {
  LevelDataHelper::CheckBeforeDutyMails();
  ForgetLastDutysIncidents(*levelData);
  LevelDataHelper::ActiveStatistics().moneyBefore = levelData->money;
  overtimePenaltySetAt_ = 0;
  inOvertime_ = false;
  GameSaves::MakeSaveCopyBacup();
  GameSaves::Autosave();
  TimeController::SetTimeSinceDutyStart(0);
  TimeController::SetTimeSpeed2();
  gameMode = GameMode::DUTY;
  engine::Log("Duty started");
  LogDutyNumber(*levelData);
  if (incidentSpawner) StartIncidents();
  if (squadSpawner) squadSpawner->AbortAllOrders();
  StopRoutine(changingWeather_);
  if (Config::instance().devConfig.weatherConfig->changeWeather) changingWeather_ = StartRoutine(ChangeWeather());
  DutyStarted();
  story->ScheduleCalls();
}

void GameManager::StartIncidents() {
  incidentTypes->SetPopularities(*levelData);
  incidentsGenerator->UpdatePopularity();
  incidentSpawner->StartGenerating();
}

void GameManager::Update() {
  if (!IsOnDuty()) return;
  if (TimeController::DutyTime() <= TimeController::TimeSinceDutyStart()) UpdateOvertime();
  if (!IsOnDuty()) return;
  restorer_->Update(*this);
  TimeController::SetTimeSinceDutyStart(TimeController::TimeSinceDutyStart() + TimeController::GameTimeDelta());
  dispatchersAtWork_->CustomUpdate(TimeController::GameTimeDelta());
}

void GameManager::UpdateOvertime() {
  AddOvertimePenalty();
  if (!inOvertime_ || IsUnderWay()) underWayAt_ = TimeController::TimeSinceDutyStart();
  if (!std::exchange(inOvertime_, true)) DutyTimeElapsed();
  if (IsOnDuty() && !IsBusy()) EndDuty(LevelDataHelper::ActiveStatistics().opinion <= 0);
  // What brings itself again and again would count as under way for ever.
  const float overtime = TimeController::TimeSinceDutyStart() - TimeController::DutyTime();
  if (IsOnDuty() && (Standstill() > LONGEST_STANDSTILL || overtime > LONGEST_OVERTIME)) EndOverdueDuty();
}

float GameManager::Standstill() const { return inOvertime_ ? TimeController::TimeSinceDutyStart() - underWayAt_ : 0; }

bool GameManager::IsBusy() const {
  if (!sceneList.empty()) return true;
  if (incidentSpawner && engine::TheClock().Time() - incidentSpawner->timeOfLastSpawn <= QUIET_BEFORE_DUTY_END)
    return true;
  return engine::Ask(DutyWouldEnd);
}

// Whether anything still brings the duty nearer to its end. Patrols and crews without work don't: they may go on for
// ever.
bool GameManager::IsUnderWay() const {
  return engine::Ask(DutyWouldEnd) ||
         std::ranges::any_of(unitList, [](const auto& unit) { return IsOnItsWay(*unit); }) ||
         std::ranges::any_of(sceneList, [](const auto& scene) { return IsRunningOut(*scene) || IsWorkedAt(*scene); });
}

void GameManager::AddOvertimePenalty() {
  if (levelData->dificulty != Dificulty::HARD && levelData->dificulty != Dificulty::EXPERT) return;
  const OvertimePenaltyConfig& config = Config::instance().devConfig.game->economy->OvertimePenaltyConfig;
  if (TimeController::TimeSinceDutyStart() - overtimePenaltySetAt_ <= config.overtimePenaltyInterval) return;
  overtimePenaltySetAt_ = TimeController::TimeSinceDutyStart();
  const int penalty = LevelDataHelper::ActiveStatistics().overtimePenalty = GetOvertimePenalty();
  if (config.showPenaltyLogs) engine::Log(engine::Format("Overtime Penalty: {0}", penalty));
}

int GameManager::GetOvertimePenalty() const {
  const float share = (TimeController::TimeSinceDutyStart() - TimeController::DutyTime()) / TimeController::DutyTime();
  return static_cast<int>(std::lrint(share * LevelDataHelper::GetCostsOfSquadsInField()));
}

void GameManager::AddIncident(Incident& incident) {
  incidentList.push_back(&incident);
  IncidentAdded(incident);
}

void GameManager::RemoveIncident(Incident& incident) {
  if (std::erase(incidentList, &incident)) IncidentRemoved(incident);
}

Unit* GameManager::GetFirstUnitOfType(ObjectType type) const {
  const auto unit = std::ranges::find(unitList, type, [](const auto& one) { return one->SquadType(); });
  return unit == unitList.end() ? nullptr : unit->Get();
}

void GameManager::AddScene(Scene& scene) {
  sceneList.push_back(&scene);
  SceneAdded(scene);
}

void GameManager::RemoveScene(Scene& scene) {
  if (!std::erase(sceneList, &scene)) return;
  SceneRemoved(scene);
  if (sceneList.empty()) ZeroScenes();
}

void GameManager::CloseSummary() {
  if (!awaitsManagement_) return;
  if (!stopAddingCarrerPointsOnSumary)
    LevelDataHelper::AddCareerPoints(LevelDataHelper::GetCareerPointsOfLastDuties(1));
  StartInManagementDeployment(false);
}

void GameManager::RunQueuedEvents() { ExecQueuedEvents(levelData->eventQueue, levelData->dutyNumber); }

void GameManager::NewWeather(const std::shared_ptr<WeatherForecast>& forecast) {
  weather = forecast;
  if (weather) dutyConditions.NewWeather(*weather, levelData->isNight);
  if (weather) WeatherMails::CheckMails(*weather);
  currentWeatherTime = 0;
}

void GameManager::OnWeatherTimeChanged(int slot) {
  currentWeatherTime = slot;
  if (!weather) return;
  const float angle = weather->windDir.at(slot) * std::numbers::pi_v<float> / 180;
  ShaderUtils::SetWindDirection(engine::Vector3{-std::sin(angle), 0, -std::cos(angle)} * WIND_FORCE_TO_ANIM);
}

StoryDirector& GameManager::Director() { return *story; }

float GameManager::GameTimeDelta() const { return TimeController::GameTimeDelta(); }
bool GameManager::IsInMidDuty() const { return TimeController::IsInMidDuty(); }

std::optional<int> GameManager::DutyNumber() const {
  return levelData ? std::optional(levelData->dutyNumber) : std::nullopt;
}

void GameManager::CheckLevel() {
  if (levelData) levelData->CheckItIsOk();
}

}  // namespace corvantis
