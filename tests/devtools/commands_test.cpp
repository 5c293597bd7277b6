// Every command of the table is tried here. A new one needs a line among the examples.
#include <set>

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "config/storyconfig.h"
#include "config/technicalconfig.h"
#include "core/text/lxmanager.h"
#include "core/update/updatesystem.h"
#include "devtools/developergame.h"
#include "engine/space/postprocess.h"
#include "facilities/facilitiesmanager.h"
#include "incidents/map/scene.h"
#include "level/economy/account.h"
#include "level/economy/squads.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "level/stats/statistics.h"
#include "level/weatherforecast.h"
#include "map/fire/bigfiregrid.h"
#include "map/roads/roadgraph.h"
#include "simulation/fire/cityfire.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "story/objectives/genericobjective.h"
#include "tutorials/tutorialmanager.h"
#include "ui/cinema/cutscenes.h"
#include "ui/ingame/fire/fireview.h"
#include "ui/ingame/map/poihighlighter.h"
#include "ui/menus/districts/districttexts.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/listview.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using testing::IsEmpty;
using testing::Not;

// What a command must change, as a number.
using Measure = double (*)();
// The lambda captures nothing, so it converts to a plain function pointer and can't use locals of
// the function around it. The expression is worked out anew at each call, so one Measure gives
// both the value before a command and the value after it. A comma outside round brackets would
// split the macro's argument, which is why an index such as {1, 2} needs a second pair around the
// whole expression.
#define MEASURE(expression) [] { return static_cast<double>(expression); }

// One line for the console and what has to follow from it. The lists below fill it by position, as
// in {line, changes, says}, so the order of the fields matters. A pointer left out asks for no
// check or preparation.
struct Example {
  std::string line;  // "$name" stands for something of the running game
  // Only inequality is tested, not the direction or the amount, so the two halves of a toggle can
  // share one measure.
  Measure changes = nullptr;
  const char* says = nullptr;  // then or soon after
  // When set, the console has to return false, and says is the reason that must turn up in the
  // log.
  bool refused = false;
  // Runs ahead of the first measurement, so what it changes isn't credited to the command.
  void (*before)(DeveloperGame&) = nullptr;
};

// For commands that answer with text: the line must be accepted, and nothing is measured.
Example Says(std::string line, const char* text) { return {line, nullptr, text}; }
Example Refused(std::string line, const char* reason) { return {line, nullptr, reason, true}; }
// The example comes by value, so the comma expression sets the field in a copy and returns that
// copy. This lets it wrap a result of Says as well as a braced example.
Example After(void (*before)(DeveloperGame&), Example example) { return example.before = before, example; }

// These three look up their object at each call instead of keeping a reference, so a measure still
// reads the current game and level if a command replaces them.
GameManager& G() { return DeveloperGame::Game(); }
LevelData& L() { return DeveloperGame::Level(); }
DevConfig& Settings() { return Config::instance().devConfig; }

// Compares whole names and gives 0 for a name that no object has, so a measure notices the first
// object that appears as well as the last that goes.
double CountObjects(const std::string& name) {
  return std::ranges::count(engine::World::Current().AllObjects(), name, &engine::SceneObject::name);
}

// Swaps each placeholder for a value of the running game. The values are functions, called only
// for a name that the line contains, so a list of dispatchers or units may be empty as long as no
// line asks for it.
std::string Resolved(std::string line) {
  const std::pair<std::string, std::string (*)()> NAMES[] = {
      {"$squad", [] { return L().squads.front()->Name; }},
      {"$dispatcher", [] { return L().dispatchers.front()->FullName(); }},
      {"$from", [] { return std::to_string(RoadGraph::Current()->GetNavNodes().front().id); }},
      {"$to", [] { return std::to_string(RoadGraph::Current()->GetNavNodes().back().id); }},
      {"$line", [] { return G().unitList[0]->Object().name + " routes"; }},
      {"$address", [] { return G().cityArea->districts[0]->poi->GetNearestAddress({}); }},
      {"$tests", [] { return (engine::GameFolders().user / "tests.txt").string(); }},
  };
  // Each search starts again at the front, so "$address $address" has both places filled. A value
  // that contained its own placeholder would keep this loop going for ever, and a name that begins
  // another name would be replaced inside the longer one. The added quotes keep a value with
  // spaces, such as a full name, together as one argument.
  for (const auto& [name, value] : NAMES)
    for (size_t at; (at = line.find(name)) != line.npos;) line.replace(at, name.size(), '"' + value() + '"');
  return line;
}

// Do throws when the command is refused, so an example that needs a duty isn't tried without one.
void OnDuty(DeveloperGame& game) { game.Do("duty"); }
// Takes the call and ends it at once, then gives the window two frames to settle. The examples
// that measure IsRinging need this in between, because a call still ringing from the example
// before would leave the measure at 1 on both sides.
void HangUp(DeveloperGame& game) {
  G().callWindow->StartConversation(), G().callWindow->EndConversation(), game.Frames(2);
}

