// The opening film. Any key or click ends it; then the logo covers the screen while the menu comes.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
class VideoPlayer;
}  // namespace engine

namespace corvantis {

class SplashScreen final : public engine::Component {
 public:
  static constexpr const char* typeName = "SplashScreen";
  static void Describe(engine::Members<SplashScreen>& members);

  // How the program opens: with the film, or with the menu where nobody would watch one or a script is waiting.
  static void Open();
  static void Show();

 private:
  void Started() override;
  void Update() override;
  engine::Routine PlayVideo();
  engine::Routine LoadMenu();

  engine::Ref<engine::VideoPlayer> videoPlayer_;
  engine::Ref<engine::CanvasGroup> logoCover_, opening_;
};

}  // namespace corvantis
