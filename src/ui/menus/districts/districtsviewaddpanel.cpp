/*
 * Lets the player add districts to a running level, or shows those that a campaign promotion
 * brings. Open builds the layout, stores the two callbacks and activates the panel beside it,
 * which does the drawing and holds the choice. Activate first gives the districts already owned
 * and then sets up one of the two modes. Each way out passes through Close and then calls one of
 * the callbacks.
 */
#include "ui/menus/districts/districtsviewaddpanel.h"

#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layouts.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "ui/menus/districts/districtsviewpanel.h"
#include "ui/menus/saves/campaignprogressslider.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

int ObligationLimit() { return Config::instance().devConfig.game->careerPointsConfig->obligationNewDistrictLimit; }

// A player who has to expand must spend enough points to get below the limit.
DistrictChoice::Terms TermsOf(const LevelData& level) {
  // With 12 points and a limit of 10, at least 12 - 10 + 1 = 3 must be spent, which leaves 9.
  return {.points = level.careerPoints,
          .minToSpend = level.forceAreaExpand ? level.careerPoints - ObligationLimit() + 1 : 0,
          .isGiven = level.campaignData.isCampaignPlay};
}

std::vector<int64_t> IdsOf(const DistrictsData& districts) {
  std::vector<int64_t> ids;
  for (const auto& area : districts.areas) ids.push_back(area->id);
  return ids;
}

}  // namespace

void DistrictsViewAddPanel::Describe(engine::Members<DistrictsViewAddPanel>& m) { m.Base<PlayMenuPanel>(); }
REGISTER_TYPE(DistrictsViewAddPanel);

void DistrictsViewAddPanel::Open(Added onAdded, std::function<void()> onCancel) {
  auto& panel = *engine::Layouts::Current().Build("AddDistricts")->GetInChildren<DistrictsViewAddPanel>();
  // The callbacks are set before Activate, since that goes straight to Back when the city can't be
  // shown.
  panel.onAdded_ = std::move(onAdded);
  panel.onCancel_ = std::move(onCancel);
  panel.Activate(LevelDataHelper::Level());
}

void DistrictsViewAddPanel::Activate(LevelData& level) {
  view_ = Object().Get<DistrictsViewPanel>();
  if (!view_->Activate(level.neighboursData ? level.neighboursData : level.districtsData, TermsOf(level)))
    return Back();
  // If the larger city would be too much for the device's memory, the duty to expand is dropped,
  // in the level and in the choice. Otherwise the player could be held to spending points on
  // districts that don't fit.
  view_->Choice().Changed.Add(this, [this] {
    if (!view_->Choice().IsTooMuchForMemory()) return;
    LevelDataHelper::Level().forceAreaExpand = false;
    view_->Choice().WaiveMinToSpend();
  });
  view_->Choice().Give(IdsOf(*level.districtsData));
  // Counted after the old districts are given, so that Finish can tell whether any were added.
  initialDistrictsCount_ = view_->Choice().Chosen().size();
  view_->SetStartButton("text.menu.goOn", [this] { Finish(); });
  if (level.campaignData.isCampaignPlay)
    ShowPromotion(level);
  else
    OfferDistricts();
}

void DistrictsViewAddPanel::OfferDistricts() {
  view_->SetHeading("text.descriptions.Add new area", "text.menu.addExplanation");
  view_->SetSecondButton("text.menu.notNow", "close", [this] { Back(); });
}

void DistrictsViewAddPanel::ShowPromotion(const LevelData& level) {
  // Runs after the initial count, so the districts of the stage don't belong to the old ones.
  view_->GiveStage(level.stage - 1);
  view_->SetHeading("text.menu.newDistricts", "text.descriptions.NewDistrictAdded");
  view_->SetSecondButton("");
  Part(Object(), "backButton").SetActive(false);
  Part(Object(), "campaignProgressBar").SetActive(true);
  Part<CampaignProgressSlider>(Object(), "progress").SetProgress(level.dutyNumber);
}

void DistrictsViewAddPanel::Finish() {
  const DistrictChoice& choice = view_->Choice();
  LevelData& level = LevelDataHelper::Level();
  level.distictNeighberCostMin = choice.NeighbourCosts().first;
  // The maximum never falls below the limit: with a limit of 10, a dearest neighbour of 7 still
  // gives 10.
  level.distictNeighberCostMax = std::max(ObligationLimit(), choice.NeighbourCosts().second);
  // A promotion is reported even if the number of districts is unchanged, since there the player
  // has nothing to decide.
  if (!choice.GetTerms().isGiven && choice.Chosen().size() == initialDistrictsCount_) return Back();
  Close();
  onAdded_(choice.StartingData(), choice.CostInCareerPoints());
}

void DistrictsViewAddPanel::Back() {
  Close();
  onCancel_();
}

void DistrictsViewAddPanel::Close() {
  // Brings back the canvases that the view had hidden.
  view_->Deactivate();
  Object().Parent()->SetActive(false);
  Object().Parent()->Destroy();
}

}  // namespace corvantis