// The examples share one game and run from top to bottom, so a row may rely on what the rows above
// it left behind. Calling this function only builds the list: the measures and preparations are
// pointers, and no game is needed until they are called.
std::vector<Example> BetweenDuties() {
  // Named measures are for values that several rows change. The local names are copied into the
  // examples as pointers, so they needn't outlive this function.
  const Measure money = MEASURE(L().money), points = MEASURE(L().careerPoints), squads = MEASURE(G().unitList.size());
  // The second measure takes the result of Placing as an address. Going from one thing being
  // placed to another therefore counts as a change too, which the four placing commands need,
  // since they follow each other without a cancel between them.
  const Measure marks = MEASURE(CountObjects("debugMark")),
                placing = MEASURE(uintptr_t(FacilitiesManager::instance->Placing()));
  // The second measure stands for the wording of a label by its length. It sees a change of
  // language or added marks only if the length differs: the German "Ja", looked up further down,
  // has 2 characters.
  const Measure mails = MEASURE(L().mailBox.MailsToSend().size()),
                title = MEASURE(LXManager::Get("text.descriptions.Yes").size());
  const Measure vehicles = MEASURE(L().progressData->unlockedVehicles.size()),
                saves = MEASURE(GameSaves::TryLoadSaveData().size());
  // Watches one member, the first of the first squad. The example for a selected member therefore
  // has to select exactly this one before its command runs.
  const Measure experience = MEASURE(L().squads[0]->members[0]->experience);
  // The object "lens" exists only from the preparation of the first example that uses this
  // measure. An earlier use would go through the result of a search that finds nothing.
  const Measure lens = MEASURE(engine::World::Current().FindObject("lens")->Get<engine::PostProcess>()->IsEnabled());
  // A hash turns the id of the first story module into a number that can be compared. The level
  // needs at least one module, or at(0) throws.
  const Measure story = MEASURE(std::hash<std::string>()(L().GetStoryModulesIds().at(0)));
  // Order carries meaning here. Loading the freegame modules comes between the other two sets and
  // again after them, so that each load finds another first module to replace. sm_freegame_loop is
  // accepted once and then refused because it runs already. For dutyTime, SetConfig stores 777,
  // the next preparation puts 1 in memory, and ReloadConfig must bring 777 back, which moves the
  // measure from 0 to 1. Toggles mostly come in pairs, so that later rows find labels and views as
  // they were.
  return {
      {"EnableCheats", MEASURE(L().cheatsUsed)},
      {"GiveMeTheMoney", money},
      {"RemoveMeTheMoney", money},
      {"GiveMeTheMoneyFromMission", money},
      {"RemoveMeTheMoneyFromMission", money},
      {"AddCareerPoints 7", points},
      {"RemoveCareerPoints 7", points},
      {"StopAddingCareerPoints true", MEASURE(G().stopAddingCarrerPointsOnSumary)},
      {"StopForceAreaExpand", MEASURE(L().forceAreaExpand)},
      {"AddReputation 5", MEASURE(L().activeStatistics->opinion)},
      {"Promote", MEASURE(L().readyToPromotion)},
      {"Unlock Dog", MEASURE(L().progressData->dogUnlock)},
      {"UnlockVehicle ve_swatvan", vehicles},
      {"UnlockAllVehicle", vehicles},
      {"UnlockAllCareerStages", MEASURE(int(GameSaves::LoadGlobalProgress()->maxUnlockedCareerStage))},
      Says("CheckUnitBought ve_polcar 3", "0"),
      After(
          [](DeveloperGame&) {
            // Gives the command an objective to complete under a known id. It's added at the end
            // because the measure reads the last objective, so the command must not find another
            // one behind it.
            L().allObjectives.emplace_back(std::make_shared<GenericObjective>())->id = "mission_blackout";
          },
          {"MissionSuccess mission_blackout", MEASURE(int(L().allObjectives.back()->completionState))}),
      {"ShowObjectives", MEASURE(ManagementController::Current().panels.CurrentInfo() == InfoType::OBJECTIVES)},
      {"Enable911Calls", MEASURE(L().are991CallsEnable)},
      After([](DeveloperGame&) { L().answerCalls = true; }, {"DisableCalls", MEASURE(L().answerCalls)}),
      {"SetSkipTime 7", MEASURE(Settings().incidents->skipSpeed)},
      {"SetIncidentsFactor 2", MEASURE(L().incidentFactor)},
      {"SetForceToNewSystemCalculateTimeToNextIncident true"},

      {"AddRandomSquad police 2", squads, "Added 2 units"},
      {"AddRandomSquadWithVehicle ve_polheli", squads},
      After([](DeveloperGame&) { G().unitList[0]->Object().SetPosition({}); },
            {"ResetUnitPositions", MEASURE(G().unitList[0]->Position().x)}),
      {"RemoveSquad $squad", squads},
      {"AddInjuredMember 2", MEASURE(L().injuredMembers.size())},
      {"AddExperienceToAllMembers 0.5", experience},
      After([](DeveloperGame&) { ManagementController::Current().selection.SelectGear(L().squads[0]->members[0]); },
            {"AddExperienceToSelectedMember 0.5", experience}),
      {"AddDispatchersToAllDistrict", MEASURE(G().dispatchersManager.Dispatchers().size())},
      {"AssignDispatcher $dispatcher Lakeside", MEASURE(L().dispatchers[0]->Districts().size())},

      {"HighlightDistrict \"East Side\""},
      {"SetDistrictColor Lakeside #FF000080", MEASURE(CountObjects("districtTint"))},
      {"SetDistrictColor Lakeside none", MEASURE(CountObjects("districtTint"))},
      {"ToggleCityGeometry", MEASURE(CountObjects("lod-sentinel"))},
      {"ToggleCityGeometry", MEASURE(ViewData::IsVisible(MapLayer::BUILDINGS))},
      {"ToggleGridFire", MEASURE(CountObjects("tileFireDebug"))},
      {"ToggleGridReachable"},
      {"ToggleGridReachable", MEASURE(CountObjects("tileFireDebug"))},
      {"FacilitiesPoiCreateCursor", placing},
      {"SpawnSpeedCamera", placing},
      {"SpawnCcTv", placing},
      {"SpawnDrone", placing},
      Says("CameraSequenceCursor", "RMB to set point"),
      Says("GeometryAdder", "leave a mark"),
      Refused("ShowTotalCostAllDistrict", "need DistrictsViewPanel"),
      Refused("ShowLauncher", "this needs the main menu"),
      Refused("AddNeighbersCheat 1", "need DistrictsViewPanel"),

      {"SetWeather -4 3 12", MEASURE(G().weather->precipitation[11])},
      Says("ShowCurrentWeatherTags 0", "Snow"),
      {"SetTemperature 31", MEASURE(G().weather->changeRainToSnow)},
      {"SetPrecipitation 0", MEASURE(G().weather->precipitation[0])},
      {"SetWind 2 91", MEASURE(G().weather->windDir[5])},

      {"LoadStoryModules", story},
      {"LoadFreegameStoryModules", story},
      {"LoadAlphaStoryModules", story},
      {"LoadFreegameStoryModules", story},
      {"ActivateStoryModule sm_freegame_loop"},
      Refused("ActivateStoryModule sm_freegame_loop", "runs already"),
      {"ToggleActiveSMText", MEASURE(bool(engine::World::Current().FindObject("storyListing")))},
      {"SendMail joke", mails},
      {"SendMail2 mail_start", mails},
      {"MailsSetsendAlwaysMails true", MEASURE(Settings().mailConfig->sendAlwaysMails)},
      {"StartTutorial tutorial_v2_deploy_tip", MEASURE(bool(TutorialManager::instance->Current()))},
      {"AbortTutorial", MEASURE(bool(TutorialManager::instance->Current()))},
      Refused("SetTutorialDotShape 90 3 0 0", "the shape is"),
      {"SetTutorialDotShape 20 4 120 80"},
      Refused("RemoveCutsceneScene", "no cut-scene"),
      {"RunCutscene cutscene_newyear", MEASURE(Cutscenes::IsCutsceneRunning())},
      {"RemoveCutsceneScene", MEASURE(Cutscenes::IsCutsceneRunning())},
      {"ODListViewStopUpdate", MEASURE(ListView::debugStopUpdateList)},
      After([](DeveloperGame&) { ListView::debugStopUpdateList = false; },
            {"ODChangeMpbTransfrom 0.01", MEASURE(FireView::epsilonStopSetMaterial)}),
      {"SetMultiPlayerSizePoiClick 4", MEASURE(POIHighlighter::multiPlayerSizePoiClick)},
      {"SetMultiPlayerSizePoiClick 3"},
      {"ODShowToolTipIdDistrictId", MEASURE(DistrictTexts::forCheatShowIDDistrict)},
      {"ODShowToolTipIdDistrictId", MEASURE(DistrictTexts::forCheatShowIDDistrict)},
      {"ShowNotification Hello SUCCESS 1"},

      Says("Save", "The game is saved"),
      {"SaveGame Save_mine", saves},
      {"SaveGameOnSlot 4", saves},
      Refused("SaveGame ../outside", "can't be the name of a save"),
      Refused("LoadGame ../outside", "can't be the name of a save"),
      Says("DebugFieldLevelData districtsData.name", "Oswego"),
      {"DebugSetFieldLevelDataInt money 123456", money, "After =123456"},
      Refused("DebugSetFieldLevelDataInt isNight 1", "field is not int"),
      {"CheckLevelDataNow"},
      {"CheckLevelData true", MEASURE(UpdateSystem::checkLevelDataIsOk)},
      {"CheckLevelData false", MEASURE(UpdateSystem::checkLevelDataIsOk)},
      Says("LogCityName", "City name:"),
      Says("LogPlayerName", " "),

      Says("SetConfig devConfig.game.dutyTime 777", "= 777"),
      After([](DeveloperGame&) { Settings().game->dutyTime = 1; },
            {"ReloadConfig", MEASURE(Settings().game->dutyTime == 777)}),
      Refused("SetConfig devConfig.game.dutyTime \"1; AddMoney(5)\"", "wants another value"),
      {"ChangeHideDebugAnoyingLogs false", MEASURE(Settings().optimizationConfig->hideDebugAnoyingLogs)},
      {"ToggleDragAndDrop", MEASURE(Config::instance().playerConfig.isDragAndDropEnable)},
      {"CityDataFuncLibraryNearByRoadVersion2Parameter 9 NearByRoadVersion2Max",
       MEASURE(Settings().incidents->nearByRoadVersion2Max)},
      {"ChangeDevConfigDistrictDetectionOffsetValue 0.5", MEASURE(Settings().districtDetectionOffsetValue)},
      {"ResetConfig", MEASURE(Settings().game->dutyTime)},

      Refused("ChangeLangTo xx-XX", "Can't load language file"),
      {"ChangeLangTo de-DE", title},
      Says("LXMGetKey text.descriptions.Yes", "=Ja"),
      {"ChangeLangTo en-US", title},
      {"LXManagerToggleShowKey", title},
      {"LXManagerToggleShowKey", title},
      {"LXMToggleShowShortKey", title},
      {"LXMToggleShowShortKey", title},
      {"LXMSetTranslateRed", title},
      {"LXMSetTranslateRed", title},
      {"LXMNameToYellow Yes", title},
      {"LXMNameKeyReset", title},
      {"LXMKeyToYellow text.descriptions.Yes", title},
      {"LXMNameKeyReset", title},
      Says("LXMStaticTranslateGrean", "texts are coloured"),
      Says("LXMStaticTranslateFindByKey no.such.key", "0 texts"),
      Says("LXMTranslateFindByName Objectives", "texts are coloured"),
      {"LXMRefresh"},

      Says("ODPoiTypeCountCityArea BORDER_ROAD", "count="),
      Says("ODPoiTypeCountDistrict SCHOOL", "count="),
      {"ODShowPOI BORDER_ROAD", marks},
      {"ClearMarks", marks},
      {"ODShowDistrictPOI ROAD", MEASURE(CountObjects("debugMark") == 100)},
      Says("ODPoiTypeTest 2", "count=10"),
      Says("ODPoiTypeFastTest 2", "count=10"),
      Says("ODPoiType 1 -1", "Lakeside: "),
      Says("ODGetPOIFromAddres $address", "("),
      Says("ODGetPOIDistanceFromAddres $address $address", "Distance=0.000"),
      {"ShowNode $from", marks},
      {"ShowRoadGraph 0", MEASURE(CountObjects("junctions"))},
      Says("ODGetNavNodesCount", "connections"),
      Says("ODGetNavNodesCost", "cost 0:"),
      {"MakeAstarSearchesSpecific $from $to", MEASURE(CountObjects("searchedRoute"))},
      {"MakeAstarSearchesExplore"},
      Says("StopAstarSearches", "searches done"),
      Says("ODPathFinderTest option2 1", "TotalMilliseconds"),
      Says("AStartForceToSearchPath 2 1 0", "End trying"),
      Says("LogTraffic", "0 roads"),
      Says("ODASShowLogsBaseDebugLog", "searches begun"),
      Refused("ShowTaskExecuterForLine nothing Redraw", "Sory wrong name"),

      {"ToggleFpsDisplay"},
      {"TargetFrameRateFPS 30", MEASURE(engine::Application::Current()->targetFrameRate)},
      {"TargetFrameRateFPS 0"},
      Says("ShowIsKeyInputEnable", "rue"),
      {"SetsimulateMouseWithTouches false", MEASURE(engine::Input::Current().simulateMouseWithTouches)},
      Says("LogScreenOrientation", "1600x900, landscape"),
      Refused("SoundsUnMuted 9999 false 1", "is not between"),
      Says("ShowmemoryLogs", "MB are in use"),
      Says("ODGCCollect", "MB are in use"),
      Says("ODAllocateMemoryOnHeap 1000000", "MB are in use"),
      Says("ODCountLoadedClip", "CountLoadedClip"),
      {"ODClearNoCacheClip"},
      {"UnloadUnusedAssets"},
      Says("ShowCountCityTileMaterial", "tiles"),
      Says("ODAllNewSceneObjectSearcher remberAllSceneObject", "remembered"),
      After([](DeveloperGame& game) { game.application.world.Create("stray"); },
            Says("ODAllNewSceneObjectSearcher ShowsceneObjectNew", "1 × stray")),
      Says("ODAllNewSceneObjectSearcher ShowsceneObjectNewOption2", "1 × stray"),
      Says("ODShowCountChldren stray", "childCount=0"),
      After([](DeveloperGame& game) { game.application.input.PressKey('w', true); },
            {"DebugClicker stray", MEASURE(engine::World::Current().FindObject("stray")->Position().z)}),
      {"DebugOptymalizeMenuTurnOffObject false stray", MEASURE(bool(engine::World::Current().FindObject("stray")))},
      {"DebugOptymalizeMenuTurnOffObject true stray"},
      {"ODRmoveSceneObjectByName stray", MEASURE(CountObjects("stray"))},
      After([](DeveloperGame& game) { game.application.world.Create("lens").Add<engine::PostProcess>(); },
            {"DebugOptymalizeMenuTurnOffPostProces false", lens}),
      {"DebugOptymalizeCutsceneuTurnOffPostProces true", lens},
      Says("ShowLogsInit", "run twice: False"),
      Refused("ThrowError", "Your wish is my command"),

      Refused("ImportCalls conversations", "the preferences have no"),
      Refused("ImportCalls911 conversations", "the preferences have no"),
      Refused("ImportIncidents", "the preferences have no"),
      Refused("ImportIncidentsFrom drafts", "the preferences have no"),
      Refused("ImportCampaignCities", "no server"),
      Refused("TestChangeScene 1 0", "no such save"),
      Refused("RunSolverScenarios $tests \"\" 5", "tests.txt"),
  };
}

