/*
 * Checks what one click on an assigned button sets off, by writing each step into a string and
 * comparing the order.
 */
#include "core/audio/buttonassignment.h"

#include <gtest/gtest.h>

#include "engine/ui/controls/button.h"

namespace corvantis {
namespace {

TEST(ButtonAssignment, TheLastActionRunsThenItsSoundThenTheNotice) {
  const struct {
    ClickType type;
    bool condition;
    std::string heard;
  } cases[] = {
      {ClickType::NORMAL, true, "action sound1 clicked"},
      {ClickType::BUY, false, "action clicked"},
      {ClickType::SHOW, false, "action sound2 clicked"},
      {ClickType::NONE, true, "action clicked"},
  };
  for (const auto& [type, condition, expected] : cases) {
    std::string heard;
    engine::Button button;
    ButtonAssignment::SoundAsked.Add(
        &button, [&](ClickType sound) { heard += "sound" + std::to_string(static_cast<int>(sound)) + " "; });
    ButtonAssignment::ButtonClicked.Add(&button, [&] { heard += "clicked"; });
    // The second assignment must take the place of this one; if both ran, the text would begin
    // with replaced.
    ButtonAssignment::Assign(button, [&] { heard += "replaced "; });
    ButtonAssignment::Assign(
        button, [&] { heard += "action "; }, type, [sounds = condition] { return sounds; });
    button.Clicked();
    EXPECT_EQ(heard, expected);
  }
}

}  // namespace
}  // namespace corvantis
