// A ring around the middle of its rectangle, or the part of it that is left: countdowns, health.
#pragma once
#include "engine/ui/graphic.h"

namespace engine {

class Ring final : public Graphic {
 public:
  static constexpr const char* typeName = "Ring";
  static void Describe(Members<Ring>& members);

  Ring() : Graphic(false) {}

  // Clockwise from the top.
  float Filled() const { return filled_; }
  void SetFilled(float filled);

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  float thickness_ = 4, filled_ = 1;
  float dash_ = 0;       // the length of its dashes; 0: one line
  Color track_ = CLEAR;  // shown where the ring isn't
};

}  // namespace engine