// Sends the first unit to the middle of the last district and waits until its move task exists.
// The line of the example that follows names the routes of this same unit through "$line", so both
// must keep to unitList[0].
void OnTheRoad(DeveloperGame& game) {
  G().unitList[0]->EnqueueMoveTask(G().cityArea->districts.back()->shape.CenterPoint());
  game.RunUntil([] { return bool(G().unitList[0]->GetTaskExecuter().move); });
  game.Frames(2);
}

// Leaves the last unit as the only one selected and waits for it to reach its scene. Somebody must
// have sent that unit first: both users call SquadToLastScene before this, and without it the
// awaited state has no cause to come about.
void AtSceneWithSuspect(DeveloperGame& game) {
  G().unitSelection->DeselectAllUnits();
  G().unitSelection->SelectUnit(*G().unitList.back());
  game.RunUntil([] { return bool(G().unitList.back()->atOnsite); });
}

// A chain like the list above, but its first preparation starts a duty and the rows up to
// FinishDuty are played within it. Several commands appear twice, first refused and then accepted
// once their condition holds: KillAllSuspectsOnSite needs a selected unit, and EnginesToBigFire
// needs the fire from StartBigFire. The rows after FinishDuty that end a duty each begin a new one
// with OnDuty, since the row before has used up its own.
std::vector<Example> DuringDuty() {
  // The incident count serves in both directions: spawning raises it and SolveAllIncidents has to
  // alter it again. The same holds for squads, which KillRandomSquad and SquadToLastScene both
  // change.
  const Measure incidents = MEASURE(G().incidentList.size()), squads = MEASURE(G().unitList.size());
  const Measure ringing = MEASURE(G().callWindow->IsRinging()), duties = MEASURE(L().dutyNumber);
  return {
      After(OnDuty, {"SetInfinityDuty", MEASURE(TimeController::DutyTime())}),
      Refused("Save", "between duties"),
      {"KillRandomSquad", squads},
      {"SpawnIncident rep_barfight", incidents},
      {"AddGizmoSphereToScene rep_barfight 0.5", MEASURE(CountObjects("GizmoSphere"))},
      {"SquadToLastScene re_patrol", squads},
      Refused("KillAllSuspectsOnSite", "no unit is selected"),
      After(AtSceneWithSuspect, {"DealDamageToOnSiteMembers 1"}),
      {"SelectedUnitsTellOnRadio roger"},
      {"DealDamageToOnSiteSuspects 1"},
      {"KillAllSuspectsOnSite"},
      {"SpawnIncidentAt rep_shoplifting \"East Side\"",
       MEASURE(G().cityArea->GetAreaByName("East Side")->SceneCount())},
      {"MakeOnSiteSuspectsImmortal rep_shoplifting"},
      {"SpawnIncident20Time rep_noise", incidents},
      {"SolveAllIncidents", incidents},
      Says("SpawnIncidentCursor rep_noise", "add 'rep_noise'"),
      {"TryBrokeRadioTooltip 5"},

      After(OnTheRoad, Says("ShowTaskExecuterForLine $line SetEndPointsUpdate", "segments")),
      Refused("LoadScene 1", "between two duties"),

      Refused("EnginesToBigFire", "needs a big fire"),
      {"StartBigFire", MEASURE(CityFire::Current()->Grid().BurningTiles().size())},
      {"EnginesToBigFire"},
      {"ExtinguishFire 1 2", MEASURE((CityFire::Current()->Grid()[{1, 2}].extinguish))},
      {"ResetFireGrid", MEASURE(CityFire::Current()->Grid()[CityFire::Current()->Grid().BurningTiles().at(0)].fuel)},
      Says("FireBurnCursor", "Fire burn cursor"),

      Refused("RetestCall", "No call to retest"),
      {"StartCall c_pan_fire", ringing},
      After(HangUp, {"RetestCall", ringing, "Retesting call c_pan_fire"}),
      After(HangUp, {"StartCallFrom911 c_911_hot_car", ringing}),
      After(HangUp, {"StartCallTest c_paper_bin", ringing}),
      After(HangUp, {"CallTest c_hedge_war", MEASURE(G().callWindow->IsRollingConversation())}),
      After([](DeveloperGame& game) { HangUp(game), LXManager::ShowMissingKeys = false; },
            {"SpeedTheGame", MEASURE(TimeController::TimeSpeed())}),

      {"SpawnAndSolve rep_noise", squads},
      {"SpawnAndSolveVehicles rep_noise ve_polcar;ve_medvan", squads},
      {"TestSpawnAndSolve rep_noise"},
      {"SpawnRandom10ProcentAllIncident"},
      Says("StartEvent event_earthquake", "event_earthquake started"),
      Says("StartPlaneCrashEventTest", "event_planecrash started"),
      Says("StartCampaignProtest", "event_protest started"),
      Says("StartCampaignBigfireEventTest", "campaign_bigfire started"),
      {"PlayDuty"},
      {"FinishDuty", duties},
      {"HowMuchIncidentsInSumary"},
      After(OnDuty, {"SkipDuty", duties}),
      After(OnDuty, {"FinishDutyWithAddReputation", duties}),
      After(OnDuty, {"EndGame", duties}),
      After(OnDuty, {"GameOver", duties}),
      Refused("GoToDuty 5", "You can't go back in time"),
  };
}

