#include "ui/menus/setup/careerstagewindow.h"

#include "config/careerconfig.h"
#include "config/config.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/icon.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr CareerStage CAREER_STAGES[] = {CareerStage::JUNIOR, CareerStage::MIDDLE, CareerStage::SENIOR,
                                         CareerStage::PRINCIPAL};

CareerStage HighestUnlocked() {
  const CareerConfig& config = *Config::instance().devConfig.careerConfig;
  if (config.unlockAllCareerStages) return CareerStage::PRINCIPAL;
  const auto progress = GameSaves::LoadGlobalProgress();
  return std::max(progress ? progress->maxUnlockedCareerStage : CareerStage::JUNIOR, config.entryCareerStage);
}

std::string HowToUnlock(CareerStage stage) {
  return LXManager::Get(stage == CareerStage::PRINCIPAL ? "text.menu.lastStageLocked" : "text.menu.stageLocked");
}

}  // namespace

void CareerStageWindow::Describe(engine::Members<CareerStageWindow>& m) {
  m.Base<Component>()("choice", &CareerStageWindow::choice_);
}
REGISTER_TYPE(CareerStageWindow);

std::string CareerStageWindow::NameOf(CareerStage stage) {
  return LXManager::Get(engine::Format("text.menu.stage.{0}", engine::NameOf(stage)));
}

void CareerStageWindow::Show(std::optional<CareerStage> chosen) {
  Repeat(*choice_, CAREER_STAGES,
         [=, this, highest = HighestUnlocked()](engine::SceneObject& label, CareerStage stage) {
           FillLabel(label, stage, stage > highest);
           label.Get<engine::Toggle>()->SetOn(stage == chosen);
         });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "cancelBtn"), [this] {
    Object().SetActive(false);
    Cancelled();
  });
  Object().SetActive(true);
}

void CareerStageWindow::FillLabel(engine::SceneObject& label, CareerStage stage, bool isLocked) {
  const auto* milestone = Config::instance().devConfig.careerConfig->MilestoneOf(stage);
  label.name = engine::NameOf(stage);
  SetText(label, "name", NameOf(stage));
  SetText(label, "description",
          isLocked ? HowToUnlock(stage)
                   : LXManager::GetFormat("text.menu.stageDescription." + label.name,
                                          milestone ? milestone->initialCareerPoints : 0));
  Part<engine::Icon>(label, "emblem").SetName(isLocked ? "lock" : "school");
  label.Get<engine::Button>()->SetInteractable(!isLocked);
  ButtonAssignment::Assign(*label.Get<engine::Button>(), [this, stage] {
    Object().SetActive(false);
    OnSelect(stage);
  });
}

}  // namespace corvantis
