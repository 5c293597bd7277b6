#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/ref.h"

namespace corvantis {

class GameManager;
class Squad;
class Unit;

// How a unit came to be selected, for the screens that follow.
struct SelectionGesture {
  bool followWithCamera = true;
  bool wasClicked = false;   // on the map
  bool multiSelect = false;  // it joins the others
};

// The units that the player's next order is for, and the numbered groups. Lost units can't be selected.
class UnitSelection {
 public:
  explicit UnitSelection(GameManager& game) : game_(game) {}

  // In the order in which they were added.
  const std::vector<engine::Ref<Unit>>& SelectedUnits() const { return selected_; }

  // Selects this unit alone. During a duty, one that is selected already is deselected instead.
  void SelectUnit(Unit& unit, SelectionGesture gesture = {});
  // Selects the squad's unit. If it isn't on the map, nothing stays selected.
  void SelectUnit(const std::shared_ptr<Squad>& squad, SelectionGesture gesture = {});
  void SelectUnitWithoutDeselect(Unit& unit);
  void ToggleUnit(Unit& unit);  // the others stay as they are
  void DeselectUnit(Unit& unit);
  void DeselectAllUnits();
  void SelectNextUnit();

  // Slots count from 0.
  void CreateUnitGroup(int slot);
  void SelectUnitGroup(int slot);

  engine::Event<> Changed;
  engine::Event<Unit&, const SelectionGesture&> OnUnitSelected;  // by itself, not added to others
  // Between duties, for the squads' cards.
  engine::Event<const std::shared_ptr<Squad>&, const SelectionGesture&> SquadSelected;
  engine::Event<const std::shared_ptr<Squad>&> SquadDeselected;

 private:
  void Add(Unit& unit, const SelectionGesture& gesture);
  Unit* NextLivingUnit(const Unit& unit) const;

  GameManager& game_;
  std::vector<engine::Ref<Unit>> selected_;
};

}  // namespace corvantis
