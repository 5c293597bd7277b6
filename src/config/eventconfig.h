/*
 * Default settings for the scripted events of a duty: call and incident ids, delays, distances,
 * speeds, injury ranges and testing switches. Small structs are nested by value into one struct
 * per event, and those into EventConfig at the end, so one EventConfig object owns the complete
 * set and copying it copies every string and list. A value stays at its initializer until other
 * code writes to it, and no struct checks what is written. Each struct also has a typeName and a
 * static Describe that takes an engine::Members of its own type, which ties the field list to the
 * type. Since nesting is by value, a struct has to stand above the one that contains it.
 */
#pragma once
#include <string>
#include <vector>

#include "config/enums/screenshakemode.h"
#include "engine/base/members.h"

namespace corvantis {

struct BackupEventConfig {
  static constexpr const char* typeName = "BackupEventConfig";
  static void Describe(engine::Members<BackupEventConfig>& members);

  std::string callId = "c_op_backup";
  // Many of the event structs have this switch, each with its own copy, so turning it on for one
  // event leaves the others alone. ProtestEventConfig calls it useScheduling.
  bool useCallScheduling = false;
  float delayBeforeCallStarts = 0;
  float timeToSendUnit = 1250;
  float basePenalty = -10;  // opinion
  // The minus sign is part of the value, as in basePenalty. Keep it when tuning, because nothing
  // in the struct normalises the sign.
  float squadPenalty = -11;
};

struct BigFireEventConfig {
  static constexpr const char* typeName = "BigFireEventConfig";
  static void Describe(engine::Members<BigFireEventConfig>& members);

  std::string callId = "c_op_areafire";
  bool useCallScheduling = false;
  float delayBeforeCallStarts = 0;
  // An ordinary member in spite of its capitals: each object has its own value, and it can be
  // changed at run time.
  int CELL_OFFSET = 4;  // cells that the fire may start away from the call
  int baseBigFireSize = 1;
};

struct BlackoutEventConfig {
  static constexpr const char* typeName = "BlackoutEventConfig";
  static void Describe(engine::Members<BlackoutEventConfig>& members);

  std::string callId = "c_op_blackout";
  bool useCallScheduling = false;
  // The start delay is not named alike in all events: delayBeforeCallStarts, delayBeforeCallStart,
  // delayBeforeStart, delayBeforeExecution and others occur. Check the struct before searching or
  // copying.
  float delayBeforeEventStarts = 290;
  std::string searchIncidentId = "rep_blackout_search";
  std::string incidentId = "rep_blackout_line";
  std::string carIncidentId = "rep_caraccident";
  // A list with one tag in it, so further tags can be added without changing the type. The second
  // half of the duty has its own list, and a tag meant for the complete duty has to stand in both.
  std::vector<std::string> tagsToIncreaseInFirstHalfOfDuty = {"event_blackout_1"};
  std::vector<std::string> tagsToIncreaseInSecondHalfOfDuty = {"event_blackout_2"};
  int minDistrictAmountAffected = 1;  // districts without power
  int maxDistrictAmountAffected = 3;
  int amountOfIncidentToSpawnAtStart = 10;
  float minDelayBeforeFirstIncidentsShowUp = 5;
  float maxDelayBeforeFirstIncidentsShowUp = 50;
  float popularityModifierValue = 1.2f;
};

// BusEventConfig fills this struct with plain braces, which assign values in the order the fields
// are declared. Swapping two fields of the same type, such as the two int bounds, would still
// compile but change the meaning of each scene below. A constructor added here would also take
// away this form of initialization.
struct BusEventSceneParameters {
  static constexpr const char* typeName = "BusEventSceneParameters";
  static void Describe(engine::Members<BusEventSceneParameters>& members);

  std::string injuredConversationId;
  // With both bounds left at 0 the range is empty, since the upper one is exclusive: a default
  // object describes a scene without injured people.
  int minAmountOfInjured = 0;
  int maxAmountOfInjured = 0;  // exclusive
  std::vector<std::string> onSiteBackgroundElementsIdToDeactivate;
  int techAmount = 0;  // unused
};

struct BusEventConfig {
  static constexpr const char* typeName = "BusEventConfig";
  static void Describe(engine::Members<BusEventConfig>& members);

