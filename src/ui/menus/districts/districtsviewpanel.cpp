/*
 * Connects a DistrictChoice with what the player sees of it. Clicks on the map and in the lists
 * both end in DistrictClicked, which asks the choice; the choice announces a change, and
 * ShowChoice then redraws map states, button, lists and points from it. Hovering takes a shorter
 * path that updates only tooltip, marks and points. Activate creates the choice, so it must
 * succeed before the methods that use the choice are called, and Deactivate clears the map and
 * shows the hidden canvases again.
 */
#include "ui/menus/districts/districtsviewpanel.h"

#include "core/audio/buttonassignment.h"
#include "core/device/devicememory.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/rectangle.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "ui/menus/districts/districtdatatag.h"
#include "ui/menus/districts/districtsviewport.h"
#include "ui/menus/districts/districttexts.h"
#include "ui/menus/districts/pointerlabel.h"
#include "ui/menus/districts/pointsmeter.h"
#include "ui/menus/menuaudio.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {

void DistrictsViewPanel::Describe(engine::Members<DistrictsViewPanel>& m) {
  using P = DistrictsViewPanel;
  m.Base<Component>()("districtsViewport", &P::districtsViewport_)("pseudoTooltip", &P::pseudoTooltip_)("meter",
                                                                                                        &P::meter_);
  m("startBtn", &P::startBtn_)("secondBtn", &P::secondBtn_)("chosenRow", &P::chosenRow_)("openRow", &P::openRow_);
  m("tooExpensiveRow", &P::tooExpensiveRow_);
}
REGISTER_TYPE(DistrictsViewPanel);

void DistrictsViewPanel::Created() {
  districtsViewport_->DistrictClicked.Add(this, &DistrictsViewPanel::DistrictClicked);
  districtsViewport_->HoveredChanged.Add(this, &DistrictsViewPanel::ShowHovered);
}

bool DistrictsViewPanel::Activate(std::shared_ptr<DistrictsData> city, DistrictChoice::Terms terms) try {
  // The caller's terms are a copy, and the memory of this device is filled in here, whatever they
  // held.
  terms.memoryMB = DeviceMemoryMB();
  choice_ = std::make_unique<DistrictChoice>(city, terms);
  choice_->Changed.Add(this, &DistrictsViewPanel::ShowChoice);
  // The areas are built from the choice, so it has to exist by now.
  districtsViewport_->SpawnAreas(*choice_);
  SetText(Object(), "chosenDistrictsInfo", city->LocalizedName());
  for (const char* part : {"careerPoints", "legend"}) Part(Object(), part).SetActive(!terms.isGiven);
  HideCanvasesBehind();
  // Nothing has changed yet, so the first display is asked for directly.
  ShowChoice();
  return true;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  // The failure may come halfway, so whatever was spawned or hidden up to then is undone before
  // the notice appears.
  Deactivate();
  PopUpWindow::CreateNotice("text.descriptions.cityUnreadable");
  return false;
}

void DistrictsViewPanel::Deactivate() {
  districtsViewport_->DestroyAreas();
  pseudoTooltip_->Hide();
  // The list is emptied as it is taken, so a second call finds nothing to show again. A canvas
  // that was destroyed in the meantime is skipped.
  for (const auto& canvas : std::exchange(hidden_, {}))
    if (canvas) canvas->SetHidden(false);
}

void DistrictsViewPanel::GiveStage(int index) {
  const size_t before = choice_->Chosen().size();
  choice_->GiveStage(index);
  // New districts are appended to the chosen ones. If there were 4 before and 6 now, those at
  // places 4 and 5 light up.
  for (size_t i = before; i < choice_->Chosen().size(); ++i)
    districtsViewport_->Tag(choice_->Chosen()[i]).ShowAddedAnimation();
}

// They would stand between the map and this panel.
void DistrictsViewPanel::HideCanvasesBehind() {
  const int own = Object().GetInParents<engine::Canvas>()->Order();
  // Only canvases ordered below this one are hidden, and only they are remembered. Those at the
  // same order or above stay as they are.
  for (engine::Canvas* canvas : engine::Canvas::All())
    if (canvas->Order() < own) hidden_.emplace_back(canvas)->SetHidden(true);
}

void DistrictsViewPanel::SetHeading(std::string title, std::string explanation) {
  SetText(Object(), "topInfo", std::move(title));
  SetText(Object(), "explanation", std::move(explanation));
}

void DistrictsViewPanel::SetStartButton(std::string text, std::function<void()> action) {
  SetText(Object(), "startBtnText", std::move(text));
  ButtonAssignment::Assign(*startBtn_, std::move(action));
}

void DistrictsViewPanel::InvokeStartActionStartBtn() { startBtn_->Click(); }

void DistrictsViewPanel::SetSecondButton(std::string text, std::string icon, std::function<void()> action) {
  secondBtn_->Object().SetActive(!text.empty());
  // Without a text the button is merely hidden: its old icon and action stay until the next call
  // that has one.
  if (text.empty()) return;
  SetText(Object(), "secondBtnText", std::move(text));
  Part<engine::Icon>(Object(), "secondBtnIcon").SetName(std::move(icon));
  ButtonAssignment::Assign(*secondBtn_, std::move(action));
}

