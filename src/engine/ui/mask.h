// Cuts what is below its object to its rectangle, for the eye and for the pointer.
#pragma once
#include "engine/scene/component.h"

namespace engine {

class Mask final : public Component {
 public:
  static constexpr const char* typeName = "Mask";
  static void Describe(Members<Mask>& members);
};

}  // namespace engine
