#include "ui/management/managementviewportcamera.h"

#include <gtest/gtest.h>

#include "city/cityarea.h"
#include "city/district.h"
#include "core/math/vectors.h"
#include "engine/scene/world.h"
#include "engine/view/cameraview.h"
#include "staff/squad.h"
#include "support/managedgame.h"
#include "ui/menus/map/viewportcamera.h"
#include "ui/state/viewdata.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

TEST(ManagementViewportCamera, SelectsAndSendsWhatIsSeenInAPanel) {
  ManagedGame game;
  ViewportCamera& camera = game.application.world.Create("eye").Add<ViewportCamera>();
  camera.Cam().SetEnabled(false);
  const auto& districts = game.Game().cityArea->districts;
  camera.Init(districts.front()->shape.SelectionArea().Bounds(), 20);
  auto& viewport = ManagementViewportCamera::CreateCamera(game.application.world.Create("viewport"), camera);
  const auto placeOf = [&](engine::Vector2 ground) {
    const float unitsPerPixel = camera.ScreenToWorldPos({1, 0}).x - camera.ScreenToWorldPos({}).x;
    return (ground - camera.ScreenToWorldPos({})) / unitsPerPixel;
  };
  const auto press = [&](engine::PointerButton button, engine::Vector2 ground, double seconds) {
    const engine::PointerEvent event{.button = button, .position = placeOf(ground)};
    game.application.input.MoveMouse(event.position);
    viewport.PointerPressed(event);
    game.Wait(seconds);
    viewport.PointerReleased(event);
  };
  Unit& unit = *game.Game().unitList.front();
  const engine::Vector2 middle = ToVector2WithoutY(districts.front()->shape.CenterPoint());

  press(engine::PointerButton::LEFT, ToVector2WithoutY(unit.Position()), 0.3);
  EXPECT_FALSE(unit.isSelected) << "it was a drag";
  press(engine::PointerButton::LEFT, ToVector2WithoutY(unit.Position()), 0.05);
  EXPECT_TRUE(unit.isSelected);
  press(engine::PointerButton::RIGHT, middle, 0.1);
  EXPECT_TRUE(unit.GetTaskExecuter().HasAnyTask());
  for (Unit* other : game.Game().unitList) other->PlaceAt({0, 0, 0});
  press(engine::PointerButton::LEFT, middle, 0.05);
  EXPECT_EQ(ViewData::SelectedDistrict(), districts.front().get());
}

}  // namespace
}  // namespace corvantis
