// The figures of the whole game so far.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class Statistics;

class GeneralStatsPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "GeneralStatsPanel";
  static void Describe(engine::Members<GeneralStatsPanel>& members);

 private:
  void Created() override;
  void Enabled() override;
  void UpdateGeneralStats(const Statistics& stats);

  engine::Ref<engine::SceneObject> detailTemplate_, financeTemplate_;
};

}  // namespace corvantis
