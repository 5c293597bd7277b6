/*
 * Keeps a list of the enabled lights. Publish writes those that a camera sees into numbered global
 * shader values, and Code builds the GLSL that reads them; both walk NamesOfLights, so values and
 * uniforms match. Lights without a range are summed into one ambient colour and take no number.
 */
#include "engine/space/light.h"

#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/sceneobject.h"

namespace engine {
namespace {

// In the order of enabling, which decides who gets a place when there are too many. These are bare
// pointers: a light must be disabled before it is destroyed, or Publish would read freed memory.
std::vector<Light*> enabledLights;

// Diffuse light comes from the nearest point of the box, the highlight from the one nearest to the mirrored view.
constexpr const char* SHINE_CODE = R"(
  uniform vec3 _Eye, _Ambient;
  void Shine(vec4 place, vec3 extent, vec3 light, vec3 normal, vec3 mirror, inout vec3 diffuse, inout vec3 highlight) {
    vec3 low = place.xyz - extent - position, high = place.xyz + extent - position;
    vec3 nearest = clamp(normal, low, high);
    float away = max(dot(nearest, nearest), 1e-4), fall = 1.0 / (1.0 + away / (place.w * place.w));
    diffuse += light * fall * fall * max(0.8 * dot(normal, nearest) * inversesqrt(away) + 0.2, 0.0);
    #ifndef QUICK
    vec3 seen = clamp(mirror * dot(place.xyz - position, mirror), low, high);
    seen = clamp(mirror * dot(seen, mirror), low, high);
    float aim = max(1.0 - 22.0 * (1.0 - dot(normalize(seen), mirror)), 0.0);
    highlight += light * fall * aim * aim * aim * aim;
    #endif
  }
  vec3 Lit(vec3 surface, vec3 normal, float gloss) {
    vec3 view = normalize(position - _Eye), mirror = reflect(view, normal);
    vec3 diffuse = _Ambient * (0.7 + 0.3 * normal.y), highlight = vec3(0.0);
    SHINE_ALL
    float grazing = 1.0 - abs(dot(view, normal));
    return surface * diffuse + highlight * gloss * (0.01 + 0.08 * grazing * grazing * grazing);
  })";

struct LightNames {
  ValueName place, extent, color;
};

const std::vector<LightNames>& NamesOfLights() {
  static const auto all = [] {
    std::vector<LightNames> names;
    for (int i = 0; i < Light::MOST; ++i) {
      const auto name = [i](const char* what) { return ValueName(what + std::to_string(i)); };
      names.push_back({name("_LightPlace"), name("_LightExtent"), name("_LightColor")});
    }
    return names;
  }();
  return all;
}

// Squaring roughly turns a screen colour into a linear one: 0.5 becomes 0.25. Strength comes after
// it, so twice the strength is twice the light.
Vector3 LinearLight(const Light& light) {
  const Color squared = light.color * light.color;
  return Vector3{squared.r, squared.g, squared.b} * light.strength;
}

}  // namespace

void Light::Describe(Members<Light>& m) {
  m.Base<Component>()("color", &Light::color)("strength", &Light::strength)("range", &Light::range);
  m("size", &Light::size);
}
REGISTER_TYPE(Light);

void Light::Publish(const Camera& camera) {
  ShaderValues& globals = Renderer::Globals();
  auto names = NamesOfLights().begin();
  Vector3 ambient;
  for (const Light* light : enabledLights) {
    // A light dimmed to 0 leaves its place to another. The camera's layers are a bit mask: a light
    // on layer 3 needs bit 3.
    if (light->strength <= 0 || !(camera.layers >> light->Object().layer & 1)) continue;
    if (light->range <= 0) {
      ambient += LinearLight(*light);
    } else if (names != NamesOfLights().end()) {
      // The range travels in w. At that distance the shader's `fall` is 1 / (1 + 1), squared a
      // quarter; at twice the distance it is 1 / 5, squared 1 / 25.
      globals.Set(names->place, light->Object().Position(), light->range);
      // The shader reaches this far to both sides of the centre, hence half the size.
      globals.Set(names->extent, light->size / 2);
      globals.Set(names++->color, LinearLight(*light));
    }
  }
  // Clears what an earlier camera or frame left in the places not used now. The place alone is
  // enough, as the shader skips a light whose w is not above 0.
  for (; names != NamesOfLights().end(); ++names) globals.Remove(names->place);
  globals.Set("_Ambient", ambient);
  globals.Set("_Eye", camera.position);
}

// SHINE_ALL becomes one line with a guarded call for each place. It uses the local names of Lit,
// such as `mirror` and `diffuse`, so it can only expand there, and renaming them means changing
// both. The uniforms come first because the calls need them.
std::string Light::Code() {
  std::string uniforms, all = "#define SHINE_ALL ";
  for (const LightNames& names : NamesOfLights()) {
    const std::string &place = names.place.Text(), others = names.extent.Text() + ", " + names.color.Text();
    uniforms += "uniform vec4 " + place + "; uniform vec3 " + others + ";\n";
    all += "if (" + place + ".w > 0.0) Shine(" + place + ", " + others + ", normal, mirror, diffuse, highlight); ";
  }
  return uniforms + all + "\n" + SHINE_CODE;
}

void Light::Enabled() { enabledLights.push_back(this); }
void Light::Disabled() { std::erase(enabledLights, this); }

}  // namespace engine