// These leave the game; harnesses_test.cpp and customstart_test.cpp follow them to their end.
const std::set<std::string> TRIED_ELSEWHERE = {"ContinueGameAndGoToMenu",
                                               "GenerateCitiesTest",
                                               "LoadRandomDistrict",
                                               "LoadScene",
                                               "ODRmoveAllSceneObject",
                                               "ODRmoveAlmostAllSceneObject",
                                               "ShowCredits",
                                               "StartNewCampaign",
                                               "StartCustom",
                                               "TasksTestScene",
                                               "StartWithoutChoosingCity",
                                               "StartWithMultipleDistricts",
                                               "AppInitPublicOnBeforeSceneLoadRuntimeMethod",
                                               "ActivateAllStoryModule"};

// Runs one example in a fixed order: preparation, first measurement, command, waiting, checks. The
// checks are EXPECTs, so a failed example doesn't keep the later ones from being tried, although
// these may then miss what it should have left behind.
void TryExample(DeveloperGame& game, const Example& example) {
  // Adds the console line to each failure reported below, as the source line alone is the same for
  // the whole table.
  SCOPED_TRACE(example.line);
  if (example.before) example.before(game);
  // Taken after the preparation and before the command. Swapping it with the step above would let
  // the preparation alone satisfy the check, for instance when it sets dutyTime to 1.
  const double before = example.changes ? example.changes() : 0;
  // Drops whatever the preparation or an earlier example logged, so that a text found below was
  // written since this point.
  game.log.lines.clear(), game.errors.clear();
  // The console returns true for an accepted line, so the two values must differ: true against
  // false for a normal example, false against true for a refusal. Placeholders are resolved only
  // here, after the preparation, and so see the game that it set up.
  EXPECT_NE(game.Tries(Resolved(example.line)), example.refused);
  // Some effects arrive only when the game is updated, so the measure and the errors are read
  // after three frames instead of at once.
  game.Frames(3);
  // Waits for slow answers, such as those of searches, for up to 300 further frames. It stops as
  // soon as the text is there and doesn't run at all for an example without one.
  for (int frame = 0; example.says && !game.Logged(example.says) && frame < 300; ++frame) game.Frames(1);
  EXPECT_TRUE(!example.says || game.Logged(example.says)) << testing::PrintToString(game.log.lines);
  // Read after the wait for the text, so a slow command that has both a text and a measure gets
  // the same extra frames for its effect.
  EXPECT_TRUE(!example.changes || example.changes() != before);
  // Labels that were put together from keys aren't keys themselves.
  if (std::string_view(example.line).starts_with("LXManagerToggleShow")) return;
  // A refusal is expected to report an error; an accepted command must leave none, even if its
  // text and measure are right.
  EXPECT_TRUE(example.refused || game.errors.empty()) << testing::PrintToString(game.errors);
}

