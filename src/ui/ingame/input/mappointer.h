// What the mouse and the finger do on the map: they point at, click and hold what is Clickable, and where there is
// nothing they send the selected units.
#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/input/input.h"

namespace corvantis {

class Clickable;
class IMapClickHandler;

class MapPointer final : public SceneSingleton<MapPointer>,
                         public engine::PointerSurface,
                         public engine::PointerPressListener {
 public:
  static constexpr const char* typeName = "MapPointer";
  static void Describe(engine::Members<MapPointer>& members);

  static constexpr double DOUBLE_CLICK_TIME = 0.2;  // real seconds
  static constexpr float MOST_CLICK_MOVEMENT = 8;   // canvas pixels; more is a drag

  std::vector<engine::Ref<IMapClickHandler>> clickHandlers;  // the first is asked first

  // Input tells of a press through the mark that was hit, or through this object for the ground (null).
  void PressOn(Clickable* target, const engine::PointerEvent& event);
  void PointerPressed(const engine::PointerEvent& event) override { PressOn(nullptr, event); }
  void FindHits(engine::Vector2 position, std::vector<engine::PointerHit>& hits) const override;
  void AddSpots(std::vector<engine::PointerSpot>& spots) const override;

  void Destroyed() override;

 private:
  // What a press is for.
  struct Aim {
    engine::Ref<Clickable> target;
    bool onMap;  // the empty map was pressed; not so if only the target has gone since
    engine::Vector2 screen;
    engine::Vector3 ground;
  };
  // Finds the second of two quick presses at one place. The third is a first one again.
  struct ClickPair {
    double first = std::numeric_limits<double>::lowest();
    engine::Vector2 place;
    bool IsSecond(engine::Vector2 at);
  };
  // A left press.
  struct Press {
    Aim aim;
    engine::Vector2 screen;
    double time;
    bool isByFinger;
    engine::Input::Modifiers modifiers;
    bool released = false;
  };

  void InitializeSingleton() override;
  void Update() override;
  void PointAt(Clickable* clickable);
  Clickable* Under(engine::Vector2 screen) const;
  void PressDown(engine::PointerButton button, Clickable* target);
  bool OfferToHandlers(engine::PointerButton button, const Aim& aim);
  void PressLeft(const Aim& aim);
  void FollowPress();
  void Hold();
  void ClickLeft(const Press& press);
  void ClickLeftOnMap(const Press& press);
  void ClickRight(const Aim& aim);
  void SendUnits(const Aim& aim);

  std::optional<std::pair<engine::PointerButton, engine::Ref<Clickable>>> pressed_;  // told by Input, until Update
  engine::Ref<Clickable> objectOnCursor_, held_;
  engine::Vector2 lastScreen_;
  bool stopsCamera_ = false;
  std::optional<Press> press_, lastPress_;  // the first may still become a click, the second tells a double click
  ClickPair handlerClicks_, orders_;
};

}  // namespace corvantis
