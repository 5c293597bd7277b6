// The squads that can be called in, a card each.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class ReinforcementsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "ReinforcementsList";
  static void Describe(engine::Members<ReinforcementsList>& members);

  engine::Event<> OnReinforcementsPanelOpen;

 private:
  void Created() override;
  void Enabled() override {
    UpdateState();
    OnReinforcementsPanelOpen();
  }
  void UpdateState();

  engine::Ref<engine::SceneObject> offerTemplate_;
};

}  // namespace corvantis
