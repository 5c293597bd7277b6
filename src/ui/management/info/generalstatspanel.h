// The figures of the whole game so far.
#pragma once
#include "ui/toolkit/lazyview.h"

namespace corvantis {

class GeneralStatsPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "GeneralStatsPanel";
  static void Describe(engine::Members<GeneralStatsPanel>& members);

 private:
  void Created() override;
  void Refresh() override;

  engine::Ref<engine::SceneObject> detailTemplate_, financeTemplate_;
};

}  // namespace corvantis
