/*
 * Keeps all shaders by name in one table, filled with the built-in ones at its first use.
 * DefineShader adds or replaces an entry and raises its revision; FindShader gives a pointer into
 * the table, or null for an unknown name. Entries of a std::map don't move, and none is removed
 * here, so such a pointer stays valid.
 */
#include <map>
#include <utility>

#include "engine/graphics/gl/surface.h"
#include "engine/graphics/material.h"

namespace engine {
namespace {

std::map<std::string, DefinedShader, std::less<>> BuiltIn() {
  std::map<std::string, DefinedShader, std::less<>> shaders;
  shaders["plain"].shader = {.name = "plain", .code = "vec4 Surface() { return color * Image(uv); }"};
  shaders["flat"].shader = {.name = "flat", .code = "vec4 Surface() { return color; }"};
  // The derivatives of the position give the direction a triangle faces, so the mesh needs no
  // normals. `light` runs from -1 to 1 and the brightness from 0.6 to 1: sideways to the light, 0
  // gives 0.8.
  shaders["shaded"].shader = {.name = "shaded", .code = R"(
    vec4 Surface() {
      vec3 facing = normalize(cross(dFdy(position), dFdx(position)));
      float light = dot(facing, normalize(vec3(-0.5, 1.0, 0.6)));
      vec4 surface = color * Image(uv);
      return vec4(surface.rgb * mix(0.6, 1.0, 0.5 + 0.5 * light), surface.a);
    })"};
  return shaders;
}

std::map<std::string, DefinedShader, std::less<>>& AllShaders() {
  static auto shaders = BuiltIn();
  return shaders;
}

}  // namespace

void DefineShader(Shader shader) {
  // Looked up before the move below, which takes the name out of `shader`.
  DefinedShader& defined = AllShaders()[shader.name];
  defined.shader = std::move(shader);
  ++defined.revision;
}

const DefinedShader* FindShader(std::string_view name) {
  const auto found = AllShaders().find(name);
  return found != AllShaders().end() ? &found->second : nullptr;
}

}  // namespace engine
