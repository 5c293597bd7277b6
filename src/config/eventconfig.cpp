/*
 * Gives the settings of the city events their names, struct by struct. A Describe works without an
 * object: it passes pairs of a string and a member pointer to the Members it is given. The structs
 * form a tree with EventConfig at the root, the events below it and, under some of those, smaller
 * structs for shakes, delays or numbers of injured. Names such as callId recur from struct to
 * struct, each time bound to that struct's own field. The functions keep no state and don't call
 * one another, so their order in the file doesn't matter.
 */
#include "config/eventconfig.h"

#include "engine/base/type.h"

namespace corvantis {

// The delay before the call and the time to send a unit are separate values, as are the base and
// the squad penalty; changing one leaves its partner as it was.
void BackupEventConfig::Describe(engine::Members<BackupEventConfig>& m) {
  using C = BackupEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("delayBeforeCallStarts", &C::delayBeforeCallStarts)("timeToSendUnit", &C::timeToSendUnit);
  m("basePenalty", &C::basePenalty)("squadPenalty", &C::squadPenalty);
}

// CELL_OFFSET is spelled like a constant but is described as a setting like the rest, so its name
// here stays in capitals too.
void BigFireEventConfig::Describe(engine::Members<BigFireEventConfig>& m) {
  using C = BigFireEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("delayBeforeCallStarts", &C::delayBeforeCallStarts)("CELL_OFFSET", &C::CELL_OFFSET);
  m("baseBigFireSize", &C::baseBigFireSize);
}

// The start delay is called delayBeforeEventStarts here, not delayBeforeCallStarts as in the
// backup and big fire events.
void BlackoutEventConfig::Describe(engine::Members<BlackoutEventConfig>& m) {
  using C = BlackoutEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("delayBeforeEventStarts", &C::delayBeforeEventStarts)("searchIncidentId", &C::searchIncidentId);
  m("incidentId", &C::incidentId)("carIncidentId", &C::carIncidentId);
  // The tags are split by half of the duty, in two independent fields; changing one half doesn't
  // carry over to the other.
  m("tagsToIncreaseInFirstHalfOfDuty", &C::tagsToIncreaseInFirstHalfOfDuty);
  m("tagsToIncreaseInSecondHalfOfDuty", &C::tagsToIncreaseInSecondHalfOfDuty);
  // Both bounds are plain fields. This function names them without comparing them, so whoever
  // edits them keeps the minimum at or below the maximum.
  m("minDistrictAmountAffected", &C::minDistrictAmountAffected);
  m("maxDistrictAmountAffected", &C::maxDistrictAmountAffected);
  m("amountOfIncidentToSpawnAtStart", &C::amountOfIncidentToSpawnAtStart);
  m("minDelayBeforeFirstIncidentsShowUp", &C::minDelayBeforeFirstIncidentsShowUp);
  m("maxDelayBeforeFirstIncidentsShowUp", &C::maxDelayBeforeFirstIncidentsShowUp);
  m("popularityModifierValue", &C::popularityModifierValue);
}

// One set of scene values. BusEventConfig has five SceneParametersOption fields for such sets, so
// a name added here becomes part of each option.
void BusEventSceneParameters::Describe(engine::Members<BusEventSceneParameters>& m) {
  using C = BusEventSceneParameters;
  m("injuredConversationId", &C::injuredConversationId)("minAmountOfInjured", &C::minAmountOfInjured);
  m("maxAmountOfInjured", &C::maxAmountOfInjured);
  m("onSiteBackgroundElementsIdToDeactivate", &C::onSiteBackgroundElementsIdToDeactivate);
  m("techAmount", &C::techAmount);
}

// useSceneParametersFromConfig is a single switch for the event and not one for each option. A
// sixth option needs its own field and its own line here.
void BusEventConfig::Describe(engine::Members<BusEventConfig>& m) {
  using C = BusEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("delayBeforeCallStart", &C::delayBeforeCallStart);
  m("useSceneParametersFromConfig", &C::useSceneParametersFromConfig);
  m("SceneParametersOption_What_Bus", &C::SceneParametersOption_What_Bus);
  m("SceneParametersOption_What_Busa", &C::SceneParametersOption_What_Busa);
  m("SceneParametersOption_What_Cars", &C::SceneParametersOption_What_Cars);
  m("SceneParametersOption_What_2Bus", &C::SceneParametersOption_What_2Bus);
  m("SceneParametersOption_What_Truck", &C::SceneParametersOption_What_Truck);
}

// There is no callId here; the event names an incident and a sound instead.
void ConcertEventConfig::Describe(engine::Members<ConcertEventConfig>& m) {
  using C = ConcertEventConfig;
  m("delayBetweenIncidents", &C::delayBetweenIncidents)("concertIncidentId", &C::concertIncidentId);
  m("concertSoundId", &C::concertSoundId)("checkSquadInterval", &C::checkSquadInterval);
  // The police name has Unit in the singular, while the medical and fire ones have Units. Copying
  // one line to make another gives a wrong name.
  m("policeUnitInfluence", &C::policeUnitInfluence)("medicalUnitsInfluence", &C::medicalUnitsInfluence);
  m("fireUnitsInfluence", &C::fireUnitsInfluence)("opinionForStoppedIncident", &C::opinionForStoppedIncident);
  m("maxDistanceToSpawnIncident", &C::maxDistanceToSpawnIncident);
}

// Nested under shakeConfig in both the earthquake and the plane crash settings, so renaming one of
// these strings changes it in both places.
void ShakeConfig::Describe(engine::Members<ShakeConfig>& m) {
  using C = ShakeConfig;
  m("strength", &C::strength)("duration", &C::duration)("screenShakeMode", &C::screenShakeMode);
}

// Has a callId but no useCallScheduling. The start is bounded by a minimum and a maximum time and
// not set by a single delay.
void EarthquakeEventConfig::Describe(engine::Members<EarthquakeEventConfig>& m) {
  using C = EarthquakeEventConfig;
  m("tagsToIncrease", &C::tagsToIncrease)("callId", &C::callId)("earthquakeSoundId", &C::earthquakeSoundId);
  m("minTimeToStartEvent", &C::minTimeToStartEvent)("maxTimeToStartEvent", &C::maxTimeToStartEvent);
  m("incidentsPerCP", &C::incidentsPerCP)("shakeConfig", &C::shakeConfig);
}

// Each name joins a group, firearmsand, firearmsguns or machineguns, to a weapon after _e_. Knife
// and pistol each occur in two groups, so the group has to stay in the name to keep them apart.
// The ten values are independent fields, and this function doesn't check what a group adds up to.
void GunfightWeaponProbabilityConfig::Describe(engine::Members<GunfightWeaponProbabilityConfig>& m) {
  using C = GunfightWeaponProbabilityConfig;
  m("firearmsand_e_tonfa", &C::firearmsand_e_tonfa)("firearmsand_e_knife", &C::firearmsand_e_knife);
  m("firearmsand_e_baseball", &C::firearmsand_e_baseball)("firearmsand_e_fist", &C::firearmsand_e_fist);
  m("firearmsguns_e_pistol", &C::firearmsguns_e_pistol)("firearmsguns_e_taser", &C::firearmsguns_e_taser);
  m("firearmsguns_e_knife", &C::firearmsguns_e_knife)("machineguns_e_shotgun", &C::machineguns_e_shotgun);
  m("machineguns_e_rifle", &C::machineguns_e_rifle)("machineguns_e_pistol", &C::machineguns_e_pistol);
}

// The weapon probabilities sit one level down, under gunfightWeaponProbabilityConfig, and not
// beside callId.
void GunfightEventConfig::Describe(engine::Members<GunfightEventConfig>& m) {
  using C = GunfightEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("gunfightWeaponProbabilityConfig", &C::gunfightWeaponProbabilityConfig);
}

// The delay here is the one between incidents; this event has neither a callId nor a delay before
// its start.
void NuclearwasteEventConfig::Describe(engine::Members<NuclearwasteEventConfig>& m) {
  using C = NuclearwasteEventConfig;
  m("incidentId", &C::incidentId)("delayBetweenIncidents", &C::delayBetweenIncidents);
}

// Takes a starting distance and a flying time but no speed, unlike TornadoEventConfig, which has
// tornadoSpeed.
void PlaneCrashEventConfig::Describe(engine::Members<PlaneCrashEventConfig>& m) {
  using C = PlaneCrashEventConfig;
  // planeCrashIncidentId and planeIncidentId differ by one word and are two fields;
  // planeCrashCallId below is a third id, for the call.
  m("soundId", &C::soundId)("planeCrashIncidentId", &C::planeCrashIncidentId)("planeIncidentId", &C::planeIncidentId);
  m("planeCrashCallId", &C::planeCrashCallId)("useCallScheduling", &C::useCallScheduling);
  m("planeDistanceFromCrashAtStart", &C::planeDistanceFromCrashAtStart)("timeFly", &C::timeFly);
  m("delayBeforeStartingCutScene", &C::delayBeforeStartingCutScene);
  m("maxDistanceFromPlaneCrashToSpawnIncidents", &C::maxDistanceFromPlaneCrashToSpawnIncidents);
  m("shakeConfig", &C::shakeConfig)("showFlyingTimeOfPlane", &C::showFlyingTimeOfPlane);
}

// The sizes many_small, many_medium and many_large recur in the next two structs. A fourth size
// would need a field and a line in all three.
void ProtestEventDelayBetweenIncidentsConfig::Describe(engine::Members<ProtestEventDelayBetweenIncidentsConfig>& m) {
  using C = ProtestEventDelayBetweenIncidentsConfig;
  m("many_small", &C::many_small)("many_medium", &C::many_medium)("many_large", &C::many_large);
}

// Uses the same three names as the delays, but the values are distances; the enclosing struct is
// what tells them apart.
void ProtestEventMaxDistanceFromMainIncidentConfig::Describe(
    engine::Members<ProtestEventMaxDistanceFromMainIncidentConfig>& m) {
  using C = ProtestEventMaxDistanceFromMainIncidentConfig;
  m("many_small", &C::many_small)("many_medium", &C::many_medium)("many_large", &C::many_large);
}

// Third table with the protest sizes, this time for the influence of police.
void ProtestEventPoliceInfluenceConfig::Describe(engine::Members<ProtestEventPoliceInfluenceConfig>& m) {
  using C = ProtestEventPoliceInfluenceConfig;
  m("many_small", &C::many_small)("many_medium", &C::many_medium)("many_large", &C::many_large);
}

// isTestingEnable is also a field of the evacuation, VIP and final chase settings. Each is a flag
// of its own, so setting one leaves the others alone.
void ProtestCampaignEventConfig::Describe(engine::Members<ProtestCampaignEventConfig>& m) {
  using C = ProtestCampaignEventConfig;
  m("isTestingEnable", &C::isTestingEnable)("secondCallId", &C::secondCallId);
}

// The flag is useScheduling here, while the other events that have one call it useCallScheduling.
void ProtestEventConfig::Describe(engine::Members<ProtestEventConfig>& m) {
  using C = ProtestEventConfig;
  m("callId", &C::callId)("useScheduling", &C::useScheduling);
  m("distanceFromStartPositionToEndPosition", &C::distanceFromStartPositionToEndPosition);
  m("protestSpeed", &C::protestSpeed);
  // The three structs nested here are keyed by protest size, so tuning one size means editing the
  // same name in each of them.
  m("protestEventDelayBetweenIncidentsConfig", &C::protestEventDelayBetweenIncidentsConfig);
  m("protestEventMaxDistanceFromMainIncidentConfig", &C::protestEventMaxDistanceFromMainIncidentConfig);
  m("protestEventPoliceInfluenceConfig", &C::protestEventPoliceInfluenceConfig);
  m("checkSquadInterval", &C::checkSquadInterval)("baseChanceToSpawnIncident", &C::baseChanceToSpawnIncident);
  // The campaign settings add a secondCallId; the callId above belongs to the event itself.
  m("delayBeforeExecution", &C::delayBeforeExecution)("protestCampaignEventConfig", &C::protestCampaignEventConfig);
}

// A small spill has a single number of injured, the medium and big ones a minimum and a maximum,
// so five names cover three sizes.
void SpillEventAmountOfInjuredConfig::Describe(engine::Members<SpillEventAmountOfInjuredConfig>& m) {
  using C = SpillEventAmountOfInjuredConfig;
  m("injured_small", &C::injured_small)("injured_medium_min", &C::injured_medium_min);
  m("injured_medium_max", &C::injured_medium_max)("injured_big_min", &C::injured_big_min);
  m("injured_big_max", &C::injured_big_max);
}

// One amount for each traffic level; the names are those of the levels with the prefix traffic_.
void SpillEventRoadBlockAmountConfig::Describe(engine::Members<SpillEventRoadBlockAmountConfig>& m) {
  using C = SpillEventRoadBlockAmountConfig;
  m("traffic_none", &C::traffic_none)("traffic_diffy", &C::traffic_diffy)("traffic_blocked", &C::traffic_blocked);
}

// incidentID ends in capitals here, unlike incidentId in the blackout and nuclear waste events,
// and the two nested structs begin with a capital. A name in other case is a different string.
void SpillEventConfig::Describe(engine::Members<SpillEventConfig>& m) {
  using C = SpillEventConfig;
  m("incidentID", &C::incidentID)("callId", &C::callId)("useCallScheduling", &C::useCallScheduling);
  m("AmountOfInjuredConfig", &C::AmountOfInjuredConfig)("RoadBlockAmountConfig", &C::RoadBlockAmountConfig);
}

// The numbers stand behind when_ because a C++ name can't begin with a digit.
void TornadoEventDelayBeforeMainIncidentSpawnConfig::Describe(
    engine::Members<TornadoEventDelayBeforeMainIncidentSpawnConfig>& m) {
  using C = TornadoEventDelayBeforeMainIncidentSpawnConfig;
  m("when_1", &C::when_1)("when_2", &C::when_2)("when_3", &C::when_3);
}

// Keyed by tornado size, with the same three names as the spawn distances below; a new size
// belongs in both.
void TornadoEventDelayBetweenIncidentsConfig::Describe(engine::Members<TornadoEventDelayBetweenIncidentsConfig>& m) {
  using C = TornadoEventDelayBetweenIncidentsConfig;
  m("size_small", &C::size_small)("size_medium", &C::size_medium)("size_large", &C::size_large);
}

// Distances for the sizes that the struct above gives delays for, so keep the two sets of names
// alike.
void TornadoEventIncidentSpawnMaxDistanceConfig::Describe(
    engine::Members<TornadoEventIncidentSpawnMaxDistanceConfig>& m) {
  using C = TornadoEventIncidentSpawnMaxDistanceConfig;
  m("size_small", &C::size_small)("size_medium", &C::size_medium)("size_large", &C::size_large);
}

// Mixes two kinds of key: the delay before the main incident goes by when_1 to when_3, the delay
// between incidents and the spawn distance by size. delayBeforeEventStart is a further delay, with
// one value for the whole event.
void TornadoEventConfig::Describe(engine::Members<TornadoEventConfig>& m) {
  using C = TornadoEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling)("tornadoSpeed", &C::tornadoSpeed);
  m("delayBeforeMainIncidentSpawnConfig", &C::delayBeforeMainIncidentSpawnConfig);
  m("delayBetweenIncidentsConfig", &C::delayBetweenIncidentsConfig);
  m("IncidentSpawnMaxDistanceConfig", &C::IncidentSpawnMaxDistanceConfig);
  m("delayBeforeEventStart", &C::delayBeforeEventStart);
}

