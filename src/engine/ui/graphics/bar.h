// A track with a part of it filled: progress, sliders, scroll bars.
#pragma once
#include "engine/ui/graphic.h"

namespace engine {

// Its own colour is that of the filled part.
class Bar final : public Graphic {
 public:
  static constexpr const char* typeName = "Bar";
  static void Describe(Members<Bar>& members);

  float Filled() const { return to_; }
  void SetFilled(float filled) { SetPart(0, filled); }
  void SetPart(float from, float to);  // from the left or from below

  bool IsVertical() const { return vertical_; }
  // Where along it a point of the screen lies, 0 to 1: for those who drag its knob.
  float PartAt(Vector2 screen) const;

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  float from_ = 0, to_ = 0;
  float thickness_ = 0;  // 0: as thick as its rectangle
  float knob_ = 0;       // its diameter, at the end of the filled part; 0: none
  bool vertical_ = false;
  Color track_ = CLEAR;
};

}  // namespace engine