void DistrictsViewPanel::DistrictClicked(size_t district) {
  // An accepted click needs no redrawing here, since the choice reports it to ShowChoice.
  const DistrictChoice::Answer answer = choice_->Click(district);
  // Where the districts are given, a click without effect stays silent. Elsewhere an ignored click
  // sounds like any other.
  if (answer == DistrictChoice::Answer::IGNORED && choice_->GetTerms().isGiven) return;
  if (answer != DistrictChoice::Answer::TOO_EXPENSIVE) return MenuAudio::Play(MenuAudio::Sound::CLICK);
  MenuAudio::Play(MenuAudio::Sound::WRONG_CLICK);
  districtsViewport_->Tag(district).Flash("critical");
  // This hint lasts until ShowPoints writes the next one, for example when the pointer moves to
  // another district.
  SetText(Object(), "pointsHint", "text.descriptions.ToLowCareerPoints");
}

void DistrictsViewPanel::ShowChoice() {
  districtsViewport_->ShowStates();
  startBtn_->SetInteractable(choice_->Judge() == DistrictChoice::Verdict::OK);
  Part(Object(), "tooMuchDistrictsWarning").SetActive(choice_->IsTooMuchForMemory());
  ShowLists();
  // Comes after the lists, because their rows are filled anew and need their marks. It also
  // refreshes the points.
  ShowHovered();
}

void DistrictsViewPanel::ShowLists() {
  // The rows are registered again by FillRow. Entries of districts that are no longer listed must
  // not remain.
  rows_.clear();
  // Only districts that could be chosen are sorted into these two, by what a click would answer
  // now. Locked ones appear in no list.
  std::vector<size_t> open, tooExpensive;
  for (size_t district = 0; district < choice_->Count(); ++district)
    if (choice_->StateOf(district) == DistrictTagState::Enabled)
      (choice_->WouldAnswer(district) == DistrictChoice::Answer::CHANGED ? open : tooExpensive).push_back(district);
  const auto fill = [this](engine::SceneObject& row, size_t district) { FillRow(row, district); };
  Repeat(*chosenRow_, choice_->Chosen(), fill);
  Repeat(*openRow_, open, fill);
  Repeat(*tooExpensiveRow_, tooExpensive, fill);
  Part(Object(), "chosenHeading").SetActive(!choice_->Chosen().empty());
  Part(Object(), "openHeading").SetActive(!open.empty());
  Part(Object(), "tooExpensiveHeading").SetActive(!tooExpensive.empty());
  // Needs at least one district that is too dear: with none open and two too dear the legend
  // speaks of too few points, but with both lists empty it doesn't.
  const bool hasTooFewPoints = open.empty() && !tooExpensive.empty();
  SetText(Object(), "openLegend", LXManager::Get(hasTooFewPoints ? "text.menu.tooFewPoints" : "text.menu.canBeAdded"));
}

void DistrictsViewPanel::FillRow(engine::SceneObject& row, size_t district) {
  const DistrictBounds& area = choice_->District(district);
  // Lets ShowHovered find the row of a district.
  rows_[district] = &row;
  const auto place = std::ranges::find(choice_->Chosen(), district);
  const bool isChosen = place != choice_->Chosen().end();
  // Chosen districts are numbered from 1 in the order of the choice: the one at place 2 shows "3".
  // Others show no number.
  SetText(row, "number", isChosen ? std::to_string(place - choice_->Chosen().begin() + 1) : "");
  SetText(row, "areaName", area.Name());
  SetText(row, "details", DistrictTexts::Brief(area));
  SetText(row, "cost", std::to_string(area.CareerPoints()));
  Part(row, "price").SetActive(!choice_->IsGiven(district));
  const bool isTooExpensive = choice_->WouldAnswer(district) == DistrictChoice::Answer::TOO_EXPENSIVE;
  // A chosen district can never show the lock, since that is tested first.
  Part<engine::Icon>(row, "toggleIcon").SetName(isChosen ? "close" : isTooExpensive ? "lock" : "plus");
  ButtonAssignment::Assign(*row.Get<engine::Button>(),
                           [this, district] { districtsViewport_->CenterOnDistrict(district); });
  // Takes the same way as a click on the map. DistrictClicked plays the sound itself, because it
  // depends on the answer, so the button is given none.
  ButtonAssignment::Assign(
      Part<engine::Button>(row, "toggleBtn"), [this, district] { DistrictClicked(district); }, ClickType::NONE);
}

void DistrictsViewPanel::ShowHovered() {
  const std::optional<size_t> hovered = districtsViewport_->Hovered();
  if (hovered)
    pseudoTooltip_->Show(choice_->District(*hovered).Name(), DistrictTexts::Tooltip(*choice_, *hovered));
  else
    pseudoTooltip_->Hide();
  // With nothing hovered the comparison is false for each row, which clears all marks.
  for (const auto& [district, row] : rows_) Part(*row, "hoveredMark").SetActive(district == hovered);
  ShowPoints();
}

void DistrictsViewPanel::ShowPoints() {
  const std::optional<size_t> hovered = districtsViewport_->Hovered();
  // Only a district that is neither locked nor chosen counts as an offer. For others the meter
  // gets 0 and the hint judges the choice as it stands.
  const bool isOffered = hovered && choice_->StateOf(*hovered) == DistrictTagState::Enabled;
  const int all = choice_->GetTerms().points, spent = choice_->CostInCareerPoints();
  // With 10 points, 3 of them spent, and the pointer on an open district that costs 4, the meter
  // gets 10, 3 and 4.
  meter_->Set(all, spent, isOffered ? choice_->District(*hovered).CareerPoints() : 0);
  SetText(Object(), "pointsUsed", LXManager::GetFormat("text.menu.pointsUsed", spent, all));
  SetText(Object(), "pointsHint",
          isOffered ? DistrictTexts::Prospect(*choice_, *hovered) : DistrictTexts::Verdict(*choice_));
}

}  // namespace corvantis
