// What the mouse and the finger do on the map: they point at, click and hold what is Clickable, and where there is
// nothing they send the selected units.
#pragma once
#include <optional>
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/input/input.h"
#include "ui/ingame/input/leftbutton.h"

namespace corvantis {

class Clickable;
class IMapClickHandler;

class MapPointer final : public SceneSingleton<MapPointer>,
                         public engine::PointerSurface,
                         public engine::PointerPressListener {
 public:
  static constexpr const char* typeName = "MapPointer";
  static void Describe(engine::Members<MapPointer>& members);

  std::vector<engine::Ref<IMapClickHandler>> clickHandlers;  // the first is asked first

  // Input tells of a press through the mark that was hit, or through this object for the ground (null).
  void PressOn(Clickable* target, const engine::PointerEvent& event);
  void PointerPressed(const engine::PointerEvent& event) override { PressOn(nullptr, event); }
  void FindHits(engine::Vector2 position, std::vector<engine::PointerHit>& hits) const override;
  bool HoldsMark() const { return left_.HoldsMark(); }
  void AddSpots(std::vector<engine::PointerSpot>& spots) const override;

  void Destroyed() override;

 private:
  struct Press {
    engine::PointerButton button;
    engine::Ref<Clickable> target;  // null: the ground
  };
  void InitializeSingleton() override;
  void Update() override;
  void PointAt(Clickable* clickable);
  Clickable* Under(engine::Vector2 screen) const;
  void Handle(const Press& press);
  bool OfferToHandlers(engine::PointerButton button, const MapAim& aim);
  void ClickLeft(const LeftButton::Press& press);
  void ClickLeftOnMap(const LeftButton::Press& press);
  void ClickRight(const MapAim& aim);
  void SendUnits(const MapAim& aim);

  std::optional<Press> told_;  // by Input, until Update
  engine::Ref<Clickable> objectOnCursor_;
  engine::Vector2 lastScreen_;
  LeftButton left_;
  Tap handlersTap_, lastOrder_;  // each may be the first of two
};

}  // namespace corvantis
