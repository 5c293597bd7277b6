// The screen that the interface is made for. The application sets it; tests and headless runs choose one.
#pragma once
#include "engine/base/enumerators.h"
#include "engine/base/event.h"
#include "engine/base/math.h"

namespace engine {

// The numbers are the ones that the configuration stores.
enum class ScreenOrientation {
  UNKNOWN,
  PORTRAIT,
  PORTRAIT_UPSIDE_DOWN,
  LANDSCAPE_LEFT,
  LANDSCAPE_RIGHT,
  AUTO_ROTATION
};
ENUMERATORS(ScreenOrientation, UNKNOWN, PORTRAIT, PORTRAIT_UPSIDE_DOWN, LANDSCAPE_LEFT, LANDSCAPE_RIGHT, AUTO_ROTATION)

// What layouts tell apart: landscape, landscape with little room, portrait.
enum class ScreenForm { WIDE, NARROW, PORTRAIT };
inline constexpr int SCREEN_FORMS = 3;

struct Screen {
  Vector2Int size{1920, 1080};  // in pixels
  float density = 96;           // pixels an inch
  Rect safeArea;                // where nothing hides the picture; empty: all of the screen
  ScreenOrientation orientation = ScreenOrientation::LANDSCAPE_LEFT;
  float interfaceScale = 1;  // the player's choice, 0.8 to 1.5

  bool IsPortrait() const { return size.y > size.x; }
  ScreenForm Form() const;
  Rect SafeArea() const;
  // Screen pixels in a canvas pixel.
  float CanvasScale() const;
  bool operator==(const Screen&) const = default;

  static const Screen& Current();
  static void Set(const Screen& screen);
  static Event<>& Changed();
};

}  // namespace engine
