/*
 * Operates controls the way a user does, by pointer and keyboard, and checks what they report, how
 * they look and which of them has the keyboard. Tests first build an interface, then connect the
 * events they care about through Record, act, and read the collected lines with Heard. Since Heard
 * also empties the list, the order of these steps matters: every reading covers just what happened
 * since the one before.
 */
#include "engine/ui/controls/control.h"

#include "engine/base/value.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/controls/togglegroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/widgettest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class ControlTest : public WidgetTest {
 protected:
  template <class... A>
  void Record(const std::string& name, Event<A...>& event) {
    event.Add(&recorder_, [this, name](A... values) {
      std::string line = name;
      ((line += " " + ToText(TypeOf<std::remove_cvref_t<A>>(), &values)), ...);
      heard.push_back(line);
    });
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;

 private:
  Subscriber recorder_;
};

TEST_F(ControlTest, ButtonsLookAsTheyAreUsed) {
  Build(
      "<Button name='go' style='button' left='100' top='100'><Text name='label' style='buttonText' "
      "text='Go'/></Button>");
  EXPECT_EQ(layouts->Problems(), 0);
  const Styles& styles = layouts->GetStyles();
  const Box& box = Part<Box>("go");
  // Waits until running transitions have ended before it reads the colour. Reading the box
  // directly shows a colour that is still on its way.
  auto color = [&] {
    Rest();
    return box.GetColor();
  };
  EXPECT_EQ(color(), styles.GetColor("control"));
  Point("go");
  EXPECT_NE(box.GetColor(), styles.GetColor("controlHovered"));  // on its way
  EXPECT_EQ(color(), styles.GetColor("controlHovered"));
  // Kept to check that the label, which moves while the button is pressed, returns to exactly the
  // same place.
  const std::string before = Place("label");
  Press(true);
  EXPECT_EQ(color(), styles.GetColor("controlPressed"));
  EXPECT_EQ(Get("label").OnScreen().y, Get("go").OnScreen().Center().y - 21);
  Press(false);
  EXPECT_EQ(color(), styles.GetColor("controlHovered"));
  EXPECT_EQ(Place("label"), before);
  // The pointer still rests on the button, so being disabled has to win over being hovered.
  Part<Button>("go").SetInteractable(false);
  EXPECT_EQ(color(), styles.GetColor("disabled"));
  EXPECT_EQ(Part<Text>("label").GetColor(), styles.GetColor("disabledText"));
}

TEST_F(ControlTest, ClicksReachOnlyWhatMayBeClicked) {
  Build(
      "<Row left='0' top='0'>"
      "  <Button name='free' style='button' width='100'/>"
      "  <Button name='off' style='button' width='100' interactable='false'/>"
      "  <Row name='group' CanvasGroup.interactable='false'><Button name='inGroup' style='button' width='100'/></Row>"
      "  <Button name='card' style='button' width='100'><Button name='inner' style='button' width='50' "
      "interactable='false'/></Button>"
      "</Row>");
  for (const char* name : {"free", "off", "inGroup", "card", "inner"}) Record(name, Part<Button>(name).Clicked);
  // The card is recorded but not clicked itself. The disabled button inside it has to swallow the
  // click, or \"card\" would appear in the list.
  for (const char* name : {"free", "off", "inGroup", "inner"}) Click(name);
  EXPECT_THAT(Heard(), ElementsAre("free"));
  // The button was never disabled itself; allowing the group is enough to make it work.
  Part<CanvasGroup>("group").SetInteractable(true);
  Click("inGroup");
  // Let go elsewhere, a press is no click.
  Point("free");
  Press(true);
  Point("off");
  Press(false);
  EXPECT_THAT(Heard(), ElementsAre("inGroup"));
}