  std::string callId = "c_op_bus";
  bool useCallScheduling = false;
  float delayBeforeCallStart = 0;
  bool useSceneParametersFromConfig = false;  // otherwise built-in ones
  // With the exclusive upper bound, 2 and 5 give 2, 3 or 4 injured.
  BusEventSceneParameters SceneParametersOption_What_Bus{"injured_some", 2, 5, {"Bus2", "Car", "Truck"}, 1};
  BusEventSceneParameters SceneParametersOption_What_Busa{"injured_small", 10, 15, {"Car", "Bus2", "Car2", "Truck"}, 2};
  // 6 and 10 give 6 to 9 injured. To allow 10 as well, the second number has to be 11.
  BusEventSceneParameters SceneParametersOption_What_Cars{"injured_small", 6, 10, {"Bus", "Bus2", "Truck"}, 3};
  // The list names what to switch off, so an element that should stay in the scene must be missing
  // from it. Here Bus and Bus2 are left out, while the option for What_Cars lists both and leaves
  // out Car and Car2.
  BusEventSceneParameters SceneParametersOption_What_2Bus{"injured_medium", 10, 15, {"Car", "Truck", "Car2"}, 4};
  BusEventSceneParameters SceneParametersOption_What_Truck{"injured_medium", 10, 15, {"Car", "Car2", "Bus", "Bus2"}, 5};
};

struct ConcertEventConfig {
  static constexpr const char* typeName = "ConcertEventConfig";
  static void Describe(engine::Members<ConcertEventConfig>& members);

  float delayBetweenIncidents = 75;
  std::string concertIncidentId = "rep_concert";
  std::string concertSoundId = "concert";
  float checkSquadInterval = 45;      // unused
  // The influences are fractions, not percentages. Added up, three police units come to 0.99 and
  // four to 1.32, whereas medical units at 0.22 need five to pass 1.
  float policeUnitInfluence = 0.33f;  // each unit's share in preventing incidents
  float medicalUnitsInfluence = 0.22f;
  float fireUnitsInfluence = 0.15f;
  int opinionForStoppedIncident = 2;
  float maxDistanceToSpawnIncident = 6;
};

// Used by both the earthquake and the plane crash. Each of them holds its own object, so tuning
// one shake does not touch the other, but a changed default here reaches both.
struct ShakeConfig {
  static constexpr const char* typeName = "ShakeConfig";
  static void Describe(engine::Members<ShakeConfig>& members);

  float strength = 1;
  float duration = 3;  // real seconds
  ScreenShakeMode screenShakeMode = ScreenShakeMode::EASE_IN_OUT;
};

struct EarthquakeEventConfig {
  static constexpr const char* typeName = "EarthquakeEventConfig";
  static void Describe(engine::Members<EarthquakeEventConfig>& members);

  std::vector<std::string> tagsToIncrease = {"event_earthquake"};  // of incidents that happen more often
  std::string callId = "c_pin";                                    // unused
  std::string earthquakeSoundId = "earthquake";
  float minTimeToStartEvent = 20;
  // Forms a range with minTimeToStartEvent. The two are independent fields, so when raising the
  // minimum above 50, raise this one too.
  float maxTimeToStartEvent = 50;
  // A factor and not a count: a city with 40 career points gives 40 * 0.5 = 20 incidents.
  float incidentsPerCP = 0.5f;  // for each career point of the city
  ShakeConfig shakeConfig;
};

struct GunfightWeaponProbabilityConfig {
  static constexpr const char* typeName = "GunfightWeaponProbabilityConfig";
  static void Describe(engine::Members<GunfightWeaponProbabilityConfig>& members);

  float firearmsand_e_tonfa = 0.1f;     // unused
  float firearmsand_e_knife = 0.2f;     // unused
  float firearmsand_e_baseball = 0.1f;  // unused
  float firearmsand_e_fist = 0.6f;      // unused
  float firearmsguns_e_pistol = 0.8f;
  float firearmsguns_e_taser = 0.1f;
  float firearmsguns_e_knife = 0.1f;
  float machineguns_e_shotgun = 0.4f;
  float machineguns_e_rifle = 0.4f;
  float machineguns_e_pistol = 0.2f;
};

struct GunfightEventConfig {
  static constexpr const char* typeName = "GunfightEventConfig";
  static void Describe(engine::Members<GunfightEventConfig>& members);

  std::string callId = "c_op_gunfight";
  bool useCallScheduling = false;
  GunfightWeaponProbabilityConfig gunfightWeaponProbabilityConfig;
};

struct NuclearwasteEventConfig {
  static constexpr const char* typeName = "NuclearwasteEventConfig";
  static void Describe(engine::Members<NuclearwasteEventConfig>& members);

