/*
 * Uses text fields as a player would, with clicks, drags, typed text and keys, and checks their
 * text, caret, events and place. Typed text and pressed keys are separate inputs: Type writes
 * characters, while Keys gives commands such as moving, erasing or submitting. The fixture builds
 * three fields and records what they announce in order; fields that a test builds itself aren't
 * recorded, so those are read directly.
 */
#include "engine/ui/controls/textfield.h"

#include <SDL2/SDL_keyboard.h>

#include "engine/graphics/window.h"
#include "engine/input/clipboard.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/widgettest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TextFieldTest : public WidgetTest {
 protected:
  TextFieldTest() {
    Build(
        "<TextField name='city' style='field' left='100' top='100' width='200'>"
        "  <Text name='placeholder' style='fieldHint' text='Search'/></TextField>"
        "<TextField name='secret' style='field' left='100' top='200' width='200' kind='PASSWORD'/>"
        "<TextField name='story' style='field' left='100' top='300' width='200' height='100' hasLines='true'>"
        "  <Text name='placeholder' style='fieldHint' wrap='true' vertical='TOP' top='8' bottom='8'/></TextField>");
    for (const char* name : {"city", "secret", "story"}) {
      TextField& field = Part<TextField>(name);
      // All events go into one list, with a plain text for a change and a prefix for the others,
      // so that their order can be checked too.
      field.Changed.Add(&recorder_, [this](const std::string& text) { heard.push_back(text); });
      field.Submitted.Add(&recorder_, [this](const std::string& text) { heard.push_back("submitted " + text); });
      field.Ended.Add(&recorder_, [this](const std::string& text) { heard.push_back("ended " + text); });
    }
  }
  // Hands the list over and empties it, so each check sees only what happened since the last one.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;

 private:
  Subscriber recorder_;
};

TEST_F(TextFieldTest, WhoWritesSeesTheWholeField) {
  Build(
      "<ScrollView style='scrollView' left='100' top='100' width='200' height='300'>"
      "  <Column name='content' left='0' right='0' top='0'>"
      "    <Rectangle height='250'/><TextField name='notes' style='field' height='100'/></Column></ScrollView>");
  // The field reaches from 350 to 450, but the view ends at 400, so the click lands on its visible
  // part. The content is 350 high and can scroll by 50.
  PointAt(200, 380);
  Press(true), Press(false);
  // Scrolling on the press would move the field away under the pointer and change which place was
  // clicked. It waits for the first typed letter.
  EXPECT_EQ(Place("notes"), "100 350 200 100");  // still under the pointer
  Type("a");
  EXPECT_EQ(Place("notes"), "100 300 200 100");
}

TEST_F(TextFieldTest, ItsRulesHoldBeforeItIsFirstShown) {
  Build("<TextField name='note' style='field' active='false' hasLines='true' limit='3'/>");
  Part<TextField>("note").SetText("a\nbc");
  // The line break counts towards the limit of 3, so "c" is dropped. The field has never been
  // active, yet lines and limit already apply.
  EXPECT_EQ(Part<TextField>("note").GetText(), "a\nb");
}

