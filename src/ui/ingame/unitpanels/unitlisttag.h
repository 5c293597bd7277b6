// A unit in a list that has little room: its number there, its vehicle, its name and what it does.
#pragma once
#include "ui/toolkit/lists/listelement.h"

namespace corvantis {

class Unit;

class UnitListTag final : public ListElement<engine::Ref<Unit>> {
 public:
  static constexpr const char* typeName = "UnitListTag";
  static void Describe(engine::Members<UnitListTag>& members);

  void UpdateElementData() override;

 private:
  void OnSetupElementData() override;
  void ButtonAction() override;
  void StatusChanged();
};

}  // namespace corvantis
