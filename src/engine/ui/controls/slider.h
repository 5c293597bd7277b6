// Chooses a number by dragging a knob along a bar, or with the arrow keys.
#pragma once
#include "engine/ui/controls/control.h"
#include "engine/ui/tell.h"

namespace engine {

// Shown by the Bar on its object.
class Slider : public Control, public DragListener {
 public:
  static constexpr const char* typeName = "Slider";
  static void Describe(Members<Slider>& members);

  Event<float> Changed;
  float Value() const { return value_; }
  // Kept between the limits, and whole where the slider has whole numbers.
  void SetValue(float value, Tell tell = Tell::LISTENERS);
  float Maximum() const { return max_; }
  void SetRange(float min, float max, Tell tell = Tell::LISTENERS);

  void PointerPressed(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;
  std::span<const int> Keys() const override;
  void KeyTyped(int key) override;

 protected:
  void Enabled() override;
  void MembersChanged() override;

 private:
  void Follow(const PointerEvent& event);
  void Show() const;

  float value_ = 0, min_ = 0, max_ = 1;
  float step_ = 0;  // of the arrow keys; 0: a twentieth of the range, or 1
  bool wholeNumbers_ = false;
};

}  // namespace engine
