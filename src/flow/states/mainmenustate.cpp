#include "flow/states/mainmenustate.h"

#include "flow/sceneloader.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {

void MainMenuState::OnStateEnter() {
  SceneLoader::instance->LoadMenuScene([message = message_] {
    if (!message.empty()) PopUpWindow::CreateNotice(message);
  });
}

}  // namespace corvantis
