#include "city/choice/districtchoice.h"
#include "devtools/commands/gamecommand.h"
#include "engine/scene/world.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "tutorials/tutorialhighlight.h"
#include "tutorials/tutorialmanager.h"
#include "ui/ingame/fire/fireview.h"
#include "ui/ingame/map/poihighlighter.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/menus/districts/districttexts.h"
#include "ui/menus/launcher/launcher.h"
#include "ui/summary/dutysummary.h"
#include "ui/summary/reportcard.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
namespace {

DistrictChoice& ShownChoice() {
  return Require(engine::World::Current().Find<DistrictsViewPanel>(), "need DistrictsViewPanel to work")->Choice();
}

void AddNeighbersCheat(int count) {
  DistrictChoice& choice = ShownChoice();
  const size_t before = choice.Chosen().size();
  for (size_t next = 0; next < choice.Count() && count > 0; ++next)
    if (choice.StateOf(next) == DistrictTagState::Enabled) choice.Give({choice.District(next).id}), --count;
  Require(choice.Chosen().size() > before, "no neighbour was added");
}

std::string ShowTotalCostAllDistrict() {
  int price = 0;
  for (const auto& district : ShownChoice().City().areas) price += district->CareerPoints();
  return engine::Format("AllDistrictPrice={0}", price);
}

size_t HowMuchIncidentsInSumary() {
  const DutySummary* summary = Require(engine::World::Current().Find<DutySummary>(), "there are no screens");
  return summary->Object().GetAllInChildren<ReportCard>().size();
}

void ShowLauncher() {
  Require(Require(Launcher::instance, "this needs the main menu")->InitLauncher(false), "there are no games to list");
}

TutorialManager& Tutorials() { return *Require(TutorialManager::instance, "there are no screens"); }

void SetTutorialDotShape(float radius, int shape, float interiorX, float interiorY) {
  constexpr float LARGEST = 10'000;
  using enum TutorialHighlight::Shape;
  const auto wanted = static_cast<TutorialHighlight::Shape>(shape);
  Require(wanted == NONE || wanted == ROUND || wanted == RECTANGLE, "the shape is 0, 2 or 4");
  for (const float length : {radius, interiorX, interiorY}) RequireBetween(length, 0, LARGEST);
  Tutorials().Highlight().SetShape(radius, wanted, {interiorX, interiorY});
}

}  // namespace

GameCommands ScreenCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"AddNeighbersCheat count", DEV, NOTHING, "In the districts view: so many neighbours for nothing.",
       AddNeighbersCheat},
      {"ShowTotalCostAllDistrict", DEV, NOTHING, "In the districts view: what the whole city costs.",
       ShowTotalCostAllDistrict},
      {"ODShowToolTipIdDistrictId", DEV, NOTHING,
       "In the districts view: tooltips tell the districts' ids, or no longer.",
       [] { DistrictTexts::forCheatShowIDDistrict ^= true; }},
      {"HowMuchIncidentsInSumary", DEV, GAME, "Counts the reports that the summary shows.", HowMuchIncidentsInSumary},
      {"ShowLauncher", DEV, NOTHING, "In the main menu: opens the panel of other games.", ShowLauncher},
      {"StartTutorial tutorialId", DEV, GAME, "Plays a tutorial, also one that was seen.",
       [](std::string id) { Require(Tutorials().StartTutorialFromConsole(id), "it runs, or doesn't fit the screen"); }},
      {"AbortTutorial", DEV, GAME, "Skips it, and all that wait.", [] { Tutorials().AbortTutorial(); }},
      {"SetTutorialDotShape Radius Shape InteriorX InteriorY", DEV, GAME,
       "The spotlight's opening, until a tutorial's next step: round (2), a rectangle (4), none (0). 2000 2 0 0 lifts "
       "it.",
       SetTutorialDotShape},
      {"ODListViewStopUpdate", DEV, NOTHING, "Until the program ends, no list changes any more.",
       [] { ListView::debugStopUpdateList = true; }},
      {"ODChangeMpbTransfrom epsilon", DEV, NOTHING, "How close to its aim the look of a burning cell stops changing.",
       [](float epsilon) { RequireBetween(epsilon, 0, 1), FireView::epsilonStopSetMaterial = epsilon; }},
      {"SetMultiPlayerSizePoiClick factor", DEV, NOTHING,
       "How far clicks may miss the marks of places that come from now on; usually 3.",
       [](float factor) { RequireBetween(factor, 0, 100), POIHighlighter::multiPlayerSizePoiClick = factor; }},
  };
}

}  // namespace corvantis
