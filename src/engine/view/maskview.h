// Cuts sprites by a picture: they are seen where it is at least as opaque as the cut-off. Moving the cut-off over a
// picture that fades from one side to the other fills a bar.
#pragma once
#include <memory>

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

namespace engine {

struct SpriteMask;

class MaskView final : public Component {
 public:
  static constexpr const char* typeName = "MaskView";
  static void Describe(Members<MaskView>& members);

  Sprite sprite;  // one unit wide and high before the object's scale
  float cutOff = 0.5f;

  // Null while it is disabled: nothing is cut then.
  std::shared_ptr<const SpriteMask> Cut(bool inverted) const;
};

}  // namespace engine
