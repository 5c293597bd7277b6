#include "scenarios/events/setpieces/vipevent.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "level/leveldata.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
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

// Where the player answers no calls, the convoy is there at once.
float ConvoyCallDelay() { return GameManager::instance->levelData->answerCalls ? VipSettings().delayBeforeStart : 0; }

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
    : CallEvent("event_vip", {VipSettings().callId, VipSettings().useCallScheduling, ConvoyCallDelay()}, answers) {
  if (engine::RandomRange(0, 2) == 1) call.firstElementId = "1alt";
  Plan("who", {"who_foreign_multi", "who_foreign", "who_politician", "who_convict"});
  if (Plan("dang", {"dang_none", "dang_civaggressive", "dang_civedivided"}) == "dang_none")
    Plan("dang", {"dang_none", "dang_terrorists", "dang_terrorists2"});
  Plan("demons", {"demons_none", "demons_protests", "demons_riot"});
}

VipEvent::VipEvent(Call ownCall, const std::string& danger, const std::string& demonstration)
    : CallEvent("event_vip", std::move(ownCall)) {
  planedAnswered = {{"dang", danger}, {"demons", demonstration}};
}

void VipEvent::FindPositions() {
  constexpr int MOST_TRIES = 100;
  for (int i = 0; i < MOST_TRIES && !endLocation_; ++i) {
    location = EventPlaces::InCity();
    if (!location) return;
    endLocation_ = game.cityArea->GetPoiOfTypeWithDistanceFromPosition(
        PoiType::ROAD, location->position, VipSettings().distanceFromStartPositionToEndPosition);
  }
}

bool VipEvent::CheckPrerequisites() {
  const bool fits = game.cityArea->districts.size() >= LEAST_DISTRICTS &&
                    std::ranges::count_if(game.levelData->storyModulesList, IsRunningConvoyStory) != 2;
  return (isOrdered_ || fits) && CallEvent::CheckPrerequisites() && endLocation_;
}

// What no cell names is drawn, as far apart as the city allows. The farther end of a first try lies towards its edge.
void VipEvent::TakeRoute(const std::vector<EventParam>& parameters) {
  isOrdered_ = true;
  location = GivenPlace(parameters, SUMMIT_LEGS[vipIndex_].startCell);
  if (!endLocation_) endLocation_ = GivenPlace(parameters, "end");
  if (!endLocation_) endLocation_ = OtherEndOfRoute(location ? location : EventPlaces::InCity());
  if (!location) location = OtherEndOfRoute(endLocation_);
}

void VipEvent::InitParams(const std::vector<EventParam>& parameters) {
  call = {.id = call.id, .delay = VipSettings().campaignVipConfig.delayBeforeStart, .firstElementId = "1camp"};
  planedAnswered = {{"who", "who_foreign_multi"}, {"dang", "dang_none"}, {"demons", "demons_none"}};
  TakeRoute(parameters);
  next_ = NextOfSummit(parameters);
  StartEvent();
}

// However late its call is answered. A summit's later convoys count from when their calls are due.
void VipEvent::StartEvent() {
  const float wait = VipSettings().delayBeforeVipIncidentStartMoving + (vipIndex_ > 0 ? call.delay : 0);
  Enqueue<WaitForSecondEventAction>(0).actionOnStart = [this, wait] {
    departure_ = TimeController::TimeSinceDutyStart() + wait;
    game.story->convoyStart = location;
    game.story->convoyEnd = endLocation_;
  };
  CallEvent::StartEvent();
}

std::string VipEvent::GetStartAddress() {
  const auto& start = GameManager::instance->story->convoyStart;
  return start && !start->address.empty() ? start->address : "...";
}

std::string VipEvent::GetEndAddress() {
  const auto& end = GameManager::instance->story->convoyEnd;
  return end ? end->address : "";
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
  next->endLocation_ = endLocation_;
  next->TakeRoute(parameters);
  next->next_ = next->NextOfSummit(parameters);
  next->StartEvent();
  return next;
}

void VipEvent::PrepareScene(IncidentScene& scene) {
  scene.name = scene.callerSceneTitle;  // also the rehearsal's, which the player needn't name
}

void VipEvent::SceneAppeared(Scene& scene) {
  PlaySoundEventAction::PlayAsOneShoot(SUMMIT_LEGS[vipIndex_].sound);
  Convoy::Start(scene, {.destination = endLocation_->position,
                        .posts = IncidentsToSpawn(PostsFor(Planned("dang"))),
                        .demonstration = DemonstrationFor(Planned("demons")),
                        .departure = departure_ - TimeController::TimeSinceDutyStart()});
  if (next_) next_->RunScenarioEvent();
}

void VipEvent::OnStopScenario() {
  if (const auto next = std::exchange(next_, nullptr)) next->StopScenarioEvent();
}

PreVipEvent::PreVipEvent()
    : VipEvent({"c_pre_vip", VipSettings().useCallScheduling, ConvoyCallDelay()}, VipSettings().preVipDang,
               VipSettings().preVipDemons) {}

void PreVipEvent::InitParams(const std::vector<EventParam>& parameters) {
  TakeRoute(parameters);
  StartEvent();
}

}  // namespace corvantis