TEST_F(TextFieldTest, OnlyWritingIsForAnInputMethod) {
  // The window has to live through the test, since SDL's text input is switched on and off with
  // it.
  const Window window({.title = "test", .offscreen = true});
  EXPECT_FALSE(SDL_IsTextInputActive());
  Click("city");
  EXPECT_TRUE(SDL_IsTextInputActive());
  Keys({keys::ESCAPE});
  EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(TextFieldTest, WritingKeepsTheKeysFromTheGame) {
  EXPECT_EQ(layouts->Problems(), 0);
  TextField& city = Part<TextField>("city");
  const Text& placeholder = Part<Text>("placeholder");
  // No field has the keyboard yet, so this must not turn up in any of them.
  Type("lost");
  Click("city");
  EXPECT_TRUE(input.IsKeyboardTaken());
  Type("Mal");
  Type("mö");
  EXPECT_FALSE(placeholder.IsEnabled());
  Keys({'w', keys::RETURN});
  // While a field is written in, the game doesn't see its keys. Return submits but doesn't end the
  // writing, so "ended" comes only with the click elsewhere.
  EXPECT_FALSE(input.WasKeyPressed('w'));
  EXPECT_THAT(Heard(), ElementsAre("Mal", "Malmö", "submitted Malmö"));
  PointAt(900, 900);
  Press(true);
  EXPECT_THAT(Heard(), ElementsAre("ended Malmö"));
  EXPECT_FALSE(input.IsKeyboardTaken());

  // A change that is told to nobody leaves no entry, so the next one heard is "Oslox".
  city.SetText("Oslo", Tell::NOBODY);
  Click("city");
  Type("x");
  // In this style Escape ends the writing and keeps what was written; an inline field goes back to
  // its old text.
  Keys({keys::ESCAPE});
  EXPECT_THAT(Heard(), ElementsAre("Oslox", "ended Oslox"));
  EXPECT_FALSE(input.WasKeyPressed(keys::ESCAPE));
  city.SetText("");
  EXPECT_TRUE(placeholder.IsEnabled());
}

TEST_F(TextFieldTest, ANameThatIsChangedInItsPlaceComesBackWithEscape) {
  Build("<TextField name='squad' style='inlineField' text='Squad 1' left='100' top='400' width='200'/>");
  Click("squad");
  Type("x");
  Keys({keys::ESCAPE});
  EXPECT_EQ(Part<TextField>("squad").GetText(), "Squad 1");
}

TEST_F(TextFieldTest, ThePointerChoosesThePlace) {
  TextField& city = Part<TextField>("city");
  city.SetText("Bad Zwischenahn");
  PointAt(110, 120);  // before the first letter
  Press(true);
  Press(false);
  // A press left of the first letter chooses the start, and one right of the last letter the end.
  EXPECT_EQ(city.Caret(), 0u);
  PointAt(290, 120);
  Press(true);
  EXPECT_EQ(city.Caret(), city.GetText().size());
  // The drag goes on outside the field, which starts at 100, and selects back to the first letter.
  PointAt(90, 120);
  Press(false);
  Type("Ulm");  // over all that was dragged across
  EXPECT_EQ(city.GetText(), "Ulm");

  // A text that is too long moves along with the caret.
  city.SetText("Llanfairpwllgwyngyllgogerychwyrndrobwllllantysiliogogogoch");
  Keys({keys::END});
  PointAt(298, 120);
  Press(true);
  EXPECT_EQ(city.Caret(), city.GetText().size());
  PointAt(113, 120);
  // Only what was visible between the two points is selected, as the start of the name is out of
  // sight on the left. If the text hadn't moved, the drag would have taken nearly all of it.
  Press(false);
  Keys({keys::DELETE});
  EXPECT_GT(city.GetText().size(), 25u);
  // Brings the start back into sight, so the same point now means the first letter.
  Keys({keys::HOME});
  PointAt(113, 120);
  Press(true);
  Press(false);
  EXPECT_EQ(city.Caret(), 0u);
}

TEST_F(TextFieldTest, AnInlineFieldIsWrittenAnewFromItsFirstClick) {
  Build("<TextField name='title' style='inlineField' left='100' top='100' width='200' text='Squad 7'/>");
  Click("title");
  // The first click selects the whole text, so typing replaces it without any selecting by hand.
  Type("Harbor");
  EXPECT_EQ(Part<TextField>("title").GetText(), "Harbor");
}

TEST_F(TextFieldTest, TheClipboardWorksButNotForSecrets) {
  // A known content, so that "Orla" later can only come from the cut.
  WriteClipboard("before");
  Click("city");
  Type("Neustadt an der Orla");
  Keys({keys::LEFT}, {keys::LEFT_CONTROL, keys::LEFT_SHIFT});
  Keys({'x'}, {keys::LEFT_CONTROL});
  EXPECT_EQ(ReadClipboard(), "Orla");
  // A "v" without Control is just a key and writes nothing; characters come from Type alone. The
  // paste then goes in at the start.
  Keys({keys::HOME, 'v'}, {});
  Keys({'v'}, {keys::LEFT_CONTROL});
  EXPECT_EQ(Part<TextField>("city").GetText(), "OrlaNeustadt an der ");

  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "secret");
  Type("höchst geheim");
  Keys({'a', 'c'}, {keys::LEFT_CONTROL});
  // Select all and copy in a password field leave the clipboard as it was.
  EXPECT_EQ(ReadClipboard(), "Orla");
  PointAt(110, 220);
  Press(true);
  Press(false);
  // The click put the caret at the start and dropped the selection. Two steps right lead past the
  // ö, which is erased as a whole although it has two bytes.
  Keys({keys::RIGHT, keys::RIGHT, keys::BACKSPACE});
  EXPECT_EQ(Part<TextField>("secret").GetText(), "hchst geheim");
}

TEST_F(TextFieldTest, LinesAreReachedWithTheArrows) {
  Click("story");
  Type("one");
  Keys({keys::RETURN});
  Type("two");
  Keys({keys::UP});
  Type("!");
  EXPECT_EQ(Part<TextField>("story").GetText(), "one!\ntwo");
  // On the first line Up goes to its start, so the dash lands in front; on the last line Down goes
  // to its end.
  Keys({keys::UP});
  Type("- ");
  Keys({keys::DOWN, keys::DOWN, keys::RETURN});
  // Where lines are allowed, Return alone writes a line break, and Control is needed to submit.
  Keys({keys::RETURN}, {keys::LEFT_CONTROL});
  EXPECT_EQ(Heard().back(), "submitted - one!\ntwo\n");
}

}  // namespace
}  // namespace engine