// One set of on-site values, used for the onSite_ fields of TrafficEventOnSiteConfig. The
// background elements field has no Id in its name, unlike its counterpart in
// BusEventSceneParameters.
void TrafficEventOnSiteParametersConfig::Describe(engine::Members<TrafficEventOnSiteParametersConfig>& m) {
  using C = TrafficEventOnSiteParametersConfig;
  m("policeWorkAmount", &C::policeWorkAmount)("randomWhat", &C::randomWhat);
  m("techWorkToActivate", &C::techWorkToActivate);
  m("onSiteBackgroundElementsToDeactivate", &C::onSiteBackgroundElementsToDeactivate);
}

// Six causes of a jam, each with its own set; a new cause needs a field and a line here.
void TrafficEventOnSiteConfig::Describe(engine::Members<TrafficEventOnSiteConfig>& m) {
  using C = TrafficEventOnSiteConfig;
  m("onSite_lights", &C::onSite_lights)("onSite_tram", &C::onSite_tram)("onSite_roadworks", &C::onSite_roadworks);
  m("onSite_sewers", &C::onSite_sewers)("onSite_crash", &C::onSite_crash)("onSite_collision", &C::onSite_collision);
}

// Here the range is a struct of its own, where the spill settings write _min and _max into the
// names.
void TrafficEventInjuredAmountConfig::Describe(engine::Members<TrafficEventInjuredAmountConfig>& m) {
  using C = TrafficEventInjuredAmountConfig;
  m("minAmount", &C::minAmount)("maxAmount", &C::maxAmount);
}

