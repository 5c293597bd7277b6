/*
 * Builds small trees of scene objects and checks what is done to whole branches and to the edges
 * of a rectangle within its parent. Each test has a world of its own.
 */
#include "core/pool/sceneobjects.h"

#include <gtest/gtest.h>

#include "core/math/insets.h"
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
  // Children are counted after the end of the frame, when destroyed objects are gone.
  world.EndFrame();
  EXPECT_TRUE(object.Children().empty());
  EXPECT_FALSE(object.IsDestroyed());
}

TEST(Insets, EachMovesOneEdgeInwards) {
  engine::World world;
  auto& parent = world.Create("parent").Add<engine::Rectangle>();
  parent.SetSize({100, 50});
  auto& rect = world.Create("child", &parent.Object()).Add<engine::Rectangle>();
  // The anchors span the whole parent, so the insets alone decide the size.
  rect.SetAnchors({0, 0}, {1, 1});
  SetLeft(rect, 1), SetRight(rect, 2), SetTop(rect, 4), SetBottom(rect, 8);
  // y points upwards: the bottom inset of 8 is the lower bound, and the top inset of 4 gives 50 -
  // 4 = 46.
  EXPECT_EQ(rect.InParent().Min(), engine::Vector2(1, 8));
  EXPECT_EQ(rect.InParent().Max(), engine::Vector2(98, 46));
  ResetOffsets(rect);
  EXPECT_EQ(rect.Size(), parent.Size());
}

}  // namespace
}  // namespace corvantis
