// What can be pointed at on the map: marks of scenes, units and places, and the districts below them. Their graphics
// don't catch the pointer, so that the map can be dragged and zoomed over them; MapPointer tells them of it.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class PointerSurface;
}

namespace corvantis {

class Clickable : public engine::Component {
 public:
  // Of several under the pointer the first of these gets it, and among equals the one that is drawn on top.
  enum class Order { BUTTON, BADGE, UNIT_OR_SCENE, PLACE, DISTRICT };

  // Null on the empty map.
  static Clickable* At(engine::Vector2 screen);
  // The marks, for Input's memory alone: they catch no pointer.
  static const engine::PointerSurface& Surface();
  // For the press or release of this frame: the mark that the player saw there has gone, and this one has come.
  static bool HasJustGone(engine::Vector2 screen);
  bool HasJustCome() const;

  virtual Order GetOrder() const = 0;
  // Unless overridden, its object's rectangle.
  virtual bool Covers(engine::Vector2 screen) const;
  // With a part that is drawn over all others of its order.
  virtual bool IsInFront(engine::Vector2) const { return false; }

  // These show and hide its object's tooltip, if that has one.
  virtual void MouseOver();
  virtual void MouseOut();
  // A left click waits whether a second one follows, which makes a right click of both, or it comes earlier.
  enum class ClickTime { PRESS, RELEASE, LATER };
  virtual ClickTime GetClickTime() const { return ClickTime::LATER; }
  virtual void LeftMouseButtonClick() {}
  virtual void RightMouseButtonClick() {}

 protected:
  // For a round mark, whose corners may show another's middle.
  bool IsOnDisc(engine::Vector2 screen) const;

  // Overridden hooks call these.
  void Enabled() override;
  void Disabled() override;
};

// A clickable that can be held, and mostly dragged. The map stands still meanwhile.
class IHoldable {
 public:
  virtual ~IHoldable() = default;

  // Otherwise a drag from it moves the map.
  virtual bool CanBeDragged() const { return true; }

  // One of the two in each frame: the pointer is over it, or elsewhere.
  virtual void LeftMouseButtonHeld() {}
  virtual void LeftMouseButtonHeldAndMoving() {}
  // With what is under the pointer now, if anything.
  virtual void LeftMouseButtonReleased(Clickable* newObjectOnCursor) = 0;
};

}  // namespace corvantis
