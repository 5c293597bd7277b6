#include "units/command/reinforcements.h"

#include <gmock/gmock.h>

#include "catalogue/gamecontent.h"
#include "catalogue/predefinedsquad.h"
#include "config/simulationconfig.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "simulation/fire/cityfire.h"
#include "support/unitgame.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

class CalledHelp : public testing::Test, public UnitGame {
 protected:
  CalledHelp() {
    Config::instance().devConfig.bigFire->spawnChance = 0;
    StartQuietDuty();
    Level().money = 1'000'000;
  }

  Scene& SceneWith(const std::string& items, const std::string& properties = {}) {
    return SpawnScene("<scene id='s' properties='timeToReact = 90000; " + properties + "'>" + items + "</scene>");
  }
  Scene& Prisoner() {
    Scene& scene = SceneWith(thief);
    scene.incidentScene->onsiteItems.front()->onsiteItemType = OnsiteItemType::SUSPECT_IN_CHAINS;
    return scene;
  }
  static Scene& GreatFire() {
    CityFire& fire = *CityFire::Current();
    fire.Grid().fireSpreadingStopped = true;
    fire.AddFire(fire.Grid().MostFlammableCell());
    return *Game().sceneList.back();
  }
  // Calls each kind of help there, and sends it away again. Returns who has set out.
  std::string WhoComesTo(Scene& scene) {
    std::string called;
    for (const auto& offer : GameContent::instance().GetReinforcements()) {
      const auto money = Level().money;
      Reinforcements::instance->SpawnReinforcement({offer, scene.Position(), &scene});
      PlayFor(8);
      const bool comes = !scene.unitsOnWay.empty();
      EXPECT_EQ(Level().money, money - (comes ? offer->price : 0)) << offer->id;
      if (!comes) continue;
      called += offer->id.substr(2);
      Game().squadSpawner->RemoveSquad(scene.unitsOnWay.front()->squad);
    }
    EXPECT_FALSE(scene.HasEnded());
    return called;
  }

  const std::string thief = "<suspect id='t' properties='prison = True'/>";
};

TEST_F(CalledHelp, SetsOutAndIsPaidOnlyWhereItCouldDoAnything) {
  const std::string police = "_patrol_riot_swat_bomb_dogs_searchheli", medics = "_ambulance_transport_medheli",
                    firemen = "_engine_rescue_fireplane", all = police + medics + firemen + "_army";
  EXPECT_EQ(WhoComesTo(SceneWith(thief)), police);
  EXPECT_EQ(WhoComesTo(Prisoner()), "_patrol_riot_swat_bomb_dogs_army") << "the helicopter has no seat for him";
  EXPECT_EQ(WhoComesTo(SceneWith(thief, "onMove = True; vehicle = ve_car")), police + "_army");
  EXPECT_EQ(WhoComesTo(SceneWith("<fireWork id='f'/>")), firemen);
  EXPECT_EQ(WhoComesTo(SceneWith("<medicalWork id='m'/>")), medics);
  EXPECT_EQ(WhoComesTo(SceneWith("<injured id='i'/>")), all);
  EXPECT_EQ(WhoComesTo(SceneWith("<searchWork id='s'/>")), all);
  EXPECT_EQ(WhoComesTo(GreatFire()), "_engine_fireplane");
  EXPECT_EQ(WhoComesTo(SceneWith(thief, "isSolvable = False")), "") << "such as a tornado";
}

TEST_F(CalledHelp, WaitsForAWayToAPlaceThatFlamesCutOff) {
  GreatFire();
  const engine::Vector3 place = RandomRoad();
  ShutIn(place);
  const auto squad = InitialSquadGenerator::GenerateRandom(Level(), "ve_polvan");
  Unit& unit = *Game().squadSpawner->SpawnReinforcement(squad, place, nullptr, "Van");
  const auto gap = [&] { return Distance(unit.Position(), place); };
  while (gap() < 3.5f) unit.PlaceAt(RandomRoad());
  PlayFor(60);
  EXPECT_GT(gap(), 3);
  ShutIn(place, false);
  PlayUntil([&] { return gap() < 0.1f; });
}

}  // namespace
}  // namespace corvantis
