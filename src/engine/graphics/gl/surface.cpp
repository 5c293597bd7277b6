/*
 * Wraps the code of a named shader in fixed GLSL and keeps the compiled programs. The vertex stage
 * finds an object's texels in one buffer texture by its instance number, and the fragment stage
 * calls the shader's Surface(), then applies mask, cut-off and premultiplication.
 * SurfacePrograms::Get looks a program up by name and mask, and builds it again when the shader's
 * revision differs. The texel layout here has to match what WorldPainter::AddObject writes.
 */
#include "engine/graphics/gl/surface.h"

#include "engine/base/log.h"

namespace engine {
namespace {

constexpr const char* VERTEX_HEAD = R"(#version 330 core
layout(location = 0) in vec3 enginePosition;
layout(location = 1) in vec2 engineUv;
layout(location = 2) in vec4 engineColor;
uniform mat4 engineMatrix;
uniform samplerBuffer engineObjects;
uniform int engineFirst, engineStride;
out vec3 position;
out vec2 uv;
out vec4 color;
flat out int engineObject;
)";

// With engineFirst 10 and engineStride 5, instance 2 starts at texel 20. The rows multiply the
// point before PLACE sees it, so a shader's Place() works on world positions.
constexpr const char* VERTEX_MAIN = R"(
void main() {
  engineObject = engineFirst + gl_InstanceID * engineStride;
  vec4 at = vec4(enginePosition, 1.0);
  position = PLACE(vec3(dot(texelFetch(engineObjects, engineObject), at),
                        dot(texelFetch(engineObjects, engineObject + 1), at),
                        dot(texelFetch(engineObjects, engineObject + 2), at)));
  color = engineColor * texelFetch(engineObjects, engineObject + 3);
  vec4 part = texelFetch(engineObjects, engineObject + 4);
  uv = part.xy + engineUv * part.zw;
  gl_Position = engineMatrix * vec4(position, 1.0);
}
)";

// Textures hold premultiplied colours, so Image() divides by alpha to give Surface() plain ones;
// the test avoids dividing by zero.
constexpr const char* FRAGMENT_HEAD = R"(#version 330 core
in vec3 position;
in vec2 uv;
in vec4 color;
flat in int engineObject;
uniform sampler2D image;
uniform samplerBuffer engineObjects;
uniform vec2 engineOptions;  // alpha cut-off, whether opaque
out vec4 engineResult;
vec4 Image(vec2 at) {
  vec4 texel = texture(image, at);
  return texel.a > 0.0 ? vec4(texel.rgb / texel.a, texel.a) : vec4(0.0);
}
)";

// The mask's square reaches from -0.5 to 0.5, hence the added 0.5. fwidth() makes the edge about
// one pixel wide, and 0.002 keeps the divisor above zero where alpha is even. Outside the square
// nothing is inside, so an inverted mask shows everything there.
constexpr const char* MASK = R"(
uniform sampler2D engineMask;
float Unmasked() {
  vec4 at = vec4(position, 1.0);
  vec2 place = 0.5 + vec2(dot(texelFetch(engineObjects, engineObject + MASK_AT), at),
                          dot(texelFetch(engineObjects, engineObject + MASK_AT + 1), at));
  vec4 part = texelFetch(engineObjects, engineObject + MASK_AT + 2);
  vec4 options = texelFetch(engineObjects, engineObject + MASK_AT + 3);
  float alpha = texture(engineMask, part.xy + clamp(place, 0.0, 1.0) * part.zw).a;
  float inside = clamp((alpha - options.x) / max(fwidth(alpha), 0.002) + 0.5, 0.0, 1.0);
  if (any(lessThan(place, vec2(0.0))) || any(greaterThan(place, vec2(1.0)))) inside = 0.0;
  return options.y > 0.0 ? 1.0 - inside : inside;
}
)";

