#include "ui/menus/play/playmenu.h"

#include "engine/ui/canvasgroup.h"
#include "ui/menus/map/menubackdrop.h"
#include "ui/menus/setup/districtsviewscenariopanel.h"
#include "ui/menus/setup/districtsviewselectpanel.h"
#include "ui/room/menu/menuroom.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void PlayMenu::Describe(engine::Members<PlayMenu>& m) {
  m.Base<Component>()("playMenuPanel", &PlayMenu::playMenuPanel_)("campaignPanel", &PlayMenu::campaignPanel);
  m("searchPanel", &PlayMenu::searchPanel)("loadGamePanel", &PlayMenu::loadGamePanel);
  m("districtsViewPanel", &PlayMenu::districtsViewPanel_)("scenarioView", &PlayMenu::scenarioView_);
  m("scenariosPanel", &PlayMenu::scenariosPanel)("splash", &PlayMenu::splash_);
}
REGISTER_TYPE(PlayMenu);

void PlayMenu::InitializeSingleton() {
  opened_ = {playMenuPanel_};
  for (PlayMenuPanel* panel : Object().GetAllInChildren<PlayMenuPanel>(true))
    panel->WentBack.Add(this, &PlayMenu::PreviousPanel);
  StartRoutine(Fade(splash_, 0));
}

void PlayMenu::SetPanel(PlayMenuPanel& panel) {
  opened_.back()->SetActive(false);
  Open(*opened_.emplace_back(&panel.Object()));
}

void PlayMenu::PreviousPanel() {
  opened_.back()->SetActive(false);
  opened_.pop_back();
  Open(*opened_.back());
}

void PlayMenu::Open(engine::SceneObject& panel) {
  panel.SetActive(true);
  const bool hasMap = &panel == &districtsViewPanel_->Object() || &panel == &scenarioView_->Object();
  MenuBackdrop::instance->Show(hasMap ? MenuView::NOTHING : opened_.size() == 1 ? MenuView::ROOM : MenuView::GLOBE);
}

void PlayMenu::ShowDistricts(ChosenCity city) {
  SetPanel(*districtsViewPanel_);
  if (!districtsViewPanel_->Activate(std::move(city))) PreviousPanel();
}

void PlayMenu::ShowScenario(ScenarioData scenario) {
  SetPanel(*scenarioView_);
  if (!scenarioView_->Activate(std::move(scenario))) PreviousPanel();
}

}  // namespace corvantis
