#include "engine/view/cameraview.h"

#include <algorithm>
#include <array>

#include "engine/base/type.h"
#include "engine/graphics/renderer.h"
#include "engine/input/pointer.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/sceneobject.h"
#include "engine/space/light.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraeffect.h"
#include "engine/view/view.h"

namespace engine {
namespace {

constexpr size_t MAX_HITS = 32;

std::vector<CameraView*> cameras;  // in the order in which they were enabled

// The nearest first; an object with several colliders counts once. What lies before the camera begins at `start`.
void FindHitsOf(const Camera& camera, Vector2 position, float start, std::vector<PointerHit>& hits) {
  std::array<RayHit, MAX_HITS> buffer;
  const auto found = Physics::Cast(camera.ScreenToRay(position), buffer, camera.farPlane - camera.nearPlane,
                                   camera.layers & View::ShownLayers());
  for (const RayHit& hit : found) {
    SceneObject* object = &hit.collider->Object();
    if (hit.collider->catchesPointer && std::ranges::find(hits, object, &PointerHit::object) == hits.end())
      hits.push_back({object, PointerHit::WORLD, start + hit.distance, hit.point});
  }
}

}  // namespace

void CameraView::Describe(Members<CameraView>& m) {
  m.Base<Component>()("order", &CameraView::order)("takesPointer", &CameraView::takesPointer);
  m("lens", &CameraView::lens_);
}
REGISTER_TYPE(CameraView);

std::vector<CameraView*> CameraView::All() {
  std::vector<CameraView*> all = cameras;
  std::ranges::stable_sort(all, {}, &CameraView::order);
  return all;
}

CameraView* CameraView::Main() {
  CameraView* first = nullptr;
  for (CameraView* camera : cameras)
    if (!camera->lens_.target && (!first || camera->order < first->order)) first = camera;
  return first;
}

void CameraView::DrawAll(Renderer& renderer) {
  const std::vector<CameraView*> all = All();
  if (all.empty()) return;
  static RenderQueue queue;  // for its memory
  const CameraView* main = Main();
  View::ShowAll(queue, (main ? main : all.front())->Lens());
  for (const CameraView* camera : all) {
    const Camera& lens = camera->Lens();
    Light::Publish(lens);
    CameraEffect* effect = CameraEffect::Of(*camera);
    if (effect)
      effect->Draw(renderer, queue, lens);
    else
      renderer.Draw(queue, lens);
  }
  queue.Clear();
}

const PointerSurface& CameraView::Surface() {
  struct World final : PointerSurface {
    void FindHits(Vector2 position, std::vector<PointerHit>& hits) const override {
      const auto all = CameraView::All();
      const CameraView* main = CameraView::Main();
      float start = 0;  // what a later camera shows covers all that the ones before it do
      for (auto at = all.rbegin(); at != all.rend(); ++at) {
        if ((*at)->lens_.target || (*at != main && !(*at)->takesPointer)) continue;
        const Camera& camera = (*at)->Lens();
        if (!camera.PixelRect().Contains(position)) continue;
        FindHitsOf(camera, position, start, hits);
        start += camera.farPlane;
      }
    }
  };
  static const World surface;
  return surface;
}

Camera& CameraView::Lens() const {
  const Screen& screen = Screen::Current();
  lens_.position = Object().Position();
  lens_.rotation = Object().Rotation();
  lens_.screenSize = {static_cast<float>(screen.size.x), static_cast<float>(screen.size.y)};
  lens_.density = screen.CanvasScale();
  return lens_;
}

void CameraView::Enabled() { cameras.push_back(this); }
void CameraView::Disabled() { std::erase(cameras, this); }

}  // namespace engine
