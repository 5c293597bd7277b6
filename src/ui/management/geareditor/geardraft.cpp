#include "ui/management/geareditor/geardraft.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "core/text/guid.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"

namespace corvantis {
namespace {

bool IsPartOfAny(const EquipmentType& piece, const std::vector<std::shared_ptr<GearType>>& gears) {
  return std::ranges::any_of(gears, [&](const auto& gear) {
    return std::ranges::count(gear->equipmentList, piece.id, &EquipmentInstance::ofTypeId) > 0;
  });
}

bool IsPieceUnlocked(const EquipmentType& piece) {
  const LevelData& level = LevelDataHelper::Level();
  if (IsPartOfAny(piece, level.progressData->unlockedGears)) return true;
  auto catalogue = GameContent::instance().GetAllGears();
  std::erase_if(catalogue, [](const auto& gear) { return gear->isCustomGear; });
  return !IsPartOfAny(piece, catalogue) && piece.unlockOnDuty <= level.dutyNumber + level.dutiesFromStartingStage + 1;
}

// The first one whose name the picture's contains, or else the first of all.
std::string IconLike(const std::string& picture) {
  const auto icons = GearDraft::IconNames();
  for (const std::string& name : icons)
    if (picture.find(name) != std::string::npos) return name;
  return icons.empty() ? "" : icons.front();
}

std::string NewCustomGearId() {
  for (;;) {
    const std::string id = "ge_custom_" + NewGuid();
    if (!std::ranges::count(GameContent::instance().GetAllGears(), id, &GearType::id)) return id;
  }
}

}  // namespace

GearDraft::GearDraft(ObjectType service) : iconName(IconLike("")) { SetService(service); }

GearDraft::GearDraft(const GearType& model) : iconName(IconLike(model.iconName)) {
  SetService(model.type);
  for (const EquipmentInstance& instance : model.equipmentList)
    if (const Piece& piece = instance.GetEquipmentType()) PutInFreeSlot(piece);
}

// A kit may hold a piece twice.
void GearDraft::PutInFreeSlot(const Piece& piece) {
  for (size_t slot = 0; slot < SLOTS.size(); ++slot)
    if (HasSlot(slot) && SLOTS[slot] == piece->equipmentSlotType && !pieces_[slot]) {
      pieces_[slot] = piece;
      return;
    }
}

std::vector<std::string> GearDraft::IconNames() {
  std::vector<std::string> names;
  for (const auto& file : engine::ListFiles(engine::GameFolders().data / EquipmentType::ICONS_FOLDER, ".png")) {
    const std::string name = file.stem().string();
    if (!name.ends_with("_assign") && !name.ends_with("_shop") && name.find("_robo") == std::string::npos)
      names.push_back(name);
  }
  return names;
}

void GearDraft::SetService(ObjectType service) {
  service_ = service == ObjectType::MEDICAL || service == ObjectType::FIRE ? service : ObjectType::POLICE;
  pieces_ = {};
}

bool GearDraft::HasSlot(size_t slot) const {
  return service_ != ObjectType::FIRE || (SLOTS.at(slot) != WEAPON_RANGE && SLOTS.at(slot) != WEAPON_MALE);
}

std::vector<GearDraft::Piece> GearDraft::Offered(size_t slot) const {
  auto pieces = GameContent::instance().GetEquipmentsBySlot(SLOTS.at(slot));
  std::erase_if(pieces, [&](const Piece& piece) {
    return (piece->type != service_ && piece->type != ObjectType::NONE) || !IsPieceUnlocked(*piece);
  });
  return pieces;
}

void GearDraft::Put(size_t slot, Piece piece) {
  if (piece && (!HasSlot(slot) || piece->equipmentSlotType != SLOTS.at(slot) || IsEquipmentEquipped(piece))) return;
  pieces_.at(slot) = std::move(piece);
}

bool GearDraft::IsEquipmentEquipped(const Piece& piece) const { return std::ranges::count(pieces_, piece) > 0; }

bool GearDraft::HasName() const { return name.find_first_not_of(' ') != std::string::npos; }

bool GearDraft::HasPieces() const {
  return std::ranges::any_of(pieces_, [](const Piece& piece) { return piece != nullptr; });
}

GearType GearDraft::CreateGear() const {
  std::vector<EquipmentInstance> instances;
  for (const Piece& piece : pieces_)
    if (piece) instances.emplace_back(piece);
  GearType gear(std::move(instances));
  gear.name = name, gear.description = description, gear.iconName = iconName;
  gear.type = service_;
  gear.isCustomGear = true;
  for (const EquipmentType* piece : gear.Pieces())
    if (piece->equipmentSlotType == CHEST) gear.hatType = piece->hatType;
  return gear;
}

std::shared_ptr<GearType> GearDraft::CreateCustomGear() const {
  if (!HasName() || !HasPieces()) return nullptr;
  const auto gear = std::make_shared<GearType>(CreateGear());
  gear->id = NewCustomGearId();
  GameContent::instance().AddGear(gear);
  LevelDataHelper::GetProgressData().AddCustomGear(gear);
  return gear;
}

}  // namespace corvantis