// Keeps the table and the examples in step without starting a game. A command passes if its name
// begins an example or is listed in TRIED_ELSEWHERE, and if no second row of the table bears the
// same name.
TEST(Commands, EachHasAnExample) {
  // A multiset keeps duplicates, so count gives 2 for a name registered twice. A plain set would
  // hide that.
  std::multiset<std::string> names;
  std::set<std::string> tried = TRIED_ELSEWHERE;
  // Only the first word of a line is kept: "AddCareerPoints 7" gives "AddCareerPoints". For a line
  // without a space, find gives npos and substr returns the whole of it.
  for (const auto examples : {BetweenDuties, DuringDuty})
    for (const Example& example : examples()) tried.insert(example.line.substr(0, example.line.find(' ')));
  for (const GameCommand& row : AllGameCommands()) names.insert(row.command.name);
  for (const std::string& name : names) EXPECT_TRUE(tried.contains(name) && names.count(name) == 1) << name;
}

// One game serves the whole list, because later examples build on earlier ones. An example moved
// into a game of its own would have to bring its own preparation.
TEST(Commands, ActBetweenDuties) {
  DeveloperGame game;
  for (const Example& example : BetweenDuties()) TryExample(game, example);
}

// After the examples, going to the menu has to report no error, which shows that nothing the duty
// created is still hooked into an event. The second half adds such a leftover on purpose to prove
// that the check notices one.
TEST(Commands, ActDuringADutyAndLeaveNobodyListeningInTheMenu) {
  DeveloperGame game;
  for (const Example& example : DuringDuty()) TryExample(game, example);
  // The last example is a refusal and leaves its reason in this list, which would otherwise be
  // taken for a complaint of the menu.
  game.errors.clear();
  game.Do("menu");
  EXPECT_THAT(game.errors, IsEmpty());

  // Lives until the end of the test and is destroyed before the game, as it's declared later. It
  // must still exist while the menu looks for listeners.
  engine::Subscriber stray;
  ViewData::FilterUpdated.Add(&stray, [](auto...) {});
  game.Do("menu");
  // Exactly one error is allowed, so the stray listener is named and nothing else is reported with
  // it.
  EXPECT_THAT(game.errors, testing::ElementsAre(testing::HasSubstr("is hooked into FilterUpdated")));
}

