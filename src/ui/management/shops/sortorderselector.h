// Lets the DropDown on its object choose the order of the shop that is open.
#pragma once
#include "ui/toolkit/lazyview.h"

namespace corvantis {

class SortOrderSelector final : public LazyView {
 public:
  static constexpr const char* typeName = "SortOrderSelector";
  static void Describe(engine::Members<SortOrderSelector>& members);

 private:
  void Created() override;
  void Refresh() override;
  void OnOrderChange(int index);
};

}  // namespace corvantis
