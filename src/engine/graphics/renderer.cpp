/*
 * Collects what a frame asks for and draws it only if it differs from what was drawn before. Begin
 * and the Draw methods add steps and record them in `asked`. Finish, called by Present and by
 * reading, compares that with `drawn` and runs the steps in the order they were added. The picture
 * is made in a target of the renderer's own and copied to the window by Present, with isShown
 * telling whether the window has it already.
 */
#include "engine/graphics/renderer.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/gl/canvaspainter.h"
#include "engine/graphics/gl/worldpainter.h"
#include "engine/graphics/window.h"

namespace engine {

// In the order they were made. The destructor takes its renderer out, so Current falls back to the
// one made before it.
static std::vector<Renderer*> renderers;

struct Renderer::State {
  Window& window;
  int samples;
  // The members from here to `world` are built from those above them, so the order of declaration
  // matters; `samples` too must come before `textures`.
  CardObjects objects;
  TextureStore textures{objects, samples};
  CanvasPainter canvas{objects, textures};
  WorldPainter world{objects, textures, canvas};
  CanvasGeometry geometry;
  std::unique_ptr<RenderTarget> screen;
  // What one call of Draw asked for: what a camera sees, or a canvas with its scale.
  struct Step {
    WorldPainter::Sight sight = {};
    std::vector<const DrawList*> canvas = {};
    float scale = 0;
  };
  std::vector<Step> steps;
  // The record of the frame being collected, and that of the picture now held by the targets.
  FrameRecord asked, drawn;
  bool isShown = false;
  Statistics lastFrame;

  State(Window& window, int samples) : window(window), samples(samples) {}

  // Draws what was asked for, unless it would give the same picture again.
  void Finish() {
    // A second call in one frame, as by ReadScreen and then Present, finds nothing to do and keeps
    // the picture.
    if (steps.empty()) return;
    if (asked != drawn) {
      lastFrame = {};
      // A step with lists is a canvas, any other a camera's sight. Draw turns away an empty span,
      // so no canvas step is without lists.
      for (const Step& step : steps)
        if (step.canvas.empty())
          DrawSight(step.sight);
        else
          DrawCanvas(step);
      // `drawn` takes over the new record without a copy; the old one lands in `asked` and is
      // cleared below.
      std::swap(asked, drawn);
      isShown = false;
    }
    steps.clear();
    asked.Clear();
  }

