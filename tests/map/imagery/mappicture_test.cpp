// Draws a shipped city and looks at the pixels.
#include <gtest/gtest.h>

#include "engine/graphics/mesh.h"
#include "engine/view/meshview.h"
#include "map/imagery/citytilematerial.h"
#include "map/layers.h"
#include "support/mapstage.h"

namespace corvantis {
namespace {

class MapPicture : public testing::Test {
 protected:
  void SetUp() override {
    try {
      engine::Window({.offscreen = true});
    } catch (const std::exception& failure) {
      GTEST_SKIP() << "Nothing can be drawn here: " << failure.what();
    }
    stage.emplace("neubrandenburg", engine::Vector2Int{800, 450});
    engine::Screen::Set({.size = {800, 450}, .interfaceScale = 2.04f});  // names as large as in a usual small window
  }
  engine::Picture From(engine::Vector3 position) {
    stage->camera->Object().SetPosition(position);
    stage->Draw();
    return stage->renderer.ReadScreen();
  }
  static int Count(const engine::Picture& picture, engine::Color color, int tolerance = 0) {
    const auto is = [&](uint8_t byte, float part) {
      return std::abs(byte - engine::RoundToInt(part * 255)) <= tolerance;
    };
    int count = 0;
    for (size_t i = 0; i < picture.pixels.size(); i += 4)
      count +=
          is(picture.pixels[i], color.r) && is(picture.pixels[i + 1], color.g) && is(picture.pixels[i + 2], color.b);
    return count;
  }

  std::optional<MapStage> stage;
};

TEST_F(MapPicture, HousesAndNamesAppearFromCloseBy) {
  for (const auto& tile : stage->grid->AllTiles()) EXPECT_TRUE(tile->IsTextureSet());
  const engine::Picture far = From({18, 38, -18}), near = From({18, 1.5f, -21});
  EXPECT_GT(Count(far, MapLook::Of(MapFeature::WATER).color), 2000);
  EXPECT_GT(Count(far, MapLook::LAND), 100'000);
  EXPECT_LT(Count(far, MapLook::Of(MapFeature::BUILDING).color), 1000);
  EXPECT_EQ(Count(far, MapLook::NAME, 24), 0);
  EXPECT_GT(Count(near, MapLook::Of(MapFeature::BUILDING).color), 10'000);
  EXPECT_GT(Count(near, MapLook::Of(MapFeature::PRIMARY).color), 2000);
  EXPECT_GT(Count(near, MapLook::NAME, 24), 200);
}

TEST_F(MapPicture, NamesStandUprightHoweverTheMapIsTurned) {
  From({18, 1.5f, -21});
  engine::Camera lens = stage->camera->Cam().Lens();
  for (int quarter = 0; quarter < 4; ++quarter) {
    engine::RenderQueue queue;
    engine::View::ShowAll(queue, lens);
    const engine::Vector3 right = lens.rotation * engine::Vector3{1, 0, 0};
    int names = 0;
    for (const auto& item : queue.Items()) {
      if (!item.list) continue;
      ++names;
      EXPECT_GE(Dot(item.placement.transform.TransformDirection({1, 0, 0}), right), -1e-6);
    }
    EXPECT_GT(names, 5);
    lens.rotation = engine::Quaternion::Euler({0, 90, 0}) * lens.rotation;
  }
}

TEST_F(MapPicture, WhatIsKeptWhilePanningEqualsWhatIsDrawnAfresh) {
  if (!stage->renderer.DrawsInSoftware()) GTEST_SKIP() << "A graphics card keeps nothing";
  engine::Vector3 position{17, 2, -22};
  const float pixel = 1 / stage->camera->Cam().Lens().PixelsPerUnit(position.y);
  for (int frame = 0; frame < 20; ++frame) From(position += engine::Vector3{23, 0, 13} * pixel);
  for (int frame = 0; frame < 20; ++frame) From(position);
  const engine::Picture kept = From(position);
  const auto piecesAndNames = stage->renderer.LastFrame().triangles;

  From(position + engine::UP);
  const engine::Picture fresh = From(position);
  EXPECT_GT(stage->renderer.LastFrame().triangles, 10 * piecesAndNames);
  int different = 0;
  for (size_t i = 0; i < kept.pixels.size(); ++i) different += std::abs(kept.pixels[i] - fresh.pixels[i]) > 8;
  EXPECT_LT(different, 1000);
}

TEST_F(MapPicture, FogHidesWhatLiesOnTheGroundWhetherThatIsKeptOrNot) {
  auto& lights = engine::World::Current().Create("lights").Add<engine::MeshView>();
  lights.mesh = std::make_shared<engine::Mesh>();
  for (const auto& [x, z] : {std::pair(-99, -99), {99, -99}, {99, 99}, {-99, 99}})
    lights.mesh->positions.emplace_back(x, 0, z);
  lights.mesh->indices = {0, 1, 2, 0, 2, 3};
  lights.mesh->Changed();
  lights.color = engine::Color{1, 0, 0};
  lights.sortingLayer = DISTRICTS_SORTING_LAYER;
  EXPECT_GT(Count(From({18, 2, -18}), lights.color), 100'000);
  const engine::Vector3 outside{stage->grid->KnownGround().Right() + 4, 2, -10};
  for (int frame = 0; frame < 20; ++frame) EXPECT_EQ(Count(From(outside), lights.color), 0) << frame;
}

}  // namespace
}  // namespace corvantis
