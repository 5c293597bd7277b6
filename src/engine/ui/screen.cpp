#include "engine/ui/screen.h"

namespace engine {
namespace {

// Canvas pixels: what the screens are made for, and what the layouts need.
constexpr Vector2 LANDSCAPE{1920, 1080}, LEAST_LANDSCAPE{1280, 720}, PORTRAIT{480, 853};
constexpr float NARROW_BELOW = 1610;  // so a laptop with 1366 pixels is narrow
constexpr float MIN_SCALE = 0.85f, TINY_SCALE = 0.5f;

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
  const auto fitting = [this](Vector2 canvas) {
    return std::min(static_cast<float>(size.x) / canvas.x, static_cast<float>(size.y) / canvas.y);
  };
  const float largest = fitting(IsPortrait() ? PORTRAIT : LEAST_LANDSCAPE);
  const float wanted = IsPortrait() ? largest * std::min(interfaceScale, 1.0f) : fitting(LANDSCAPE) * interfaceScale;
  // In a small window it is better to be hard to read than out of reach.
  return std::max(wanted, std::clamp(largest, TINY_SCALE, MIN_SCALE));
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
