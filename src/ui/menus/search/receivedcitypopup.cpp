#include "ui/menus/search/receivedcitypopup.h"

#include "city/search/foundcity.h"
#include "core/text/lxmanager.h"
#include "ui/menus/play/playmenu.h"
#include "ui/menus/search/playmenupanelsearch.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {

void ReceivedCityPopUp::Show(const FoundCity& city) {
  PopUpWindow::CreatePopUpWindow(
      {.text = LXManager::GetFormat("text.menu.receivedCity", city.GetCityName()),
       .confirmationEvent =
           [city] { static_cast<PlayMenuPanelSearch&>(*PlayMenu::instance->searchPanel).ChooseCity(city); },
       .cancelText = "No"});
  PopUpWindow::ShowToggle();
}

}  // namespace corvantis