// The cut-off comes after the mask, so masked pixels can be discarded too, and before opaque
// surfaces get alpha 1, which would hide the real alpha.
constexpr const char* FRAGMENT_MAIN = R"(
void main() {
  vec4 surface = Surface();
#ifdef MASK_AT
  surface.a *= Unmasked();
#endif
  if (surface.a < engineOptions.x) discard;
  if (engineOptions.y > 0.0) surface.a = 1.0;
  engineResult = vec4(surface.rgb * surface.a, surface.a);
}
)";

// "float _V" gives its type and its name.
std::pair<std::string, std::string> Split(const std::string& declaration) {
  const size_t space = declaration.find(' ');
  if (space == std::string::npos) return {"float", declaration};
  return {declaration.substr(0, space), declaration.substr(space + 1)};
}

std::string ObjectValues(const Shader& shader) {
  std::string defines;
  int texel = OBJECT_TEXELS;
  for (const std::string& declaration : shader.objectValues) {
    const auto [type, name] = Split(declaration);
    const char* part = type == "vec4" ? "" : type == "vec3" ? ".xyz" : type == "vec2" ? ".xy" : ".x";
    defines += "#define " + name + " (texelFetch(engineObjects, engineObject + " + std::to_string(texel++) + ")" +
               part + ")\n";
  }
  return defines;
}

std::string VertexCode(const Shader& shader) {
  const bool moves = !shader.vertexCode.empty();
  // Without a Place() of its own, PLACE is defined as nothing and leaves just the parentheses
  // around the position.
  return VERTEX_HEAD + ObjectValues(shader) + shader.vertexCode +
         (moves ? "\n#define PLACE Place" : "\n#define PLACE") + VERTEX_MAIN;
}

std::string FragmentCode(const Shader& shader, bool isMasked) {
  std::string code = FRAGMENT_HEAD + ObjectValues(shader);
  if (isMasked) code += "#define MASK_AT " + std::to_string(OBJECT_TEXELS + shader.objectValues.size()) + MASK;
  return code + shader.code + FRAGMENT_MAIN;
}

}  // namespace

// The locations are looked up in program, which is declared first and therefore built first.
SurfaceProgram::SurfaceProgram(const Shader& shader, int revision, bool isMasked)
    : program(shader.name, VertexCode(shader), FragmentCode(shader, isMasked)),
      revision(revision),
      matrix(program.Locate("engineMatrix")),
      first(program.Locate("engineFirst")),
      stride(program.Locate("engineStride")),
      options(program.Locate("engineOptions")) {
  for (const std::string& declaration : shader.objectValues) objectValues.emplace_back(Split(declaration).second);
  // glUniform1i writes to the program in use. Units and stride stay with the program, so they are
  // set once here.
  program.Use();
  glUniform1i(program.Locate("image"), IMAGE_UNIT);
  glUniform1i(program.Locate("engineObjects"), OBJECTS_UNIT);
  glUniform1i(program.Locate("engineMask"), MASK_UNIT);
  // Two own values and a mask give 5 + 2 + 4 = 11 texels.
  glUniform1i(stride, OBJECT_TEXELS + static_cast<int>(objectValues.size()) + (isMasked ? MASK_TEXELS : 0));
}

std::shared_ptr<const SurfaceProgram> SurfacePrograms::Get(const std::string& shader, bool isMasked) {
  const DefinedShader* defined = FindShader(shader);
  // A reference into the map, so assigning to it below replaces the stored program.
  std::shared_ptr<const SurfaceProgram>& program = programs_[{shader, isMasked}];
  const int revision = defined ? defined->revision : -1;
  if (program && program->revision == revision) return program;
  try {
    if (!defined) throw std::runtime_error("Shader \"" + shader + "\" isn't defined");
    program = std::make_shared<SurfaceProgram>(defined->shader, revision, isMasked);
  } catch (const std::runtime_error& failure) {
    LogError(failure.what());
    // Stored under the revision that failed, so compiling is tried again when the revision
    // changes. "plain" itself has to be defined.
    program = std::make_shared<SurfaceProgram>(FindShader("plain")->shader, revision, isMasked);
  }
  return program;
}

}  // namespace engine
