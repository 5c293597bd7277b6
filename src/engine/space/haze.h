// A patch of colour with a soft edge, in the object's x and y: a shadow on the floor, a halo around a lamp.
#pragma once
#include "engine/view/view.h"

namespace engine {

class Haze final : public View {
 public:
  static constexpr const char* typeName = "Haze";
  static void Describe(Members<Haze>& members);

  Vector2 size{1, 1};
  float edge = 0.5f;  // how far inwards it takes to become solid

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;
};

}  // namespace engine
