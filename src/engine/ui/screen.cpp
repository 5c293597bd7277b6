#include "engine/ui/screen.h"

namespace engine {
namespace {

constexpr float PORTRAIT_WIDTH = 480;
constexpr Vector2 LANDSCAPE{1920, 1080};
constexpr float NARROW_BELOW = 1600;  // canvas pixels
constexpr float MIN_SCALE = 0.85f;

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
  const float fitting = IsPortrait() ? width / PORTRAIT_WIDTH : std::min(width / LANDSCAPE.x, height / LANDSCAPE.y);
  return std::max(fitting * interfaceScale, MIN_SCALE);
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
