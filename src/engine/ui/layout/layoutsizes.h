// How much room an element asks for along one axis.
#pragma once
#include "engine/base/enumerators.h"

namespace engine {

enum class Axis { HORIZONTAL, VERTICAL };
ENUMERATORS(Axis, HORIZONTAL, VERTICAL)

struct LayoutSizes {
  float minimum = 0;
  float preferred = 0;
  float flexible = 0;  // its share of what is left over

  bool operator==(const LayoutSizes&) const = default;
};

// Implemented by components that know how large their content is: texts, pictures, layout groups.
class Measured {
 public:
  virtual ~Measured() = default;
  // Heights are asked for when the width is known. The answer is kept until Rectangle::SizesChanged.
  virtual LayoutSizes Measure(Axis axis, float width) const = 0;
};

}  // namespace engine
