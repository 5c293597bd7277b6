// A box with round corners, a border inside its edge and a shadow below: panels, cards, buttons, bars.
#pragma once
#include "engine/ui/graphic.h"

namespace engine {

class Box final : public Graphic {
 public:
  static constexpr const char* typeName = "Box";
  static void Describe(Members<Box>& members);

  // A radius beyond half the height gives round ends.
  float Radius() const { return radius_; }
  float BorderWidth() const { return border_; }
  const Color& BorderColor() const { return borderColor_; }
  void SetRadius(float radius);
  void SetBorder(float width, const Color& color);
  // How much of it is shown, from the left or from below: progress bars.
  float Filled() const { return filled_; }
  void SetFilled(float filled);

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  float radius_ = 0, border_ = 0, filled_ = 1;
  float shadow_ = 0;  // how far it is blurred; it lies a third of that lower
  Color borderColor_ = CLEAR, shadowColor_ = BLACK;
};

}  // namespace engine
