// The first screen: the game's name and version, and the way out.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/line.h"
#include "engine/ui/text.h"

namespace corvantis {

class StartScreen final : public engine::Component {
 public:
  static constexpr const char* typeName = "StartScreen";
  static void Describe(engine::Members<StartScreen>& members);

  static constexpr const char* SCENE = "MainMenuSceneAndroid";
  static void DefineScene();

 private:
  void Created() override;
  void RectChanged() override;

  engine::Ref<engine::Column> menu_;
  engine::Ref<engine::Text> version_;
  engine::Ref<engine::Button> quitButton_;
};

}  // namespace corvantis
