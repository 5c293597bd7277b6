// Buying, selling and assigning, for the squad, member or district that is selected. Without the money, and while the
// management only shows, a request changes nothing; those that return something say whether it was granted.
#pragma once
#include <memory>

#include "catalogue/sortorders.h"
#include "engine/base/event.h"

namespace corvantis {

class GearType;
class ManagementController;
class PersonResource;
class TeamMember;
class VehicleInstance;
struct SquadOffer;

// Ready-made squads go by the order of the vehicles.
struct SortOrders {
  MemberSortOrder members = MemberSortOrder::PRICE;
  VehicleSortOrder vehicles = VehicleSortOrder::PRICE;
  GearSortOrder gears = GearSortOrder::PRICE;
};

class ManagementShop {
 public:
  explicit ManagementShop(ManagementController& controller) : controller_(controller) {}

  bool Buy(const std::shared_ptr<VehicleInstance>& offer) { return Assign(offer, true); }
  bool Buy(const std::shared_ptr<PersonResource>& recruit) { return Assign(recruit, true); }
  bool Buy(const GearType& gear) { return Assign(gear, true); }
  // The new squad is left selected.
  bool Buy(const SquadOffer& offer);

  // What isn't bought comes from the reserve. A squad's first vehicle closes the shop.
  bool Assign(const std::shared_ptr<VehicleInstance>& vehicle, bool buy = false);
  bool Assign(const std::shared_ptr<PersonResource>& person, bool buy = false);
  bool Assign(const GearType& gear, bool buy = false);
  // Out of its squad, into the reserve.
  void Unassign(std::shared_ptr<TeamMember> member);

  // From the reserve.
  void Sell(const std::shared_ptr<VehicleInstance>& vehicle);
  void Sell(const GearType& gear);
  void Dismiss(const std::shared_ptr<PersonResource>& person);

  const SortOrders& Orders() const { return orders_; }
  void Sort(const SortOrders& orders);
  engine::Event<> SortOrderChanged;

 private:
  bool MayChange() const;
  bool MayPay(int price) const;

  ManagementController& controller_;
  SortOrders orders_;
};

}  // namespace corvantis
