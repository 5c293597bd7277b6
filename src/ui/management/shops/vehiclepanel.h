// The vehicles in the reserve, one row for each type, and those for sale.
#pragma once
#include "ui/management/shops/shoppage.h"

namespace corvantis {

class TagShow;
class VehicleIcon;
class VehicleInstance;

class VehiclePanel final : public ShopPage {
 public:
  static constexpr const char* typeName = "VehiclePanel";
  static void Describe(engine::Members<VehiclePanel>& members);

 private:
  // Runs apart from Refresh, so wiring done here isn't repeated with each redraw.
  void Created() override;
  void Refresh() override;
  // It is static and takes its list by value, so it can drop or reorder entries without touching
  // the caller's vector. The vehicles themselves are still shared.
  static std::vector<std::shared_ptr<VehicleInstance>> Shown(std::vector<std::shared_ptr<VehicleInstance>> vehicles);

  engine::Ref<TagShow> tagShow_;
  engine::Ref<ListView> vehicleShop_, vehicleReserve_;
};

class NewVehicleLabel final : public ListElement<std::shared_ptr<VehicleInstance>> {
 public:
  static constexpr const char* typeName = "NewVehicleLabel";
  static void Describe(engine::Members<NewVehicleLabel>& members);

  void UpdateElementData() override;

 private:
  engine::Ref<VehicleIcon> picture_;
  // A row counts as not for sale until this is set.
  bool isForSale_ = false;
};

}  // namespace corvantis
