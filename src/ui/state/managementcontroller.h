// What the player can do between two duties. Screens, scripts and the headless player make the same requests of it:
//   ManagementController& management = ManagementController::Current();
//   management.CreateNewSquad();
//   management.shop.Buy(vehicle);
// It shows itself when management begins and hides when a duty does.
#pragma once
#include <memory>
#include <optional>

#include "calendar/timecontroller.h"
#include "catalogue/objecttype.h"
#include "core/update/scenesingleton.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "ui/state/managementpanels.h"
#include "ui/state/managementshop.h"
#include "ui/state/squadselection.h"

namespace corvantis {

class District;
class FacilitiesManager;
class GameManager;
class GearType;
class LevelData;
class Unit;

struct StartDutyEventArgs {
  bool canStart = true;
};

class ManagementController final : public SceneSingleton<ManagementController> {
 public:
  static ManagementController& Current() { return *instance; }  // of the running game

  ManagementPanels panels;
  SquadSelection selection{panels};
  ManagementShop shop{*this};

  bool IsShown() const { return showManagementUI_; }
  void ShowManagementUI();
  void HideManagementUI();
  engine::Event<bool> UIToggled;

  // The screen over a paused duty, where nothing may be changed. It can't be entered during a call or on a campaign's
  // first duty; it can always be left.
  bool ViewOnly() const { return viewOnly_; }
  bool CanEnterViewOnly() const;
  void ChangeViewOnly(bool viewOnly);
  engine::Event<bool> viewOnlyChange;

  // The first press clears the panels off the map, the second starts the duty if the squads are ready.
  void StartDuty();
  // Both presses at once. False where it was vetoed or refused.
  bool StartDutyNow();
  engine::Event<StartDutyEventArgs&> DutyStarting;  // at each press: a listener may forbid it
  engine::Event<> DutyRequested;                    // for the flow, which starts it

  void FilterShops(ObjectType filterMode);
  void FilterSquads(ObjectType filterMode);
  void HideShops();

  // Opens the vehicle shop for it. While the last new squad has no vehicle, that one is taken again.
  void CreateNewSquad();
  void OpenPredefinedSquadsPanel();
  // With a kit as its template, or empty.
  void OpenGearEditor(const GearType* gearType = nullptr);
  engine::Event<const GearType*> GearEditorOpened;
  void Remove(std::shared_ptr<Squad> squad);
  void DeleteEmptySquads();
  // Numbers beyond the ends count as the ends.
  void Renumber(const std::shared_ptr<Squad>& squad, int number);

  // Null: all. One that wasn't clicked on the map also closes the shops and lifts the filter.
  void SelectDistrict(District* district, bool wasClicked);
  void SelectDistrictStatistic(District* district);
  // For the selected district.
  void SelectDispatcher();
  void RemoveDispatcher(District& district);

  // The panels leave the map to what was bought until it is placed; who starts a duty before that has it paid back.
  void MakeRoomFor(FacilitiesManager& facilities);

  // In free play: whether the points buy a neighbour, and whether one must be taken before the next duty.
  static bool CanAddDistrict(const LevelData& level);
  bool MustAddDistrict() const;
  engine::Event<> AddDistrictWanted;  // for the screen that offers the neighbours

 private:
  void InitializeSingleton() override;
  void OnManagementStarted(int dutyNumber);
  void OnDutyStarted();
  void OnInfoToggled(InfoType infoType);
  void LeaveViewOnly() { ChangeViewOnly(false); }
  bool MayStart() const;
  void ShowWhatIsMissing();

  engine::Ref<GameManager> game_;
  bool viewOnly_ = false;
  std::optional<StoppedClock> stoppedClock_;
  bool showManagementUI_ = false;
  int64_t districtSelectedInFrame_ = -1;  // by code, not by a click
};

}  // namespace corvantis
