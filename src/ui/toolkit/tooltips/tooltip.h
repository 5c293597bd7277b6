// The one panel that shows the tooltips of a scene. Screens have to do with TooltipTrigger alone.
#pragma once
#include <vector>

#include "core/update/gameevent.h"
#include "core/update/scenesingleton.h"

namespace engine {
class CanvasGroup;
class Rectangle;
}  // namespace engine

namespace corvantis {

class PersonImage;
class SkillList;
class TooltipTrigger;
struct TooltipContent;

class Tooltip final : public SceneSingleton<Tooltip> {
 public:
  static constexpr const char* typeName = "Tooltip";
  static void Describe(engine::Members<Tooltip>& members);

  static Tooltip& Get();  // builds it when it is first needed
  // For as long as something is dragged, say.
  static void DisableTooltips() { Get().isEnabled_ = false; }
  static void EnableTooltips() { Get().isEnabled_ = true; }
  static void Dismiss();  // until the pointer enters something anew
  static bool IsShown() { return instance && instance->shown_; }
  static bool Shows(const TooltipTrigger& trigger) { return instance && instance->shown_ == &trigger; }

  // Asks for what the player is reading on the map just now, in pixels of the screen.
  static inline GameEvent<std::vector<engine::Rect>&> FindsTexts{"FindsTexts"};

  void Enter(TooltipTrigger& trigger);
  void Leave(TooltipTrigger& trigger);
  void Pin(TooltipTrigger& trigger, float seconds);
  void Forget(TooltipTrigger& trigger);

 private:
  void LateUpdate() override;
  TooltipTrigger* Wanted() const;
  TooltipTrigger* Innermost() const;
  bool IsClicking() const;
  void WatchPointer();
  void Refresh();
  void Fill(const TooltipContent& content);
  void FillPictures(const TooltipContent& content);
  void FillPeople(const TooltipContent& content);
  void Place();
  engine::Vector2 StepAside(const engine::Rect& here, const engine::Rect& kept) const;

  engine::Ref<engine::Rectangle> panel_;
  engine::Ref<engine::CanvasGroup> fade_;
  engine::Ref<PersonImage> portrait_;
  engine::Ref<SkillList> skills_;
  engine::Ref<engine::SceneObject> memberTemplate_, passengerTemplate_;

  std::vector<engine::Ref<TooltipTrigger>> hovered_;
  engine::Ref<TooltipTrigger> pinned_, shown_;
  engine::Vector2 pointer_;
  bool hasMoved_ = false;  // onto what it is on, or there
  double hoveredSince_ = 0, pinnedUntil_ = 0, filledAt_ = 0;
  bool isEnabled_ = true;
};

}  // namespace corvantis
