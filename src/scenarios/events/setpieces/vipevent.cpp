#include "scenarios/events/setpieces/vipevent.h"

#include <algorithm>

#include "calls/conversation.h"
#include "city/cityarea.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "duty/gamemanager.h"
#include "engine/base/chance.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "model/level/leveldata.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/events/bearings.h"
#include "scenarios/events/eventplaces.h"
#include "scenarios/events/setpieces/convoy.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

constexpr size_t LEAST_DISTRICTS = 5;

struct SummitLeg {
  std::string_view startCell;
  const char *callId, *sound;
};
constexpr SummitLeg SUMMIT_LEGS[] = {
    {"one", "c_op_vip", "vip"}, {"two", "c_op_vip1", "vip_second"}, {"three", "c_op_vip2", "vip_third"}};

const VipEventConfig& VipSettings() { return Config::instance().devConfig.eventConfig->vipEventConfig; }

float PreparationAfter(float callDelay) { return VipSettings().delayBeforeVipIncidentStartMoving - callDelay; }

const char* PostsFor(std::string_view danger) {
  return danger == "dang_civaggressive" ? "_civaggressive" : danger == "dang_civedivided" ? "_civdivided" : "_normal";
}

std::string DemonstrationFor(std::string_view answer) {
  if (answer == "demons_protests") return VipSettings().demonsProtestIncidentId;
  return answer == "demons_riot" ? VipSettings().demonsRiotIncidentId : "";
}

std::shared_ptr<Location> GivenPlace(std::vector<EventParam> parameters, std::string_view value) {
  std::erase_if(parameters, [=](const EventParam& parameter) { return parameter.value != value; });
  return EventPlaces::AtFirstCell(parameters);
}

std::shared_ptr<Location> OtherEndOfRoute(const std::shared_ptr<Location>& place) {
  const float length = VipSettings().distanceFromStartPositionToEndPosition;
  return place ? Bearings::RoadAtDistance(place->position, length) : nullptr;
}

bool IsRunningConvoyStory(const std::shared_ptr<StoryModule>& module) {
  return module->id.starts_with("sm_vip") && module->IsInProgress();
}

}  // namespace

VipEvent::VipEvent(const std::vector<EventParam>& answers)
    : CallEvent("event_vip", {VipSettings().callId, VipSettings().useCallScheduling, VipSettings().delayBeforeStart},
                answers),
      preparation_(PreparationAfter(call.delay)) {
  if (engine::RandomRange(0, 2) == 1) call.firstElementId = "1alt";
  Plan("who", {"who_foreign_multi", "who_foreign", "who_politician", "who_convict"});
  if (Plan("dang", {"dang_none", "dang_civaggressive", "dang_civedivided"}) == "dang_none")
    Plan("dang", {"dang_none", "dang_terrorists", "dang_terrorists2"});
  Plan("demons", {"demons_none", "demons_protests", "demons_riot"});
}

VipEvent::VipEvent(Call ownCall, const std::string& danger, const std::string& demonstration)
    : CallEvent("event_vip", std::move(ownCall)), preparation_(PreparationAfter(call.delay)) {
  planedAnswered = {{"dang", danger}, {"demons", demonstration}};
}

// The farther end of a first try lies towards the city's edge, from where the route is as long as it can be.
void VipEvent::FindPositions() {
  if (!endLocation_) endLocation_ = OtherEndOfRoute(location ? location : EventPlaces::InCity());
  if (!location) location = OtherEndOfRoute(endLocation_);
}

bool VipEvent::CheckPrerequisites() {
  const bool fits = game.cityArea->districts.size() >= LEAST_DISTRICTS &&
                    std::ranges::count_if(game.levelData->storyModulesList, IsRunningConvoyStory) != 2;
  return (isOrdered_ || fits) && CallEvent::CheckPrerequisites() && endLocation_;
}

void VipEvent::TakeRoute(const std::vector<EventParam>& parameters) {
  isOrdered_ = true;
  location = GivenPlace(parameters, SUMMIT_LEGS[vipIndex_].startCell);
  if (!endLocation_) endLocation_ = GivenPlace(parameters, "end");
  FindPositions();
}

void VipEvent::InitParams(const std::vector<EventParam>& parameters) {
  call = {.id = call.id, .delay = VipSettings().campaignVipConfig.delayBeforeStart, .firstElementId = "1camp"};
  preparation_ = PreparationAfter(call.delay);
  planedAnswered = {{"who", "who_foreign_multi"}, {"dang", "dang_none"}, {"demons", "demons_none"}};
  TakeRoute(parameters);
  next_ = NextOfSummit(parameters);
  StartEvent();
}

std::vector<EventParam> VipEvent::TestingParams() const {
  const CampaignVipConfig& config = VipSettings().campaignVipConfig;
  if (!config.isTestingEnable) return {};
  return {{config.cityNameForTest, "one", 146332, 86295},
          {config.cityNameForTest, "two", 146319, 86386},
          {config.cityNameForTest, "three", 146412, 86349},
          {config.cityNameForTest, "end", 146359, 86333}};
}

std::shared_ptr<VipEvent> VipEvent::NextOfSummit(const std::vector<EventParam>& parameters) const {
  const int index = vipIndex_ + 1;
  if (index == std::ssize(SUMMIT_LEGS)) return nullptr;
  const auto wait = static_cast<float>(index * VipSettings().campaignVipConfig.timeToStartNextVipCall);
  const std::shared_ptr<VipEvent> next(
      new VipEvent({SUMMIT_LEGS[index].callId, false, wait}, "dang_none", "demons_none"));
  next->vipIndex_ = index;
  next->preparation_ = PreparationAfter(0);
  next->endLocation_ = endLocation_;
  next->TakeRoute(parameters);
  next->next_ = next->NextOfSummit(parameters);
  next->StartEvent();
  return next;
}

void VipEvent::PrepareScene(IncidentScene& scene) {
  scene.incident.lock()->conversation->placeholders["[[ADDRESS_END]]"] = endLocation_->address;
  scene.name = scene.callerSceneTitle;  // also the rehearsal's, which the player needn't name
}

void VipEvent::SceneAppeared(Scene& scene) {
  PlaySoundEventAction::PlayAsOneShoot(SUMMIT_LEGS[vipIndex_].sound);
  Convoy::Start(scene, {.destination = endLocation_->position,
                        .posts = IncidentsToSpawn(PostsFor(Planned("dang"))),
                        .demonstration = DemonstrationFor(Planned("demons")),
                        .departure = preparation_});
  if (next_) next_->RunScenarioEvent();
}

void VipEvent::OnStopScenario() {
  if (const auto next = std::exchange(next_, nullptr)) next->StopScenarioEvent();
}

PreVipEvent::PreVipEvent()
    : VipEvent({"c_pre_vip", VipSettings().useCallScheduling, VipSettings().delayBeforeStart}, VipSettings().preVipDang,
               VipSettings().preVipDemons) {}

void PreVipEvent::InitParams(const std::vector<EventParam>& parameters) {
  TakeRoute(parameters);
  StartEvent();
}

}  // namespace corvantis
