// Whole squads, manned from those who are for hire. Those that can't be manned come last.
#pragma once
#include "level/economy/squadoffer.h"
#include "ui/management/shops/shoppage.h"

namespace corvantis {

class VehicleType;

class PredefinedSquadsPanel final : public ShopPage {
 public:
  static constexpr const char* typeName = "PredefinedSquadsPanel";
  static void Describe(engine::Members<PredefinedSquadsPanel>& members);

 private:
  void Created() override;
  void Refresh() override;

  engine::Ref<ListView> predefinedSquads_;
};

class PredefinedSquadLabel final : public ListElement<std::shared_ptr<PredefinedSquad>> {
 public:
  static constexpr const char* typeName = "PredefinedSquadLabel";
  static void Describe(engine::Members<PredefinedSquadLabel>& members);

  void UpdateElementData() override;

 private:
  void ShowCrew(const VehicleType& vehicle);
  bool Buy();

  SquadOffer offer_;
};

}  // namespace corvantis
