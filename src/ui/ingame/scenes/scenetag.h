// The mark of a scene on the map. A click sends the selected units or shows the scene, as the player's controls have
// it.
#pragma once
#include <optional>
#include <vector>

#include "engine/scene/sceneobject.h"
#include "ui/ingame/input/clickable.h"

namespace engine {
class CanvasGroup;
class Rectangle;
class Text;
}  // namespace engine

namespace corvantis {

class MapPin;
class MarkStem;
class Scene;
class SceneTag;
class UISceneIcon;

// What a mark covers, in pixels of the canvas.
struct MarkCircle {
  engine::Vector2 middle;
  float radius;
  const SceneTag* part = nullptr;  // of this one
};

class SceneTag final : public Clickable, public IHoldable {
 public:
  static constexpr const char* typeName = "SceneTag";
  static void Describe(engine::Members<SceneTag>& members);

  static constexpr double TIME_TO_SHOW = 0.3f;  // real seconds of a press that shows the scene instead of sending units

  // Null unless the mark is that of a scene.
  static Scene* SceneOf(const Clickable* mark);

  // Its time is drawn among the others, over all discs.
  void Show(Scene& scene, engine::SceneObject& times);
  Scene* GetScene() const { return scene_; }
  bool ShowsTime() const { return timePlate_->IsActiveSelf(); }
  engine::Rect TimeOnScreen() const;
  void ShowInFront();
  // Hidden it can't be clicked.
  void ToggleSceneSprites(bool show);
  void Bounce();  // its icon, once
  // For some seconds, and only the first time.
  void ShowName();
  // Each frame: its stem leans, or grows, so that the disc keeps clear of the others. It stays on its side until the
  // map changes its scale. Returns where the disc will be.
  MarkCircle LeanAwayFrom(const std::vector<MarkCircle>& others, bool changesScale);
  // Its disc, and its stem as a row of dots.
  void AddTo(std::vector<MarkCircle>& marks) const;
  // Then the time, if it shows one, takes a side where no other mark, time or name, and no panel lies over it. Returns
  // where it will be.
  engine::Rect PutTimeBeside(const std::vector<MarkCircle>& marks, const std::vector<engine::Rect>& labels,
                             const engine::Rect& freeMap);
  std::optional<engine::Rect> NameOnScreen() const;  // while it is shown
  engine::Vector2 NameAside() const { return nameAside_; }
  void PutNameAside(engine::Vector2 aside);  // from its place above the disc, on the canvas
  engine::Vector2 Foot() const;              // on the canvas, like the next
  engine::Vector2 UprightPlace() const;      // of the disc

  Order GetOrder() const override { return Order::UNIT_OR_SCENE; }
  bool Covers(engine::Vector2 screen) const override;
  bool IsInFront(engine::Vector2 screen) const override { return ShowsTime() && TimeOnScreen().Contains(screen); }
  void MouseOver() override;
  void MouseOut() override;
  ClickTime GetClickTime() const override;
  void LeftMouseButtonClick() override;
  void RightMouseButtonClick() override;
  bool CanBeDragged() const override { return false; }
  void LeftMouseButtonHeld() override;
  void LeftMouseButtonReleased(Clickable* newObjectOnCursor) override;

 private:
  void Update() override;
  void Destroyed() override;
  void FollowScene();
  void Resize();
  float Radius() const;
  void LeanTo(engine::Vector2 side, bool hurries);
  void DrawStem();
  void ShowTimeLeft();
  void UpdateTag();
  void HideName();
  void SetUpTooltip();
  void InteractWithScene();
  void ShowSceneInformationPanel();
  engine::Routine FadeName();
  engine::Routine ShowPoints(float points);

  engine::Ref<UISceneIcon> icon_;
  engine::Ref<engine::CanvasGroup> body_, nameFade_;
  engine::Ref<engine::SceneObject> disc_, activityGlow_, hoverGlow_, timePlate_;
  engine::Ref<MarkStem> stem_;
  engine::Ref<engine::Text> time_, name_, points_;

  engine::Ref<Scene> scene_;
  engine::Ref<MapPin> mapPin_, timePlace_;
  float merged_ = 0;                     // how far it is on its way onto the district's badge
  std::optional<engine::Vector2> side_;  // from its foot to the disc
  engine::Vector3 place_;                // on the map, when it was chosen
  engine::Vector2 timeSide_{55, 0};      // from the disc to the time
  engine::Vector2 nameAside_;
  std::optional<float> lean_;  // degrees, to the left
  float length_ = 0;           // of the stem, from the disc's middle
  float size_ = 1;             // of the disc
  bool pressShowedScene_ = false, nameShown_ = false;
  engine::Routines::Id showingName_ = 0;
};

}  // namespace corvantis
