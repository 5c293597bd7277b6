/*
 * Turns a running count of frames into the number of a picture, and loads that picture into the
 * Image only when the whole number changes.
 */
#include "engine/capture/playvideomanually.h"

#include "engine/graphics/picturefile.h"
#include "engine/graphics/texture.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "engine/ui/graphics/image.h"

namespace engine {

void PlayVideoManually::Describe(Members<PlayVideoManually>& m) {
  using P = PlayVideoManually;
  m.Base<Component>()("filePrefixPath", &P::filePrefixPath)("framePerUpdate", &P::framePerUpdate);
}
REGISTER_TYPE(PlayVideoManually);

void PlayVideoManually::Update() {
  // Taken before the count advances, so showing begins at picture 0; with framePerUpdate 0.5 the
  // updates give 0, 0, 1, 1. A negative count stays at 0.
  const int due = std::max(static_cast<int>(frameFraction_), 0);
  frameFraction_ += framePerUpdate;
  // Enabling sets frame_ to -1, which due never equals, so the first update always loads.
  if (std::exchange(frame_, due) == due) return;
  const auto texture = std::make_shared<Texture>(LoadPicture(Format("{0}{1:0000}.png", filePrefixPath, due)));
  Object().Get<Image>()->SetSprite({.texture = texture, .size = {1.0f * texture->Width(), 1.0f * texture->Height()}});
}

}  // namespace engine
