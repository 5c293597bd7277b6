// A button for what must not happen by a stray click: it acts once it has been held until its Box "fill" is full.
//   <HoldableButton style="button"><Box name="fill" style="holdFill"/><Text style="buttonText" …/></HoldableButton>
// Where it has a Text "progressText", that can take the place of the "caption" meanwhile.
// Scripts hold it with "point NAME", "button true", "wait 1", "button false".
#pragma once
#include <string>

#include "engine/ui/controls/button.h"

namespace engine {
class Box;
class CanvasGroup;
class Text;
}  // namespace engine

namespace corvantis {

class HoldableButton final : public engine::Button {
 public:
  static constexpr const char* typeName = "HoldableButton";
  static void Describe(engine::Members<HoldableButton>& members);

  bool IsFilling() const { return filled_ > 0; }
  void SetProgressText(std::string text);

  void PointerPressed(const engine::PointerEvent& event) override;
  void PointerClicked(const engine::PointerEvent& event) override;
  void KeyTyped(int key) override;

 private:
  void Update() override;
  void Disabled() override;
  bool IsHeld() const;
  void Explain();
  void SetFilled(float filled);

  engine::Ref<engine::Box> fill_;
  engine::Ref<engine::CanvasGroup> caption_;
  engine::Ref<engine::Text> progressText_;
  float filled_ = 0;
  int heldKey_ = 0;        // the last that was pressed on it
  bool hasActed_ = false;  // during this press
};

}  // namespace corvantis
