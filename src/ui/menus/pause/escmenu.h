// The menu over a running game. While it is open a duty stands still.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "calendar/timecontroller.h"
#include "core/update/scenesingleton.h"

namespace engine {
class Button;
}  // namespace engine

namespace corvantis {

class PlayMenuPanelLoadGame;

class EscMenu final : public SceneSingleton<EscMenu> {
 public:
  static constexpr const char* typeName = "EscMenu";
  static void Describe(engine::Members<EscMenu>& members);

  // Opens or closes it, as the Escape key does. Nothing outside a game, while one is loading, and over a
  // summary: a game saved then would lose its career points, or go on though it is lost.
  static void Toggle();
  static bool IsEscActive();

 private:
  void Started() override;
  void Update() override;

  void WireSaves();
  void OpenInstead(PlayMenuPanelLoadGame* window);  // null: the buttons again
  void BlockSaving();
  void InitErrorReport();
  void SetOpen(bool open);
  void StopDuty(bool stop);
  void ExitGame();
  void AnswerClosing(bool& isAnswered);
  engine::Routine AskAfterIntermission();
  void Leave(const std::string& confirmKey, std::function<void()> leave);
  void KeepManagement();

  std::optional<StoppedClock> stoppedClock_;
  bool isSettling_ = false;  // from the end of a duty to the next management
  engine::Ref<engine::SceneObject> escPopUp_, popUp_;
  engine::Ref<PlayMenuPanelLoadGame> playMenuPanelLoadGame_, playMenuPanelSaveGame_;
  engine::Ref<engine::Button> backBtn_, saveBtn_, loadGame_, settingsBtn_, reportBugBtn_, goToMenuBtn_, exitGameBtn_;
};

}  // namespace corvantis