// Few and several each get their own minAmount and maxAmount, so the two ranges can be moved
// separately and may even overlap.
void TrafficEventInjuredConfig::Describe(engine::Members<TrafficEventInjuredConfig>& m) {
  using C = TrafficEventInjuredConfig;
  m("injured_few", &C::injured_few)("injured_several", &C::injured_several);
}

// OnSiteConfig and InjuredConfig are nested structs, while the three traffic amounts lie flat in
// this one and carry their group in the prefix trafficAmount_.
void TrafficEventConfig::Describe(engine::Members<TrafficEventConfig>& m) {
  using C = TrafficEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling)("OnSiteConfig", &C::OnSiteConfig);
  m("InjuredConfig", &C::InjuredConfig)("trafficAmount_traffic_cross", &C::trafficAmount_traffic_cross);
  m("trafficAmount_traffic_roadhuge", &C::trafficAmount_traffic_roadhuge);
  m("trafficAmount_traffic_roadmedium", &C::trafficAmount_traffic_roadmedium);
}

// The derailment and the other train each have an id, a minimum, a maximum and a distance from the
// main incident. The person and car hits have just an id. Each string repeats its field letter for
// letter, so copy the ids and don't type them from memory.
void TrainCrashEventConfig::Describe(engine::Members<TrainCrashEventConfig>& m) {
  using C = TrainCrashEventConfig;
  m("callId", &C::callId)("useCallScheduling", &C::useCallScheduling)("personhitIncidentId", &C::personhitIncidentId);
  m("personhit2IncidnetId", &C::personhit2IncidnetId)("carhitIncidentId", &C::carhitIncidentId);
  m("derailmentIncidnentId", &C::derailmentIncidnentId);
  m("derailmentMinIncidentAmount", &C::derailmentMinIncidentAmount);
  m("derailmentMaxIncidentAmount", &C::derailmentMaxIncidentAmount);
  m("derailmentIncidentsDistanceFromMainIncident", &C::derailmentIncidentsDistanceFromMainIncident);
  m("othertrainIncidnetId", &C::othertrainIncidnetId)("othertrainMinIncidentAmount", &C::othertrainMinIncidentAmount);
  m("othertrainMaxIncidentAmount", &C::othertrainMaxIncidentAmount);
  m("othertrainIncidentsDistanceFromMainIncident", &C::othertrainIncidentsDistanceFromMainIncident);
}

