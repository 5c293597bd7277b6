// Builds interfaces from layout texts and tells where their elements are.
#pragma once
#include <gmock/gmock.h>

#include <string>

#include "engine/files/file.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace engine {

class InterfaceTest : public testing::Test {
 protected:
  // The screen is static state that outlives a test, so it is set back before each one;
  // TheCanvasFollowsTheScreen, for one, leaves another size behind.
  InterfaceTest() {
    Screen::Set({});
    Write("styles", "<styles><color name='red' value='#FF0000'/></styles>");
  }

  void Write(const std::string& name, const std::string& text) { WriteFile(folder / (name + ".xml"), text); }
  // On a canvas of 1920 to 1080.
  SceneObject& Build(const std::string& layout) {
    Write("test", "<Canvas>" + layout + "</Canvas>");
    // A new Layouts reads the styles as they are now and counts its problems from zero. The canvas
    // built before stays in the world until the test destroys it.
    layouts = std::make_unique<Layouts>(folder.Path());
    canvas = layouts->Build("test");
    Canvas::LayOutAll();
    return *canvas;
  }
  Rectangle& Get(const std::string& name) { return *Rectangle::Of(*canvas->Find(name)); }
  // "left top width height" on the canvas, from its upper left corner.
  std::string Place(const std::string& name) {
    // A Rect counts y upwards from the bottom, so its top edge is taken from 1080: a top at 1000
    // gives 80. This holds just for a screen 1080 high.
    const Rect place = Get(name).OnScreen();
    std::string text;
    for (const float value : {place.x, 1080 - place.Top(), place.width, place.height})
      text += (text.empty() ? "" : " ") + std::to_string(RoundToInt(value));
    return text;
  }
  // Layout comes after the update, so it sees what components changed in this frame.
  void Frame() {
    world.Update();
    Canvas::LayOutAll();
    world.EndFrame();
  }

  TemporaryFolder folder;
  Fonts fonts{DataFolder() / "Fonts"};
  World world;
  std::unique_ptr<Layouts> layouts;
  SceneObject* canvas = nullptr;
};

}  // namespace engine