TEST_F(ControlTest, OneToggleOfAGroupIsOn) {
  Build(
      "<Row name='tabs' style='tabs' left='0' top='0' width='300'>"
      "  <Toggle name='a' style='tabButton' on='true'/><Toggle name='b' style='tabButton'/>"
      "</Row>"
      "<Toggle name='c' style='switch' left='0' top='200' group='tabs'/>");
  EXPECT_EQ(layouts->Problems(), 0);
  for (const char* name : {"a", "b", "c"}) Record(name, Part<Toggle>(name).Changed);
  const ToggleGroup& group = Part<ToggleGroup>("tabs");
  Click("b");
  // The old toggle goes off before the new one goes on, so listeners never hear of two that are
  // on.
  EXPECT_THAT(Heard(), ElementsAre("a false", "b true"));
  Click("b");
  // A click on the toggle that is on would leave none, which the group doesn't allow yet.
  EXPECT_THAT(Heard(), ElementsAre());
  Click("c");
  // The switch stands outside the row and belongs to the group only through its attribute.
  EXPECT_THAT(Heard(), ElementsAre("b false", "c true"));
  // Nobody is told, but the group still keeps its rule and turns c off.
  Part<Toggle>("a").SetOn(true, Tell::NOBODY);
  EXPECT_THAT(Heard(), ElementsAre());
  EXPECT_EQ(group.On(), &Part<Toggle>("a"));
  Part<ToggleGroup>("tabs").SetAllowsNone(true);
  Click("a");
  EXPECT_THAT(Heard(), ElementsAre("a false"));
  EXPECT_EQ(group.On(), nullptr);
}

TEST_F(ControlTest, SlidersFollowThePointerAndTheArrows) {
  Build(
      "<Slider name='volume' style='slider' left='100' top='100' width='216' value='0.25'/>"
      "<Slider name='count' style='slider' left='100' top='200' width='20' height='116' vertical='true' min='1' "
      "max='5' wholeNumbers='true'/>");
  Slider &volume = Part<Slider>("volume"), &count = Part<Slider>("count");
  Record("volume", volume.Changed);
  Record("count", count.Changed);
  EXPECT_EQ(count.Value(), 1);  // kept between the limits
  Click("volume");
  EXPECT_THAT(Heard(), ElementsAre("volume 0.5"));
  Press(true);
  // The pointer leaves the slider, both beyond its end and far below, and a held slider still
  // follows it.
  PointAt(400, 500);
  EXPECT_EQ(volume.Value(), 1);
  Press(false);
  // Empties the list, as the steps on the way to the end don't matter here.
  Heard();
  PointAt(110, 233);  // three quarters up
  Press(true);
  Press(false);
  // Three quarters of the way from 1 to 5 is 1 + 0.75 * 4 = 4.
  EXPECT_THAT(Heard(), ElementsAre("count 4"));
  input.Focus(&count);
  Keys({keys::UP, keys::UP, keys::LEFT, keys::HOME});
  // Four keys give three reports: the second UP is already at the limit and changes nothing. LEFT
  // counts down even on a vertical slider.
  EXPECT_THAT(Heard(), ElementsAre("count 5", "count 4", "count 1"));
  volume.SetValue(-7, Tell::NOBODY);
  // Values from code are kept within the limits as well, here at 0.
  EXPECT_EQ(volume.Value(), 0);
  EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(ControlTest, TabGoesFromControlToControl) {
  Build(
      "<Row left='0' top='0'>"
      "  <Button name='a' style='button'/><Button name='off' style='button' interactable='false'/>"
      "  <Button name='b' style='button'/>"
      "</Row>"
      "<Box name='window' style='veil' active='false'><Button name='yes' style='button' width='90'/></Box>");
  Record("a", Part<Button>("a").Clicked);
  Record("b", Part<Button>("b").Clicked);
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "a");
  EXPECT_FALSE(input.WasKeyPressed(keys::SPACE));
  input.PressKey(keys::SPACE, true);
  // A key that repeats while it is held must not click again, so \"a\" is heard once below.
  input.PressKey(keys::SPACE, true);  // held
  input.PressKey('p', true);
  Frame();
  // The button has used up the space key, so the rest of the program doesn't see it, while the p
  // that no control wanted comes through.
  EXPECT_FALSE(input.WasKeyPressed(keys::SPACE));
  EXPECT_TRUE(input.WasKeyPressed('p'));
  EXPECT_THAT(Heard(), ElementsAre("a"));
  // Tab passes over the disabled button and goes from a to b.
  Keys({keys::TAB, keys::RETURN});
  EXPECT_THAT(Heard(), ElementsAre("b"));
  // After the last control it starts again with the first, and with shift it goes the other way
  // round.
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "a");
  Keys({keys::TAB}, {keys::LEFT_SHIFT});
  EXPECT_EQ(HasKeyboard(), "b");
  // A control that can't be used any more loses the keyboard at once.
  Part<Button>("b").SetInteractable(false);
  EXPECT_EQ(HasKeyboard(), "");
  canvas->Find("window")->SetActive(true);
  // The open window covers the buttons, so Tab looks only inside it.
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "yes");
  Keys({keys::ESCAPE});
  EXPECT_EQ(HasKeyboard(), "");
  // The key was used to let go of the keyboard and must not also do something else, such as close
  // a menu.
  EXPECT_FALSE(input.WasKeyPressed(keys::ESCAPE));
}