// Water rises by a step and an interval: steps of 2 every 10 units of time add 6 in 30. Halving
// the interval doubles the rate just as doubling the step does.
void ConstructionEventConfig::Describe(engine::Members<ConstructionEventConfig>& m) {
  using C = ConstructionEventConfig;
  m("callId", &C::callId)("delayBeforeStart", &C::delayBeforeStart);
  m("delayBetweenElectricityIncidents", &C::delayBetweenElectricityIncidents);
  m("useCallScheduling", &C::useCallScheduling)("trafficSize", &C::trafficSize);
  m("amountOfWaterIncrease", &C::amountOfWaterIncrease);
  m("timeBetweenEachWaterIncrease", &C::timeBetweenEachWaterIncrease);
}

// A struct for a single flag, which puts it one level below the evacuation settings, as the
// protest and VIP events do with theirs.
void EvacuationCampaingEventConfig::Describe(engine::Members<EvacuationCampaingEventConfig>& m) {
  using C = EvacuationCampaingEventConfig;
  m("isTestingEnable", &C::isTestingEnable);
}

// The work for a bomb is split into professional and homemade, and evacuation has an amount of its
// own, so three values need tuning together.
void EvacuationEventConfig::Describe(engine::Members<EvacuationEventConfig>& m) {
  using C = EvacuationEventConfig;
  m("callId", &C::callId)("delayBeforeStart", &C::delayBeforeStart)("useCallScheduling", &C::useCallScheduling);
  m("evacuationTechWorkAmount", &C::evacuationTechWorkAmount);
  m("bombTechWorkAmountProffesional", &C::bombTechWorkAmountProffesional);
  m("bombTechWorkAmountHomemade", &C::bombTechWorkAmountHomemade);
  // Within this struct the name means the member, which hides the type of the same name; the
  // string is equal to both.
  m("EvacuationCampaingEventConfig", &C::EvacuationCampaingEventConfig);
}

