#include "engine/ui/layout/layouts.h"

#include <gmock/gmock.h>

#include "support/playedgame.h"

namespace engine {
namespace {

TEST(GameLayouts, AreWholeAndEveryComponentHasItsParts) {
  PlayedGame game;
  SceneObject& shelf = game.application.world.Create("shelf");
  shelf.SetActive(false);  // most screens can run only within a game
  Layouts& layouts = Layouts::Current();
  for (const std::string& name : layouts.Names()) {
    const SceneObject* built = layouts.Build(name, &shelf);
    ASSERT_TRUE(built) << name;
    EXPECT_THAT(Layouts::EmptyParts(*built), testing::IsEmpty()) << name;
  }
  EXPECT_EQ(layouts.Problems(), 0);
}

}  // namespace
}  // namespace engine
