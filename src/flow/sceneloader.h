// Changes the scene, and knows how far the loading of a game has come. It outlives the scenes.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/update/scenesingleton.h"
#include "flow/gameflow.h"

namespace corvantis {

class SceneLoader final : public SceneSingleton<SceneLoader> {
 public:
  Screens screens = Screens::ALL;

  // Each takes the place of a change that is still waiting, and runs `then` in the new scene.
  void LoadGameScene(std::function<void()> then);
  void LoadMenuScene(std::function<void()> then);

  // From LoadGameScene until the player enters the game or leaves it.
  bool IsLoading() const { return isLoading_; }
  // The game is ready: HideLoader will run this.
  void AllowSceneActivation(std::function<void()> activateFunc) { activateFunc_ = std::move(activateFunc); }
  bool CanActivate() const { return activateFunc_ != nullptr; }
  // The loading screen's Start; nothing before the game is ready.
  void HideLoader();

  // When the system is short of memory: gives back what isn't used, once a minute at most.
  void OnLowMemory();
  static std::string GetNumbers(std::string_view input);  // its digits in their order

 private:
  void InitializeSingleton() override;
  void Destroyed() override;
  void LoadScene(const std::string& scene, std::function<void()> then);
  void SetLoading(bool isLoading);

  bool isLoading_ = false;
  std::function<void()> activateFunc_;
  int loads_ = 0;
  double previousOnLowMemoryInvokeTime_ = 0;
  int countOnLowMemory_ = 0;
};

}  // namespace corvantis
