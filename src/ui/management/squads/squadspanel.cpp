/*
 * Keeps the list of squad cards in step with the level. Created subscribes to progress, selection,
 * squad and filter events; these either ask for a refresh of the whole list or go to the one card
 * concerned, found by GetNewSquadLabel. Refresh rebuilds the rows and then scrolls to a squad that
 * an earlier list update left in scrollTo_. A squad without a card is passed over, so events may
 * name squads that the list doesn't hold.
 */
#include "ui/management/squads/squadspanel.h"

#include "city/district.h"
#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "staff/squad.h"
#include "ui/management/featurelock.h"
#include "ui/management/squads/newsquadlabel.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/listview.h"
#include "units/command/squadspawner.h"

namespace corvantis {
namespace {

// A district narrows the list only together with a service.
bool PassesSquadFilter(const std::shared_ptr<Squad>& squad) {
  const ObjectType service = ViewData::FilterModeWithFilterSquad();
  if (service == ObjectType::NONE) return true;
  const District* district = ViewData::SelectedDistrict();
  // With a service chosen, the squad must be of that type and, if a district is selected as well,
  // belong to it.
  return squad->Type() == service && (!district || squad->districtId == district->Id());
}

}  // namespace

void SquadsPanel::Describe(engine::Members<SquadsPanel>& m) {
  m.Base<Component>()("squadList", &SquadsPanel::squadList_)("squadCount", &SquadsPanel::squadCount_);
  m("newSquadButton", &SquadsPanel::newSquadButton_)("predefinedSquadsButton", &SquadsPanel::predefinedSquadsButton_);
  m("postsButton", &SquadsPanel::postsButton_);
}
REGISTER_TYPE(SquadsPanel);

void SquadsPanel::Created() {
  ManagementController& controller = ManagementController::Current();
  ButtonAssignment::Assign(*newSquadButton_, [&controller] { controller.CreateNewSquad(); });
  ButtonAssignment::Assign(*predefinedSquadsButton_, [&controller] { controller.OpenPredefinedSquadsPanel(); });
  ButtonAssignment::Assign(*postsButton_, [] { GameManager::instance->squadSpawner->ResetSquadPositions(); });
  squadList_->SetFilter<std::shared_ptr<Squad>>(PassesSquadFilter);
  RefreshOn(controller.viewOnlyChange, ProgressData::UnlockedFeatures);
  // A card sets its locks in its own update, so each one is asked to redraw and not just the
  // panel.
  ProgressData::UnlockedFeatures.Add(this, [this](const ProgressData&) {
    for (NewSquadLabel* card : squadList_->Rows<NewSquadLabel>()) card->ShowChange();
  });
  controller.selection.ElementSelected.Add(this, &SquadsPanel::HandleSelection);
  ListenToSquads();
}

void SquadsPanel::ListenToSquads() {
  using namespace LevelDataHelper;
  SquadListUpdate.Add(this, [this](Many<Squad> squads, bool scrollDown) {
    // A change of the list clears the warnings of all cards, even those that were to stay.
    for (NewSquadLabel* card : squadList_->Rows<NewSquadLabel>()) card->SetWarningMessage({}, false);
    // The new squad may have no row yet, so the scrolling waits for Refresh. Only the first of
    // several squads is remembered.
    if (scrollDown && !squads.empty()) scrollTo_ = squads.front();
    RequestRefresh();
  });
  SquadUpdated.Add(this, &SquadsPanel::UpdateSquadLabel);
  GearAssigned.Add(this,
                   [this](One<GearInstance>, One<TeamMember>, One<Squad> squad, bool) { UpdateSquadLabel(squad); });
  LevelDataHelper::DisplayWarningMessage.Add(this, &SquadsPanel::DisplayWarningMessage);
  ViewData::FilterUpdated.Add(this, [this](bool filterSquads, ObjectType service, District*) {
    // Filter changes that aren't meant for squads leave this list as it is.
    if (!filterSquads) return;
    // ARMY and CIVILIAN don't narrow this list: the filter is set back to NONE instead.
    if (service == ObjectType::ARMY || service == ObjectType::CIVILIAN)
      ViewData::ChangeFilter(true, ObjectType::NONE);
    else
      RequestRefresh();
  });
}

void SquadsPanel::Refresh() {
  const auto& squads = LevelDataHelper::Level().squads;
  // The level's order is turned round, so the squad stored last comes first.
  squadList_->UpdateList(squads | std::views::reverse);
  // The rows must be up to date before the card to scroll to is looked up below.
  squadList_->Flush();
  // Counts every squad of the level, including those that the filter hides.
  squadCount_->SetText(std::to_string(squads.size()));
  postsButton_->SetInteractable(!ManagementController::Current().ViewOnly());
  LockByProgress(*newSquadButton_, SquadFeature::NEW_SQUAD);
  LockByProgress(*predefinedSquadsButton_, SquadFeature::PREDEFINED_SQUADS);
  // The exchange empties scrollTo_, so later refreshes don't scroll again. If the squad is gone by
  // now, lock() gives null and the list stays where it is.
  if (const NewSquadLabel* card = GetNewSquadLabel(std::exchange(scrollTo_, {}).lock()))
    squadList_->CenterOnItem(*card);
}

NewSquadLabel* SquadsPanel::GetNewSquadLabel(const std::shared_ptr<Squad>& squad) const {
  // The cast relies on every row of this list being a NewSquadLabel.
  return squad ? static_cast<NewSquadLabel*>(squadList_->RowOf(squad)) : nullptr;
}

void SquadsPanel::UpdateSquadLabel(const std::shared_ptr<Squad>& squad) {
  if (NewSquadLabel* card = GetNewSquadLabel(squad)) card->ShowChange();
}

void SquadsPanel::HandleSelection(const SelectedElement& change) {
  // Comes before the lookup, so passing warnings go even when the selection has no card here.
  for (NewSquadLabel* card : squadList_->Rows<NewSquadLabel>()) card->ClearPassingWarning();
  NewSquadLabel* card = GetNewSquadLabel(change.squad);
  if (!card) return;
  card->ShowSelection();
  // Only a clicked selection scrolls, and only to a card that is shown.
  if (change.selected && change.wasClicked && card->IsActive()) squadList_->CenterOnItem(*card);
}

void SquadsPanel::DisplayWarningMessage(const std::shared_ptr<Squad>& squad, const std::string& message, bool stays) {
  // A warning that comes while the panel is hidden is dropped, not kept for later.
  if (!IsActive()) return;
  // A refresh may still be due, and without it a squad just added would have no card to carry the
  // warning.
  RefreshIfStale();
  NewSquadLabel* card = GetNewSquadLabel(squad);
  if (!card) return;
  card->SetWarningMessage(message, stays);
  squadList_->CenterOnItem(*card);
}

}  // namespace corvantis