// One argument is odd, and the others are such that the command gets to see it.
std::vector<std::string> OddLines(const engine::Console::Command& command) {
  // One ordinary word for each parameter, to stand in the places that aren't odd.
  std::vector<std::string> usual;
  for (size_t i = 0; i < command.parameters.size(); ++i) {
    std::string line = command.name + " ";
    for (const std::string& word : usual) line += word + " ";
    // What is offered may depend on the words already typed, so the line grows with each
    // parameter. The first offer is taken in quotes, as it may contain spaces, and "1" fills in
    // where nothing is offered.
    const auto offered = engine::Console::Current().Candidates(line);
    usual.push_back(offered.empty() ? "1" : '"' + offered.front() + '"');
  }
  // Six numbers, whatever the command takes: one with two parameters gets four too many. A command
  // without parameters is tried with this line alone.
  std::vector<std::string> lines{command.name + " 1 2 3 4 5 6"};
  // Each position in turn takes each of the six odd words. Two parameters give 1 + 2 * 6 = 13
  // lines in all, the one above included.
  for (size_t odd = 0; odd < usual.size(); ++odd)
    for (const char* word : {"\"\"", "../nonsense{0}", "-2147483648", "2147483647", "nan", "1e38"}) {
      lines.push_back(command.name);
      // Appends to the line just begun, with the odd word at its position and the usual words
      // elsewhere. For odd = 1 and the usual words "1" and "1", this gives the name followed by 1
      // and then the odd word.
      for (size_t i = 0; i < usual.size(); ++i) lines.back() += " " + (i == odd ? word : usual[i]);
    }
  return lines;
}

