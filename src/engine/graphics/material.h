// How a surface looks: a shader with its values and textures, and how it is laid over what is there.
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/math.h"
#include "engine/graphics/shadervalues.h"

namespace engine {

class Texture;

enum class Blend { OPAQUE, ALPHA, ADD, MULTIPLY };

// A surface in GLSL. `code` holds `vec4 Surface()`, which gives a colour that is not premultiplied. At hand:
//   vec4 color        the vertex colour times the object's and the material's
//   vec2 uv           texture coordinates
//   vec3 position     in the world
//   sampler2D image   the material's texture, white without one; Image(uv) reads it as a plain colour
// Values of a material, and global ones, are uniforms that the code declares itself (float, vec2, vec3, vec4,
// sampler2D); what neither sets is 0.
struct Shader {
  std::string name = {};
  std::string code = {};
  std::vector<std::string> objectValues = {};  // those given per object, as "float _V" or "vec4 _ColorA"
  std::string vertexCode = {};                 // may hold `vec3 Place(vec3 position)`, which moves a point of the world
};

// Built in: "plain" (texture times colour), "flat" (the colour alone) and "shaded" (as plain, lit by the direction a
// surface faces, for buildings). A name defined again replaces the old shader.
void DefineShader(Shader shader);

struct Material {
  std::string shader = "plain";
  std::shared_ptr<Texture> texture = nullptr;
  Color color = WHITE;
  ShaderValues values = {};
  std::vector<std::pair<std::string, std::shared_ptr<Texture>>> textures = {};  // further ones, by name
  Blend blend = Blend::ALPHA;
  int order = 0;  // among things of the same layer and order: lower ones are drawn first
  bool depthTest = true;
  bool depthWrite = false;
  float alphaCutOff = 0;  // what is less opaque isn't drawn
};

}  // namespace engine
