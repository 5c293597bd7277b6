/*
 * Draws the queue into a picture of its own, makes blurred copies of it, and joins them in a last
 * pass. Draw collects what that pass needs in `finish`: AddBloom and AddDepthOfField append their
 * textures to it, so they must run after the picture is drawn and before DrawPass. A slow renderer
 * skips both and gets a shorter shader.
 */
#include "engine/space/postprocess.h"

#include "engine/base/type.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/renderqueue.h"

namespace engine {
namespace {

constexpr float BLOOM_THRESHOLD = 0.22f;
constexpr float MOST_SLOW_PIXELS = 880 * 495;
constexpr float BLURRED_HEIGHT = 270;  // in pixels, so that blurs are equally wide on all screens

// The dot product is 0.5 in the corners, so a vignette of 0.5 leaves half the light there and all
// of it in the middle. The full shader starts with this text too; FULL drops this Surface, which
// would clash with its own.
constexpr const char* QUICK_FINISH_CODE = R"(
  uniform vec3 _Effects;  // vignette, bloom, whether anything is out of focus
  vec4 Darkened(vec3 picture) { return vec4(picture * (1.0 - 2.0 * _Effects.x * dot(uv - 0.5, uv - 0.5)), 1.0); }
  #ifndef FULL
  vec4 Surface() { return Darkened(texture(image, uv).rgb); }
  #endif
)";

// Bloom only fills what is missing to white: 0.5 on a picture of 0.8 gives 0.9, not 1.3.
constexpr const char* FULL_FINISH_CODE = R"(
  uniform sampler2D _NearBloom, _WideBloom, _OutOfFocus, _Unsharpness;
  vec4 Surface() {
    vec3 picture = mix(texture(image, uv).rgb, texture(_OutOfFocus, uv).rgb, texture(_Unsharpness, uv).r * _Effects.z);
    vec3 bloom = (0.5 * texture(_NearBloom, uv).rgb + texture(_WideBloom, uv).rgb) * _Effects.y;
    return Darkened(picture + bloom * (1.0 - picture));
  })";

// With a focus distance of 10 and an aperture of 1, things at 10 get 0, at 20 they get 0.5 and at
// 5 they get 1: blur grows faster towards the eye. _Eye is the global value that Light::Publish
// sets.
constexpr const char* UNSHARPNESS_CODE = R"(
  uniform vec3 _Eye;
  uniform vec2 _Focus;  // its distance, and the aperture
  vec4 Surface() { return vec4(vec3(_Focus.y * abs(1.0 - _Focus.x / distance(position, _Eye))), 1.0); })";

void DefinePostShaders() {
  // The static runs this once, at the first Draw.
  [[maybe_unused]] static const bool defined = [] {
    DefineShader({.name = "quickFinish", .code = QUICK_FINISH_CODE});
    DefineShader({.name = "fullFinish", .code = std::string("#define FULL\n") + QUICK_FINISH_CODE + FULL_FINISH_CODE});
    DefineShader({.name = "unsharpness", .code = UNSHARPNESS_CODE});
    return true;
  }();
}

// Software drivers smooth no edges; for a screenshot there is time to draw larger instead.
float ResolutionFor(const Renderer& renderer, const Camera& lens) {
  if (!DrawsSlowly(renderer)) return renderer.DrawsInSoftware() ? 2 : 1;
  // The root is there because the factor counts for both width and height: 1920 by 1080 gives
  // about 0.46, which is 880 by 495. Smaller pictures stay at 1.
  return std::min(std::sqrt(MOST_SLOW_PIXELS / (lens.PixelRect().width * lens.PixelRect().height)), 1.0f);
}

}  // namespace

void PostProcess::Describe(Members<PostProcess>& m) {
  m.Base<Component>()("bloom", &PostProcess::bloom)("vignette", &PostProcess::vignette);
  m("focusDistance", &PostProcess::focusDistance)("aperture", &PostProcess::aperture);
}
REGISTER_TYPE(PostProcess);

void PostProcess::Draw(Renderer& renderer, const RenderQueue& queue, const Camera& lens) {
  DefinePostShaders();
  renderer.Draw(queue, Redirected(lens, picture_, ResolutionFor(renderer, lens)));
  const bool isFull = !DrawsSlowly(renderer);
  Material finish{.shader = isFull ? "fullFinish" : "quickFinish", .texture = picture_};
  // The last value switches the mix with the blurred picture off, as its textures are not added
  // when the aperture is 0.
  finish.values.Set("_Effects", Vector3{vignette, bloom, aperture > 0 ? 1.0f : 0.0f});
  if (isFull && bloom > 0) AddBloom(renderer, lens, finish);
  if (isFull && aperture > 0) AddDepthOfField(renderer, queue, lens, finish);
  DrawPass(renderer, std::move(finish), lens);
}

void PostProcess::AddBloom(Renderer& renderer, const Camera& lens, Material& finish) {
  nearBloom_.threshold = BLOOM_THRESHOLD;
  // At a height of 1080 this is 0.25, and a third of that for the wide one.
  nearBloom_.scale = BLURRED_HEIGHT / lens.PixelRect().height;
  wideBloom_.scale = nearBloom_.scale / 3;
  wideBloom_.iterations = 3;
  const auto& near = nearBloom_.Apply(renderer, picture_, lens);
  finish.textures.emplace_back("_NearBloom", near);
  // Blurs the near bloom further, so it needs no threshold of its own.
  finish.textures.emplace_back("_WideBloom", wideBloom_.Apply(renderer, near, lens));
}

void PostProcess::AddDepthOfField(Renderer& renderer, const RenderQueue& queue, const Camera& lens, Material& finish) {
  // Opaque and writing depth, so that each pixel keeps the unsharpness of the nearest surface.
  const auto measure = std::make_shared<Material>(Material{.shader = "unsharpness", .blend = Blend::OPAQUE});
  measure->depthWrite = true;
  measure->values.Set("_Focus", Vector3{focusDistance, aperture});
  RenderQueue opaque;
  for (const RenderQueue::Item& item : queue.Items()) {
    // What writes no depth, such as a haze, is left out and blurs like whatever is behind it.
    if (!item.material || !item.material->depthWrite) continue;
    if (item.mesh)
      opaque.Add(item.placement, item.mesh, measure);
    else
      opaque.Add(item.placement, Sprite{}, WHITE, measure);
  }
  outOfFocus_.scale = softUnsharpness_.scale = 1.5f * BLURRED_HEIGHT / lens.PixelRect().height;
  renderer.Draw(opaque, Redirected(lens, unsharpness_, outOfFocus_.scale));
  // Softened too, or blurred things would end in a hard line against sharp ones.
  finish.textures.emplace_back("_Unsharpness", softUnsharpness_.Apply(renderer, unsharpness_, lens));
  finish.textures.emplace_back("_OutOfFocus", outOfFocus_.Apply(renderer, picture_, lens));
}

}  // namespace engine
