#include "ui/room/globe/mainmenubigscreencamera.h"

#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/scene/sceneobject.h"
#include "engine/space/screenpass.h"
#include "engine/ui/graphics/image.h"
#include "engine/view/cameraview.h"

namespace corvantis {

void MainMenuBigscreenCamera::Describe(engine::Members<MainMenuBigscreenCamera>& m) {
  using C = MainMenuBigscreenCamera;
  m.Base<Component>()("earthCameraShotFar", &C::earthCameraShotFar_)("earthCameraShotClose", &C::earthCameraShotClose_);
  m("resolution", &C::resolution_)("image", &C::image_);
}
REGISTER_TYPE(MainMenuBigscreenCamera);

void MainMenuBigscreenCamera::Created() {
  const engine::Renderer* renderer = engine::Renderer::Current();
  const engine::Vector2 size = renderer && DrawsSlowly(*renderer) ? resolution_ / 2 : resolution_;
  const auto picture = std::make_shared<engine::Texture>(engine::RoundToInt(size.x), engine::RoundToInt(size.y));
  Object().Get<engine::CameraView>()->Lens().target = picture;
  image_->SetSprite({.texture = picture, .size = size});
  startingPosition_ = Object().LocalPosition();
  CenterOnEarth(0);
}

void MainMenuBigscreenCamera::SetShot(const engine::Vector3& position) { Object().SetLocalPosition(position); }

void MainMenuBigscreenCamera::CenterOnEarth(float zoom) {
  SetShot(Lerp(earthCameraShotFar_, earthCameraShotClose_, zoom));
}

}  // namespace corvantis