  std::string incidentId = "rep_nuclearewaste";
  float delayBetweenIncidents = 100;
};

struct PlaneCrashEventConfig {
  static constexpr const char* typeName = "PlaneCrashEventConfig";
  static void Describe(engine::Members<PlaneCrashEventConfig>& members);

  std::string soundId = "c102_pla";                     // unused
  std::string planeCrashIncidentId = "rep_planecrash";  // unused
  std::string planeIncidentId = "rep_plane";
  std::string planeCrashCallId = "c_pre_planecrash";
  bool useCallScheduling = false;
  float planeDistanceFromCrashAtStart = 2.2f;
  float timeFly = 650;
  // The default is 30 below timeFly, but the two fields are not linked. Whoever shortens the
  // flight has to adjust this one by hand to keep the gap.
  float delayBeforeStartingCutScene = 620;
  float maxDistanceFromPlaneCrashToSpawnIncidents = 0.2f;
  ShakeConfig shakeConfig;
  bool showFlyingTimeOfPlane = false;
};

// The three protest structs from here on use the same three size names. As the size grows, the
// delay falls (120, 60, 40), the distance rises (2, 4, 6) and the police influence falls (0.5,
// 0.35, 0.2), so a larger protest is harder on all three counts. A span of 1200 holds 10, 20 or 30
// of these delays.
struct ProtestEventDelayBetweenIncidentsConfig {
  static constexpr const char* typeName = "ProtestEventDelayBetweenIncidentsConfig";
  static void Describe(engine::Members<ProtestEventDelayBetweenIncidentsConfig>& members);

  float many_small = 120;
  float many_medium = 60;
  float many_large = 40;
};

struct ProtestEventMaxDistanceFromMainIncidentConfig {
  static constexpr const char* typeName = "ProtestEventMaxDistanceFromMainIncidentConfig";
  static void Describe(engine::Members<ProtestEventMaxDistanceFromMainIncidentConfig>& members);

  float many_small = 2;
  float many_medium = 4;
  float many_large = 6;
};

// Fractions again: two units add up to 1 at many_small, while many_large takes five.
struct ProtestEventPoliceInfluenceConfig {
  static constexpr const char* typeName = "ProtestEventPoliceInfluenceConfig";
  static void Describe(engine::Members<ProtestEventPoliceInfluenceConfig>& members);

  float many_small = 0.5f;
  float many_medium = 0.35f;
  float many_large = 0.2f;
};

struct ProtestCampaignEventConfig {
  static constexpr const char* typeName = "ProtestCampaignEventConfig";
  static void Describe(engine::Members<ProtestCampaignEventConfig>& members);

  bool isTestingEnable = false;  // as in the campaign, in any game
  // A second id beside callId in ProtestEventConfig, which differs from it only by the ending.
  // Changing one does not change the other.
  std::string secondCallId = "c_op_riot_protests_2";
};

struct ProtestEventConfig {
  static constexpr const char* typeName = "ProtestEventConfig";
  static void Describe(engine::Members<ProtestEventConfig>& members);

  std::string callId = "c_op_riot_protests";
  bool useScheduling = false;
  float distanceFromStartPositionToEndPosition = 10;  // of the march
  float protestSpeed = 0.03f;                         // unused
  ProtestEventDelayBetweenIncidentsConfig protestEventDelayBetweenIncidentsConfig;
  ProtestEventMaxDistanceFromMainIncidentConfig protestEventMaxDistanceFromMainIncidentConfig;
  ProtestEventPoliceInfluenceConfig protestEventPoliceInfluenceConfig;
  float checkSquadInterval = 35;
  // A fraction of 1, so 0.2 stands for one case in five.
  float baseChanceToSpawnIncident = 0.2f;
  float delayBeforeExecution = 0;
  ProtestCampaignEventConfig protestCampaignEventConfig;
};

// The small case is one fixed number, while the medium and big cases are ranges with a lower and
// an upper bound.
struct SpillEventAmountOfInjuredConfig {
  static constexpr const char* typeName = "SpillEventAmountOfInjuredConfig";
  static void Describe(engine::Members<SpillEventAmountOfInjuredConfig>& members);

