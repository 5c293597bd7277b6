// The whole state of one playthrough, and what a saved game holds. Changes that others must hear of go through
// LevelDataHelper.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "config/enums/dificulty.h"
#include "engine/base/members.h"
#include "level/mailbox.h"
#include "map/records/countryincidents.h"

namespace corvantis {

class Dispatcher;
class DistrictsData;
class FacilityInstance;
class GearInstance;
class GenericObjective;
class MailInstance;
class PersonDetails;
class PersonResource;
class ProgressData;
class ScenarioConversationsGenerationStrategy_AllCallsOnce;
class ScriptedEvent;
class SpawnedPois;
class Squad;
class Statistics;
class StoryModule;
class TeamMember;
class VehicleInstance;
class WeatherForecast;

class LevelData {
 public:
  static constexpr const char* typeName = "LevelData";
  static void Describe(engine::Members<LevelData>& members);
  // Members that have no value below get theirs from the configuration.
  LevelData();

  struct DevSettings {
    static constexpr const char* typeName = "DevSettings";
    static void Describe(engine::Members<DevSettings>& members);

    bool incidentNullPopularities = false;
  };

  struct CampaignData {
    static constexpr const char* typeName = "CampaignData";
    static void Describe(engine::Members<CampaignData>& members);

    bool isCampaignPlay = false;
    std::string campaignCityName;                                  // names its districts file; of scenarios too
    std::optional<int> daughterSchoolDistrict, daughterSchoolPoi;  // indexes, drawn when the city is first built
    std::shared_ptr<PersonDetails> wife, daughter;
    std::string startDate = "01/02";
  };

  // The kind of game.
  CampaignData campaignData;
  bool isScenario = false;
  std::string scenarioId;
  Dificulty scenarioDifficulty = Dificulty::EASY;  // decides the medal
  Dificulty dificulty = Dificulty::EASY;
  bool showTutorial = true;
  bool forceAreaExpand = true;                                 // districts must be added once the points allow it
  int monthFreeGameCustomize = -1, dayFreeGameCustomize = -1;  // -1: the game begins today
  std::string NamePersonFreeGame, LastNamePersonFreeGame;
  std::string customConfig;  // for Config::UseGameConfig
  DevSettings devSettings;
  bool cheatsUsed = false;
  std::shared_ptr<PersonDetails> player, boss, articleSender;

  // The career.
  int dutyNumber = 0;               // how many are finished
  int stage = 1;                    // counted from 1
  int dutiesFromStartingStage = 0;  // credited to a game that began at a later stage
  bool readyToPromotion = false;    // until its districts are added
  int money, baseIncome;
  int careerPoints = 0;
  std::vector<uint32_t> careerPointsVehiclesUsed;  // thresholds whose vehicles were granted
  std::shared_ptr<ProgressData> progressData;
  std::shared_ptr<Statistics> activeStatistics;               // of the duty that is played or prepared
  std::vector<std::shared_ptr<Statistics>> dutiesStatistics;  // oldest first

  // The city.
  std::shared_ptr<DistrictsData> districtsData;   // the districts that are played
  std::shared_ptr<DistrictsData> neighboursData;  // these and those that can be added
  int distictNeighberCostMin, distictNeighberCostMax;
  std::optional<int64_t> freeGameCitySugestionOsmId;  // of a city that was searched for
  std::shared_ptr<SpawnedPois> spawnedPois;
  std::vector<std::shared_ptr<FacilityInstance>> FacilityInstances;

  // What the centre has.
  std::vector<std::shared_ptr<Squad>> squads;               // newest first
  std::vector<std::shared_ptr<TeamMember>> members;         // fit for service, in squads or in reserve
  std::vector<std::shared_ptr<TeamMember>> injuredMembers;  // in hospital
  std::vector<std::shared_ptr<Dispatcher>> dispatchers;
  std::vector<std::shared_ptr<VehicleInstance>> vehicles;
  std::vector<std::shared_ptr<GearInstance>> gears;
  std::vector<std::shared_ptr<PersonResource>> buyableMembers;
  // The group of digit d is in slot d - 1; none until the player makes one.
  std::array<std::optional<std::vector<std::shared_ptr<Squad>>>, 18> unitGroups;
  bool spawnNewSquads = true;  // when the city is next set up
  std::vector<std::string> districtsNamesWithInitializedSquads;

  // The story.
  std::vector<std::shared_ptr<MailInstance>> mails;  // newest first
  MailBox mailBox;
  std::vector<std::shared_ptr<GenericObjective>> allObjectives;
  std::vector<std::shared_ptr<ScriptedEvent>> eventQueue;
  std::vector<std::shared_ptr<StoryModule>> storyModulesList;
  // Free play chooses its modules by these.
  int currentSMLevel = 1;
  std::vector<std::shared_ptr<StoryModule>> currentStoryModulesList, notReloadableStoryModules;
  bool lonelyStoryModuleActive = false;

  // The coming or running duty.
  std::shared_ptr<WeatherForecast> weatherData;
  bool isNight = false;
  int incidentTimesMin, incidentTimesMax;
  float incidentFactor = 1;
  std::optional<std::vector<IncidentPopularityOverride>> incidentPopularities;  // of this game; not saved
  bool answerCalls = true, are991CallsEnable = false;
  int currentCallLevel = 0;  // calls of a higher one aren't drawn
  int anyCallLimit = 4;      // a duty is filled up to so many calls
  std::shared_ptr<ScenarioConversationsGenerationStrategy_AllCallsOnce> callGenerator;  // see GetCallGenerator

  // About its file.
  int64_t startDateTs;
  std::string saveVersion;
  int64_t playersSave = 0;  // number of the save that the player made of it last; 0: none
  // Checksum of what it was loaded from or autosaved last; none: a new game. It changes where files are written, and is
  // not saved.
  std::shared_ptr<std::optional<uint32_t>> onDisk = std::make_shared<std::optional<uint32_t>>();
  std::optional<uint32_t> asLoaded;               // until it is saved: see GameSaves::AutosaveChanges; not saved itself
  std::string savePath;                           // of the save it was loaded from or written to last; not saved
  bool FomContinue = false;                       // entered by "Continue", and not backed up since; not saved
  std::string saveCreateBy, saveCreateByPreLast;  // what wrote the last two saves
  bool createShortsSaveWitchOutBounds = false;    // neighbours that aren't played have no outlines there
  bool wasLogin = false;

  // Members without a squad, then the dispatchers.
  std::vector<std::shared_ptr<PersonResource>> ReserveMembers() const;
  std::vector<std::shared_ptr<VehicleInstance>> ReserveVehicles() const;
  // The calls that the story modules in progress will start.
  int GetCallCount() const;
  // Made when first asked for.
  ScenarioConversationsGenerationStrategy_AllCallsOnce& GetCallGenerator();
  std::vector<std::string> GetStoryModulesIds() const;
  // Logs what doesn't fit together; repairs nothing.
  void CheckItIsOk() const;
};

}  // namespace corvantis
