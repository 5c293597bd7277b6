#include "ui/menus/setup/districtsviewselectpanel.h"

#include "config/careerconfig.h"
#include "config/config.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/utf8.h"
#include "flow/gameflow.h"
#include "flow/start/startnewcampaign.h"
#include "flow/start/startonnewcityarea.h"
#include "level/menuchoices.h"
#include "level/saves/gamesaves.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/menus/setup/careerstagewindow.h"
#include "ui/menus/setup/leveldificultywindow.h"
#include "ui/menus/setup/replaceautosave.h"

namespace corvantis {
namespace {

// The part before "[[" of the city's own text, or else what all campaigns have in common.
std::string CampaignDescription(const DistrictsData& city) {
  std::string text;
  const bool hasOwn = LXManager::TryGet("text.descriptions.city_" + engine::ToLower(city.name), text);
  return hasOwn ? text.substr(0, text.find("[[")) : LXManager::Get("text.menu.campaignExplanation");
}

std::filesystem::path CampaignAutosave(const ChosenCity& city) {
  return GameSaves::GetSavePath(GameSaves::GetAutoSaveName(city.cityFileName));
}

}  // namespace

void DistrictsViewSelectPanel::Describe(engine::Members<DistrictsViewSelectPanel>& m) {
  using P = DistrictsViewSelectPanel;
  m.Base<PlayMenuPanel>()("careerStageWindow", &P::careerStageWindow_)("levelDificultyWindow",
                                                                       &P::levelDificultyWindow_);
}
REGISTER_TYPE(DistrictsViewSelectPanel);

void DistrictsViewSelectPanel::Created() {
  PlayMenuPanel::Created();
  view_ = Object().Get<DistrictsViewPanel>();
  careerStageWindow_->OnSelect.Add(this, &DistrictsViewSelectPanel::SetCareerPointsForStage);
  careerStageWindow_->Cancelled.Add(this, [this] {
    if (!chosenCareerStage_) Back();
  });
  levelDificultyWindow_->Chosen.Add(this, &DistrictsViewSelectPanel::ChooseDifficulty);
}

bool DistrictsViewSelectPanel::Activate(ChosenCity city) {
  city_ = std::move(city);
  chosenCareerStage_.reset();
  if (!view_->Activate(city_.districts, {.isGiven = city_.IsCampaign()})) return false;
  levelDificultyWindow_->Reset(!city_.IsCampaign());
  if (city_.IsCampaign())
    ShowCampaign();
  else
    ShowFreeGame();
  return true;
}

void DistrictsViewSelectPanel::Back() {
  view_->Deactivate();
  PlayMenuPanel::Back();
}

void DistrictsViewSelectPanel::ShowCampaign() {
  const bool isBegun = GameSaves::HasCampaignAutosave(city_.cityFileName);
  view_->GiveStage(0);
  view_->SetHeading("text.descriptions.STARTING DISTRICTS", CampaignDescription(*city_.districts));
  view_->SetStartButton(isBegun ? "text.descriptions.START NEW" : "text.descriptions.START",
                        [this] { levelDificultyWindow_->Show(); });
  view_->SetSecondButton(isBegun ? "text.descriptions.Text_ContinueBtn_MainButtons_PlayMenuPanel_Canvas" : "", "play",
                         [this] { LoadSave(CampaignAutosave(city_), false); });
}

void DistrictsViewSelectPanel::ShowFreeGame() {
  view_->SetHeading("text.descriptions.Choose starting area", "text.menu.chooseFirstExplanation");
  view_->SetStartButton("text.menu.goOn", [this] { levelDificultyWindow_->Show(); });
  view_->SetSecondButton("");
  careerStageWindow_->Show(chosenCareerStage_);
}

void DistrictsViewSelectPanel::SetCareerPointsForStage(CareerStage stage) {
  if (std::exchange(chosenCareerStage_, stage) == stage) return;
  const auto* milestone = Config::instance().devConfig.careerConfig->MilestoneOf(stage);
  DistrictChoice::Terms terms = view_->Choice().GetTerms();
  terms.points = milestone ? milestone->initialCareerPoints : 0;
  terms.minToSpend = milestone ? milestone->minToSpendCareerPoints : 0;
  terms.restExpires = true;
  view_->Choice().SetTerms(terms);
  view_->SetSecondButton(LXManager::GetFormat("text.menu.stage", CareerStageWindow::NameOf(stage)), "school",
                         [this] { careerStageWindow_->Show(chosenCareerStage_); });
}

void DistrictsViewSelectPanel::ChooseDifficulty(Dificulty dificulty) {
  ReplaceAutosave(city_.IsCampaign() ? CampaignAutosave(city_)
                                     : GameSaves::GetAutosaveFreeGamePath(*view_->Choice().StartingData(), dificulty),
                  [this, dificulty] { Start(dificulty); });
}

void DistrictsViewSelectPanel::Start(Dificulty dificulty) {
  MenuChoices choices{.DifficultySelected = dificulty, .freeGameCitySugestionOsmId = city_.osmId};
  levelDificultyWindow_->AddCustomization(choices);
  Analytics::LogEvent({"Chosen city", city_.districts->name});
  StartGame(Strategy(std::move(choices)));
}

std::shared_ptr<StartGameStrategy> DistrictsViewSelectPanel::Strategy(MenuChoices choices) const {
  const DistrictChoice& choice = view_->Choice();
  if (city_.IsCampaign()) {
    const auto strategy =
        std::make_shared<StartNewCampaign>(city_.cityFileName, choice.StartingData(), city_.districts);
    strategy->choices = std::move(choices);
    return strategy;
  }
  const auto strategy =
      std::make_shared<StartOnNewCityArea>(choice.StartingData(), city_.districts, *chosenCareerStage_);
  strategy->choices = std::move(choices);
  strategy->neighbourCosts = choice.NeighbourCosts();
  return strategy;
}

}  // namespace corvantis
