// The place of an interface element in its parent. It hangs on two anchors, given as fractions of the parent
// from the lower left, and moves its object: the object's own position, rotation and scale count as well, and
// on a canvas Position() of an object is a place on the screen.
// What is set here holds at once; layout groups place their children later in the frame, or in LayOut.
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/base/enumerators.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutElement;
class LayoutGroup;
class Mask;

// An element that takes the size of its content, where no layout group decides.
enum class Fit : uint8_t { NONE, MINIMUM, PREFERRED };
ENUMERATORS(Fit, NONE, MINIMUM, PREFERRED)

class Rectangle final : public Component {
 public:
  static constexpr const char* typeName = "Rectangle";
  static void Describe(Members<Rectangle>& members);

  static Rectangle* Of(const SceneObject& object);
  static Rectangle& For(SceneObject& object);  // adds one where it is missing
  Rectangle* Parent() const;
  Canvas* GetCanvas() const { return canvas_; }

  // An element that a layout group placed hangs on the parent's upper left corner, also when the group is gone or
  // the element ignores it from then on, until it is given anchors or offsets.
  Vector2 AnchorMin() const { return IsDriven() ? Vector2{0, 1} : anchorMin_; }
  Vector2 AnchorMax() const { return IsDriven() ? Vector2{0, 1} : anchorMax_; }
  Vector2 Pivot() const { return pivot_; }    // the point it is placed by and turns around, as a fraction of its size
  Vector2 Position() const;                   // of the pivot, from its place between the anchors
  Vector2 SizeDelta() const;                  // its size beyond the distance of the anchors
  Vector2 OffsetMin() const;                  // of the lower left corner from the lower anchor
  void SetAnchors(Vector2 min, Vector2 max);  // keeps position and size delta
  void SetPivot(Vector2 pivot);               // stays where it is
  void SetPosition(Vector2 position);
  void SetSizeDelta(Vector2 sizeDelta);
  void SetOffsets(Vector2 min, Vector2 max);
  // Whatever the anchors are. In a layout group this is the size the element asks for.
  void SetSize(Vector2 size);
  void SetSize(Axis axis, float size);
  void SetFit(Fit horizontal, Fit vertical);

  Vector2 Size() const { return size_; }
  float Width() const { return size_.x; }
  float Height() const { return size_.y; }
  Rect Local() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }  // around the pivot
  Rect InParent() const;  // from the parent's lower left corner, before turning and scaling

  // On the screen, in pixels.
  Rect OnScreen() const;  // its bounding box, when it is turned
  Vector2 FromScreen(Vector2 position) const;
  // The same, counted from the lower left corner.
  Vector2 FromCorner(Vector2 position) const { return FromScreen(position) - Local().Min(); }
  bool Contains(Vector2 position) const;

  // What the element asks for, with all that is below it.
  LayoutSizes Measure(Axis axis) const;
  // Whether it asks for one size, whatever its content needs.
  bool AsksForSize(Axis axis) const;
  // Lays out what changed, now: sizes are right afterwards.
  void LayOut();

  // For components on this object: how much room they need has changed.
  void SizesChanged();

 private:
  friend class Canvas;
  friend class CanvasPicture;
  friend class LayoutPass;
  friend class LayoutGroup;
  // What the object's components are, looked up once.
  struct Parts {
    std::vector<Graphic*> graphics;
    std::vector<Measured*> measured;
    LayoutGroup* group = nullptr;
    LayoutElement* element = nullptr;
    CanvasGroup* canvasGroup = nullptr;
    Mask* mask = nullptr;
  };

  void Enabled() override;
  void Disabled() override;
  void Moved() override;
  void ChildrenChanged() override;
  void ComponentsChanged() override;
  void MembersChanged() override {
    Place();
    SizesChanged();
  }

  bool IsDriven() const { return driven_; }
  // `corner` is the upper left one, from the parent's, with y down.
  void Drive(Vector2 corner, Vector2 size);
  bool IsInGroup() const;
  void Join(Canvas* canvas);
  Rect Surroundings() const;  // the parent's rectangle, in its own coordinates
  Vector2 Reference() const;  // where the pivot stands at position 0
  void Place();
  void Resized(Vector2 before);
  bool HasOwnSize(Axis axis) const;
  void FitContent(Axis axis);
  const Parts& GetParts() const;

  Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vector2 position_, sizeDelta_;
  Fit fitWidth_ = Fit::NONE, fitHeight_ = Fit::NONE;

  const SceneObject* under_ = nullptr;  // the parent it was placed in
  Canvas* canvas_ = nullptr;
  Vector2 size_;
  Vector2 at_;                   // the object's own position, as it was set here
  Vector2 corner_, drivenSize_;  // while driven
  bool placed_ = false;
  bool driven_ = false;
  bool placing_ = false;
  bool resizeUntold_ = false;
  bool queued_ = false;                // for the next layout
  bool arranged_[2] = {false, false};  // what is below stands where the layout group wants it
  mutable bool measured_[2] = {false, false};
  mutable bool partsKnown_ = false;
  mutable LayoutSizes sizes_[2];
  mutable Parts parts_;
};

}  // namespace engine
