// Shines on solids, without shadows. It is a box along the world's axes: a point, a tube or a whole wall.
#pragma once
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

struct Camera;

class Light final : public Component {
 public:
  static constexpr const char* typeName = "Light";
  static void Describe(Members<Light>& members);
  static constexpr int MOST = 12;  // of those that shine at once; those enabled later stay dark

  // Hands the lights that the camera sees to the shaders, before it draws.
  static void Publish(const Camera& camera);
  // GLSL for them: `vec3 Lit(vec3 surface, vec3 normal, float gloss)`, in linear colours. Where QUICK is
  // defined it leaves the highlights out.
  static std::string Code();

  Color color = WHITE;
  float strength = 1;
  float range = 0;  // at which a quarter is left; 0: the same everywhere and from all sides
  Vector3 size;

 private:
  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
