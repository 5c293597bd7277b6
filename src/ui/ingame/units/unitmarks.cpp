#include "ui/ingame/units/unitmarks.h"

#include <algorithm>
#include <span>

#include "city/cityarea.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/rectangle.h"
#include "flow/cameramanager.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "onsite/stage/squadobject.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/units/unitroutes.h"
#include "ui/ingame/units/unittag.h"
#include "ui/state/scenemerging.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/map/mappin.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr float SELECTION_OUTLINE = 8;  // pixels around the mark
constexpr double SETTLING = 0.5;        // real seconds, after the map has changed its scale

bool AreRoutesShown() {
  const auto& config = *Config::instance().devConfig.optimizationConfig;
  return config.drawLines && config.drawLines2 && !PathLine::AreHidden() && SceneMerging::instance->LinesShown();
}

engine::Rect PlateOf(const StackedTag& tag) { return engine::Rect::Around(tag.shownAt, {36, 36}); }

engine::Rect NumberOf(const StackedTag& tag) {
  return engine::Rect::FromCorners(tag.shownAt - engine::Vector2{10, 35}, tag.shownAt + engine::Vector2{10, -24});
}

// Those whose number no scene covers, and no mark or number that is drawn later. Nor does one that drives write it
// across the middle of another. A heap's count is always told.
std::vector<bool> FindLegible(std::span<const StackedTag> tags) {
  constexpr float ROUND = -5;  // the corners of a disc hide nothing
  constexpr float MIDDLE = -9;
  std::vector<engine::Rect> covered;
  if (SceneMarks::instance)
    for (const engine::Rect& disc : SceneMarks::instance->Discs()) covered.push_back(disc.Grown(ROUND));
  std::vector<bool> legible(tags.size());
  for (size_t i = tags.size(); i-- > 0;) {
    if (tags[i].look == StackedTag::Look::HIDDEN) continue;
    const engine::Rect number = NumberOf(tags[i]);
    const bool isCovered = std::ranges::any_of(covered, [&](const engine::Rect& one) { return one.Overlaps(number); });
    const bool covers =
        tags[i].Drives() && !tags[i].isSelected && std::ranges::any_of(tags.first(i), [&](const StackedTag& below) {
          return PlateOf(below).Grown(MIDDLE).Overlaps(number);
        });
    legible[i] = tags[i].look == StackedTag::Look::FACE || (!isCovered && !covers);
    if (legible[i]) covered.push_back(number);
    covered.push_back(PlateOf(tags[i]));
  }
  return legible;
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
  game->unitSelection->OnUnitSelected.Add(this, [this](Unit& unit, const SelectionGesture& gesture) {
    CameraManager::instance->gameCamera->Follow(gesture.followWithCamera ? &unit.Object() : nullptr);
  });
  game->SceneClicked.Add(this, [](Scene& scene, const SceneClick&) { UnitRoutes::clickedScene = &scene; });
  game->unitSelection->Changed.Add(this, [] { UnitRoutes::clickedScene = nullptr; });
  SquadObject::LeavePositionChanged.Add(this, [this](SquadObject& vehicle) {
    if (UnitTag* tag = vehicle.unit ? TagOf(*vehicle.unit) : nullptr) tag->Routes().Plan(vehicle.LeavePosition());
  });
}

UnitTag* UnitMarks::TagOf(const Unit& unit) const {
  const std::vector<UnitTag*> tags = Tags();
  const auto found = std::ranges::find(tags, &unit, &UnitTag::GetUnit);
  return found == tags.end() ? nullptr : *found;
}

void UnitMarks::AddTag(Unit& unit) {
  unit.SelectionChanged.Add(this, [object = &unit.Object()](bool selected) {
    GameCamera& camera = *CameraManager::instance->gameCamera;
    if (!selected && camera.IsFollowing(*object)) camera.Follow(nullptr);
  });
  const std::string name = "unitTag" + std::to_string(Tags().size() + 1);  // for scripts that press it
  engine::SceneObject& mark = MapPin::Copy(*unitTag_, unit.Position());
  mark.name = name;
  mark.Get<UnitTag>()->Show(unit, UnitRoutes::For(unit, *routes_));
}

void UnitMarks::RemoveTag(Unit& unit) {
  UnitTag* tag = TagOf(unit);
  tag->Routes().Object().Destroy();
  tag->Object().Destroy();
}

std::vector<UnitTag*> UnitMarks::Tags() const {
  std::vector<UnitTag*> tags;
  for (const auto& mark : unitTag_->Parent()->Children())
    if (mark.get() != unitTag_ && !mark->IsDestroyed()) tags.push_back(mark->Get<UnitTag>());
  return tags;
}

// Before the marks' own pins, which were enabled later.
void UnitMarks::LateUpdate() {
  if (!routes_) return;
  routes_->SetActive(AreRoutesShown());
  const float height = CameraManager::instance->gameCamera->Object().Position().y;
  const double now = engine::TheClock().Time();
  if (std::exchange(cameraHeight_, height) != height) settledAt_ = now + SETTLING;
  changesScale_ = now < settledAt_;
  std::vector<UnitTag*> shown;
  std::vector<StackedTag> places;
  for (UnitTag* tag : Tags())
    if (const auto place = tag->Follow(changesScale_)) shown.push_back(tag), places.push_back(*place);
  // While all look for new places the units come first, and leave the scenes the best ones.
  const SceneMarks* scenes = SceneMarks::instance;
  StackTags(places, stations,
            !scenes         ? std::vector<engine::Vector2>()
            : changesScale_ ? scenes->UprightPlaces()
                            : scenes->Middles());
  const std::vector<bool> legible = FindLegible(places);
  parked_.clear();
  driving_.clear();
  taught_.reset();
  for (size_t i = 0; i < shown.size(); ++i) {
    shown[i]->Place(places[i], changesScale_);
    shown[i]->ShowLabel(legible[i]);
    if (places[i].isTaught) taught_ = places[i].shownAt;
    if (places[i].look != StackedTag::Look::HIDDEN)
      (places[i].isParked ? parked_ : driving_)
          .push_back(AreaOfTag(places[i].shownAt).Grown(places[i].isSelected ? SELECTION_OUTLINE : 0));
  }
}

}  // namespace corvantis
