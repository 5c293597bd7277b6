/*
 * Keeps the list of enabled canvases and fits those without a size of their own to the screen.
 * Enabled puts a canvas on the list and joins its rectangle to it, and Disabled takes both back.
 * FitScreen runs on enabling, on a change of the screen and on a new scale share. Drawing, hits
 * and fades go to the CanvasPicture, which counts in canvas pixels.
 */
#include "engine/ui/canvas.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/ui/canvaspicture.h"
#include "engine/ui/layout/layoutpass.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"

namespace engine {
namespace {

std::vector<Canvas*> canvases;  // in the order in which they were enabled

}  // namespace

void Canvas::Describe(Members<Canvas>& m) { m.Base<Component>()("order", &Canvas::order_)("size", &Canvas::ownSize_); }
REGISTER_TYPE(Canvas);

Canvas::Canvas() : picture_(std::make_unique<CanvasPicture>()) {}
// Erasing one that is no longer on the list does nothing, so this is right after Disabled too.
Canvas::~Canvas() { std::erase(canvases, this); }

std::vector<Canvas*> Canvas::All() {
  std::vector<Canvas*> all = canvases;
  std::erase_if(all, [](const Canvas* canvas) { return canvas->hidden_ || canvas->ownSize_ != Vector2{}; });
  // Stable, so that equal orders stay as they were enabled: A, B and C with the orders 1, 0 and 1
  // come out as B, A, C.
  std::stable_sort(all.begin(), all.end(), [](const Canvas* a, const Canvas* b) { return a->order_ < b->order_; });
  return all;
}

const std::vector<Canvas*>& Canvas::Everywhere() { return canvases; }

const PointerSurface& Canvas::Surface() {
  struct All final : PointerSurface {
    void FindHits(Vector2 position, std::vector<PointerHit>& hits) const override {
      const auto all = Canvas::All();
      // Backwards, so that the front canvas puts its hits first: each later hit gets a greater
      // distance from the number already found.
      for (auto canvas = all.rbegin(); canvas != all.rend(); ++canvas) (*canvas)->FindHits(position, hits);
    }
    void AddSpots(std::vector<PointerSpot>& spots) const override {
      for (const Canvas* canvas : Canvas::All()) canvas->AddSpots(spots);
    }
  };
  static const All surface;
  return surface;
}

void Canvas::LayOutAll() { LayoutPass::Run(); }

void Canvas::SetOrder(int order) { order_ = order; }
Vector2 Canvas::Size() const { return Rectangle::Of(Object())->Size(); }

const std::vector<const DrawList*>& Canvas::Draw() { return picture_->Draw(*this); }

void Canvas::FadeOut(const SceneObject& hidden, float seconds) { picture_->FadeOut(hidden, seconds); }

void Canvas::FindHits(Vector2 position, std::vector<PointerHit>& hits) const {
  // The position comes in screen pixels; at a scale of 2, x = 300 is 150 on the canvas.
  picture_->FindHits(*this, position / scale_, hits);
}

void Canvas::AddSpots(std::vector<PointerSpot>& spots) const { picture_->AddSpots(*this, spots); }

void Canvas::PlacesChanged() { picture_->PlacesChanged(); }
void Canvas::Redraw(const Graphic& graphic) { picture_->Redraw(graphic); }

void Canvas::Enabled() {
  Rectangle::For(Object()).Join(this);
  canvases.push_back(this);
  // With its own size it leaves before it listens to the screen, so changes of the screen don't
  // resize it.
  if (ownSize_ != Vector2{}) return Rectangle::Of(Object())->SetSize(ownSize_);
  if (Object().Parent()) LogError("A canvas must be at the top of its scene: " + Object().name);
  Screen::Changed().Add(this, &Canvas::FitScreen);
  FitScreen();
}

void Canvas::Disabled() {
  std::erase(canvases, this);
  Screen::Changed().Remove(this, &Canvas::FitScreen);
  if (Rectangle* rectangle = Rectangle::Of(Object())) rectangle->Join(nullptr);
}

void Canvas::SetScaleShare(float share) {
  // The exchange stores the new share and gives back the old one, so the same share again costs
  // nothing.
  if (std::exchange(scaleShare_, share) != share) FitScreen();
}

void Canvas::FitScreen() {
  const Screen& screen = Screen::Current();
  scale_ = screen.CanvasScale() * scaleShare_;
  Object().SetLocalScale({scale_, scale_, 1});
  // The pivot stands at its place on the screen, in pixels.
  Rectangle& rectangle = Rectangle::For(Object());
  const Vector2 size{screen.size.x / scale_, screen.size.y / scale_}, pivot = rectangle.Pivot() * size;
  // On a screen of 1920 by 1080 with a scale of 2, the size is 960 by 540. A pivot of 0.5, 0.5
  // then lies at 480, 270, and the place is 480 * 2 - 480 = 480 and 270 - 540 - 270 * 2 = -810.
  rectangle.Drive({pivot.x * scale_ - pivot.x, pivot.y - size.y - pivot.y * scale_}, size);
  rectangle.SizesChanged();
  // The scale and the size of the root go into the picture's entries, so they must be collected
  // again.
  PlacesChanged();
}

}  // namespace engine