// With the commands of scripted runs too.
void TryOddLines(DeveloperGame& game) {
  // Commands that could exchange the running game would spoil the state that the rest need. Three
  // of the four are tried with chosen arguments in the test below.
  const std::set<std::string> leaving = {"LoadGame", "ContinueGameAndGoToMenu", "city", "GoToDuty"};
  const GameMode mode = G().gameMode;
  // Walks over a copy, because a command that runs inside the loop may add or remove commands, and
  // that would invalidate an iterator into the console's own map.
  for (const auto& [name, command] : std::map(game.application.console.Commands())) {
    if (leaving.contains(name)) continue;
    for (const std::string& line : OddLines(command)) {
      // Emptied for each line, so that an error left by an earlier one can't pass as the reason
      // for this refusal.
      game.errors.clear();
      EXPECT_TRUE(game.Tries(line) || !game.errors.empty()) << line;
    }
    game.Frames(1);
    // A command that changed the mode would make the later results meaningless, so the loop ends
    // here. ASSERT_EQ returns from this function only, and the calling test goes on with its
    // clearing up.
    ASSERT_EQ(G().gameMode, mode) << name;
  }
}

// First come arguments for saves and duties that must be refused outright, so the game stays where
// it is. The general round follows within a duty.
TEST(Commands, OddArgumentsAreTakenOrRefusedWithAReason) {
  DeveloperGame game;
  for (const char* line :
       {"LoadGame \"\"", "LoadGame missing", "LoadGame globalProgress", "ContinueGameAndGoToMenu -1 0",
        "GoToDuty 2147483647", "GoToDuty -2147483648", "SaveGame a/b", "SaveGameOnSlot -1"})
    EXPECT_FALSE(game.Tries(line)) << line;
  // With an incident, a squad at its scene and a selected unit, commands get past their checks for
  // these and come to look at the odd argument itself.
  game.Do("duty"), game.Do("SpawnIncident rep_barfight"), game.Do("SquadToLastScene re_patrol");
  AtSceneWithSuspect(game);
  TryOddLines(game);
  // Takes back settings that the odd lines may have switched on. FinishDuty also shows that the
  // duty can still be ended after all of them, as Do throws on a refusal.
  game.Do("LXMNameKeyReset"), game.Do("CheckLevelData false"), game.Do("FinishDuty");
  // A static member outlives this game, so it would carry over into the tests that follow in the
  // same process.
  LXManager::ShowMissingKeys = false;
}