TEST_F(ControlTest, KeysReachNothingBehindAWindow) {
  Write("window", "<Canvas order='1'><Box style='veil'><Button name='yes' style='button'/></Box></Canvas>");
  Build("<Button name='open' style='button'/>");
  input.Focus(&Part<Button>("open"));
  // A window on a higher canvas takes the keyboard away from what it covers as soon as it is
  // built.
  SceneObject& window = *layouts->Build("window");
  EXPECT_EQ(HasKeyboard(), "");
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "yes");
  // With nothing left to choose in the window, Tab finds nothing instead of reaching the button
  // behind.
  window.Find("yes")->SetActive(false);
  Keys({keys::TAB});
  EXPECT_EQ(HasKeyboard(), "") << "in a film there is nothing to press";
}

TEST_F(ControlTest, ADropDownThatAChoiceHidesLetsTheKeyboardGo) {
  Build("<include layout='DropDown' name='list' left='100' top='100' width='200' options='One Two'/>");
  DropDown& list = Part<DropDown>("list");
  // Hides the list in the middle of its own choice. A closing list gives the keyboard back to
  // itself, which must not happen once it is hidden.
  list.Changed.Add(&list, [&](int) { list.Object().SetActive(false); });
  input.Focus(&list);
  Keys({keys::RETURN});
  Rest();
  Keys({keys::DOWN, keys::RETURN});
  EXPECT_FALSE(list.Object().IsActive());
  EXPECT_EQ(HasKeyboard(), "");
}

TEST_F(ControlTest, DropDownsOpenWhereThereIsRoom) {
  Build(
      "<include layout='DropDown' name='high' left='100' top='100' width='200' options='One Two Three'/>"
      "<include layout='DropDown' name='low' left='100' bottom='50' width='200' options='One Two Three' value='2'/>");
  DropDown &high = Part<DropDown>("high"), &low = Part<DropDown>("low");
  Record("high", high.Changed);
  Record("low", low.Changed);
  EXPECT_EQ(Part<Text>("label").GetText(), "One");
  Click("high");
  ASSERT_TRUE(high.IsOpen());
  // Left, top, width and height: the panel hangs below the list, where there is plenty of room.
  EXPECT_EQ(Place("panel"), "100 144 200 116");
  Rest();
  // The keys start from the chosen entry, so one step down from \"One\" gives the entry with index
  // 1.
  Keys({keys::DOWN, keys::RETURN});
  EXPECT_THAT(Heard(), ElementsAre("high 1"));
  EXPECT_EQ(Part<Text>("label").GetText(), "Two");
  EXPECT_FALSE(high.IsOpen());

  Click("low");
  // Only 50 are left below this list, but the panel needs 116. It opens upwards and ends at 986,
  // just above the list.
  EXPECT_EQ(Place("panel"), "100 870 200 116");
  // A point near the upper edge of the panel, within the first entry.
  PointAt(150, 890);
  Press(true);
  Press(false);
  EXPECT_THAT(Heard(), ElementsAre("low 0"));

  // A press elsewhere closes it and does nothing else.
  Click("low");
  Click("high");
  EXPECT_FALSE(low.IsOpen());
  // The press that closed the one list is used up by that and doesn't open the other.
  EXPECT_FALSE(high.IsOpen());
  // Closing removes the panel instead of hiding it.
  EXPECT_EQ(canvas->Find("panel"), nullptr);
  // Opened with the keyboard, it gives it back.
  input.Focus(&high);
  Keys({keys::SPACE, keys::ESCAPE});
  EXPECT_FALSE(high.IsOpen());
  EXPECT_EQ(HasKeyboard(), "high");
  EXPECT_THAT(Heard(), ElementsAre());
}

}  // namespace
}  // namespace engine
