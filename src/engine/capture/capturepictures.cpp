/*
 * Supplies the pictures that the Recorder base asks for through Take at the end of a frame. They
 * come from the screen, from a given texture, or from Render, which draws the listed cameras into
 * one shared target and reads it back. The transparent kind renders the view twice and lets Matte
 * work out the alpha.
 */
#include "engine/capture/capturepictures.h"

#include <algorithm>

#include "engine/app/drawframe.h"
#include "engine/base/type.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/space/light.h"
#include "engine/view/cameraview.h"
#include "engine/view/view.h"

namespace engine {

void CapturePictures::Describe(Members<CapturePictures>& m) { m.Base<Recorder>(); }
REGISTER_TYPE(CapturePictures);

void CapturePictures::Enabled() {
  fileNo = 0;
  Recorder::Enabled();
}

Picture CapturePictures::Take() { return PhotographScreen(); }

void CapturePicturesByCamera::Describe(Members<CapturePicturesByCamera>& m) {
  using C = CapturePicturesByCamera;
  m.Base<Recorder>()("captureCameras", &C::captureCameras)("resWidth", &C::resWidth)("resHeight", &C::resHeight);
}
REGISTER_TYPE(CapturePicturesByCamera);

Picture CapturePicturesByCamera::Render(std::optional<Color> background) {
  // Made once, at the first picture; later changes to resWidth or resHeight have no effect on it.
  if (!target_) target_ = std::make_shared<Texture>(resWidth, resHeight);
  for (const auto& view : captureCameras) {
    if (!view) continue;
    Camera camera = view->Lens();
    camera.target = target_;
    camera.background = background.value_or(camera.background);
    RenderQueue queue;
    View::ShowAll(queue, camera);
    Light::Publish(camera);
    Renderer::Current()->Draw(queue, camera);
  }
  return Renderer::Current()->Read(target_);
}

void CapturePicutesWithTransparency::Describe(Members<CapturePicutesWithTransparency>& m) {
  m.Base<CapturePicturesByCamera>();
}
REGISTER_TYPE(CapturePicutesWithTransparency);

// Both renders share one target, but each reads it back before the other begins, so the order in
// which the arguments are evaluated doesn't matter.
Picture CapturePicutesWithTransparency::Take() { return Matte(Render(WHITE), Render(BLACK)); }

Picture CapturePicutesWithTransparency::Matte(Picture white, const Picture& black) {
  for (size_t pixel = 0; pixel < white.pixels.size(); pixel += 4) {
    int difference = 0;
    for (size_t at = pixel; at < pixel + 3; ++at) {
      difference += white.pixels[at] - black.pixels[at];
      white.pixels[at] = static_cast<uint8_t>((white.pixels[at] + black.pixels[at]) / 2);
    }
    // A pixel alike in both pictures has difference 0 and alpha 255; one that is 255 on white and
    // 0 on black has 765 / 3 = 255 and alpha 0. The cap serves pixels that are brighter on black,
    // where the sum is negative.
    white.pixels[pixel + 3] = static_cast<uint8_t>(std::min(255 - difference / 3, 255));
  }
  return white;
}

Picture SaveTextureSequence::Take() { return Renderer::Current()->Read(texture); }

}  // namespace engine
