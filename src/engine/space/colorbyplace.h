// Gives its object's view one of several colours, by where it stands, so that copies differ.
#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class ColorByPlace final : public Component {
 public:
  static constexpr const char* typeName = "ColorByPlace";
  static void Describe(Members<ColorByPlace>& members);

  std::vector<Color> colors;

 private:
  void Started() override;
};

}  // namespace engine
