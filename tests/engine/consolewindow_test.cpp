/*
 * Drives the console's window by keys, typed text and touches and reads back what its widgets
 * show. The fixture builds the layout named Console into the canvas and draws a first frame. Log
 * messages become lines in the window, even those from before it was opened.
 */
#include "engine/console/consolewindow.h"

#include "engine/console/console.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/widgettest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ConsoleWindowTest : public WidgetTest {
 protected:
  ConsoleWindowTest() {
    layouts = std::make_unique<Layouts>(folder.Path());
    canvas = layouts->Build("Console");
    Frame();
  }

  const std::string& Line() { return Part<TextField>("field").GetText(); }
  // The frame comes first so that fresh messages have reached the widgets. Inactive lines are left
  // out.
  std::vector<std::string> Logged() {
    Frame();
    std::vector<std::string> lines;
    for (const auto& line : canvas->Find("content")->Children())
      if (line->IsActive()) lines.push_back(line->Get<Text>()->GetText());
    return lines;
  }

  Console console;
};

TEST_F(ConsoleWindowTest, CommandsAreCompletedRunAndRecalled) {
  // Being static, it can be used by the commands without a capture. It also keeps its value if the
  // test is repeated in one process, so it must be cleared.
  static std::string said;
  said.clear();
  console.Add("SayHello", "", [](std::string name) { said += "hello " + name + ";"; });
  console.Add("SayGoodbye", "", [] { said += "goodbye;"; });
  const ConsoleWindow& window = *canvas->Get<ConsoleWindow>();
  Log("before it was opened");
  EXPECT_FALSE(window.IsOpen());
  Keys({'`'});
  EXPECT_TRUE(window.IsOpen());

  Type("Sa");
  EXPECT_EQ(Part<Text>("suggestions").GetText(), "SayGoodbye   SayHello   ");
  Keys({keys::TAB});
  // Both commands still match, and they agree only on "Say".
  EXPECT_EQ(Line(), "Say");
  Type("H");
  Keys({keys::TAB});
  EXPECT_EQ(Line(), "SayHello ");
  Type("Jürgen");
  Keys({keys::RETURN});
  EXPECT_EQ(Line(), "");
  Type("SayGoodbye");
  // The first step up recalls SayGoodbye, the second SayHello Jürgen, which then runs again.
  Keys({keys::RETURN, keys::UP, keys::UP, keys::RETURN});
  EXPECT_EQ(said, "hello Jürgen;goodbye;hello Jürgen;");
  Keys({keys::UP, keys::DOWN});
  EXPECT_EQ(Line(), "");
  Type("Nonsense");
  Keys({keys::RETURN});
  EXPECT_THAT(Logged(), ElementsAre("before it was opened", "> SayHello Jürgen", "> SayGoodbye", "> SayHello Jürgen",
                                    "> Nonsense", HasSubstr("There is no command")));
  Keys({'`'});
  EXPECT_FALSE(window.IsOpen());
  EXPECT_FALSE(input.IsKeyboardTaken());
  console.Show();
  EXPECT_TRUE(window.IsOpen());
  EXPECT_TRUE(input.IsKeyboardTaken());
}

TEST_F(ConsoleWindowTest, FourFingersOpenItAfterASecond) {
  const auto hold = [&](int fingers, double seconds) {
    // Fingers above the wanted number are reported as lifted, which ends touches left from the
    // call before.
    for (int finger = 1; finger <= 4; ++finger) input.MoveTouch(finger, {50.f * finger, 50}, finger <= fingers);
    for (const double end = TheClock().Time() + seconds; TheClock().Time() < end;) Frame();
    return canvas->Get<ConsoleWindow>()->IsOpen();
  };
  // The wait carries over from one call to the next while four fingers stay down. Three fingers
  // start it anew, so the first 0.8 seconds don't count towards the second 0.8; the last two calls
  // do add up, as 0.8 + 0.4 exceeds one second.
  EXPECT_FALSE(hold(4, 0.8));
  EXPECT_FALSE(hold(3, 0.1));
  EXPECT_FALSE(hold(4, 0.8));
  EXPECT_TRUE(hold(4, 0.4));
}

TEST_F(ConsoleWindowTest, OldLinesMakeRoom) {
  Keys({'`'});
  for (int i = 0; i < 1000; ++i) {
    Log("line " + std::to_string(i));
    if (i % 100 == 0) Frame();
  }
  const std::vector<std::string> lines = Logged();
  EXPECT_LE(lines.size(), 300u);
  EXPECT_EQ(lines.back(), "line 999");
  EXPECT_NEAR(Part<ScrollView>("view").Part(Axis::VERTICAL), 1, 0.001);
}

}  // namespace
}  // namespace engine