// delayBeforeStart occurs here and again in VipEventConfig, which nests this struct. They are two
// fields at two levels, and setting one doesn't set the other.
void CampaignVipConfig::Describe(engine::Members<CampaignVipConfig>& m) {
  using C = CampaignVipConfig;
  m("timeToStartNextVipCall", &C::timeToStartNextVipCall)("isTestingEnable", &C::isTestingEnable);
  m("cityNameForTest", &C::cityNameForTest)("delayBeforeStart", &C::delayBeforeStart);
}

// The normal and the slowed speed are both absolute fields, not a speed and a factor, so raising
// vipSpeed leaves vipSlowedSpeed where it was.
void VipEventConfig::Describe(engine::Members<VipEventConfig>& m) {
  using C = VipEventConfig;
  m("callId", &C::callId)("delayBeforeStart", &C::delayBeforeStart)("useCallScheduling", &C::useCallScheduling);
  m("distanceFromStartPositionToEndPosition", &C::distanceFromStartPositionToEndPosition);
  m("delayBeforeVipIncidentStartMoving", &C::delayBeforeVipIncidentStartMoving);
  m("amountOfIncidentToSpawnOnPath", &C::amountOfIncidentToSpawnOnPath)("vipSpeed", &C::vipSpeed);
  m("vipSlowedSpeed", &C::vipSlowedSpeed)("timeBetweenPointsDecrease", &C::timeBetweenPointsDecrease);
  m("debugOpinionEffect", &C::debugOpinionEffect)("demonsProtestIncidentId", &C::demonsProtestIncidentId);
  m("demonsRiotIncidentId", &C::demonsRiotIncidentId)("distanceToSlowDown", &C::distanceToSlowDown);
  m("campaignVipConfig", &C::campaignVipConfig)("preVipDang", &C::preVipDang)("preVipDemons", &C::preVipDemons);
}