TEST(Commands, ThoseThatNeedAGameRefuseInTheMenu) {
  DeveloperGame game;
  game.Do("menu");
  for (const GameCommand& row : AllGameCommands()) {
    // Rows that need no game may well succeed in the menu, so they have no place in this check.
    if (row.needs == Needs::NOTHING) continue;
    std::string line = row.command.name;
    // Gives the right number of arguments, so that a refusal can't be due to a missing one and
    // must come from the lack of a game.
    for (size_t i = 0; i < row.command.parameters.size(); ++i) line += " 1";
    EXPECT_FALSE(game.Tries(line));
    EXPECT_THAT(game.errors.back(), testing::HasSubstr("this needs a running"));
  }
}

TEST(Commands, PlayersGetCheatsOnRequestAndNeverTheDevelopers) {
  // A plain StartedGame is used because DeveloperGame would set devCommands and add the whole
  // table at once.
  StartedGame game("oswego", Screens::NONE);
  const engine::Console& console = game.application.console;
  EXPECT_TRUE(console.Find("SaveGame"));
  EXPECT_FALSE(console.Find("GiveMeTheMoney"));
  // From here the cheats can be found, while SetConfig stays unknown to the player's console.
  game.application.console.Run("EnableCheats");
  EXPECT_TRUE(console.Find("GiveMeTheMoney"));
  EXPECT_FALSE(console.Find("SetConfig"));
  // The completed name contains a space and is therefore put in quotes. The blank at the end
  // leaves the line ready for a next argument.
  EXPECT_EQ(console.Completed("SpawnIncidentAt rep_noise Ea"), "SpawnIncidentAt rep_noise \"East Side\" ");
  // Other names must not be offered, such as globalProgress, which LoadGame refuses.
  EXPECT_THAT(console.Candidates("LoadGame "),
              testing::AllOf(Not(IsEmpty()), testing::Each(testing::StartsWith("Save_"))));

  // Once used, the command is gone from the console until another game begins.
  EXPECT_FALSE(console.Find("EnableCheats"));
  // The second start goes through the same console object, so the reference taken above shows
  // whether its commands were reset.
  StartInBuiltinCity("oswego");
  game.EnterGame();
  EXPECT_FALSE(console.Find("GiveMeTheMoney")) << "they hold for one game";
  EXPECT_TRUE(console.Find("EnableCheats"));
}

TEST(Commands, TheVotePinStaysOutOfTheLog) {
  DeveloperGame game(Screens::NONE);
  // Besides the proper path, there is a brace that is never closed and a name in another case. A
  // typing mistake must not put the number into the log either.
  for (const char* line : {"SetConfig playerConfig.twitch.PIN 4711", "SetConfig playerConfig.twitch {PIN:4711",
                           "SetConfig playerConfig.twitch.pin 4711"}) {
    // Logs the echo of the line, so the echo itself has to leave the number out.
    engine::Log(game.application.console.Echo(line));
    // The result is ignored, because a malformed line may be refused. Its error message is part of
    // what the last check covers.
    game.Tries(line);
  }
  // Shows that the number did arrive, so the search of the log below isn't satisfied merely
  // because nothing happened.
  EXPECT_EQ(Config::instance().playerConfig.twitch.PIN, "4711");
  EXPECT_FALSE(game.Logged("4711"));
}

}  // namespace
}  // namespace corvantis
