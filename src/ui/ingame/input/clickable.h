// What can be pointed at on the map: marks of scenes, units and places, and the districts below them. Their graphics
// don't catch the pointer, so that the map can be dragged and zoomed over them; MapPointer tells them of it.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class Clickable : public engine::Component {
 public:
  // Of several under the pointer the first of these gets it, and among equals the one that is drawn on top.
  enum class Order { BUTTON, BADGE, UNIT_OR_SCENE, PLACE, DISTRICT };

  // Null on the empty map.
  static Clickable* At(engine::Vector2 screen);

  virtual Order GetOrder() const = 0;
  // Unless overridden, its object's rectangle.
  virtual bool Covers(engine::Vector2 screen) const;

  // These show and hide its object's tooltip, if that has one.
  virtual void MouseOver();
  virtual void MouseOut();
  // A left click waits whether a second one follows, which makes a right click of both; or it comes with the press.
  virtual bool IsClickedByPress() const { return false; }
  virtual void LeftMouseButtonClick() {}
  virtual void RightMouseButtonClick() {}

 protected:
  // Overridden hooks call these.
  void Enabled() override;
  void Disabled() override;
};

// A clickable that can be held and dragged. The camera stands still meanwhile.
class IHoldable {
 public:
  virtual ~IHoldable() = default;

  // One of the two in each frame: the pointer is over it, or elsewhere.
  virtual void LeftMouseButtonHeld() {}
  virtual void LeftMouseButtonHeldAndMoving() {}
  // With what is under the pointer now, if anything.
  virtual void LeftMouseButtonReleased(Clickable* newObjectOnCursor) = 0;
};

}  // namespace corvantis
