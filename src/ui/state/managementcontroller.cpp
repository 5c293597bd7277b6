#include "ui/state/managementcontroller.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/lists.h"
#include "engine/base/clock.h"
#include "facilities/facilitiesmanager.h"
#include "game/gamemanager.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/setup.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "scenarios/dutystory.h"
#include "staff/squad.h"
#include "ui/state/viewdata.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// A short autosave leaves out the outlines of districts that aren't played, and no server may have them.
bool HasAllOutlines(const DistrictsData& city) {
  return std::ranges::none_of(city.areas, [](const auto& area) { return area->bounds.empty(); });
}

}  // namespace

void ManagementController::InitializeSingleton() {
  game_ = GameManager::instance;
  selection.Follow(*game_->unitSelection);
  game_->ManagementStarted.Add(this, &ManagementController::OnManagementStarted);
  game_->DutyStarted.Add(this, &ManagementController::OnDutyStarted);
  game_->DutyEnding.Add(this, &ManagementController::LeaveViewOnly);
  game_->DutyEnded.Add(this, [] { ViewData::ChangeFilter(true, ObjectType::NONE); });
  game_->story->HidingAsked.Add(this, &ManagementController::HideManagementUI);
  game_->story->DutyAsked.Add(this, [this] { StartDutyNow(); });
  panels.InfoToggled.Add(this, &ManagementController::OnInfoToggled);
  TimeController::IsViewOnly.Add(this, [this](bool& isViewOnly) { isViewOnly |= viewOnly_; });
}

void ManagementController::OnManagementStarted(int) {
  ShowManagementUI();
  if (MustAddDistrict()) AddDistrictWanted();
}

void ManagementController::OnDutyStarted() {
  LeaveViewOnly();
  HideManagementUI();
  SelectDistrict(nullptr, false);
}

// Passed off as a click, so that shops and filter stay as they are. The statistics' district stays chosen, but is lit
// on the map only beside them.
void ManagementController::OnInfoToggled(InfoType infoType) {
  ViewData::SelectDistrict(nullptr, true);
  if (infoType == InfoType::INCIDENTS_STATS) ViewData::SelectDistrictStatistic(ViewData::SelectedDistrictStatistic());
}

void ManagementController::ShowManagementUI() {
  showManagementUI_ = true;
  panels.ToggleShop(ShopType::NONE);
  panels.ToggleInfoPanel(InfoType::SQUADS);
  UIToggled(true);
}

void ManagementController::HideManagementUI() {
  showManagementUI_ = false;
  selection.DeselectAll();
  panels.CloseAll();
  UIToggled(false);
}

bool ManagementController::CanEnterViewOnly() const {
  const LevelData& level = *game_->levelData;
  if (!game_->IsOnDuty() || (level.campaignData.isCampaignPlay && level.dutyNumber < 1)) return false;
  return !game_->callWindow || !game_->callWindow->AnyCallIsPlaying();
}

void ManagementController::ChangeViewOnly(bool viewOnly) {
  if (viewOnly == viewOnly_ || (viewOnly && !CanEnterViewOnly())) return;
  viewOnly_ = viewOnly;
  if (viewOnly) {
    stoppedClock_.emplace();
    if (game_->callWindow) game_->callWindow->CallStarted.Add(this, &ManagementController::LeaveViewOnly);
    ShowManagementUI();
  } else {
    stoppedClock_.reset();
    if (game_->callWindow) game_->callWindow->CallStarted.RemoveAll(this);
    HideManagementUI();
    SelectDistrict(nullptr, false);
  }
  viewOnlyChange(viewOnly);
}

void ManagementController::StartDuty() {
  if (!MayStart()) return;
  if (!panels.ArePanelsHidden()) return panels.ToggleManagementPanelsState();
  DeleteEmptySquads();
  if (LevelDataHelper::ValidateSquads())
    DutyRequested();
  else
    ShowWhatIsMissing();
}

bool ManagementController::StartDutyNow() {
  if (!panels.ArePanelsHidden()) StartDuty();
  if (panels.ArePanelsHidden()) StartDuty();
  return game_->IsOnDuty();
}

bool ManagementController::MayStart() const {
  if (game_->gameMode != GameMode::MANAGEMENT) return false;
  StartDutyEventArgs args;
  DutyStarting(args);
  if (!args.canStart) engine::Log("New duty not started");
  return args.canStart;
}

// Checks once more at the end, so that the warnings reach the cards that are shown by then.
void ManagementController::ShowWhatIsMissing() {
  SelectDistrict(nullptr, false);
  panels.ToggleInfoPanel(InfoType::SQUADS);
  LevelDataHelper::ValidateSquads();
}

