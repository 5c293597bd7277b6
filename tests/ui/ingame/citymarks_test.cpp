#include "ui/ingame/map/citymarks.h"

#include <gmock/gmock.h>

#include <set>

#include "config/cityconfig.h"
#include "config/config.h"
#include "core/math/polygon.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/icon.h"
#include "support/dutygame.h"
#include "ui/ingame/map/districtoutlines.h"

namespace corvantis {
namespace {

// The names of the icons that lie straight on the map, and the scale of each mark.
std::pair<std::set<std::string>, std::set<float>> MarksShown() {
  const engine::SceneObject& marks = *engine::World::Current().FindObject("stations");
  std::set<std::string> icons;
  std::set<float> scales;
  for (const auto& mark : marks.Children()) {
    if (!mark->IsActive()) continue;
    scales.insert(mark->LocalScale().x);
    if (const auto* icon = mark->Get<engine::Icon>()) icons.insert(icon->Name());
  }
  return {icons, scales};
}

TEST(CityMarks, TheSettingsScaleTheMarksAndShowWhereIncidentsHappen) {
  DutyGame game("oswego", Screens::ALL);
  EXPECT_THAT(MarksShown(), testing::Pair(testing::IsEmpty(), testing::ElementsAre(1)));

  CityGeometryConfig& settings = *Config::instance().devConfig.cityGeometry;
  settings.debugSpawn = true;
  settings.poiIconScale *= 2;
  engine::World::Current().Find<CityMarks>()->Show(*game.Game().cityArea);
  EXPECT_THAT(MarksShown(), testing::Pair(testing::IsSupersetOf({"school", "tree"}), testing::ElementsAre(1, 2)));
  EXPECT_THAT(game.errors, testing::IsEmpty());
}

TEST(CityMarks, ADistrictLightsUpInAllItsPartsAndNotInItsHoles) {
  const Polygon area{
      {{{0, 0}, {4, 0}, {4, 4}, {0, 4}}, {{1, 1}, {1, 2}, {2, 2}, {2, 1}}, {{6, 0}, {7, 0}, {7, 2}, {6, 2}}}};
  const auto mesh = MeshInside(area);
  float size = 0;
  for (size_t i = 0; i < mesh->indices.size(); i += 3) {
    const engine::Vector3 a = mesh->positions[mesh->indices[i]], b = mesh->positions[mesh->indices[i + 1]] - a,
                          c = mesh->positions[mesh->indices[i + 2]] - a;
    size += std::abs(b.x * c.z - b.z * c.x) / 2;
  }
  EXPECT_FLOAT_EQ(size, 16 - 1 + 2);
}

}  // namespace
}  // namespace corvantis
