#include "scenarios/events/operatorcalls/trafficevent.h"

#include "config/config.h"
#include "config/eventconfig.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/operatorcalls/scenesetup.h"

namespace corvantis {
namespace {

struct TrafficOpening {
  std::string_view answer;
  TrafficEventOnSiteParametersConfig TrafficEventOnSiteConfig::*onSite;
  bool canHurt;
};
constexpr TrafficOpening TRAFFIC_OPENINGS[] = {
    {"1_lights", &TrafficEventOnSiteConfig::onSite_lights, false},
    {"1_crash", &TrafficEventOnSiteConfig::onSite_crash, true},
    {"1_collision", &TrafficEventOnSiteConfig::onSite_collision, true},
    {"1_sewers", &TrafficEventOnSiteConfig::onSite_sewers, true},
    {"1_tram", &TrafficEventOnSiteConfig::onSite_tram, true},
    {"1_roadworks", &TrafficEventOnSiteConfig::onSite_roadworks, false},
};

struct TrafficJam {
  std::string_view answer;
  float TrafficEventConfig::*size;
};
constexpr TrafficJam TRAFFIC_JAMS[] = {
    {"traffic_cross", &TrafficEventConfig::trafficAmount_traffic_cross},
    {"traffic_roadhuge", &TrafficEventConfig::trafficAmount_traffic_roadhuge},
    {"traffic_roadmedium", &TrafficEventConfig::trafficAmount_traffic_roadmedium},
};

const TrafficEventConfig& TrafficSettings() { return Config::instance().devConfig.eventConfig->trafficEventConfig; }

const TrafficEventOnSiteParametersConfig& OnSiteAfter(const std::string& opening) {
  return TrafficSettings().OnSiteConfig.*RowOf(TRAFFIC_OPENINGS, opening).onSite;
}

std::vector<CountAnswer> InjuredInTraffic() {
  const auto& [few, several] = TrafficSettings().InjuredConfig;
  return {{"injured_none", 0, 0},
          {"injured_few", few.minAmount, few.maxAmount - 1},
          {"injured_several", several.minAmount, several.maxAmount - 1}};
}

}  // namespace

TrafficEvent::TrafficEvent(std::vector<EventParam> given)
    : CallEvent("event_traffic", {TrafficSettings().callId, TrafficSettings().useCallScheduling}, std::move(given)) {
  call.firstElementId = RowOf(TRAFFIC_OPENINGS, Plan("opening", AnswersOf(TRAFFIC_OPENINGS))).answer;
  Plan("injured", AnswersOf(InjuredInTraffic()));
  Plan("traffic", AnswersOf(TRAFFIC_JAMS));
}

void TrafficEvent::StartEvent() {
  const bool canHurt = RowOf(TRAFFIC_OPENINGS, call.firstElementId).canHurt;
  amountOfInjured_ = canHurt ? RowOf(InjuredInTraffic(), Planned("injured")).Draw() : 0;
  std::string& what = planedAnswered["what"] = OnSiteAfter(call.firstElementId).randomWhat;
  if (amountOfInjured_ == 0) planedAnswered["injured"] = "injured_none";
  if (amountOfInjured_ == 0 && what == "whatmedpol") what = "whatpol";
  CallEvent::StartEvent();
}

void TrafficEvent::PrepareScene(IncidentScene& scene) {
  const TrafficEventOnSiteParametersConfig& onSite = OnSiteAfter(call.firstElementId);
  for (const auto& directing : SceneSetup::ActivateFirst<IncidentPoliceWork>(scene, 1))
    directing->workAmount *= static_cast<float>(onSite.policeWorkAmount);
  for (const std::string& id : onSite.techWorkToActivate) SceneSetup::ActivateWork(scene, id);
  SceneSetup::ActivateFirst<IncidentInjured>(scene, amountOfInjured_);
  SceneSetup::HideBackgroundElements(scene, onSite.onSiteBackgroundElementsToDeactivate);
  scene.SetBackgroundElement("Tram", call.firstElementId == "1_tram");
}

void TrafficEvent::SceneAppeared(Scene& scene) {
  SceneSetup::BlockRoad(scene, TrafficSettings().*RowOf(TRAFFIC_JAMS, Planned("traffic")).size);
}

}  // namespace corvantis
