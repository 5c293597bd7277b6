// The game's window with its OpenGL context. Input is read by whoever is handed the events.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"

union SDL_Event;
struct SDL_Window;

namespace engine {

struct WindowOptions {
  std::string title = {};
  Vector2Int size{1600, 900};
  bool fullScreen = false;
  bool verticalSync = true;
  bool offscreen = false;  // drawn to memory; needs no display
};

class Window {
 public:
  // Throws std::runtime_error with a text for the player when there is no display or no OpenGL 3.3.
  explicit Window(const WindowOptions& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  Vector2Int Size() const;  // in pixels
  // Pixels for each unit that pointer events are given in.
  float PixelDensity() const;
  std::string GraphicsDevice() const;  // its name
  int GraphicsMemoryMB() const;        // 0: unknown
  // There is no graphics card: every pixel costs the processor.
  bool DrawsInSoftware() const;
  // Keeps the window's place as far as the desktop has room there; ignored in full screen.
  void Resize(Vector2Int size);
  bool IsFullScreen() const;
  void SetFullScreen(bool fullScreen);
  void SetMaximized(bool maximized);
  bool IsMaximized() const;  // or will be again, once it is no longer minimized
  bool IsMinimized() const;
  void SetVerticalSync(bool on);
  int RefreshRate() const;              // pictures a second that its display shows
  static void ShowPointer(bool shown);  // nothing without a window
  // While text is entered, an input method (for Korean, say) takes the keys first. Nothing without a window.
  static void SetTextInput(bool on);
  // What the display offers, largest first.
  std::vector<Vector2Int> Resolutions() const;

  // Hands on all events that came since the last call, oldest first.
  void Poll(const std::function<void(const SDL_Event&)>& handler);
  // The player asked to close the window or to end the program.
  bool IsClosing() const { return closing_; }
  // Shows what was drawn.
  void Swap();

  SDL_Window* Handle() const { return window_.get(); }

 private:
  struct VideoSession {
    explicit VideoSession(bool offscreen);
    ~VideoSession();
  };
  VideoSession video_;
  std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window_;
  std::unique_ptr<void, void (*)(void*)> context_;
  bool closing_ = false, wasMaximized_ = false;
};

}  // namespace engine
