#include "engine/graphics/window.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

#include "engine/graphics/x11/xserver.h"

namespace engine {
namespace {

constexpr int GL_MAJOR = 3, GL_MINOR = 3;

std::runtime_error Failure(const std::string& text) {
  const std::string reason = SDL_GetError();
  return std::runtime_error(reason.empty() ? text : text + " (" + reason + ")");
}

int DisplayOf(SDL_Window* window) { return std::max(SDL_GetWindowDisplayIndex(window), 0); }

// Edges beyond the desktop, or under its panels, would take the buttons there out of reach. The frame counts, too.
void ResizeOnDesktop(SDL_Window* window, Vector2Int size) {
  SDL_Rect room;
  const bool isOffscreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  if (isOffscreen || SDL_GetDisplayUsableBounds(DisplayOf(window), &room) != 0)
    return SDL_SetWindowSize(window, size.x, size.y);
  int top = 0, left = 0, bottom = 0, right = 0, x = 0, y = 0;
  SDL_PumpEvents();  // one of them tells of the frame
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  SDL_GetWindowPosition(window, &x, &y);
  room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
  size = {std::min(size.x, room.w), std::min(size.y, room.h)};
  SDL_SetWindowSize(window, size.x, size.y);
  SDL_SetWindowPosition(window, std::clamp(x, room.x, room.x + room.w - size.x),
                        std::clamp(y, room.y, room.y + room.h - size.y));
}

SDL_Window* OpenWindow(const WindowOptions& options) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, GL_MAJOR);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, GL_MINOR);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (options.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  SDL_Window* window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        options.size.x, options.size.y, flags);
  if (!window) throw Failure("The window can't be opened: is there a graphics driver with OpenGL?");
  if (!options.fullScreen) ResizeOnDesktop(window, options.size);
  return window;
}

void* CreateContext(SDL_Window* window) {
  void* context = SDL_GL_CreateContext(window);
  if (!context) throw Failure("The graphics driver doesn't offer OpenGL 3.3, which the game draws with");
  return context;
}

// SDL asks the program to quit when it is told to end, but not when its terminal is closed.
void QuitWithTerminal() {
  const auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
  if (before != SIG_DFL) std::signal(SIGHUP, before);
}

}  // namespace

Window::VideoSession::VideoSession(bool offscreen) {
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // so that the player's wish differs from the system's
  SurviveXErrors();  // an old driver causes some before it is clear that it can't do what the game needs
  if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  if (offscreen) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  if (!started) throw Failure("There is no display to open a window on");
  QuitWithTerminal();

  // Without a display SDL quietly falls back to drivers that show nothing.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  if (!offscreen && !std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error(
        "There is no display to open a window on (neither DISPLAY nor WAYLAND_DISPLAY leads to one)");
  }
}

Window::VideoSession::~VideoSession() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

Window::Window(const WindowOptions& options)
    : video_(options.offscreen),
      window_(OpenWindow(options), SDL_DestroyWindow),
      context_(CreateContext(window_.get()), SDL_GL_DeleteContext) {
  SetVerticalSync(options.verticalSync && !options.offscreen);
  SetTextInput(false);  // SDL begins with it
}

Window::~Window() = default;

Vector2Int Window::Size() const {
  Vector2Int size;
  SDL_GL_GetDrawableSize(window_.get(), &size.x, &size.y);
  return size;
}

float Window::PixelDensity() const {
  int width = 0;
  SDL_GetWindowSize(window_.get(), &width, nullptr);
  return width > 0 ? static_cast<float>(Size().x) / width : 1;
}

std::string Window::GraphicsDevice() const { return reinterpret_cast<const char*>(glGetString(GL_RENDERER)); }

int Window::GraphicsMemoryMB() const {
  GLint kilobytes = 0;
  if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info"))
    glGetIntegerv(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, &kilobytes);
  return kilobytes / 1024;
}

bool Window::DrawsInSoftware() const {
  const std::string driver = GraphicsDevice();
  return driver.starts_with("llvmpipe") || driver.starts_with("softpipe") || driver.starts_with("SWR");
}

void Window::Resize(Vector2Int size) {
  if (IsFullScreen()) return;
  const float density = PixelDensity();
  ResizeOnDesktop(window_.get(), {RoundToInt(size.x / density), RoundToInt(size.y / density)});
}

bool Window::IsFullScreen() const { return SDL_GetWindowFlags(window_.get()) & SDL_WINDOW_FULLSCREEN; }

void Window::SetFullScreen(bool fullScreen) {
  SDL_SetWindowFullscreen(window_.get(), fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::SetMaximized(bool maximized) {
  if (maximized)
    SDL_MaximizeWindow(window_.get());
  else
    SDL_RestoreWindow(window_.get());
}

bool Window::IsMaximized() const {
  return IsMinimized() ? wasMaximized_ : SDL_GetWindowFlags(window_.get()) & SDL_WINDOW_MAXIMIZED;
}

bool Window::IsMinimized() const { return SDL_GetWindowFlags(window_.get()) & SDL_WINDOW_MINIMIZED; }

void Window::SetVerticalSync(bool on) { SDL_GL_SetSwapInterval(on ? 1 : 0); }

int Window::RefreshRate() const {
  SDL_DisplayMode mode;
  const bool known = SDL_GetCurrentDisplayMode(DisplayOf(window_.get()), &mode) == 0;
  return known && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

void Window::ShowPointer(bool shown) {
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE);
}

void Window::SetTextInput(bool on) {
  if (SDL_WasInit(SDL_INIT_VIDEO)) {
    if (on)
      SDL_StartTextInput();
    else
      SDL_StopTextInput();
  }
}

std::vector<Vector2Int> Window::Resolutions() const {
  const int display = DisplayOf(window_.get());
  std::vector<Vector2Int> sizes;
  for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i) {
    SDL_DisplayMode mode;
    if (SDL_GetDisplayMode(display, i, &mode) != 0) continue;
    const Vector2Int size{mode.w, mode.h};
    if (std::ranges::find(sizes, size) == sizes.end()) sizes.push_back(size);
  }
  return sizes;
}

void Window::Poll(const std::function<void(const SDL_Event&)>& handler) {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) closing_ = true;
    if (handler) handler(event);
  }
  wasMaximized_ = IsMaximized();
}

void Window::Swap() { SDL_GL_SwapWindow(window_.get()); }

}  // namespace engine
