#include "ui/menus/setup/leveldificultywindow.h"

#include "config/config.h"
#include "core/audio/buttonassignment.h"
#include "engine/ui/button.h"
#include "engine/ui/icon.h"
#include "ui/menus/setup/customizegamewindow.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

struct DificultyLabel {
  Dificulty dificulty;
  const char* icon;
};

constexpr DificultyLabel DIFICULTY_LABELS[] = {{Dificulty::EASY, "weather-sunny"},
                                               {Dificulty::NORMAL, "weather-partlycloudy"},
                                               {Dificulty::HARD, "weather-rainy"},
                                               {Dificulty::EXPERT, "weather-lightning"}};

}  // namespace

void LevelDificultyWindow::Describe(engine::Members<LevelDificultyWindow>& m) {
  using W = LevelDificultyWindow;
  m.Base<Component>()("customizeGameWindow", &W::customizeGameWindow_)("choice", &W::choice_);
}
REGISTER_TYPE(LevelDificultyWindow);

void LevelDificultyWindow::Reset(bool isCustomizable) {
  isCustomizable_ = isCustomizable;
  Part(Object(), "customizeBtn").SetActive(isCustomizable);
  if (isCustomizable) customizeGameWindow_->Reset();
}

void LevelDificultyWindow::Show() {
  Repeat(*choice_, DIFICULTY_LABELS, [this](engine::SceneObject& row, const DificultyLabel& label) {
    row.name = engine::NameOf(label.dificulty);
    SetText(row, "name", "text.menu.difficulty." + row.name);
    SetText(row, "description", "text.menu.difficultyDescription." + row.name);
    Part<engine::Icon>(row, "emblem").SetName(label.icon);
    ButtonAssignment::Assign(*row.Get<engine::Button>(), [this, label] { Choose(label.dificulty); });
  });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "cancelBtn"), [this] { Object().SetActive(false); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "customizeBtn"), [this] { customizeGameWindow_->Show(); });
  Object().SetActive(true);
}

void LevelDificultyWindow::Choose(Dificulty dificulty) {
  const auto chosen = [this, dificulty] { Chosen(dificulty); };
  if (Config::instance().playerConfig.preferredControlsTypeChosen)
    chosen();
  else
    PopUpWindow::CreateControlsSelectPopUp(chosen, chosen);
}

void LevelDificultyWindow::AddCustomization(MenuChoices& choices) const {
  if (isCustomizable_) customizeGameWindow_->PreparDataStatic(choices);
}

}  // namespace corvantis
