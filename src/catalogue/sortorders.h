// What the lists of the management are sorted by. A comparison is negative where its first argument comes first;
// these are no strict orders, so lists are sorted with SortWith (core/collections/lists.h).
#pragma once

namespace corvantis {

enum class MemberSortOrder {
  PRICE,
  UPKEEP,
  DRIVING,
  ACCURACY,
  SUSPECTS,
  INJURED,
  CRITICALLY_INJURED,
  FIRE,
  TECHNICAL,
  SEARCH,
  BOMB,
  SERVICE
};

enum class VehicleSortOrder { PRICE, SPEED, SERVICE };

// Those from CRIMINAL to DYING have the values of the equally named EquipmentBonus.
enum class GearSortOrder {
  PRICE,
  CRIMINAL,
  HANDCUFFS,
  STUN,
  INJURED,
  INJURED_HEAVY,
  BOMB,
  FIRE,
  TECH,
  SEARCH,
  ARMOR,
  ARMOR_LIGHT,
  ARMOR_BOMB,
  ARMOR_FIRE,
  ARMOR_CHEM,
  DYING,
  SERVICE
};

// The larger one first.
template <class T>
int Descending(T x, T y) {
  return (x < y) - (x > y);
}
template <class T>
int Ascending(T x, T y) {
  return Descending(y, x);
}

// By service; within one, the cheaper first.
int CompareByService(const auto& x, const auto& y) {
  return x.type != y.type ? Ascending(x.type, y.type) : Ascending(x.price, y.price);
}

}  // namespace corvantis
