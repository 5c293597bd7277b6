#include "ui/menus/play/playmenupanelmain.h"

#include <algorithm>

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/app/application.h"
#include "engine/ui/controls/button.h"
#include "flow/gameflow.h"
#include "level/saves/gamesaves.h"
#include "ui/menus/credits/credits.h"
#include "ui/menus/options/optionspanel.h"
#include "ui/menus/play/playmenu.h"
#include "ui/menus/play/playmenupanel.h"
#include "ui/menus/saves/savedgametag.h"
#include "ui/menus/scenarios/playmenupanelscenarios.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

void OpenCampaigns() { PlayMenu::instance->SetPanel(*PlayMenu::instance->campaignPanel); }

}  // namespace

void PlayMenuPanelMain::Describe(engine::Members<PlayMenuPanelMain>& m) { m.Base<Component>(); }
REGISTER_TYPE(PlayMenuPanelMain);

void PlayMenuPanelMain::Created() {
  Wire("campaignBtn", OpenCampaigns);
  Wire("freeGameBtn", [] { PlayMenu::instance->SetPanel(*PlayMenu::instance->searchPanel); });
  Wire("scenariosBtn", [] { PlayMenu::instance->SetPanel(*PlayMenu::instance->scenariosPanel); });
  Wire("loadBtn", [] { PlayMenu::instance->SetPanel(*PlayMenu::instance->loadGamePanel); });
  Wire("optionsBtn", OptionsPanel::Activate);
  Wire("creditsBtn", Credits::ShowCredits);
  Wire("exitButton", [] { engine::Application::Current()->Quit(); });
  LXManager::OnLanguageChanged.Add(this, &PlayMenuPanelMain::ShowSaves);
}

void PlayMenuPanelMain::Wire(std::string_view button, std::function<void()> action) {
  ButtonAssignment::Assign(Part<engine::Button>(Object(), button), std::move(action));
}

void PlayMenuPanelMain::ShowSaves() {
  const std::vector<SaveData> saves = GameSaves::NewestFirst();
  const auto save = std::ranges::find_if(saves, [](const SaveData& one) { return one.IsValid() && !one.isWon; });
  if (save != saves.end())
    OfferToContinue(*save);
  else
    Offer("text.descriptions.WhiteButtonText_CampaignBtn_MainButtons_PlayMenuPanel_Canvas",
          LXManager::Get("text.menu.campaignDetails"), OpenCampaigns);
  Part(Object(), "campaignBtn").SetActive(save != saves.end());
  Part(Object(), "loadBtn").SetActive(!saves.empty());
  SetText(Object(), "medalCount", PlayMenuPanelScenarios::MedalsText());
  SetText(Object(), "saveCount",
          LXManager::GetFormat(saves.size() == 1 ? "text.menu.oneSave" : "text.menu.saves", saves.size()));
}

void PlayMenuPanelMain::OfferToContinue(const SaveData& save) {
  Offer("text.descriptions.Text_ContinueBtn_MainButtons_PlayMenuPanel_Canvas",
        LXManager::GetFormat("text.menu.continueDetails", CityOfSave(save), save.dutyNumber + 1, WhenSaved(save)),
        [path = GameSaves::PathOf(save)] { LoadSave(path, true); });
}

void PlayMenuPanelMain::Offer(const char* title, const std::string& details, std::function<void()> action) {
  SetText(Object(), "playBtnText", title);
  SetText(Object(), "playBtnDetails", details);
  Wire("playBtn", std::move(action));
}

}  // namespace corvantis
