// Carries the virtual camera on its object along a smooth way through the children of `path`.
#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class Dolly final : public Component {
 public:
  static constexpr const char* typeName = "Dolly";
  static void Describe(Members<Dolly>& members);

  Ref<SceneObject> path;  // its points must not move any more
  float distance = 0;     // from the first point; past the ends it stands at them

  float Length() const;
  Vector3 Position() const;

 private:
  const std::vector<Vector3>& Rail() const;

  mutable std::vector<Vector3> rail_;  // short straight pieces
};

}  // namespace engine
