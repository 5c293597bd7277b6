#include "flow/states/mainmenustate.h"

#include "flow/sceneloader.h"
#include "ui/menus/menuaudio.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {

void MainMenuState::OnStateEnter() {
  MenuAudio::instance->SetMusicVolume(1);
  MenuAudio::instance->SetBackgroundVolume(0, true);
  MenuAudio::instance->SetBackgroundVolume(1);
  MenuAudio::instance->SetAmbientPaused(false);
  SceneLoader::instance->LoadMenuScene([message = message_] {
    if (!message.empty()) PopUpWindow::CreateNotice(message);
  });
}

}  // namespace corvantis
