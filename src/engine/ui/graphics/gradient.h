// Its colour at the left or lower edge, fading away towards the other.
#pragma once
#include "engine/ui/graphic.h"

namespace engine {

class Gradient final : public Graphic {
 public:
  static constexpr const char* typeName = "Gradient";
  static void Describe(Members<Gradient>& members);
  Gradient() : Graphic(false) {}

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  bool vertical_ = false;
  float solid_ = 0;  // the share of the way before it begins to fade
};

}  // namespace engine
