#include "ui/ingame/units/unitmarks.h"

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "config/config.h"
#include "duty/gamemanager.h"
#include "engine/scene/world.h"
#include "flow/cameramanager.h"
#include "onsite/stage/squadobject.h"
#include "ui/ingame/map/mappin.h"
#include "ui/ingame/units/unitroutes.h"
#include "ui/ingame/units/unittag.h"
#include "ui/state/scenemerging.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr float CAMERA_SPEED_TO_UNIT = 5;

bool AreRoutesShown() {
  const Config& config = Config::instance();
  const auto& limits = config.devConfig.optimizationConfig;
  const bool isTooFar =
      config.playerConfig.options.gameplay.hidePath && ViewData::CameraHeight() > limits.whenStopDrawLineCameraDistance;
  return limits.drawLines && limits.drawLines2 && !isTooFar && SceneMerging::instance->LinesShown();
}

}  // namespace

void UnitMarks::Describe(engine::Members<UnitMarks>& m) { m.Base<Component>()("unitTag", &UnitMarks::unitTag_); }
REGISTER_TYPE(UnitMarks);

void UnitMarks::InitializeSingleton() {
  GameManager* game = GameManager::instance;
  if (!game || !game->cityArea) return;
  routes_ = &engine::World::Current().Create("Routes");
  for (Unit* unit : game->unitList) AddTag(*unit);
  game->UnitAdded.Add(this, &UnitMarks::AddTag);
  game->UnitRemoved.Add(this, &UnitMarks::RemoveTag);
  game->unitSelection->OnUnitSelected.Add(this, [](Unit& unit, const SelectionGesture& gesture) {
    // Otherwise the map would go on sliding after the unit that was followed before.
    engine::SceneObject* followed = gesture.followWithCamera ? &unit.Object() : nullptr;
    CameraManager::instance->gameCamera->Follow(followed, CAMERA_SPEED_TO_UNIT);
  });
  SquadObject::LeavePositionChanged.Add(this, [this](SquadObject& vehicle) {
    if (UnitTag* tag = vehicle.unit ? TagOf(*vehicle.unit) : nullptr) tag->Routes().Plan(vehicle.LeavePosition());
  });
}

UnitTag* UnitMarks::TagOf(const Unit& unit) const {
  const auto found = std::ranges::find(tags_, &unit, [](const UnitTag* tag) { return tag->GetUnit(); });
  return found == tags_.end() ? nullptr : found->Get();
}

void UnitMarks::AddTag(Unit& unit) {
  unit.SelectionChanged.Add(this, [object = &unit.Object()](bool selected) {
    GameCamera& camera = *CameraManager::instance->gameCamera;
    if (!selected && camera.IsFollowing(*object)) camera.Follow(nullptr, CAMERA_SPEED_TO_UNIT);
  });
  engine::SceneObject& mark = MapPin::Copy(*unitTag_, unit.Position());
  mark.name = "unitTag" + std::to_string(tags_.size() + 1);  // for scripts that press it
  tags_.emplace_back(mark.Get<UnitTag>())->Show(unit, UnitRoutes::For(unit, *routes_));
}

void UnitMarks::RemoveTag(Unit& unit) {
  UnitTag* tag = TagOf(unit);
  std::erase(tags_, tag);
  tag->Routes().Object().Destroy();
  tag->Object().Destroy();
}

// Before the marks' own pins, which were enabled later.
void UnitMarks::LateUpdate() {
  if (!routes_) return;
  routes_->SetActive(AreRoutesShown());
  const float height = CameraManager::instance->gameCamera->Object().Position().y;
  holdStill_ = std::exchange(cameraHeight_, height) == height && TimeController::Paused();
  std::vector<UnitTag*> shown;
  std::vector<StackedTag> places;
  for (UnitTag* tag : tags_)
    if (const auto place = tag->Follow(holdStill_)) shown.push_back(tag), places.push_back(*place);
  StackTags(places, stations);
  parked_.clear();
  driving_.clear();
  for (size_t i = 0; i < shown.size(); ++i) {
    shown[i]->Place(places[i], holdStill_);
    (places[i].isParked ? parked_ : driving_).push_back(AreaOfTag(places[i].shownAt));
  }
}

}  // namespace corvantis
