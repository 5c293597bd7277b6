/*
 * Runs shaders over a whole picture by drawing one sprite that fills the camera's view.
 * Blur::Apply has Redirected make two equally large textures, shrinks the source into one, then
 * blurs back and forth between them, so that its blur steps never read the texture they draw into.
 * StepOver builds the material of such a step, and DrawPass draws it.
 */
#include "engine/space/screenpass.h"

#include "engine/app/application.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/renderqueue.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

// Each tap sits in the middle of a quarter of the target pixel. The divisor stretches what is left
// above the threshold: at 0.5, white gives 4 * 0.5 / (4 - 2) = 1. The threshold must stay below 1.
constexpr const char* SHRINK_CODE = R"(
  uniform vec3 _Step;  // a quarter of a pixel, and the threshold
  vec3 Tap(float x, float y) { return max(texture(image, uv + _Step.xy * vec2(x, y)).rgb - _Step.z, 0.0); }
  vec4 Surface() {
    return vec4((Tap(1.0, 1.0) + Tap(-1.0, 1.0) + Tap(1.0, -1.0) + Tap(-1.0, -1.0)) / (4.0 - 4.0 * _Step.z), 1.0);
  })";

// Nine pixels of a Gaussian; each tap between two of them reads both.
constexpr const char* BLUR_CODE = R"(
  uniform vec2 _Step;
  vec3 Pair(float away) { return texture(image, uv + _Step * away).rgb + texture(image, uv - _Step * away).rgb; }
  vec4 Surface() { return vec4(texture(image, uv).rgb * 0.227 + Pair(1.385) * 0.3162 + Pair(3.231) * 0.0703, 1.0); })";

Material StepOver(const char* shader, const std::shared_ptr<Texture>& source, Vector3 step) {
  // The static runs its lambda on the first call alone, so both shaders are defined before the
  // first material names them.
  [[maybe_unused]] static const bool defined = [] {
    DefineShader({.name = "shrink", .code = SHRINK_CODE});
    DefineShader({.name = "blur", .code = BLUR_CODE});
    return true;
  }();
  Material material{.shader = shader, .texture = source};
  material.values.Set("_Step", step);
  return material;
}

}  // namespace

bool DrawsSlowly(const Renderer& renderer) {
  const Application* application = Application::Current();
  // Without an application nobody is known to watch, so the answer is false.
  return renderer.DrawsInSoftware() && application && !application->Options().IsUnwatched();
}

Camera Redirected(Camera camera, std::shared_ptr<Texture>& texture, float scale) {
  // PixelRect has to be read before the target and viewport change. At a scale of 0.25, 1920 by
  // 1080 becomes 480 by 270; a tiny picture still gets one pixel.
  const Vector2 size = camera.PixelRect().Size() * scale;
  const int width = std::max(RoundToInt(size.x), 1), height = std::max(RoundToInt(size.y), 1);
  if (!texture || texture->Width() != width || texture->Height() != height)
    texture = std::make_shared<Texture>(width, height);
  camera.target = texture;
  camera.viewport = {0, 0, 1, 1};
  camera.density *= scale;
  return camera;
}

void DrawPass(Renderer& renderer, Material material, const Camera& camera) {
  // The view is 1 high and as wide as its aspect, just like the sprite below, which therefore
  // covers each pixel; clearing first would be wasted.
  const Camera flat{.orthographic = true,
                    .size = 0.5f,
                    .viewport = camera.viewport,
                    .screenSize = camera.screenSize,
                    .clear = Camera::Clear::NOTHING,
                    .target = camera.target};
  material.blend = Blend::OPAQUE;
  material.depthTest = false;
  RenderQueue queue;
  queue.Add({.transform = Matrix4::Transform(FORWARD, {}, {flat.Aspect(), 1, 1})}, Sprite{}, WHITE,
            std::make_shared<Material>(std::move(material)));
  renderer.Draw(queue, flat);
}

const std::shared_ptr<Texture>& Blur::Apply(Renderer& renderer, const std::shared_ptr<Texture>& source,
                                            const Camera& camera) {
  const Camera toResult = Redirected(camera, result_, scale), toBetween = Redirected(camera, between_, scale);
  // Valid for both textures, as they have the same size, but only once Redirected has made them.
  const Vector2 pixel{1.0f / result_->Width(), 1.0f / result_->Height()};
  DrawPass(renderer, StepOver("shrink", source, {pixel.x / 4, pixel.y / 4, threshold}), toResult);
  // One round blurs across and then down, which ends in result_ again. With 0 iterations the
  // shrunken picture is the result.
  for (int i = 0; i < iterations; ++i) {
    DrawPass(renderer, StepOver("blur", result_, {pixel.x, 0}), toBetween);
    DrawPass(renderer, StepOver("blur", between_, {0, pixel.y}), toResult);
  }
  return result_;
}

}  // namespace engine
