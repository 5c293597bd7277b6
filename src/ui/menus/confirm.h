#pragma once
#include <functional>
#include <string>

#include "ui/toolkit/popupwindow.h"

namespace corvantis {

// Asks before something is lost; the other answer is "Cancel".
inline void Confirm(std::string questionKey, std::string confirmKey, std::function<void()> action) {
  PopUpWindow::CreatePopUpWindow(
      {.text = std::move(questionKey),
       .confirmationEvent = std::move(action),
       .confirmationText = std::move(confirmKey),
       .cancelText = "text.descriptions.Text_CancelBtn_Buttons_Canvas_UIRoot (AddDistricts)"});
}

}  // namespace corvantis
