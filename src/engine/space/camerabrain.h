// Moves its object to the live one of the virtual cameras below its parent, and blends when another takes over. The
// real camera is on its object or below it, where it can be shaken.
#pragma once
#include <optional>

#include "engine/space/virtualcamera.h"

namespace engine {

class CameraBrain final : public Component {
 public:
  static constexpr const char* typeName = "CameraBrain";
  static void Describe(Members<CameraBrain>& members);

 private:
  void LateUpdate() override;
  void Take(const Shot& shot);

  Ref<VirtualCamera> live_;
  std::optional<Shot> shown_, from_;
  float sinceChange_ = 0;
};

}  // namespace engine
