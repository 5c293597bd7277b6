// A kit that the player is putting together.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "catalogue/gear/equipmenttype.h"

namespace corvantis {

class GearType;

class GearDraft {
 public:
  using Piece = std::shared_ptr<EquipmentType>;
  using enum EquipmentSlotType;
  static constexpr std::array SLOTS = {HEAD, CHEST, WEAPON_RANGE, WEAPON_RANGE, WEAPON_MALE,
                                       TOOL, TOOL,  TOOL,         TOOL,         TOOL};

  // What is neither medical nor fire counts as police.
  explicit GearDraft(ObjectType service = ObjectType::POLICE);
  // Pieces that find no free slot are left out. Name and description are the caller's to give.
  explicit GearDraft(const GearType& model);

  std::string name, description;
  std::string iconName;
  static std::vector<std::string> IconNames();

  ObjectType Service() const { return service_; }
  void SetService(ObjectType service);  // empties the slots

  bool HasSlot(size_t slot) const;  // firefighters carry no weapons
  // A piece of a catalogue's kit comes with that kit; any other with its duty.
  std::vector<Piece> Offered(size_t slot) const;
  const Piece& PieceIn(size_t slot) const { return pieces_.at(slot); }
  // Null empties the slot. A piece that another slot holds is refused.
  void Put(size_t slot, Piece piece);
  bool IsEquipmentEquipped(const Piece& piece) const;

  bool HasName() const;
  bool HasPieces() const;
  // The kit as it would be, without an id.
  GearType CreateGear() const;
  // Puts the kit into the catalogue and the player's shop. Null while it has no name or no piece.
  std::shared_ptr<GearType> CreateCustomGear() const;

 private:
  void PutInFreeSlot(const Piece& piece);

  ObjectType service_ = ObjectType::POLICE;
  std::array<Piece, SLOTS.size()> pieces_;
};

}  // namespace corvantis
