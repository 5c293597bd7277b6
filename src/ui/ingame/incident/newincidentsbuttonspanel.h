#pragma once
#include "calendar/timecontroller.h"
#include "engine/scene/component.h"

namespace engine {
class AudioSource;
class Button;
class Ring;
class Toggle;
}  // namespace engine

namespace corvantis {

class Scene;
class UISceneIcon;

// What wants the player now: a call that rings, one that goes on behind a closed panel, scenes not yet looked at.
// Beside them stand the switch to the overview of the districts, and the button that hides all but a ringing call.
class NewIncidentsButtonsPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "NewIncidentsButtonsPanel";
  static void Describe(engine::Members<NewIncidentsButtonsPanel>& members);

 private:
  void Created() override;
  void Update() override;
  void ShowCall();
  void ShowUnseenScenes();
  void NotifyNewScene(Scene& scene);
  void BossModeToggle(bool on);
  void ShowHideBotClick();

  engine::Ref<Scene> oldestUnseen_;
  engine::Ref<engine::Button> newCallButton_, returnToCallButton_, newIncidentButton_, showHideBot_;
  engine::Ref<engine::Toggle> bossToggle_;
  engine::Ref<engine::Ring> callAlertRing_;
  engine::Ref<UISceneIcon> sceneIcon_;
  engine::Ref<engine::AudioSource> notifySound_;
  bool isBarShown_ = true;
  PassingPause pause_;  // while the districts are looked at
};

}  // namespace corvantis
