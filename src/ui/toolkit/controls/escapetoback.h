// Lets Escape press the button on its object: a screen's way back, a window's cross. Of those that are shown only the
// one in front is pressed, and nobody else hears of the key. On a window without a button Escape does nothing, so that
// what was entered there isn't lost.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class EscapeToBack final : public engine::Component {
 public:
  static constexpr const char* typeName = "EscapeToBack";
  static void Describe(engine::Members<EscapeToBack>& members);

 private:
  void Enabled() override;
  void Disabled() override;
  void OnKey(int key);
  int CanvasOrder() const;
};

}  // namespace corvantis
