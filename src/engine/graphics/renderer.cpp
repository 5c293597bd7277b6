#include "engine/graphics/renderer.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/gl/canvaspainter.h"
#include "engine/graphics/gl/worldpainter.h"
#include "engine/graphics/window.h"

namespace engine {

static std::vector<Renderer*> renderers;

struct Renderer::State {
  Window& window;
  int samples;
  CardObjects objects;
  TextureStore textures{objects, samples};
  CanvasPainter canvas{objects, textures};
  WorldPainter world{objects, textures, canvas};
  CanvasGeometry geometry;
  std::unique_ptr<RenderTarget> screen;
  Statistics frame, lastFrame;

  State(Window& window, int samples) : window(window), samples(samples) {}

  void FitScreen() {
    const Vector2Int shown = window.Size(), size{std::max(shown.x, 1), std::max(shown.y, 1)};
    if (screen && screen->Width() == size.x && screen->Height() == size.y) return;
    screen.reset();
    objects.DeleteLeftovers();
    screen = std::make_unique<RenderTarget>(objects, size.x, size.y, samples);
  }
};

Renderer::Renderer(Window& window, int samples) : state_(std::make_unique<State>(window, samples)) {
  state_->FitScreen();
  renderers.push_back(this);
}

Renderer* Renderer::Current() { return renderers.empty() ? nullptr : renderers.back(); }
bool Renderer::DrawsInSoftware() const { return state_->window.DrawsInSoftware(); }

void Renderer::SetSamples(int samples) {
  if (std::exchange(state_->samples, samples) == samples) return;
  state_->screen.reset();
  state_->FitScreen();
}

Renderer::~Renderer() {
  std::erase(renderers, this);
  CardObjects objects = state_->objects;
  state_.reset();
  objects.DeleteLeftovers();
}

void Renderer::Begin(const Color& background) {
  state_->objects.DeleteLeftovers();
  state_->FitScreen();
  state_->frame = {};
  state_->screen->Bind();
  glDisable(GL_SCISSOR_TEST);
  glClearColor(background.r, background.g, background.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::Draw(const RenderQueue& queue, const Camera& camera) {
  RenderTarget& target = camera.target ? state_->textures.TargetOf(*camera.target) : *state_->screen;
  target.Bind();
  const Rect view = camera.PixelRect();
  const int x = RoundToInt(view.x), y = RoundToInt(view.y);
  const int width = RoundToInt(view.width), height = RoundToInt(view.height);
  glViewport(x, y, width, height);
  glScissor(x, y, width, height);
  glEnable(GL_SCISSOR_TEST);
  const Color& background = camera.background;
  glClearColor(background.r * background.a, background.g * background.a, background.b * background.a, background.a);
  if (camera.clear != Camera::Clear::NOTHING)
    glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == Camera::Clear::COLOR ? GL_COLOR_BUFFER_BIT : 0));
  state_->world.Draw(queue, camera, Globals(), state_->frame);
  if (camera.target) target.Finish();
}

void Renderer::Draw(const DrawList& canvas, float scale) {
  const DrawList* const lists[] = {&canvas};
  Draw(lists, scale);
}

void Renderer::Draw(std::span<const DrawList* const> canvas, float scale) {
  RenderTarget& screen = *state_->screen;
  const auto width = static_cast<float>(screen.Width()), height = static_cast<float>(screen.Height());
  screen.Bind();
  glDisable(GL_SCISSOR_TEST);
  glViewport(0, 0, screen.Width(), screen.Height());
  state_->geometry.Clear();
  for (const DrawList* list : canvas) state_->geometry.AddFlat(*list, scale);
  state_->canvas.Upload(state_->geometry);
  state_->canvas.Draw(state_->geometry, 0, state_->geometry.Runs().size(),
                      Matrix4::Orthographic(0, width, 0, height, -1, 1), state_->frame);
}

void Renderer::Present() {
  const Vector2Int size = state_->window.Size();
  state_->screen->CopyToWindow(size.x, size.y);
  state_->window.Swap();
  state_->lastFrame = state_->frame;
}

Picture Renderer::ReadScreen() {
  Picture picture = state_->screen->Read();
  for (size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
  return picture;
}

Picture Renderer::Read(const std::shared_ptr<Texture>& target) {
  if (!target->IsTarget()) return target->Pixels();
  return state_->textures.TargetOf(*target).Read();
}

ShaderValues& Renderer::Globals() {
  static ShaderValues globals;
  return globals;
}
const Renderer::Statistics& Renderer::LastFrame() const { return state_->lastFrame; }

}  // namespace engine
