/*
 * Checks which hint texts and symbols a scene shows for the people and work in it. Build turns a
 * few elements into an incident with one scene, and Shown joins the visible hints into one string,
 * so a comparison covers wording, order and visibility together. Hints are first worked out when
 * the scene is built; after a change to its items they follow on UpdateShowInHint. Symbols are
 * chosen separately, from the requested services and the same items.
 */
#include "incidents/map/scenehints.h"

#include <gmock/gmock.h>

#include "catalogue/assets/assettablelibrary.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/sceneicons.h"
#include "support/startedgame.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

class Hints : public testing::Test {
 protected:
  // The fixture keeps the incident that owns the returned scene. The next Build replaces it, so a
  // reference must not be used beyond that call.
  IncidentScene& Build(const std::string& elements, const std::string& properties = {}, const std::string& type = {}) {
    instance_ = BuildWithoutCity(WrittenType("<incident id=\"rep_t\" properties=\"" + type +
                                             "\"><scene id=\"s\" properties=\"" + properties + "\">" + elements +
                                             "</scene></incident>"));
    return *instance_->scenes.at(0);
  }
  static std::string Shown(const IncidentScene& scene) {
    std::string text;
    for (const HintDetails& hint : scene.sceneHints->hints)
      if (hint.showInHint) text += hint.description + ". ";
    return text;
  }

 private:
  // Declared before the incident and therefore destroyed after it, so the game still exists while
  // the incident is torn down.
  StartedGame game_{{}, Screens::NONE};
  std::shared_ptr<IncidentInstance> instance_;
};

// The cases sit on both sides of the limits. A timeToReact of 550.5 is not urgent but 550 is, and
// four suspects are several people where five are a group. Fire work of 99.5 is just a fire, while
// 50 + 50 = 100 is a lot, with the inactive half included. A fine and a reprimand give a police
// hint when one suspect has both, but not when they are split between two.
TEST_F(Hints, TellWhatASceneNeeds) {
  const std::string fined = R"(<suspect properties="bill = 50; reprimandWork = 10"/>)";
  const struct {
    std::string elements, properties, shown;
  } cases[] = {
      {"<suspect/>", "", ""},
      {R"(<suspect properties="bill = 50"/><suspect properties="reprimandWork = 10"/>)", "", ""},
      {"<suspect/><policeWork/>", "timeToReact = 550.5", "Police: one person. "},
      {fined + "<suspect/><suspect/><suspect/>", "", "Police: several people. "},
      {fined + fined + fined + fined + fined, "timeToReact = 550", "Police: a group of people. Urgent. "},
      {fined + R"(<suspect properties="weapon = [1:e_fist | 1:e_knife]; hp = 50"/>)", "",
       "Police: several people, maybe armed. "},
      {R"(<suspect properties="prison = True; weapon = e_pistol"/>)", "roadBlock = 1",
       "Police: one person, armed. The road is blocked. Someone to arrest. Someone is armed. "},
      {R"(<fireWork properties="workAmount = 99.5"/>)", "", "Firefighters: fire. "},
      {R"(<fireWork properties="workAmount = 50"/><fireWork properties="workAmount = 50; isActive = False"/>)", "",
       "Firefighters: a lot to put out. "},
      {R"(<injured properties="hpchange = 0.1"/><dead/>)", "",
       "Medics: one patient. Someone is getting worse. Someone has died. "},
      {R"(<injured properties="showInHint = False"/>)", "", ""},
  };
  for (const auto& each : cases) EXPECT_EQ(Shown(Build(each.elements, each.properties)), each.shown) << each.elements;
}

TEST_F(Hints, FollowWhatSquadsFindButNameNoFurtherService) {
  IncidentScene& scene = Build(R"(<suspect properties="prison = True"/><injured properties="showInHint = False"/>)");
  const auto thief = scene.ItemsOf<IncidentSuspect>().at(0);
  thief->isActive = false;
  scene.ItemsOf<IncidentInjured>().at(0)->showInHint = true;
  scene.AddItem(std::make_shared<IncidentDead>());
  scene.AddItem(std::make_shared<IncidentFireWork>());
  scene.sceneHints->UpdateShowInHint();
  // The second update must not add the same lines again.
  scene.sceneHints->UpdateShowInHint();
  // The patient was in the scene from the start, so finding him brings up the Medics line. The
  // fire work was added later and gets no Firefighters line.
  EXPECT_EQ(Shown(scene), "Police: one person. Medics: one patient. Someone has died. ");
  thief->isActive = true;
  // The weapon gives a line of its own at the end, and the Police line keeps its wording.
  thief->weapon = "e_knife";
  scene.sceneHints->UpdateShowInHint();
  EXPECT_EQ(Shown(scene),
            "Police: one person. Medics: one patient. Someone has died. Someone is armed. Someone to arrest. ");
}

TEST_F(Hints, TheMostSpecialOneOfEachServiceGivesItsSymbol) {
  const SceneTypeIcons& table = AssetTableLibrary::instance->sceneTypeIcons;
  IncidentScene& scene = Build(R"(<suspect properties="prison = True"/><injured/>)");
  const SceneType all = SceneType::POLICE | SceneType::MEDICAL | SceneType::FIRE;
  // An arrest takes the place of the plain police symbol. Nothing burns here, so the requested
  // fire service falls back to its first default symbol.
  EXPECT_THAT(SceneIcons::Of(all, scene).symbols,
              testing::ElementsAre(table.GetIcons(HintType::ARREST), table.GetIcons(HintType::MEDIC),
                                   table.GetDefaultSymbolIcons(SceneType::FIRE).at(0)));

  scene.iconMap = "runway";
  // An override is taken whole: three symbols are shown although just one service was asked for.
  EXPECT_EQ(SceneIcons::Of(SceneType::MEDICAL, scene).symbols, table.GetOverride("runway")->symbols);
  EXPECT_EQ(SceneIcons::Of(SceneType::MEDICAL, scene).ShownCount(), 3);
}

}  // namespace
}  // namespace corvantis
