// The facilities' panel: what can be bought, and below it what the player has.
#pragma once
#include "ui/toolkit/lazyview.h"

namespace corvantis {

class FacilityLabelList final : public LazyView {
 public:
  static constexpr const char* typeName = "FacilityLabelList";
  static void Describe(engine::Members<FacilityLabelList>& members);

 private:
  void Created() override;
  void Refresh() override;

  engine::Ref<engine::SceneObject> facilityLabelTemplate_, ownedFacilityTemplate_;
  engine::Ref<engine::SceneObject> ownedTitle_;
};

}  // namespace corvantis
