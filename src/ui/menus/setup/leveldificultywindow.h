// The last question before a game starts. For a free game it also leads to the window that customises it.
#pragma once
#include <functional>

#include "config/enums/dificulty.h"
#include "engine/scene/component.h"

namespace corvantis {

class CustomizeGameWindow;
struct MenuChoices;

class LevelDificultyWindow final : public engine::Component {
 public:
  static constexpr const char* typeName = "LevelDificultyWindow";
  static void Describe(engine::Members<LevelDificultyWindow>& members);

  engine::Event<Dificulty> Chosen;  // a first-time player has by then also said how units are sent

  // A copy of the layout SetupChoice.
  static void FillLabel(engine::SceneObject& label, Dificulty dificulty, bool isChosen, std::function<void()> choose);

  // For the set-up of another game.
  void Reset(bool isCustomizable);
  void Show();
  void AddCustomization(MenuChoices& choices) const;

 private:
  bool isCustomizable_ = false;
  engine::Ref<CustomizeGameWindow> customizeGameWindow_;
  engine::Ref<engine::SceneObject> choice_;  // the template
};

// Asks a first-time player how units are to be sent.
void AfterControlsAreChosen(const std::function<void()>& goOn);

}  // namespace corvantis