void ManagementController::FilterShops(ObjectType filterMode) { ViewData::ChangeFilter(false, filterMode); }

void ManagementController::FilterSquads(ObjectType filterMode) {
  ViewData::ChangeFilter(true, filterMode);
  panels.ToggleShop(ShopType::NONE);
}

void ManagementController::HideShops() {
  selection.DeselectAll();
  FilterSquads(ObjectType::NONE);
}

void ManagementController::CreateNewSquad() {
  if (viewOnly_) return;
  ViewData::ChangeFilter(true, ObjectType::NONE);
  const auto unfinished = LevelDataHelper::EmptySquad();
  selection.SelectVehicle(unfinished ? unfinished : LevelDataHelper::CreateSquad());
}

void ManagementController::OpenPredefinedSquadsPanel() {
  if (viewOnly_) return;
  ViewData::ChangeFilter(true, ObjectType::NONE);
  selection.DeselectAll();
  LevelDataHelper::DeleteCreatedSquad();
  panels.ToggleShop(ShopType::PREDEFINED_SQUADS);
}

void ManagementController::OpenGearEditor(const GearType* gearType) {
  panels.ToggleShop(ShopType::GEAR_EDITOR);
  GearEditorOpened(gearType);
}

void ManagementController::Remove(std::shared_ptr<Squad> squad) {
  if (viewOnly_) return;
  if (squad == selection.SelectedSquad()) {
    selection.DeselectAll();
    FilterShops(ObjectType::NONE);
    panels.ToggleShop(ShopType::NONE);
  }
  LevelDataHelper::RemoveSquad(squad, true);
}

void ManagementController::DeleteEmptySquads() {
  for (const auto& squad : std::vector(game_->levelData->squads))
    if (!squad->vehicle && squad->members.empty()) Remove(squad);
}

void ManagementController::Renumber(const std::shared_ptr<Squad>& squad, int number) {
  auto& squads = game_->levelData->squads;
  const int count = static_cast<int>(squads.size());
  Move(squads, static_cast<int>(std::ranges::find(squads, squad) - squads.begin()),
       count - std::clamp(number, 1, count));
  LevelDataHelper::UpdateSquadList();
}

void ManagementController::SelectDistrict(District* district, bool wasClicked) {
  const int64_t frame = engine::TheClock().Frame();
  if (!wasClicked) districtSelectedInFrame_ = frame;
  const bool undoesCode = wasClicked && !district && frame == districtSelectedInFrame_;
  if (undoesCode || (district && game_->gameMode != GameMode::MANAGEMENT)) return;
  ViewData::SelectDistrict(district, wasClicked);
}

void ManagementController::SelectDistrictStatistic(District* district) {
  ViewData::SelectDistrictStatistic(district);
  if (district)
    LevelDataHelper::ShowIncidentsPerDistrict(district->Id(), false);
  else
    LevelDataHelper::ShowAllIncidents();
}

void ManagementController::SelectDispatcher() {
  if (ViewData::CurrentFilterMode() != ObjectType::DISPATCHER) FilterShops(ObjectType::DISPATCHER);
  panels.ToggleShop(ShopType::TEAMMEMBERS);
}

void ManagementController::RemoveDispatcher(District& district) {
  if (viewOnly_) return;
  district.RemoveDispatcher();
  LevelDataHelper::UpdateTeamMemberReserveContents();
}

void ManagementController::MakeRoomFor(FacilitiesManager& facilities) {
  facilities.MapNeeded.Add(
      this, [this](bool isNeeded) { panels.ToggleInfoPanel(isNeeded ? InfoType::NONE : InfoType::FACILITIES); });
  DutyStarting.Add(this, [&facilities](StartDutyEventArgs&) { facilities.Refund(); });
}

bool ManagementController::CanAddDistrict(const LevelData& level) {
  if (level.campaignData.isCampaignPlay || level.isScenario || !level.neighboursData || !level.districtsData)
    return false;
  return level.neighboursData->areas.size() != level.districtsData->areas.size() &&
         level.careerPoints >= level.distictNeighberCostMin && HasAllOutlines(*level.neighboursData);
}

bool ManagementController::MustAddDistrict() const {
  const LevelData& level = *game_->levelData;
  if (level.campaignData.isCampaignPlay) return level.readyToPromotion;
  const int threshold = Config::instance().devConfig.game->careerPointsConfig->addDistrictCareerPointsThreshold;
  return level.forceAreaExpand && CanAddDistrict(level) && level.careerPoints >= level.distictNeighberCostMax &&
         game_->cityArea && game_->cityArea->CareerPoints() <= threshold;
}

}  // namespace corvantis
