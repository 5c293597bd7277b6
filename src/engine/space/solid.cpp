/*
 * Draws rounded boxes that share one material, while their colour, finish and windows go along as
 * values of each object. Show makes the mesh when needed and queues it; the vertex shader turns
 * the normal out of the vertex colour into the world, and the fragment shader lights it. That
 * shader squares the colour before lighting and takes the root at the end, so light adds up in
 * roughly linear terms.
 */
#include "engine/space/solid.h"

#include "engine/base/type.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderer.h"
#include "engine/space/light.h"
#include "engine/space/roundedbox.h"
#include "engine/space/screenpass.h"

namespace engine {
namespace {

// The vertex colour holds the normal. Nothing casts shadows, so upright faces get darker towards the floor.
constexpr const char* SOLID_CODE = R"(
  uniform vec4 _GlobalCenter;
  uniform float _GlobalExtent;
  float Seam(vec3 normal, float side) {
    vec3 tile = position / side, lines = abs(fract(tile) - 0.5) / (fwidth(tile) + 0.006) + 9.0 * abs(normal);
    return min(min(lines.x, lines.y), min(lines.z, 1.0));
  }
  // How much of a pane this is, and whether somebody is in that room.
  vec2 Window(vec3 normal, float storey) {
    vec3 room = floor(position / storey - 0.5 * normal), soft = fwidth(position) / storey + 0.02;
    vec3 pane = 1.0 - smoothstep(0.3 - soft, 0.3 + soft, abs(fract(position / storey) - 0.5)) * (1.0 - abs(normal));
    return vec2(pane.x * pane.y * pane.z, step(0.5, fract(43758.5 * sin(dot(room, vec3(12.99, 78.23, 37.72))))));
  }
  vec4 Surface() {
    vec4 finish = _Finish;
    if (finish.w > 0.0 && distance(position.xz, _GlobalCenter.xz) > _GlobalExtent) discard;
    vec3 normal = normalize(facing), surface = _Color.rgb * _Color.rgb;
    float shade = mix(0.3 + 0.7 * smoothstep(0.0, 0.9, position.y), 1.0, max(normal.y, 0.0));
    #ifndef QUICK
    if (finish.z > 0.0) shade *= 0.55 + 0.45 * Seam(normal, finish.z);
    #endif
    vec3 shine = surface * finish.y;
    if (_Windows > 0.0 && abs(normal.y) < 0.5) {
      vec2 window = Window(normal, _Windows);
      surface *= 1.0 - 0.7 * window.x;
      shine += finish.y * window.x * window.y * vec3(9.0, 5.6, 2.4);
    }
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
    return vec4(sqrt(Lit(surface, normal, finish.x) * shade + shine) + grain / 255.0, 1.0);
  })";

// A colour byte of 127 gives 127 / 255 * 255 / 127 - 1 = 0, 254 gives 1 and 0 gives -1. The upper
// three columns of the object's matrix then turn the normal; its length may change there, which is
// why the fragment shader normalizes it.
constexpr const char* SOLID_VERTEX_CODE = R"(
  out vec3 facing;
  vec3 Place(vec3 position) {
    vec3 normal = engineColor.rgb * (255.0 / 127.0) - 1.0;
    for (int row = 0; row < 3; ++row) facing[row] = dot(texelFetch(engineObjects, engineObject + row).xyz, normal);
    return position;
  })";

// Made at the first call and kept, so the choice of quality holds for the rest of the run. Where
// no renderer exists by then, it is the full one.
const std::shared_ptr<Material>& SolidMaterial() {
  static const auto material = [] {
    const Renderer* renderer = Renderer::Current();
    const std::string quality = renderer && DrawsSlowly(*renderer) ? "#define QUICK\n" : "";
    // The order of the pieces matters: the define must precede the #ifndef that leaves out the
    // seams, and `facing` and the light's code must precede the Surface that uses them.
    DefineShader({.name = "solid",
                  .code = quality + "in vec3 facing;\n" + Light::Code() + SOLID_CODE,
                  .objectValues = {"vec4 _Color", "vec4 _Finish", "float _Windows"},
                  .vertexCode = SOLID_VERTEX_CODE});
    return std::make_shared<Material>(Material{.shader = "solid", .blend = Blend::OPAQUE, .depthWrite = true});
  }();
  return material;
}

}  // namespace

void Solid::Describe(Members<Solid>& m) {
  m.Base<View>()("size", &Solid::size)("round", &Solid::round)("gloss", &Solid::gloss)("glow", &Solid::glow);
  m("seams", &Solid::seams)("windows", &Solid::windows)("revealed", &Solid::revealed);
}
REGISTER_TYPE(Solid);

void Solid::Show(RenderQueue& queue, const Camera&) const {
  static const ValueName COLOR = "_Color", FINISH = "_Finish", WINDOWS = "_Windows";
  // The assignments inside the call note what the mesh was made for. Without them every frame
  // would ask for a mesh again.
  if (!mesh_ || madeSize_ != size || madeRound_ != round) mesh_ = RoundedBox(madeSize_ = size, madeRound_ = round);
  ShaderValues values;
  // The colour travels as a value because the vertex colour is taken by the normal.
  values.Set(COLOR, color);
  // The shader reads these by position: x gloss, y glow, z the side of a tile, w whether to
  // discard what lies outside the revealed circle.
  values.Set(FINISH, Vector4{gloss, glow, seams, revealed ? 1.0f : 0.0f});
  values.Set(WINDOWS, windows);
  queue.Add(Place(), mesh_, SolidMaterial(), WHITE, &values);
}

}  // namespace engine
