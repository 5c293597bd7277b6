#include "ui/ingame/scenes/scenemarks.h"

#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "flow/cameramanager.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "ui/ingame/districts/mergedscenetag.h"
#include "ui/ingame/scenes/sceneroute.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/ingame/units/unitmarks.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/tooltips/tooltip.h"
#include "units/chase/scenemovement.h"

namespace corvantis {
namespace {

constexpr int ORDER_UNDER_UNITS = 3;  // of the canvas
constexpr engine::Vector2 BADGE_GAP{4, 4};

// With the one that a lesson points at: that is to be seen whole.
std::vector<MarkCircle> ParkedUnits() {
  constexpr float UNIT = 22, TAUGHT = 48;  // half of a mark, and more
  std::vector<MarkCircle> marks;
  if (!UnitMarks::instance) return marks;
  for (const engine::Rect& unit : UnitMarks::instance->Parked()) marks.push_back({unit.Center(), UNIT});
  if (const auto& taught = UnitMarks::instance->Taught()) marks.push_back({*taught, TAUGHT});
  return marks;
}

}  // namespace

void SceneMarks::Describe(engine::Members<SceneMarks>& m) {
  m.Base<Component>()("sceneTag", &SceneMarks::sceneTag_)("districtBadge", &SceneMarks::districtBadge_);
  m("times", &SceneMarks::times_);
}
REGISTER_TYPE(SceneMarks);

void SceneMarks::InitializeSingleton() {
  GameManager* game = GameManager::instance;
  if (!game || !game->cityArea) return;
  if (!Config::instance().devConfig.optimizationConfig->incydentAlwaysBeforeSquads)
    Object().Get<engine::Canvas>()->SetOrder(ORDER_UNDER_UNITS);
  game->SceneAdded.Add(this, &SceneMarks::AddTag);
  game->SceneRemoved.Add(this, &SceneMarks::RemoveTag);
  SceneMovement::Mounted.Add(this, SceneRoute::Show);
  Tooltip::FindsTexts.Add(this, [this](std::vector<engine::Rect>& texts) {
    for (const auto& [scene, tag] : tags_)
      if (tag->ShowsTime()) texts.push_back(tag->TimeOnScreen());
  });
  game->SceneClicked.Add(this, &SceneMarks::OnSceneClicked);
  for (const auto& district : game->cityArea->districts)
    badges_.emplace_back(MapPin::Copy(*districtBadge_, district->shape.CenterPoint()).Get<MergedSceneTag>())
        ->SetDistrict(*district);
}

void SceneMarks::Update() {
  discs_.clear();
  middles_.clear();
  uprightPlaces_.clear();
  if (GameManager::instance && !badges_.empty()) badges_.front()->IsActive() ? SpreadBadges() : SpreadTags();
}

// Those who stand keep clear of the units that stand, of each other and of all feet: what passes isn't in their way for
// long. Those who drive keep clear of all scenes.
void SceneMarks::SpreadTags() {
  const UnitMarks* units = UnitMarks::instance;
  std::vector<MarkCircle> scenes, standing = ParkedUnits();
  std::vector<SceneTag*> tags;
  for (const Scene* scene : GameManager::instance->sceneList)
    if (const SceneTag* tag = scene && !SceneMovement::IsOnMove(*scene) ? TagOf(*scene) : nullptr)
      standing.push_back({tag->Foot(), 0});
  for (const bool drives : {false, true})
    for (const Scene* scene : GameManager::instance->sceneList) {
      SceneTag* tag = scene && SceneMovement::IsOnMove(*scene) == drives ? TagOf(*scene) : nullptr;
      if (!tag) continue;
      const MarkCircle disc = tag->LeanAwayFrom(drives ? scenes : standing, !units || units->ChangesScale());
      scenes.push_back(disc);
      standing.push_back(disc);
      if (!scene->HasEnded()) middles_.push_back(disc.middle);  // what fades makes room
      if (!drives) uprightPlaces_.push_back(tag->UprightPlace());
      discs_.push_back(engine::Rect{disc.middle.x, disc.middle.y, 0, 0}.Grown(disc.radius));
      tags.push_back(tag);
    }
  PlaceTimes(tags);
}

void SceneMarks::PlaceTimes(const std::vector<SceneTag*>& tags) {
  const engine::Canvas& canvas = *Object().Get<engine::Canvas>();
  const engine::Rect freeMap = canvas.FromScreen(CameraManager::instance->gameCamera->FreePart());
  std::vector<MarkCircle> marks = ParkedUnits();
  std::vector<engine::Rect> labels = PlaceNames(tags);
  for (const SceneTag* tag : tags) tag->AddTo(marks);
  for (SceneTag* tag : tags) {
    if (!tag->ShowsTime()) continue;
    labels.push_back(tag->PutTimeBeside(marks, labels, freeMap));
    discs_.push_back(labels.back());
  }
}

// Each stays at its own mark, beside the panels.
std::vector<engine::Rect> SceneMarks::PlaceNames(const std::vector<SceneTag*>& tags) {
  std::vector<engine::Rect> names;
  const engine::Canvas& canvas = *Object().Get<engine::Canvas>();
  for (SceneTag* tag : tags) {
    const auto shown = tag->NameOnScreen();
    if (!shown) continue;
    if (names.empty()) {
      roomForNames_.Clear();
      roomForNames_.AddPanels(canvas);
      roomForNames_.AddOutside(canvas);
      for (const engine::Rect& disc : discs_) roomForNames_.AddMark(disc);
    }
    engine::Rect name = canvas.FromScreen(*shown);
    const engine::Vector2 middle = name.Center() - tag->NameAside();
    const auto aside = roomForNames_.StepAside(engine::Rect::Around(middle, name.Size()), [&](engine::Vector2 step) {
      return std::abs(step.x) <= name.width / 2;
    });
    tag->PutNameAside(aside.value_or(engine::Vector2()));
    names.push_back(engine::Rect::Around(middle + tag->NameAside(), name.Size()));
  }
  return names;
}

void SceneMarks::SpreadBadges() {
  roomForBadges_.Clear();
  const engine::Canvas& canvas = *Object().Get<engine::Canvas>();
  roomForBadges_.AddPanels(canvas);
  std::vector<engine::Rect> places;
  for (const auto& badge : badges_)
    places.push_back(engine::Rect::Around(badge->Object().Get<MapPin>()->OnCanvas(), badge->Size() + BADGE_GAP));
  roomForBadges_.Spread(places, engine::Rect::Around({}, canvas.Size()));
  for (size_t i = 0; i < badges_.size(); ++i) {
    MapPin& pin = *badges_[i]->Object().Get<MapPin>();
    KeepClear::MoveTo(pin, places[i].Center() - pin.OnCanvas());
  }
}

SceneTag* SceneMarks::TagOf(const Scene& scene) const {
  return tags_.contains(&scene) ? tags_.at(&scene).Get() : nullptr;
}

void SceneMarks::AddTag(Scene& scene) {
  SceneTag* tag = tags_[&scene] = MapPin::Copy(*sceneTag_, scene.Position()).Get<SceneTag>();
  tag->Show(scene, *times_);
}

void SceneMarks::RemoveTag(Scene& scene) {
  if (const auto entry = tags_.extract(&scene)) entry.mapped()->Object().Destroy();
}

void SceneMarks::OnSceneClicked(Scene& scene, const SceneClick& click) {
  SceneTag* tag = TagOf(scene);
  if (!tag) return;
  if (click.centerCamera) CameraManager::instance->gameCamera->Follow(&scene.Object());
  tag->ShowName();
  tag->ShowInFront();
}

}  // namespace corvantis