  int injured_small = 0;
  int injured_medium_min = 1;
  // Equal bounds would be an empty range under the exclusive rule, hence the exception: 1 and 1
  // mean exactly one injured. With 1 and 3 the result would be 1 or 2.
  int injured_medium_max = 1;  // exclusive, unless both are equal
  int injured_big_min = 2;
  // 2 and 4 give 2 or 3 injured, so the big case never reaches 4 with these defaults.
  int injured_big_max = 4;  // exclusive
};

struct SpillEventRoadBlockAmountConfig {
  static constexpr const char* typeName = "SpillEventRoadBlockAmountConfig";
  static void Describe(engine::Members<SpillEventRoadBlockAmountConfig>& members);

  // Floats, because the middle step is a half. An integer type would turn 0.5 into 0 and make
  // traffic_diffy equal to traffic_none.
  float traffic_none = 0;
  float traffic_diffy = 0.5f;
  float traffic_blocked = 1;
};

struct SpillEventConfig {
  static constexpr const char* typeName = "SpillEventConfig";
  static void Describe(engine::Members<SpillEventConfig>& members);

  std::string incidentID = "rep_spill";  // unused
  std::string callId = "c_op_spill";
  bool useCallScheduling = false;
  SpillEventAmountOfInjuredConfig AmountOfInjuredConfig;
  SpillEventRoadBlockAmountConfig RoadBlockAmountConfig;
};

// One delay for each of three answers, in rising order. These are separate from
// delayBeforeEventStart in TornadoEventConfig, which is a single value for the event as a whole.
struct TornadoEventDelayBeforeMainIncidentSpawnConfig {
  static constexpr const char* typeName = "TornadoEventDelayBeforeMainIncidentSpawnConfig";
  static void Describe(engine::Members<TornadoEventDelayBeforeMainIncidentSpawnConfig>& members);

  float when_1 = 0;
  float when_2 = 220;
  float when_3 = 380;
};

// The delay shrinks as the tornado grows: a span of 600 holds 15 delays of size_small, 24 of
// size_medium and 40 of size_large. TornadoEventIncidentSpawnMaxDistanceConfig goes the other way
// with the same size names, so a large tornado strikes more often and over a wider area.
struct TornadoEventDelayBetweenIncidentsConfig {
  static constexpr const char* typeName = "TornadoEventDelayBetweenIncidentsConfig";
  static void Describe(engine::Members<TornadoEventDelayBetweenIncidentsConfig>& members);

  float size_small = 40;
  float size_medium = 25;
  float size_large = 15;
};

struct TornadoEventIncidentSpawnMaxDistanceConfig {
  static constexpr const char* typeName = "TornadoEventIncidentSpawnMaxDistanceConfig";
  static void Describe(engine::Members<TornadoEventIncidentSpawnMaxDistanceConfig>& members);

  float size_small = 2;
  float size_medium = 3;
  float size_large = 6;
};

struct TornadoEventConfig {
  static constexpr const char* typeName = "TornadoEventConfig";
  static void Describe(engine::Members<TornadoEventConfig>& members);

  std::string callId = "c_op_tornado";
  bool useCallScheduling = false;
  float tornadoSpeed = 0.1f;
  TornadoEventDelayBeforeMainIncidentSpawnConfig delayBeforeMainIncidentSpawnConfig;
  TornadoEventDelayBetweenIncidentsConfig delayBetweenIncidentsConfig;
  TornadoEventIncidentSpawnMaxDistanceConfig IncidentSpawnMaxDistanceConfig;
  float delayBeforeEventStart = 333;
};

// Filled by position like BusEventSceneParameters, so the order of the fields is part of how
// TrafficEventOnSiteConfig reads. The two lists at the end have the same type, and the compiler
// would not notice if they were swapped.
struct TrafficEventOnSiteParametersConfig {
  static constexpr const char* typeName = "TrafficEventOnSiteParametersConfig";
  static void Describe(engine::Members<TrafficEventOnSiteParametersConfig>& members);

  int policeWorkAmount = 0;
  std::string randomWhat;  // the caller's answer
  std::vector<std::string> techWorkToActivate;
  std::vector<std::string> onSiteBackgroundElementsToDeactivate;
};

struct TrafficEventOnSiteConfig {
  static constexpr const char* typeName = "TrafficEventOnSiteConfig";
  static void Describe(engine::Members<TrafficEventOnSiteConfig>& members);

