// One sweep of light over an element, for what is new: <Box name="shine" style="shine"/>
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class ShineOverlay final : public engine::Component {
 public:
  static constexpr const char* typeName = "ShineOverlay";
  static void Describe(engine::Members<ShineOverlay>& members);

  void Play();

 private:
  void Disabled() override { Show(1); }
  void Show(float part) const;
};

}  // namespace corvantis
