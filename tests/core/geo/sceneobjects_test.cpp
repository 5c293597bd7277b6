/*
 * Checks that a layer set on an object reaches its grandchildren, and that removing the children
 * spares the object.
 */
#include "core/geo/sceneobjects.h"

#include <gtest/gtest.h>

#include "engine/scene/world.h"

namespace corvantis {
namespace {

TEST(SceneObjects, WhatHoldsForAllBelow) {
  engine::World world;
  auto& object = world.Create("parent");
  auto& child = world.Create("child", &object);
  auto& grandchild = world.Create("grandchild", &child);
  world.Create("other", &object);
  SetLayerRecursively(object, 5);
  EXPECT_EQ(object.layer, 5);
  EXPECT_EQ(grandchild.layer, 5);

  RemoveAllChildren(object);
  // The children are counted after the frame has ended, as removal may wait until then.
  world.EndFrame();
  EXPECT_TRUE(object.Children().empty());
  EXPECT_FALSE(object.IsDestroyed());
}

}  // namespace
}  // namespace corvantis
