// A picture in the object's x and y. On an object that is turned by 90 degrees about x it lies on the ground, its top
// to the north.
#pragma once
#include <memory>

#include "engine/graphics/shadervalues.h"
#include "engine/graphics/sprite.h"
#include "engine/view/view.h"

namespace engine {

class MaskView;

class SpriteView final : public View {
 public:
  static constexpr const char* typeName = "SpriteView";
  static void Describe(Members<SpriteView>& members);

  Sprite sprite;                       // none: plain colour
  Vector2 size{1, 1};                  // before the object's scale
  Vector2 pivot{0.5f, 0.5f};           // the part of the picture that stands at the object's place
  std::shared_ptr<Material> material;  // none: plain
  ShaderValues values;                 // this object's own
  Ref<MaskView> mask;                  // shows only what lies in it
  bool outsideMask = false;            // or only the rest

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
