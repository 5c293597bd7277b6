/*
 * Holds what all hired people share: their saved data, the making of a new person and the
 * comparison for sorted lists. Prices, salaries and skills come from virtual methods of the
 * derived classes.
 */
#include "catalogue/personresource.h"

#include "engine/base/type.h"

namespace corvantis {

void PersonResource::Describe(engine::Members<PersonResource>& m) {
  using P = PersonResource;
  // The price is described as data, so it is stored with the person and not only worked out on
  // demand.
  m.Base<Resource>()("appearance", &P::appearance)("experience", &P::experience)("type", &P::type)("Price", &P::price);
}

void PersonResource::InitNew(PersonDetails::Builder builder) {
  // The appearance is set before the price, as GetPersonPrice is virtual and an override may look
  // at it.
  appearance = builder.Build();
  UpdatePrice();
}

int PersonResource::Compare(const PersonResource* x, const PersonResource* y, MemberSortOrder order) {
  if (!x || !y) return 1;
  // Takes a member or a method alike. Virtual getters called this way still reach the override of
  // the derived class.
  const auto by = [&](auto value) { return Descending(std::invoke(value, x), std::invoke(value, y)); };
  switch (order) {
    case MemberSortOrder::PRICE:
      // Compares the stored price, as of the last UpdatePrice, while the other orders here call
      // their getters afresh.
      return by(&PersonResource::price);
    case MemberSortOrder::UPKEEP:
      return by(&PersonResource::GetSalary);
    case MemberSortOrder::DRIVING:
      return by(&PersonResource::GetDrivingSkill);
    case MemberSortOrder::ACCURACY:
      return by(&PersonResource::GetAccuracySkill);
    case MemberSortOrder::SUSPECTS:
      return by(&PersonResource::GetSuspectSkill);
    case MemberSortOrder::INJURED:
      return by(&PersonResource::GetInjuredSkill);
    case MemberSortOrder::CRITICALLY_INJURED:
      return by(&PersonResource::GetDyingSkill);
    case MemberSortOrder::FIRE:
      return by(&PersonResource::GetFireSkill);
    case MemberSortOrder::TECHNICAL:
      return by(&PersonResource::GetTechSkill);
    case MemberSortOrder::SEARCH:
      return by(&PersonResource::GetSearchSkill);
    case MemberSortOrder::BOMB:
      return by(&PersonResource::GetBombSkill);
    // Every order without a case of its own is sorted by service.
    default:
      return CompareByService(*x, *y);
  }
}

}  // namespace corvantis
