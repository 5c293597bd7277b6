#include "engine/ui/screen.h"

namespace engine {
namespace {

constexpr float PORTRAIT_WIDTH = 480;
constexpr Vector2 LANDSCAPE{1920, 1080};
constexpr float NARROW_BELOW = 1600;  // canvas pixels
constexpr float MIN_SCALE = 0.85f, TINY_SCALE = 0.5f;
constexpr Vector2 LEAST_LANDSCAPE{1280, 720};  // canvas pixels that the layouts need

Screen current;

}  // namespace

ScreenForm Screen::Form() const {
  if (IsPortrait()) return ScreenForm::PORTRAIT;
  return static_cast<float>(size.x) / CanvasScale() < NARROW_BELOW ? ScreenForm::NARROW : ScreenForm::WIDE;
}

Rect Screen::SafeArea() const {
  if (safeArea.width > 0 && safeArea.height > 0) return safeArea;
  return {0, 0, static_cast<float>(size.x), static_cast<float>(size.y)};
}

float Screen::CanvasScale() const {
  const auto width = static_cast<float>(size.x), height = static_cast<float>(size.y);
  if (IsPortrait()) return std::max(width / PORTRAIT_WIDTH * interfaceScale, MIN_SCALE);
  const auto fitting = [&](Vector2 canvas) { return std::min(width / canvas.x, height / canvas.y); };
  // In a small window it is better to be hard to read than out of reach.
  return std::max(fitting(LANDSCAPE) * interfaceScale, std::clamp(fitting(LEAST_LANDSCAPE), TINY_SCALE, MIN_SCALE));
}

const Screen& Screen::Current() { return current; }

void Screen::Set(const Screen& screen) {
  if (current == screen) return;
  current = screen;
  Changed()();
}

Event<>& Screen::Changed() {
  static Event<> changed;
  return changed;
}

}  // namespace engine
