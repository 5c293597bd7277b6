#include "flow/playeroptions.h"

#include <algorithm>
#include <cmath>

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/audio/audiomixer.h"
#include "core/device/displaysettings.h"
#include "engine/app/application.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/ui/screen.h"
#include "ui/state/viewdata.h"

namespace corvantis {
namespace {

using engine::Vector2Int;

constexpr Vector2Int SMALLEST_WINDOW{800, 600}, LARGEST_WINDOW{7680, 4320};
constexpr int NARROWEST_UPRIGHT = 408;  // the screens at their smallest scale

const GraphicsOptions& StoredGraphics() { return Config::instance().playerConfig.options.graphics; }

// None in runs that nobody watches: their pictures have the size that was asked for.
engine::Window* WatchedWindow() {
  const engine::Application& application = *engine::Application::Current();
  return application.Options().IsUnwatched() ? nullptr : application.GetWindow();
}

// The screens follow the window's shape. An upright one keeps the chosen height, which the display has room for.
Vector2Int WindowSize(const GraphicsOptions& graphics) {
  const int width = std::clamp(graphics.width, SMALLEST_WINDOW.x, LARGEST_WINDOW.x);
  const int height = std::clamp(graphics.height, SMALLEST_WINDOW.y, LARGEST_WINDOW.y);
  const bool isUpright = graphics.screenOrientation == static_cast<int>(engine::ScreenOrientation::PORTRAIT);
  return {isUpright ? std::max(height * 9 / 16, NARROWEST_UPRIGHT) : width, height};
}

bool HasStoredSize() { return engine::Application::Current()->Options().size == engine::ApplicationOptions().size; }

void ApplyWindow() {
  engine::Window* window = WatchedWindow();
  if (!window) return;
  const GraphicsOptions& graphics = StoredGraphics();
  window->SetFullScreen(graphics.screenMode == GraphicsOptions::FULL_SCREEN);
  window->SetMaximized(graphics.screenMode == GraphicsOptions::MAXIMIZED);
  if (graphics.screenMode == GraphicsOptions::WINDOW) window->Resize(WindowSize(graphics));
}

void ApplyScale() {
  engine::Screen screen = engine::Screen::Current();
  screen.interfaceScale = static_cast<float>(InterfacePercent()) / 100;
  engine::Screen::Set(screen);
}

void ApplyFrames() {
  engine::Window* window = WatchedWindow();
  if (!window) return;
  const GraphicsOptions& graphics = StoredGraphics();
  window->SetVerticalSync(graphics.vsync);
  const bool isLimited = Config::instance().playerConfig.options.gameplay.limit30FPS;
  engine::Application::Current()->targetFrameRate = isLimited ? 30 : graphics.fpsTarget > 0 ? graphics.fpsTarget : 60;
  if (!window->DrawsInSoftware()) engine::Renderer::Current()->SetSamples(std::clamp(graphics.antiAliasing, 1, 8));
}

void ApplyLayers() {
  const DisplayConfig& display = Config::instance().playerConfig.display;
  ViewData::ChangeLayerVisibility(MapLayer::EXTRA_UNIT_INFO, display.extraUnitInfoEnable);
  ViewData::ChangeLayerVisibility(MapLayer::SEARCH_AREAS, display.searchAreasEnable);
}

}  // namespace

void ApplyPlayerOptionsAtStart() {
  if (HasStoredSize()) ApplyWindow();
  if (engine::Application::Current()->Options().scale == engine::ApplicationOptions().scale) ApplyScale();
  ApplyFrames();
  ApplyLayers();
}

void ApplyPlayerOptions(const GraphicsOptions& before) {
  const GraphicsOptions& now = StoredGraphics();
  if (now.screenMode != before.screenMode || WindowSize(now) != WindowSize(before)) ApplyWindow();
  if (now.interfaceScale != before.interfaceScale) ApplyScale();
  ApplyFrames();
  ApplyLayers();
  AudioMixer::LoadFromConfig();
  DisplaySettings::SettingsChanged();
}

void StoreWindowMode() {
  const engine::Window* window = WatchedWindow();
  int& mode = Config::instance().playerConfig.options.graphics.screenMode;
  if (window && HasStoredSize() && mode != GraphicsOptions::FULL_SCREEN)
    mode = window->IsMaximized() ? GraphicsOptions::MAXIMIZED : GraphicsOptions::WINDOW;
}

int InterfacePercent() {
  const float scale = StoredGraphics().interfaceScale;
  return std::isnan(scale) ? 100 : engine::RoundToInt(std::clamp(scale, 0.8f, 1.5f) * 100);
}

Vector2Int CurrentWindowSize() {
  const GraphicsOptions& graphics = StoredGraphics();
  const engine::Window* window = WatchedWindow();
  const bool isOwn = window && graphics.screenMode == GraphicsOptions::WINDOW;
  return isOwn ? window->Size() : Vector2Int{graphics.width, graphics.height};
}

std::vector<Vector2Int> WindowSizes() {
  std::vector<Vector2Int> sizes = WatchedWindow() ? WatchedWindow()->Resolutions() : std::vector<Vector2Int>();
  std::erase_if(sizes, [](Vector2Int size) { return size.x < SMALLEST_WINDOW.x || size.y < SMALLEST_WINDOW.y; });
  for (const Vector2Int size : {Vector2Int{StoredGraphics().width, StoredGraphics().height}, CurrentWindowSize()})
    if (!std::ranges::count(sizes, size)) sizes.push_back(size);
  std::ranges::sort(sizes, std::greater(), [](Vector2Int size) { return std::pair(size.x, size.y); });
  return sizes;
}

}  // namespace corvantis
