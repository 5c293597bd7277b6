// A shot that a CameraBrain can take. It stands at its object's place, or where a Dolly on that object has brought it.
#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

struct Shot {
  Vector3 position = {};
  Quaternion rotation = {};
  float fieldOfView = 40;  // vertical, on a wide screen
};

class VirtualCamera final : public Component {
 public:
  static constexpr const char* typeName = "VirtualCamera";
  static void Describe(Members<VirtualCamera>& members);

  // Of those below this object, the one with the highest priority; of equals, that enabled last.
  static VirtualCamera* Live(const SceneObject& rig);

  int priority = 0;
  float fieldOfView = 40;
  float blend = 0;          // seconds that it takes to come here from another shot; 0: a cut
  Ref<SceneObject> lookAt;  // none: it looks along its z axis
  Vector3 aimOffset;        // from that object, in its own axes

  Shot GetShot() const;

 private:
  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
