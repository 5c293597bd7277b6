// The squad that the shops work on, and the slot of it that the player has chosen. Choosing one opens its shop,
// filtered to the squad's service. Between duties the units on the map are selected along with their squads.
#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "ui/state/managementpanels.h"

namespace corvantis {

class Squad;
class TeamMember;
class UnitSelection;
struct SelectionGesture;

enum class SelectionType { SQUAD, VEHICLE, TEAMMEMBER, GEAR };
ENUMERATORS(SelectionType, SQUAD, VEHICLE, TEAMMEMBER, GEAR)

struct SelectedElement {
  SelectionType type;
  bool selected;
  std::shared_ptr<Squad> squad;
  std::shared_ptr<TeamMember> member = {};  // with TEAMMEMBER, none is the free seat
  bool wasClicked = false;                  // on the map
};

class SquadSelection : public engine::Subscriber {
 public:
  explicit SquadSelection(ManagementPanels& panels) : panels_(panels) {}
  void Follow(UnitSelection& units);

  // What was selected is deselected first; a squad comes before its slot.
  engine::Event<const SelectedElement&> ElementSelected;
  // Of several squads the last one.
  std::shared_ptr<Squad> SelectedSquad() const;
  std::shared_ptr<TeamMember> SelectedMember() const { return selectedMember_.lock(); }
  // Whoever is hired or assigned next takes this one's seat; null mostly.
  std::shared_ptr<TeamMember> MemberToReplace() const;
  bool IsSelected(const Squad& squad) const;
  bool IsSelected(const Squad& squad, SelectionType slot, const TeamMember* member = nullptr) const;
  // Whom the panes beside the shops describe: the one chosen, or the one who just joined.
  std::shared_ptr<TeamMember> LastMember() const { return lastMember_.lock(); }

  void SelectSquad(const std::shared_ptr<Squad>& squad, ShopType shop = ShopType::NONE);
  // One more of several, or one less.
  void ToggleSquad(const std::shared_ptr<Squad>& squad);
  void SelectVehicle(const std::shared_ptr<Squad>& squad);
  void SelectAddingMembers(const std::shared_ptr<Squad>& squad);
  void ReplaceMember(const std::shared_ptr<TeamMember>& member);
  void SelectGear(const std::shared_ptr<TeamMember>& member);
  // Back to the gear shop, with the member for whom it was last opened if that one is still in a squad.
  void SelectLastGear();
  void DeselectAll();

  void MemberJoined(const std::shared_ptr<TeamMember>& member);
  void MemberLeft(const TeamMember& member);

 private:
  void Select(const std::shared_ptr<Squad>& squad, SelectionType slot, const std::shared_ptr<TeamMember>& member,
              ShopType shop);
  void SelectSquadLabel(const std::shared_ptr<Squad>& squad, const SelectionGesture& gesture);
  void OnUnitDeselected(const std::shared_ptr<Squad>& squad);
  void SelectOnMap();
  void DropLostSquads(const std::vector<std::shared_ptr<Squad>>& squads);
  void Clear();
  void DropSquad(const std::shared_ptr<Squad>& squad);
  void AddSquad(const std::shared_ptr<Squad>& squad, bool wasClicked);
  void SelectSlot(SelectionType slot, const std::shared_ptr<TeamMember>& member);

  ManagementPanels& panels_;
  bool isSelectingOnMap_ = false;
  std::vector<std::weak_ptr<Squad>> squads_;
  SelectionType slot_ = SelectionType::SQUAD;  // of the last one
  std::weak_ptr<TeamMember> selectedMember_, lastMember_, lastDressed_;
};

}  // namespace corvantis
