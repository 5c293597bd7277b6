/*
 * Queues one sprite stretched to the patch's size, with a shader that fades its alpha towards the
 * border.
 */
#include "engine/space/haze.h"

#include "engine/base/type.h"
#include "engine/graphics/material.h"

namespace engine {
namespace {

// `outside` is 0 in the solid middle and 1 at the border. With a size of 2 by 2 and an edge of
// 0.5, a point 0.25 inside a side gets 0.5, half the alpha. Taking the length of both axes rounds
// the corners.
constexpr const char* HAZE_CODE = R"(
  vec4 Surface() {
    vec3 form = _Patch;
    float outside = length(max((abs(uv - 0.5) - 0.5) * form.xy + form.z, 0.0)) / form.z;
    return vec4(color.rgb, color.a * (1.0 - smoothstep(0.0, 1.0, outside)));
  })";

const std::shared_ptr<Material>& HazeMaterial() {
  static const auto material = [] {
    DefineShader({.name = "haze", .code = HAZE_CODE, .objectValues = {"vec3 _Patch"}});
    return std::make_shared<Material>(Material{.shader = "haze"});
  }();
  return material;
}

}  // namespace

void Haze::Describe(Members<Haze>& m) { m.Base<View>()("size", &Haze::size)("edge", &Haze::edge); }
REGISTER_TYPE(Haze);

void Haze::Show(RenderQueue& queue, const Camera&) const {
  Placement placement = Place();
  placement.transform = placement.transform * Matrix4::Transform({}, {}, {size.x, size.y, 1});
  ShaderValues values;
  // uv runs from 0 to 1 at any size, so the shader needs the size to measure the edge in the
  // object's units.
  values.Set("_Patch", Vector3{size.x, size.y, edge});
  queue.Add(placement, Sprite{}, color, HazeMaterial(), &values);
}

}  // namespace engine
