/*
 * Derives the figures of a kit from the types of its pieces and compares kits for sorting. Most
 * figures go through Pieces, which resolves each piece in the catalogue and drops the unknown
 * ones, so a kit with missing pieces still works with the rest.
 */
#include "catalogue/gear/geartype.h"

#include <algorithm>

#include "catalogue/gear/equipmenttype.h"
#include "content/stage/onsitekind.h"
#include "core/collections/queries.h"
#include "engine/base/type.h"

namespace corvantis {
namespace {

// The figure may be a member or a function of a piece, and its value is turned into a float.
// Without known pieces the result is 0.
float Largest(const GearType& gear, auto figure) {
  const auto piece = AnyMaxBy(gear.Pieces(), figure);
  return piece ? static_cast<float>(std::invoke(figure, *piece)) : 0;
}

}  // namespace

void GearType::Describe(engine::Members<GearType>& m) {
  m.Base<ManagementObject>()("HatType", &GearType::hatType).Xml("hatType")("EquipmentList", &GearType::equipmentList);
  m("HiddenInShop", &GearType::hiddenInShop).Xml("hiddenInShop")("IsCustomGear", &GearType::isCustomGear);
  m("UnlockOnDuty", &GearType::unlockOnDuty).Xml("unlockOnDuty");
}

GearType::GearType(std::vector<EquipmentInstance> pieces) : equipmentList(std::move(pieces)) {
  // Pieces that the catalogue lacks add nothing: known ones at 100 and 250 make 350. The sum is
  // taken once, so later changes to equipmentList leave the price as it was.
  for (const EquipmentType* piece : Pieces()) price += piece->price;
}

// The pointers don't own the types; they hold only as long as the kit's pieces or the catalogue
// keep them.
std::vector<const EquipmentType*> GearType::Pieces() const {
  std::vector<const EquipmentType*> pieces;
  for (const EquipmentInstance& piece : equipmentList)
    if (const EquipmentType* known = piece.GetEquipmentType().get()) pieces.push_back(known);
  return pieces;
}

// Goes by isDangers alone, so a lethal melee weapon counts too, whereas EquipmentType::IsGun also
// asks for range.
bool GearType::ContainsGun() const { return std::ranges::any_of(Pieces(), &EquipmentType::isDangers); }

float GearType::GetDamage() const { return Largest(*this, &EquipmentType::damage); }

float GearType::GetAccuracy() const {
  // Other pieces count as 0, so the accuracy of a tool can't pass for that of a weapon.
  return Largest(*this, [](const EquipmentType* piece) { return piece->isDangers ? piece->accuracy : 0; });
}

// The longest time between hits, which is that of the slowest weapon.
float GearType::GetMaxFireRate() const { return Largest(*this, &EquipmentType::fireRate); }

float GearType::GetMinFireRate() const {
  // Pieces that are no weapon take part with their 0: a gun with 0.5 and a helmet give 0.
  // GameContent::GetMinFireRateGear skips such kits.
  const auto piece = AnyMinBy(Pieces(), &EquipmentType::fireRate);
  return piece ? (*piece)->fireRate : 0;
}

// Asked for in every frame of work on site, so it makes no list.
float GearType::SumBonus(EquipmentBonus bonus) const {
  float sum = 0;
  for (const EquipmentInstance& piece : equipmentList)
    if (const EquipmentType* known = piece.GetEquipmentType().get())
      if (const auto found = known->bonuses.find(bonus); found != known->bonuses.end()) sum += found->second;
  return sum;
}

float GearType::GetEquipmentBonusEfficiency(OnsiteItemType item) const {
  // Some kinds of work have no matching bonus; for these the kit contributes 0.
  const std::optional<EquipmentBonus> bonus = OnsiteKind::Of(item).equipmentBonus;
  return bonus ? SumBonus(*bonus) : 0;
}

// Without this test a kit with no picture would return the bare folder.
std::string GearType::Icon() const { return iconName.empty() ? "" : EquipmentType::ICONS_FOLDER + iconName; }

int GearType::Compare(const GearType* x, const GearType* y, GearSortOrder order) {
  // The cast below takes a sort order for the bonus with the same number. The two enumerations
  // must therefore stay aligned, and this checks it at DYING alone.
  static_assert(static_cast<int>(GearSortOrder::DYING) == static_cast<int>(EquipmentBonus::DYING));
  if (!x || !y) return 1;
  // PRICE and SERVICE stand for no bonus, so they have to be dealt with before the cast.
  if (order == GearSortOrder::PRICE) return Descending(x->price, y->price);
  if (order == GearSortOrder::SERVICE) return Ascending(x->type, y->type);
  const auto bonus = static_cast<EquipmentBonus>(order);
  return Descending(x->SumBonus(bonus), y->SumBonus(bonus));
}

}  // namespace corvantis
