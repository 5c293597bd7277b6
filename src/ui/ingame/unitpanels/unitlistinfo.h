// A unit in the list: what it does, its seats and its water.
#pragma once
#include "ui/toolkit/lists/listelement.h"

namespace corvantis {

class Unit;

class UnitListInfo final : public ListElement<engine::Ref<Unit>> {
 public:
  static constexpr const char* typeName = "UnitListInfo";
  static void Describe(engine::Members<UnitListInfo>& members);

  void UpdateElementData() override;

 private:
  void OnSetupElementData() override;
  void ButtonAction() override;
  void ShowSelection();
};

}  // namespace corvantis
