// Draws worlds and canvases with OpenGL 3.3. One frame:
//   renderer.Begin();
//   renderer.Draw(queue, camera);     // every camera, in its order
//   renderer.Draw(canvas, scale);     // every canvas, from back to front
//   renderer.Present();
// A frame that would look like the last one isn't drawn.
#pragma once
#include <memory>
#include <span>

#include "engine/base/math.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/shadervalues.h"

namespace engine {

struct Camera;
class DrawList;
class RenderQueue;
class Texture;
class Window;

class Renderer {
 public:
  struct Statistics {
    int calls = 0, triangles = 0;
  };

  // The window must outlive it. Smooths the edges of meshes with up to so many samples a pixel.
  explicit Renderer(Window& window, int samples = 4);
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;
  // The one made last. None in headless runs: what is only there to be drawn needn't be made then.
  static Renderer* Current();
  static bool Exists() { return Current(); }
  bool DrawsInSoftware() const;
  void SetSamples(int samples);  // of the screen

  void Begin(const Color& background = BLACK);
  void Draw(const RenderQueue& queue, const Camera& camera);
  // `scale`: screen pixels for each canvas pixel. Lists given together share their calls. They must stay as they are
  // until the frame is presented or read.
  void Draw(std::span<const DrawList* const> canvas, float scale = 1);
  void Draw(const DrawList& canvas, float scale = 1);
  void Present();
  // The next frame is drawn and shown in any case.
  void Redraw();

  // What was drawn to the screen in this frame, or last.
  Picture ReadScreen();
  // What a camera drew into a texture.
  Picture Read(const std::shared_ptr<Texture>& target);

  // Values that every shader sees which declares them. They are there without a renderer as well.
  static ShaderValues& Globals();
  // Of the last frame that was drawn.
  const Statistics& LastFrame() const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
