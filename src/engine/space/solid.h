// A lit box around its object's place. Rounded far enough it is a cylinder, a capsule or a ball.
#pragma once
#include <memory>

#include "engine/view/view.h"

namespace engine {

class Solid final : public View {
 public:
  static constexpr const char* typeName = "Solid";
  static void Describe(Members<Solid>& members);

  Vector3 size{1, 1, 1};
  Vector3 round;          // the radii of its corners along each axis; at most half the size counts
  float gloss = 0.2f;     // 0 to 1
  float glow = 0;         // how much of its colour it shows without any light
  float seams = 0;        // the side of the tiles that it is made of; 0: of one piece
  float windows = 0;      // the height of its storeys, for a house whose lit rooms glow with it; 0: it has none
  bool revealed = false;  // seen only within the global _GlobalExtent of _GlobalCenter

 private:
  void Show(RenderQueue& queue, const Camera& camera) const override;

  mutable std::shared_ptr<Mesh> mesh_;  // made when it is first drawn
  mutable Vector3 madeSize_, madeRound_;
};

}  // namespace engine
