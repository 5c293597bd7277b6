// The menu over a running game. While it is open a duty stands still.
#pragma once
#include <functional>
#include <string>

#include "core/update/scenesingleton.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class EscMenu final : public SceneSingleton<EscMenu> {
 public:
  static constexpr const char* typeName = "EscMenu";
  static void Describe(engine::Members<EscMenu>& members);

  // Opens or closes it, as the Escape key does. Nothing outside a game and while one is loading.
  static void Toggle();
  static bool IsEscActive();

 private:
  void Started() override;
  void Update() override;
  void LateUpdate() override;

  void SetOpen(bool open);
  void StopDuty(bool stop);
  void Leave(const std::string& confirmKey, std::function<void()> leave);
  void AskToLeave(const std::string& questionKey, const std::string& confirmKey, std::function<void()> leave);

  bool wasPaused_ = false;
  bool escapeIsTaken_ = false;  // by a window that stood in front of it when the frame began
  engine::Ref<engine::SceneObject> escPopUp_;
  engine::Ref<engine::Button> backBtn_, goToMenuBtn_, exitGameBtn_;
};

}  // namespace corvantis
