// A tutorial as a task: it runs one script, and offers the steps that scripts are made of.
//   Routine TutorialV2Radio(GenericTutorial& tutorial) { co_await tutorial.Show("", "radioFeed"); }
// An option names the step's text and voice; the empty one is the tutorial's own.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "tutorials/tutorialscript.h"
#include "tutorials/tutorialtarget.h"
#include "ui/state/managementpanels.h"
#include "units/tasks/itask.h"

namespace corvantis {

class TutorialManager;

class GenericTutorial final : public ITask {
 public:
  using Condition = std::function<bool()>;

  GenericTutorial(TutorialManager& manager, const TutorialScript& script) : manager_(manager), script_(script) {}

  std::string Id() const { return script_.id; }
  const TutorialScript& Script() const { return script_; }
  bool wasAskedFor = false;  // by a replay button or the console, not by a signal of the game

  // What a script and its condition remember of its last run.
  bool wasExecute = false;
  InfoType startingInfo = InfoType::NONE;
  engine::Ref<Unit> highlightedUnit;

  // Steps. One whose condition holds already is left out. Meanwhile the shade catches the pointer.
  // Explains the target, until the player confirms or there is nothing to explain any more.
  engine::Routine Show(std::string option, TutorialTarget target = {}, Condition isMoot = {});
  // Waits until the player has done it, with the target alone in reach. Without that the script ends; to a mark out of
  // sight the camera returns.
  engine::Routine Ask(std::string option, TutorialTarget target, Condition isDone);
  // With no text on the screen. It also waits for all that holds up a tutorial's start, such as a call.
  engine::Routine WaitUntil(Condition condition);
  // Without a height the camera keeps its own.
  engine::Routine LookAt(engine::Vector3 place, float height = 0);

  // What these do is undone when the script ends, however it ends.
  void Pause();
  void UnPause();
  void LockIncidents();
  void UnmergeScenes();  // each has its own mark on the map
  void OpenShade();      // the player may press all that is shown
  void Meanwhile(engine::Routine routine);
  void AtEnd(std::function<void()> action) { endSteps_.push_back(std::move(action)); }

  // What the script can't do without. Where it is missing, the script ends with a warning.
  template <class T>
  static T& Need(T* thing, const char* what) {
    return thing ? *thing : throw CantGoOn(what);
  }

  bool FitsTheMoment() const;  // its screen is shown, and its condition holds

 private:
  struct CantGoOn : std::runtime_error {
    using runtime_error::runtime_error;  // with what is missing; empty where the player has put that away
  };
  struct Step {
    std::string option;
    TutorialTarget target;
    Condition isOver;
    bool isPress;
  };

  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;
  void TaskEnded() override;
  void Abort() override { TaskEnded(); }
  void MyOnDestroy() override { endSteps_.clear(); }  // the game ends too
  bool MustWait() const;
  bool ShadeCatchesPointer() const;
  engine::Routine Run(Step step);

  TutorialManager& manager_;
  const TutorialScript& script_;
  std::vector<std::function<void()>> endSteps_;
  bool isShadeOpen_ = false;
};

}  // namespace corvantis
