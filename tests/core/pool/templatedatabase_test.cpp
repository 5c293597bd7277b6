/*
 * Follows copies of templates from Spawn to Despawn, with and without a pool. Waiting copies are
 * children of the database's own object, so the tests count those to see what is held. Destroyed
 * objects still count until the world ends its frame, which is why EndFrame stands before many of
 * the counts. Complaints are read from the log, which starts empty in each test.
 */
#include "core/pool/templatedatabase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/scene/world.h"
#include "engine/ui/rectangle.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using engine::SceneObject;
using testing::ElementsAre;
using testing::HasSubstr;

class TemplateDatabaseTest : public testing::Test {
 protected:
  TemplateDatabaseTest() {
    // Two of the names differ in case alone, so a lookup that ignores case has to choose between
    // them.
    for (const char* name : {"SquadRow", "Marker", "squadrow"})
      world.DefineTemplate(name, [this](SceneObject& top) { world.Create("icon", &top); });
    log.lines.clear();
  }

  size_t Held() const { return database.Object().Children().size(); }

  // The world comes first because the references below point into it. It is also the last of them
  // to go.
  engine::World world;
  SceneObject& list = world.Create("list");
  TemplateDatabase& database = world.Create("TemplateDatabase").Add<TemplateDatabase>();
  LogRecord log;
};

TEST_F(TemplateDatabaseTest, SpawnsByNameWhateverItsCase) {
  SceneObject* row = database.Spawn("SQUADROW", &list);
  ASSERT_TRUE(row);
  // Of the two templates that match, the one defined first is taken, and the copy bears the
  // template's name rather than the one asked for.
  EXPECT_EQ(row->name, "SquadRow");
  EXPECT_EQ(row->Parent(), &list);
  EXPECT_TRUE(row->IsActive());
  EXPECT_TRUE(row->Find("icon"));
  EXPECT_EQ(database.Spawn("Marker")->Parent(), nullptr);
  EXPECT_THAT(log.lines, ElementsAre());
  EXPECT_EQ(database.Spawn("Squad"), nullptr);
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("\"Squad\"")));

  TemplateDatabase::Despawn(row);
  EXPECT_TRUE(row->IsDestroyed());  // it isn't pooled
}

TEST_F(TemplateDatabaseTest, PooledCopiesComeBack) {
  // The pool starts with more copies than it may keep. The limit applies when copies come back,
  // not when it is filled.
  database.AddToDatabase({{.name = "SquadRow", .initialPool = 3, .maxPool = 2}});
  EXPECT_EQ(Held(), 3u);
  std::set<SceneObject*> waiting, rows;
  for (const auto& copy : database.Object().Children()) waiting.insert(copy.get());
  for (int i = 0; i < 4; ++i) rows.insert(database.Spawn("SquadRow", &list));
  EXPECT_EQ(Held(), 0u);
  EXPECT_EQ(rows.size(), 4u);
  // The three waiting copies are handed out before a fourth is made. Sets are sorted, as includes
  // requires.
  EXPECT_TRUE(std::ranges::includes(rows, waiting));
  for (SceneObject* row : rows) EXPECT_TRUE(row->IsActive());
  TemplateDatabase::DespawnAllChildren(list);
  world.EndFrame();
  // Four came back, two were kept and the other two destroyed.
  EXPECT_EQ(Held(), 2u);
  EXPECT_EQ(database.GetObjectCount("SquadRow"), 2);
  // Counting takes the name literally, whereas PreparePool below finds the same pool whatever the
  // case.
  EXPECT_EQ(database.GetObjectCount("squadRow"), 0);
  EXPECT_TRUE(list.Children().empty());
  database.PreparePool("squadRow", -1);
  world.EndFrame();
  EXPECT_EQ(Held(), 0u);
}

