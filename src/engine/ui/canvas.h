// The root of an interface tree. It fills the screen, and its rectangle counts in canvas pixels: screen pixels
// divided by the scale. Each frame, for all canvases together:
//   input.Update();  world.Update();  Canvas::LayOutAll();
//   for (Canvas* canvas : Canvas::All())
//     for (const DrawList* list : canvas->Draw()) renderer.Draw(*list, canvas->Scale());
#pragma once
#include <memory>
#include <vector>

#include "engine/input/pointer.h"
#include "engine/scene/component.h"

namespace engine {

class CanvasPicture;
class DrawList;
class Graphic;

class Canvas final : public Component, public PointerSurface {
 public:
  static constexpr const char* typeName = "Canvas";
  static void Describe(Members<Canvas>& members);
  Canvas();
  ~Canvas() override;

  // Those that are shown, from back to front: by order, then by when they were enabled.
  static std::vector<Canvas*> All();
  static const std::vector<Canvas*>& Everywhere();  // with the hidden ones, and those that a Display shows
  // All of them as one surface; the application adds it to its Input.
  static const PointerSurface& Surface();
  // After the world's update. Components hear of new sizes here.
  static void LayOutAll();

  int Order() const { return order_; }
  void SetOrder(int order);
  // Neither drawn nor pointed at, while all on it goes on working.
  void SetHidden(bool hidden) { hidden_ = hidden; }
  float Scale() const { return scale_; }
  // Of the scale that the screen has for all.
  void SetScaleShare(float share);
  Vector2 Size() const;  // in canvas pixels
  // From its middle, in canvas pixels.
  Vector2 FromScreen(Vector2 position) const { return position / scale_ - Size() / 2; }
  Rect FromScreen(const Rect& rect) const { return Rect::FromCorners(FromScreen(rect.Min()), FromScreen(rect.Max())); }

  // Goes on showing what has just been hidden for so long, ever fainter.
  void FadeOut(const SceneObject& hidden, float seconds);

  // What it shows, from back to front; valid until the next call. Only what changed is made again.
  const std::vector<const DrawList*>& Draw();

  void FindHits(Vector2 position, std::vector<PointerHit>& hits) const override;
  void AddSpots(std::vector<PointerSpot>& spots) const override;

 private:
  friend class CanvasGroup;
  friend class Graphic;
  friend class Rectangle;
  void PlacesChanged();                 // of elements, or what they are cut or faded by
  void Redraw(const Graphic& graphic);  // it stays where it is
  void Enabled() override;
  void Disabled() override;
  void FitScreen();

  int order_ = 0;
  Vector2 ownSize_;  // with one it isn't on the screen, but for a Display
  float scale_ = 1, scaleShare_ = 1;
  bool hidden_ = false;
  std::unique_ptr<CanvasPicture> picture_;
};

}  // namespace engine
