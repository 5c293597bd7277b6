// Runs the tutorials, one at a time, and owns what they are seen and heard by. A game without screens has none.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "calendar/timecontroller.h"
#include "catalogue/objecttype.h"
#include "core/update/scenesingleton.h"
#include "tutorials/generictutorial.h"

namespace engine {
class AudioSource;
}

namespace corvantis {

class TaskExecuter;
class TutorialHighlight;
class TutorialPanel;

class TutorialManager final : public SceneSingleton<TutorialManager> {
 public:
  static constexpr const char* typeName = "TutorialManager";
  static void Describe(engine::Members<TutorialManager>& members);

  // Whether signals of the game start tutorials: for a person who plays, not for scripts and tests.
  static inline bool hearsSignals = false;

  // For a signal: unless it is unwanted, was seen before, or doesn't fit the moment. True where it was queued.
  bool StartTutorial(std::string_view id, bool checkIfHasBeenStarted = true);
  // Whether it was seen or not, and it isn't noted as seen.
  bool StartTutorialFromConsole(std::string_view id);
  // Skips the running one and all that wait.
  void AbortTutorial();

  const std::vector<std::shared_ptr<GenericTutorial>>& GetTutorials() const { return tutorials_; }
  GenericTutorial* Current() const;

  engine::Ref<Scene> lastShootoutScene;
  ObjectType newSquadType = ObjectType::POLICE;  // or MEDICAL or FIRE: which squad the long lesson puts together

  // For the steps.
  TutorialPanel& Panel() const { return *panel_; }
  TutorialHighlight& Highlight() const { return *highlight_; }
  void SetTutorialOption(const std::string& option, const GenericTutorial& tutorial, bool showConfirmButton);
  void HideStep();
  void PauseGame();
  void UnPauseGame() { mustUnPause_ = true; }  // as soon as the clock allows it
  // By the loading screen, a film or the Esc menu: the tutorial waits unseen.
  bool IsCovered() const;

 private:
  void InitializeSingleton() override;
  void Update() override;
  std::shared_ptr<GenericTutorial> Find(std::string_view id) const;
  bool ActivateTutorial(const std::shared_ptr<GenericTutorial>& tutorial, bool wasAskedFor);
  void DropTutorials();
  void TutorialsEnded();
  void Speak(const std::string& clipName);
  bool MayStart(const std::string& id, bool checkIfHasBeenStarted) const;

  std::vector<std::shared_ptr<GenericTutorial>> tutorials_;
  engine::Ref<TaskExecuter> exec_;
  engine::Ref<TutorialPanel> panel_;
  engine::Ref<TutorialHighlight> highlight_;
  engine::Ref<engine::AudioSource> audioSource_;
  PassingPause pause_;
  bool mustUnPause_ = false;
  bool areOn_ = true;  // in the player's options, in the last frame
};

}  // namespace corvantis