TEST_F(TemplateDatabaseTest, PoolsThatExpandKeepAll) {
  database.AddToDatabase({{.name = "Marker", .maxPool = 1, .canExpand = true}, {.name = "marker"}});
  // The second entry names the same pool in another case. It is refused and the first stays in
  // force.
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("pooled already")));
  SceneObject* markers[] = {database.Spawn("Marker"), database.Spawn("Marker"), database.Spawn("Marker")};
  for (SceneObject* marker : markers) TemplateDatabase::Despawn(marker);
  // An expanding pool takes back more than its limit of 1. CleanupPool then cuts it down to that.
  EXPECT_EQ(Held(), 3u);
  database.CleanupPool();
  world.EndFrame();
  EXPECT_EQ(Held(), 1u);
}

TEST_F(TemplateDatabaseTest, TellsWhatItHas) {
  EXPECT_TRUE(TemplateDatabase::Exists("SquadRow"));
  // Exists minds the case, unlike Spawn, GetItem and GetPrefabTemplate.
  EXPECT_FALSE(TemplateDatabase::Exists("SQUADROW") || TemplateDatabase::Exists("Squad"));
  database.AddToDatabase({{.name = "SquadRow", .maxPool = 5}});
  EXPECT_EQ(database.GetItem("SQUADROW")->maxPool, 5);
  // A template without an entry still has an item, one that keeps no copies.
  EXPECT_EQ(database.GetItem("Marker")->maxPool, 0);
  SceneObject* row = TemplateDatabase::GetPrefabTemplate("SQUADROW");
  EXPECT_EQ(row->name, "SquadRow");
  // This changes the template itself, so asking for the component by name finds it from here on.
  row->Add<engine::Rectangle>();
  EXPECT_EQ(TemplateDatabase::GetPrefabTemplate<engine::Rectangle>("SquadRow"), row->Get<engine::Rectangle>());
  EXPECT_THAT(log.lines, ElementsAre());
  EXPECT_EQ(TemplateDatabase::GetPrefabTemplate<engine::Rectangle>("marker"), nullptr);
  // The message tells the template that was found, the name asked for and the missing component.
  EXPECT_THAT(log.lines, ElementsAre(testing::AllOf(HasSubstr("Marker"), HasSubstr("marker"), HasSubstr("Rectangle"))));
  EXPECT_FALSE(database.GetItem("Squad"));
  EXPECT_THAT(log.lines.back(), HasSubstr("\"Squad\""));
}

TEST_F(TemplateDatabaseTest, WrongReturnsAreLogged) {
  database.AddToDatabase({{.name = "SquadRow", .maxPool = 5}});
  SceneObject* row = database.Spawn("SquadRow");
  SceneObject* renamed = database.Spawn("SquadRow");
  TemplateDatabase::Despawn(row);
  // The second return is logged and changes nothing. Taken twice, the same object could later be
  // handed out twice.
  TemplateDatabase::Despawn(row);
  TemplateDatabase::Despawn(nullptr);
  // A copy finds its way back by its name, so a renamed one belongs to no pool and is destroyed.
  renamed->name = "Ringwache";
  TemplateDatabase::Despawn(renamed);
  EXPECT_THAT(log.lines, ElementsAre("Object already in pool: SquadRow", "Can't despawn object which is null",
                                     HasSubstr("\"Ringwache\"")));
  EXPECT_FALSE(row->IsDestroyed());
  EXPECT_TRUE(renamed->IsDestroyed());
  EXPECT_EQ(Held(), 1u);
}

TEST_F(TemplateDatabaseTest, WithoutADatabaseCopiesAreDestroyed) {
  database.AddToDatabase({{.name = "SquadRow", .maxPool = 5}});
  SceneObject* row = database.Spawn("SquadRow", &list);
  // The row hangs below the list and outlives the database. Despawn is static and must cope with
  // there being none.
  database.Object().Destroy();
  world.EndFrame();
  TemplateDatabase::Despawn(row);
  EXPECT_TRUE(row->IsDestroyed());
}

}  // namespace
}  // namespace corvantis
