#include "city/choice/districtchoice.h"
#include "city/records/districtbounds.h"
#include "city/records/districtsdata.h"
#include "devtools/commands/gamecommand.h"
#include "engine/scene/world.h"
#include "tutorials/tutorialmanager.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/menus/districts/districttexts.h"
#include "ui/menus/launcher/launcher.h"
#include "ui/summary/dutysummary.h"
#include "ui/summary/reportcard.h"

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
  };
}

}  // namespace corvantis