// Here isTestingEnable lies directly in the event, not in a nested campaign struct as for
// protests, evacuations and VIPs. There is a callId but no useCallScheduling.
void FinalChaseEventConfig::Describe(engine::Members<FinalChaseEventConfig>& m) {
  using C = FinalChaseEventConfig;
  m("isTestingEnable", &C::isTestingEnable)("callId", &C::callId)("presidentId", &C::presidentId);
  m("delayBeforeStart", &C::delayBeforeStart);
}

// Root of the tree: one flag for printing and eighteen events. An event's own Describe isn't
// enough; it also needs a member and a line here to belong to EventConfig.
void EventConfig::Describe(engine::Members<EventConfig>& m) {
  using C = EventConfig;
  m("printIncidentsWhichEventWillSpawn", &C::printIncidentsWhichEventWillSpawn);
  // bigFireConfig has no Event in its name, unlike the other seventeen.
  m("backupEventConfig", &C::backupEventConfig)("bigFireConfig", &C::bigFireConfig);
  m("blackoutEventConfig", &C::blackoutEventConfig)("busEventConfig", &C::busEventConfig);
  m("concertEventConfig", &C::concertEventConfig)("earthquakeEventConfig", &C::earthquakeEventConfig);
  m("gunfightEventConfig", &C::gunfightEventConfig)("nuclearwasteEventConfig", &C::nuclearwasteEventConfig);
  m("planeCrashEventConfig", &C::planeCrashEventConfig)("protestEventConfig", &C::protestEventConfig);
  m("spillEventConfig", &C::spillEventConfig)("tornadoEventConfig", &C::tornadoEventConfig);
  m("trafficEventConfig", &C::trafficEventConfig)("trainCrashEventConfig", &C::trainCrashEventConfig);
  m("constructionEventConfig", &C::constructionEventConfig)("evacuationEventConfig", &C::evacuationEventConfig);
  m("vipEventConfig", &C::vipEventConfig)("finalChaseEventConfig", &C::finalChaseEventConfig);
}

}  // namespace corvantis
