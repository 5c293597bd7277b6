// A screen that stands in space, in the object's x and y. It shows a canvas that has a size of its own; many may show
// the same one. Its colour dims or tints the picture.
#pragma once
#include "engine/view/view.h"

namespace engine {

class Canvas;

class Display final : public View {
 public:
  static constexpr const char* typeName = "Display";
  static void Describe(Members<Display>& members);

  Vector2 size{1.6f, 0.9f};
  Ref<Canvas> canvas;  // none, or not active: it is dark

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
