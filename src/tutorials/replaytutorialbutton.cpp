#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/button.h"
#include "tutorials/scripts/situation.h"
#include "tutorials/tutorialmanager.h"

namespace corvantis {

// Plays a tutorial again: the one that it names, that of the management's open tab, or that of the choice of districts.
class ReplayTutorialButton final : public engine::Component {
 public:
  static constexpr const char* typeName = "ReplayTutorialButton";
  static void Describe(engine::Members<ReplayTutorialButton>& m) {
    m.Base<Component>()("tutorialToRun", &ReplayTutorialButton::tutorialToRun_);
    m("explainsTab", &ReplayTutorialButton::explainsTab_);
  }

 private:
  void Created() override;
  std::string GetTutorialToRun() const;

  std::string tutorialToRun_;
  bool explainsTab_ = false;  // it hides on one that has no tutorial
};
REGISTER_TYPE(ReplayTutorialButton);

void ReplayTutorialButton::Created() {
  ButtonAssignment::Assign(*Object().Get<engine::Button>(),
                           [this] { TutorialManager::instance->StartTutorialFromConsole(GetTutorialToRun()); });
  if (explainsTab_)
    Situation::Panels().InfoToggled.Add(
        this, [this](InfoType tab) { Object().SetActive(Situation::TutorialOfTab(tab) != nullptr); });
}

std::string ReplayTutorialButton::GetTutorialToRun() const {
  if (explainsTab_) return Situation::TutorialOfTab(Situation::OpenTab());
  return tutorialToRun_.empty() ? Situation::TutorialOfAddingDistricts() : tutorialToRun_;
}

}  // namespace corvantis