  // The empty braces are needed to hold the place of techWorkToActivate. Without them the list of
  // cars would move up into that field and still compile, leaving nothing to deactivate.
  TrafficEventOnSiteParametersConfig onSite_lights{400, "whatPol", {}, {"Car1", "Car2", "Car3", "RoadCrack"}};
  TrafficEventOnSiteParametersConfig onSite_tram{200, "whatPol", {"tech2"}, {"Car1", "Car2", "Car3", "RoadCrack"}};
  TrafficEventOnSiteParametersConfig onSite_roadworks{700, "whatPol", {}, {"Car1", "Car2", "Car3"}};
  // RoadCrack is missing from this list and from the one for onSite_roadworks, so these two
  // entries don't deactivate it. The other four do.
  TrafficEventOnSiteParametersConfig onSite_sewers{400, "whatfirepol", {"tech1"}, {"Car1", "Car2", "Car3"}};
  TrafficEventOnSiteParametersConfig onSite_crash{300, "whatmedpol", {"tech2", "tech3"}, {"Car3", "RoadCrack"}};
  // Only RoadCrack is switched off here, so Car1, Car2 and Car3 are all left alone. onSite_crash
  // also lists Car3 and spares just the first two.
  TrafficEventOnSiteParametersConfig onSite_collision{400, "whatmedpol", {"tech2", "tech3", "tech4"}, {"RoadCrack"}};
};

struct TrafficEventInjuredAmountConfig {
  static constexpr const char* typeName = "TrafficEventInjuredAmountConfig";
  static void Describe(engine::Members<TrafficEventInjuredAmountConfig>& members);

  int minAmount = 0;
  int maxAmount = 0;  // exclusive
};

struct TrafficEventInjuredConfig {
  static constexpr const char* typeName = "TrafficEventInjuredConfig";
  static void Describe(engine::Members<TrafficEventInjuredConfig>& members);

  // The exclusive upper bound makes this 0 to 3, so a scene with few injured can turn out to have
  // none.
  TrafficEventInjuredAmountConfig injured_few{0, 4};
  // 6 to 9 injured. Counts of 4 and 5 fall in neither range.
  TrafficEventInjuredAmountConfig injured_several{6, 10};
};

struct TrafficEventConfig {
  static constexpr const char* typeName = "TrafficEventConfig";
  static void Describe(engine::Members<TrafficEventConfig>& members);

  std::string callId = "c_op_traffic";
  bool useCallScheduling = false;
  TrafficEventOnSiteConfig OnSiteConfig;
  TrafficEventInjuredConfig InjuredConfig;
  float trafficAmount_traffic_cross = 1;
  float trafficAmount_traffic_roadhuge = 2;
  float trafficAmount_traffic_roadmedium = 3;
};

struct TrainCrashEventConfig {
  static constexpr const char* typeName = "TrainCrashEventConfig";
  static void Describe(engine::Members<TrainCrashEventConfig>& members);

  std::string callId = "c_op_railroad";
  bool useCallScheduling = false;
  std::string personhitIncidentId = "rep_train_personhit";
  // The ids in this struct end in IncidentId, IncidnetId or IncidnentId. Copy the names instead of
  // typing them, and rename a field only together with its users.
  std::string personhit2IncidnetId = "rep_train_personhit2";
  std::string carhitIncidentId = "rep_train_carhit";
  std::string derailmentIncidnentId = "rep_train_derailment";
  int derailmentMinIncidentAmount = 2;                       // unused
  int derailmentMaxIncidentAmount = 2;                       // unused
  float derailmentIncidentsDistanceFromMainIncident = 0.1f;  // unused
  std::string othertrainIncidnetId = "rep_train_othertrain";
  int othertrainMinIncidentAmount = 2;                       // unused
  int othertrainMaxIncidentAmount = 3;                       // unused
  float othertrainIncidentsDistanceFromMainIncident = 0.1f;  // unused
};

struct ConstructionEventConfig {
  static constexpr const char* typeName = "ConstructionEventConfig";
  static void Describe(engine::Members<ConstructionEventConfig>& members);

  std::string callId = "c_op_constr";
  float delayBeforeStart = 0;
  float delayBetweenElectricityIncidents = 30;
  bool useCallScheduling = false;
  float trafficSize = 1;
  float amountOfWaterIncrease = 10;
  // Works together with amountOfWaterIncrease: 10 every 20 is a mean rise of 0.5 per unit of time.
  // Halving this interval has the same mean effect as doubling the amount, but in smaller steps.
  float timeBetweenEachWaterIncrease = 20;
};

struct EvacuationCampaingEventConfig {
  static constexpr const char* typeName = "EvacuationCampaingEventConfig";
  static void Describe(engine::Members<EvacuationCampaingEventConfig>& members);