  void DrawSight(const WorldPainter::Sight& sight) {
    const Camera& camera = sight.camera;
    RenderTarget& target = camera.target ? textures.TargetOf(*camera.target) : *screen;
    target.Bind();
    const Rect view = camera.PixelRect();
    const int x = RoundToInt(view.x), y = RoundToInt(view.y);
    const int width = RoundToInt(view.width), height = RoundToInt(view.height);
    glViewport(x, y, width, height);
    // glClear ignores the viewport but heeds the scissor: without it, a camera with a small view
    // would wipe the whole target.
    glScissor(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
    const Color& background = camera.background;
    // The target holds premultiplied colours: red 1 at alpha 0.5 is cleared to red 0.5.
    glClearColor(background.r * background.a, background.g * background.a, background.b * background.a, background.a);
    if (camera.clear != Camera::Clear::NOTHING) {
      // Few pictures have depth, and it takes as long to clear as the colours.
      glClear((target.hasDepth ? GL_DEPTH_BUFFER_BIT : 0) |
              (camera.clear == Camera::Clear::COLOR ? GL_COLOR_BUFFER_BIT : 0));
      // Only a clear over the full size rids the target of depth. After a smaller one, old depth
      // may remain elsewhere, so the flag stays.
      if (width == target.Width() && height == target.Height()) target.hasDepth = false;
    }
    target.hasDepth |= sight.writesDepth;
    world.Draw(sight, lastFrame);
    if (camera.target) target.Finish();
  }

  void DrawCanvas(const Step& step) {
    const int width = screen->Width(), height = screen->Height();
    screen->Bind();
    // A camera drawn before may have left the scissor on with its own rectangle.
    glDisable(GL_SCISSOR_TEST);
    glViewport(0, 0, width, height);
    geometry.Clear();
    // All lists are gathered into one geometry before the upload, so they can share calls.
    for (const DrawList* list : step.canvas) geometry.AddFlat(*list, step.scale);
    canvas.Upload(geometry);
    canvas.Draw(geometry, 0, geometry.Runs().size(),
                Matrix4::Orthographic(0, static_cast<float>(width), 0, static_cast<float>(height), -1, 1), lastFrame);
  }

  void FitScreen() {
    // At least one pixel each way, even if the window reports a size of 0.
    const Vector2Int shown = window.Size(), size{std::max(shown.x, 1), std::max(shown.y, 1)};
    if (screen && screen->Width() == size.x && screen->Height() == size.y) return;
    screen.reset();
    objects.DeleteLeftovers();
    screen = std::make_unique<RenderTarget>(objects, size.x, size.y, samples);
    // A new target has no picture yet, so the old record must not let Finish skip the drawing.
    drawn.Clear();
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
  // FitScreen keeps a screen of the right size, so the old one must go first for the new number of
  // samples to count.
  state_->screen.reset();
  state_->FitScreen();
}

Renderer::~Renderer() {
  std::erase(renderers, this);
  // Copied before the state goes, because DeleteLeftovers has to run after the state's members are
  // destroyed.
  CardObjects objects = state_->objects;
  state_.reset();
  objects.DeleteLeftovers();
}

void Renderer::Begin(const Color& background) {
  state_->objects.DeleteLeftovers();
  state_->FitScreen();
  const RenderTarget& screen = *state_->screen;
  // The background is a step of its own: an empty queue seen by a camera as large as the screen.
  // It is made opaque whatever alpha was given.
  Draw(RenderQueue(), {.screenSize = {static_cast<float>(screen.Width()), static_cast<float>(screen.Height())},
                       .background = background.WithAlpha(1)});
}

void Renderer::Draw(const RenderQueue& queue, const Camera& camera) {
  state_->steps.push_back({.sight = state_->world.Prepare(queue, camera, Globals())});
  state_->world.Record(state_->steps.back().sight, state_->asked);
}

void Renderer::Draw(const DrawList& canvas, float scale) {
  const DrawList* const lists[] = {&canvas};
  Draw(lists, scale);
}

void Renderer::Draw(std::span<const DrawList* const> canvas, float scale) {
  if (canvas.empty()) return;
  // Keeps pointers to the lists, which Finish follows later. The scale is recorded as well, since
  // the same lists at another scale give another picture.
  state_->steps.push_back({.canvas = {canvas.begin(), canvas.end()}, .scale = scale});
  state_->asked.Add(scale);
  for (const DrawList* list : canvas) state_->asked.Add(*list);
}

void Renderer::Present() {
  state_->Finish();
  // Finish resets isShown when it has drawn. If it is still true, the window shows this picture
  // already, and both copy and swap are left out.
  if (std::exchange(state_->isShown, true)) return;
  const Vector2Int size = state_->window.Size();
  state_->screen->CopyToWindow(size.x, size.y);
  state_->window.Swap();
}

void Renderer::Redraw() {
  // Clearing the record makes Finish draw again; resetting isShown makes Present copy and swap.
  state_->drawn.Clear();
  state_->isShown = false;
}

Picture Renderer::ReadScreen() {
  state_->Finish();
  Picture picture = state_->screen->Read();
  // Alpha is every fourth byte, beginning with byte 3. Blending may have left it below 255, but
  // the screen counts as opaque.
  for (size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
  return picture;
}

Picture Renderer::Read(const std::shared_ptr<Texture>& target) {
  // Only a camera's target depends on the steps still waiting; another texture gives its own
  // pixels without finishing the frame.
  if (!target->IsTarget()) return target->Pixels();
  state_->Finish();
  return state_->textures.TargetOf(*target).Read();
}

ShaderValues& Renderer::Globals() {
  static ShaderValues globals;
  return globals;
}
const Renderer::Statistics& Renderer::LastFrame() const { return state_->lastFrame; }

}  // namespace engine
