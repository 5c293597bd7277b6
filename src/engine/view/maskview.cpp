#include "engine/view/maskview.h"

#include "engine/base/type.h"
#include "engine/graphics/renderqueue.h"
#include "engine/graphics/texture.h"
#include "engine/scene/sceneobject.h"

namespace engine {

void MaskView::Describe(Members<MaskView>& m) {
  m.Base<Component>()("sprite", &MaskView::sprite)("cutOff", &MaskView::cutOff);
}
REGISTER_TYPE(MaskView);

std::shared_ptr<const SpriteMask> MaskView::Cut(bool inverted) const {
  if (!IsActive()) return nullptr;
  return std::make_shared<SpriteMask>(SpriteMask{sprite, Object().ToWorld(), cutOff, inverted});
}

}  // namespace engine