  bool isTestingEnable = false;  // in any game
};

struct EvacuationEventConfig {
  static constexpr const char* typeName = "EvacuationEventConfig";
  static void Describe(engine::Members<EvacuationEventConfig>& members);

  std::string callId = "c_op_evac";
  float delayBeforeStart = 0;
  bool useCallScheduling = false;
  int evacuationTechWorkAmount = 20;
  // Twice the amount for a homemade bomb, so at an equal rate of work it takes twice as long.
  int bombTechWorkAmountProffesional = 400;
  int bombTechWorkAmountHomemade = 200;
  // The type is written with its namespace because the member has the same name. Inside the struct
  // the bare name would mean the member after this line, and a name that changes its meaning
  // within a class is an error.
  corvantis::EvacuationCampaingEventConfig EvacuationCampaingEventConfig;
};

struct CampaignVipConfig {
  static constexpr const char* typeName = "CampaignVipConfig";
  static void Describe(engine::Members<CampaignVipConfig>& members);

  // A whole number, unlike the delays in float around it, so a fraction assigned to it is cut off.
  int timeToStartNextVipCall = 400;
  bool isTestingEnable = false;            // likewise
  std::string cityNameForTest = "Warsaw";  // where its cells lie
  // Separate from delayBeforeStart in VipEventConfig, which is 430. Changing one of them does not
  // affect the other.
  float delayBeforeStart = 200;
};

struct VipEventConfig {
  static constexpr const char* typeName = "VipEventConfig";
  static void Describe(engine::Members<VipEventConfig>& members);

  std::string callId = "c_op_vip";
  float delayBeforeStart = 430;
  bool useCallScheduling = false;
  float distanceFromStartPositionToEndPosition = 17;
  float delayBeforeVipIncidentStartMoving = 600;
  int amountOfIncidentToSpawnOnPath = 5;
  float vipSpeed = 130;       // km/h
  // In the same unit as vipSpeed. The default is a thirteenth of it, so a stretch driven at this
  // speed takes 13 times as long.
  float vipSlowedSpeed = 10;  // near an incident
  float timeBetweenPointsDecrease = 25;
  bool debugOpinionEffect = false;
  std::string demonsProtestIncidentId = "rep_vip_protest";
  std::string demonsRiotIncidentId = "rep_vip_riot";
  float distanceToSlowDown = 0.6f;
  CampaignVipConfig campaignVipConfig;
  std::string preVipDang = "dang_none";
  std::string preVipDemons = "demons_none";
};

struct FinalChaseEventConfig {
  static constexpr const char* typeName = "FinalChaseEventConfig";
  static void Describe(engine::Members<FinalChaseEventConfig>& members);

  bool isTestingEnable = false;  // likewise
  std::string callId = "c_op_final_chase";
  std::string presidentId = "injured_president";
  float delayBeforeStart = 350;
};

// The root that holds each event's settings by value. All the event structs must therefore be
// complete at this point: a new one goes above, with a field added here. A forward declaration
// would not be enough.
struct EventConfig {
  static constexpr const char* typeName = "EventConfig";
  static void Describe(engine::Members<EventConfig>& members);

  bool printIncidentsWhichEventWillSpawn = false;
  BackupEventConfig backupEventConfig;
  // The only event field here without Event in its name.
  BigFireEventConfig bigFireConfig;
  BlackoutEventConfig blackoutEventConfig;
  BusEventConfig busEventConfig;
  ConcertEventConfig concertEventConfig;
  EarthquakeEventConfig earthquakeEventConfig;
  GunfightEventConfig gunfightEventConfig;
  NuclearwasteEventConfig nuclearwasteEventConfig;
  PlaneCrashEventConfig planeCrashEventConfig;
  ProtestEventConfig protestEventConfig;
  SpillEventConfig spillEventConfig;
  TornadoEventConfig tornadoEventConfig;
  TrafficEventConfig trafficEventConfig;
  TrainCrashEventConfig trainCrashEventConfig;
  ConstructionEventConfig constructionEventConfig;
  EvacuationEventConfig evacuationEventConfig;
  VipEventConfig vipEventConfig;
  FinalChaseEventConfig finalChaseEventConfig;
};

}  // namespace corvantis
