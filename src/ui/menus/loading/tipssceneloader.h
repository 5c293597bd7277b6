// Covers the screen while a city is being built, and until the player enters the game.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Bar;
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class TipsSceneLoader final : public engine::Component {
 public:
  static constexpr const char* typeName = "TipsSceneLoader";
  static void Describe(engine::Members<TipsSceneLoader>& members);

 private:
  void Started() override;
  engine::Routine Run();
  void ShowLevel();
  void ShowProgress();
  void SwapCancelStartButtons();

  engine::Ref<engine::Text> city_, details_, loadingInfo_;
  engine::Ref<engine::Bar> loadingBar_;
  engine::Ref<engine::Button> startButton_, cancelButton_;
};

}  // namespace corvantis
