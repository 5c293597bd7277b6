// Waits for the place to which a reinforcement is called, and marks that place until it has set out.
#pragma once
#include <memory>

#include "core/update/scenesingleton.h"
#include "engine/base/math.h"

namespace corvantis {

class PredefinedSquad;

class ReinforcementsCursor final : public SceneSingleton<ReinforcementsCursor> {
 public:
  static constexpr const char* typeName = "ReinforcementsCursor";
  static void Describe(engine::Members<ReinforcementsCursor>& members);

  // In the place of one that was waiting.
  void Show(std::shared_ptr<PredefinedSquad> offer);
  void Hide();
  bool IsWaiting() const { return offer_ != nullptr; }

 private:
  class Clicks;

  void InitializeSingleton() override;
  void Update() override;
  void Place(engine::Vector3 ground);
  bool IsSecondClickOnButton() const;
  void ShowPending();

  engine::Ref<engine::SceneObject> cursor_, prompt_, indicatorTemplate_;
  std::shared_ptr<PredefinedSquad> offer_;
  std::shared_ptr<Clicks> clicks_;  // while it waits
  engine::Vector2 shownFrom_;       // where the button was clicked, on the screen
  double shownAt_ = 0;
};

}  // namespace corvantis
