#include <gtest/gtest.h>

#include <map>

#include "engine/scene/world.h"
#include "support/unitgame.h"
#include "ui/ingame/input/clickable.h"
#include "ui/toolkit/map/mappin.h"

namespace corvantis {
namespace {

class BusyMap : public testing::Test, public UnitGame {
 protected:
  BusyMap() : UnitGame("neubrandenburg", Screens::ALL) {
    const char* vehicles[] = {"ve_polcar", "ve_medvan", "ve_firetruck"};
    for (int i = 0; i < 30; ++i) {
      Unit& unit = AddUnit(vehicles[i % 3]);
      unit.squad->isPatrollingOn = i % 2 == 0;
      unit.PlaceAt(RandomRoad());
    }
    StartQuietDuty();
    for (int i = 0; i < 2; ++i)
      SpawnScene(R"(<scene id="s" properties="timeToReact = 5000; onMove = True; vehicle = ve_truck">)"
                 R"(<policeWork properties="workAmount = 20"/></scene>)");
    const char* types[] = {"rep_shoplifting", "rep_fall", "rep_binfire", "rep_caraccident"};
    for (int i = 0; i < 10; ++i) SendSomebody(*Spawn(types[i % 4]).scenes.at(0));
    Wait(7);  // until the camera stands
  }

  static void SendSomebody(Scene& scene) {
    const auto unit = std::ranges::find_if(Game().unitList, [&](const Unit* one) {
      return !one->GetTaskExecuter().HasAnyTask() && HasAll(scene.sceneType, GetMatchingSceneType(one->SquadType()));
    });
    if (unit != Game().unitList.end()) Orders().MoveUnitsToScene({*unit}, scene, {}, true);
  }
  // Where the marks of units and scenes stand, seen from their feet.
  static std::map<const Clickable*, engine::Vector2> Offsets() {
    std::map<const Clickable*, engine::Vector2> offsets;
    for (const Clickable* mark : engine::World::Current().FindAll<Clickable>())
      if (mark->IsActive() && mark->GetOrder() == Clickable::Order::UNIT_OR_SCENE)
        offsets[mark] = mark->Object().Get<MapPin>()->offset;
    return offsets;
  }
};

TEST_F(BusyMap, NoMarkLeavesItsPlaceWhileAPlayerTakesAim) {
  constexpr double AIMING = 0.5;
  constexpr float HALF_A_MARK = 19;
  for (int look = 0; look < 40; ++look) {
    const auto before = Offsets();
    ASSERT_GE(before.size(), 35u);
    Wait(AIMING);
    for (const auto& [mark, offset] : Offsets()) {
      const auto stood = before.find(mark);
      EXPECT_LT(stood == before.end() ? 0 : Distance(offset, stood->second), HALF_A_MARK) << look;
    }
  }
}

}  // namespace
}  // namespace corvantis
