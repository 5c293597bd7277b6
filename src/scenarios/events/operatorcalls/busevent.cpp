/*
 * Plans a call about a road crash, in which the kind of crash settles the number of injured and
 * the look of the scene. Only "what" is planned in the constructor. StartEvent derives "where"
 * from the road at the location and "injured" from the crash, and PrepareScene later looks up the
 * same crash to set up the scene.
 */
#include "scenarios/events/operatorcalls/busevent.h"

#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "incidents/live/elements/incidentperson.h"
#include "map/roads/navconnection.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/operatorcalls/scenesetup.h"

namespace corvantis {
namespace {

struct CrashKind {
  std::string_view answer;
  BusEventSceneParameters builtIn;
  // A pointer to a member, so that the row names the setting and its value is read from the config
  // at each lookup.
  BusEventSceneParameters BusEventConfig::*configured;
};
const CrashKind CRASH_KINDS[] = {
    {"what_bus", {"injured_small", 6, 10, {"Bus2", "Car", "Truck"}}, &BusEventConfig::SceneParametersOption_What_Bus},
    {"what_busa",
     {"injured_small", 6, 10, {"Car", "Bus2", "Car2", "Truck"}},
     &BusEventConfig::SceneParametersOption_What_Busa},
    {"what_cars", {"injured_some", 2, 5, {"Bus", "Bus2", "Truck"}}, &BusEventConfig::SceneParametersOption_What_Cars},
    {"what_2bus",
     {"injured_medium", 10, 15, {"Car", "Truck", "Car2"}},
     &BusEventConfig::SceneParametersOption_What_2Bus},
    {"what_truck",
     {"injured_some", 2, 5, {"Car", "Car2", "Bus", "Bus2"}},
     &BusEventConfig::SceneParametersOption_What_Truck},
};

const BusEventConfig& BusSettings() { return Config::instance().devConfig.eventConfig->busEventConfig; }

const BusEventSceneParameters& GetSceneParameters(const std::string& what) {
  const CrashKind& kind = RowOf(CRASH_KINDS, what);
  return BusSettings().useSceneParametersFromConfig ? BusSettings().*kind.configured : kind.builtIn;
}

const char* KindOfRoad(const NavConnection* road) {
  constexpr int FIRST_MAJOR_CLASS = 20;
  // Tested first, so that a missing road counts as minor and is not dereferenced. Of the others,
  // class 20 gives "w_major" and class 19 "w_highway".
  if (!road || road->IsMinor()) return "w_minor";
  return road->roadClass >= FIRST_MAJOR_CLASS ? "w_major" : "w_highway";
}

}  // namespace

BusEvent::BusEvent(std::vector<EventParam> given)
    : CallEvent("event_bus",
                {BusSettings().callId, BusSettings().useCallScheduling, BusSettings().delayBeforeCallStart},
                std::move(given)) {
  Plan("what", AnswersOf(CRASH_KINDS));
}

void BusEvent::StartEvent() {
  // Has to come before the location is used below. If it fails, no call is started.
  if (!CheckPrerequisites()) return;
  // Both are written straight into the planned answers, replacing any given ones, and before the
  // base starts the call with them.
  planedAnswered["where"] = KindOfRoad(location->road.get());
  planedAnswered["injured"] = GetSceneParameters(Planned("what")).injuredConversationId;
  CallEvent::StartEvent();
}

void BusEvent::PrepareScene(IncidentScene& scene) {
  const BusEventSceneParameters& crash = GetSceneParameters(Planned("what"));
  // The configured maximum is exclusive, hence the -1: the 6 and 10 of "what_bus" become the
  // limits 6 and 9.
  const CountAnswer injured{crash.injuredConversationId, crash.minAmountOfInjured, crash.maxAmountOfInjured - 1};
  SceneSetup::HideBackgroundElements(scene, crash.onSiteBackgroundElementsIdToDeactivate);
  SceneSetup::ActivateFirst<IncidentInjured>(scene, injured.Draw());
}

}  // namespace corvantis
