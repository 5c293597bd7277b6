#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/button.h"
#include "tutorials/scripts/situation.h"
#include "tutorials/tutorialids.h"
#include "tutorials/tutorialmanager.h"

namespace corvantis {

// Plays a tutorial again: the one that it names, or else that of the management's tab or of the choice of districts.
class ReplayTutorialButton final : public engine::Component {
 public:
  static constexpr const char* typeName = "ReplayTutorialButton";
  static void Describe(engine::Members<ReplayTutorialButton>& m) {
    m.Base<Component>()("tutorialToRun", &ReplayTutorialButton::tutorialToRun_);
  }

 private:
  void Created() override {
    ButtonAssignment::Assign(*Object().Get<engine::Button>(), [this] { ReplayTutorial(); });
  }
  void ReplayTutorial() const;
  std::string GetTutorialToRun() const;

  std::string tutorialToRun_;
};
REGISTER_TYPE(ReplayTutorialButton);

void ReplayTutorialButton::ReplayTutorial() const {
  TutorialManager::instance->AbortTutorial();
  TutorialManager::instance->StartTutorialFromConsole(GetTutorialToRun());
}

// With the panels out of the way, the player is placing squads.
std::string ReplayTutorialButton::GetTutorialToRun() const {
  if (!tutorialToRun_.empty()) return tutorialToRun_;
  if (Situation::IsShown(TutorialScreen::ADD_DISTRICTS)) return Situation::TutorialOfAddingDistricts();
  const char* ofTab = Situation::TutorialOfTab(Situation::OpenTab());
  return ofTab ? ofTab : TUTORIAL_V2_DEPLOY_TIP;
}

}  // namespace corvantis
