/*
 * These tests feed mouse, touch and key events to an Input and check which components of a small
 * scene hear of them, and in what order. The components add words to one shared list, and the
 * fixture itself is the surface that Input asks what lies under the pointer. A test queues events
 * and then calls Frame(), which moves the clock on, lets Input handle them and returns the words
 * heard since the last call. The tests of SDL keys at the end need none of this.
 */
#include "engine/input/input.h"

#include <SDL2/SDL_keyboard.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/input/sdlkeys.h"
#include "engine/scene/world.h"
#include "engine/ui/screen.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Shared by the listeners of all tests here, so the fixture clears it before each one.
std::vector<std::string> heard;

struct Hoverer : Component, PointerEnterListener {
  void PointerEntered(const PointerEvent&) override { heard.push_back("enter " + Object().name); }
  void PointerExited(const PointerEvent&) override { heard.push_back("exit " + Object().name); }
};
struct Clicker : Component, PointerPressListener, PointerClickListener {
  void PointerPressed(const PointerEvent&) override { heard.push_back("press " + Object().name); }
  void PointerReleased(const PointerEvent&) override { heard.push_back("release " + Object().name); }
  void PointerClicked(const PointerEvent& e) override {
    heard.push_back("click " + Object().name + " " + std::to_string(e.clicks));
  }
};
struct Dragger : Component, DragListener, DropListener {
  void DragBegan(const PointerEvent&) override { heard.push_back("begin " + Object().name); }
  void Dragged(const PointerEvent& e) override {
    // The fraction is cut off to keep the words simple: a move from x 10 to 110 reads "drag 100".
    heard.push_back("drag " + std::to_string(static_cast<int>(e.delta.x)));
  }
  void DragEnded(const PointerEvent&) override { heard.push_back("end " + Object().name); }
  void Dropped(const PointerEvent&) override { heard.push_back("drop on " + Object().name); }
};
struct Typewriter : Component, KeyboardTaker {
  void TextEntered(std::string_view text) override { heard.push_back(std::string(text)); }
  void KeyTyped(int key) override { heard.push_back("key " + std::to_string(key)); }
  void KeyboardLost() override { heard.push_back("lost"); }
};

class InputTest : public testing::Test, PointerSurface {
 protected:
  InputTest() {
    heard.clear();
    input.Add(*this);
  }
  // Hits go out unsorted, in the order the places were added, so it is Input that has to find the
  // nearest by their order. Inactive objects are reported too: a test that hides one must also
  // take it out of places.
  void FindHits(Vector2 position, std::vector<PointerHit>& hits) const override {
    for (const auto& [rect, hit] : places)
      if (rect.Contains(position)) hits.push_back(hit);
  }
  // Unlike FindHits, this tells where everything on the canvas lies without being asked about a
  // point. Objects of the world and inactive ones are left out.
  void AddSpots(std::vector<PointerSpot>& spots) const override {
    for (const auto& [rect, hit] : places)
      if (hit.order != PointerHit::WORLD && hit.object->IsActive()) spots.push_back({hit.object, rect, hit.order});
  }
  // A rect is x, y, width and height, and a higher order lies nearer to the player. The entry in
  // places is a plain pointer, and the object stays with the world.
  SceneObject& Place(const char* name, Rect rect, int order, SceneObject* parent = nullptr) {
    SceneObject& object = world.Create(name, parent);
    places.push_back({rect, {&object, order}});
    return object;
  }
  // The clock must move before Update, so that the events are handled at the new time. The
  // exchange leaves the list empty, and the next call returns only what is new.
  std::vector<std::string> Frame(double seconds = 0.1) {
    TheClock().Advance(seconds);
    input.Update();
    return std::exchange(heard, {});
  }
  // Press and release are queued with no frame between them, so both usually show up in the next
  // Frame().
  void Click() {
    input.PressButton(PointerButton::LEFT, true);
    input.PressButton(PointerButton::LEFT, false);
  }

  // Members are destroyed from the last to the first, so places and input go before the world
  // whose objects they point to.
  World world;
  Input input;
  std::vector<std::pair<Rect, PointerHit>> places;
};

TEST_F(InputTest, TheNearestObjectOrItsParentsHearThePointer) {
  SceneObject& panel = Place("panel", {0, 0, 100, 100}, 1);
  panel.Add<Hoverer>();
  panel.Add<Clicker>();
  SceneObject& label = Place("label", {0, 0, 50, 50}, 2, &panel);
  label.Add<Hoverer>();
  Place("street", {0, 0, 200, 200}, PointerHit::WORLD).Add<Clicker>();

  // All three rects contain this point. The label is nearest but has no Clicker, so clicks go to
  // its parent, while the street beneath hears nothing.
  input.MoveMouse({10, 10});
  EXPECT_THAT(Frame(), ElementsAre("enter label", "enter panel"));
  EXPECT_TRUE(input.IsPointerOverCanvas());
  Click();
  EXPECT_THAT(Frame(), ElementsAre("press panel", "release panel", "click panel 1"));
  Click();
  EXPECT_THAT(Frame(), ElementsAre("press panel", "release panel", "click panel 2"));
  // At x 60 the pointer is past the label's 50 but still within the panel's 100, so the panel must
  // not hear an exit.
  input.MoveMouse({60, 10});
  EXPECT_THAT(Frame(1), ElementsAre("exit label"));
  input.MoveMouse({150, 10});
  Click();
  EXPECT_THAT(Frame(), ElementsAre("exit panel", "press street", "release street", "click street 1"));
  EXPECT_FALSE(input.IsPointerOverCanvas());
}

TEST_F(InputTest, ADragIsNoClickAndEndsWhereItIsDropped) {
  SceneObject& card = Place("card", {0, 0, 50, 50}, 1);
  card.Add<Dragger>();
  card.Add<Clicker>();
  Place("slot", {100, 0, 50, 50}, 1).Add<Dragger>();
  input.MoveMouse({10, 10});
  input.PressButton(PointerButton::LEFT, true);
  Frame();
  input.MoveMouse({14, 10});
  // A move of 4 is too short to begin a drag, and nobody is told of it.
  EXPECT_THAT(Frame(), ElementsAre());
  input.MoveMouse({110, 10});
  // The distance counts from the last frame's place, not from the press: 110 - 14 = 96.
  EXPECT_THAT(Frame(), ElementsAre("begin card", "drag 96"));
  input.PressButton(PointerButton::LEFT, false);
  // The release goes to the card that was pressed, though the pointer is over the slot by now. The
  // slot hears of the drop before the card hears of the end.
  EXPECT_THAT(Frame(), ElementsAre("release card", "drop on slot", "end card"));
}

TEST_F(InputTest, NothingIsClickedOrDroppedWhenAnotherWindowTakesTheMouse) {
  SceneObject& card = Place("card", {0, 0, 50, 50}, 1);
  card.Add<Dragger>();
  card.Add<Clicker>();
  Place("slot", {100, 0, 50, 50}, 1).Add<Dragger>();
  // The first round loses the mouse during a plain press, the second during a drag that is already
  // over the slot.
  for (const float moved : {0.0f, 100.0f}) {
    input.MoveMouse({10, 10});
    input.PressButton(PointerButton::LEFT, true);
    Frame();
    input.MoveMouse({10 + moved, 10});
    Frame();
    input.LoseMouse();
    // A press without a drag ends with the release alone, which is the first word of the longer
    // list. Neither list has a click or a drop.
    const std::vector<std::string> drag{"release card", "end card"}, click{drag[0]};
    EXPECT_EQ(Frame(), moved == 0 ? click : drag);
    EXPECT_FALSE(input.IsButtonDown(PointerButton::LEFT));
    input.PressButton(PointerButton::LEFT, false);  // the system may tell of it later
    EXPECT_THAT(Frame(), ElementsAre());
  }
}

TEST_F(InputTest, OnAFineScreenAClickMayMoveFarther) {
  SceneObject& card = Place("card", {0, 0, 50, 50}, 1);
  card.Add<Dragger>();
  card.Add<Clicker>();
  // The screen is shared by the whole program, so the last line has to put the old one back for
  // the tests that follow.
  const Screen before = Screen::Current();
  Screen::Set({.size = {3840, 2160}});
  input.MoveMouse({10, 10});
  input.PressButton(PointerButton::LEFT, true);
  Frame();
  // On this screen a move of 10 between press and release still makes a click and begins no drag.
  input.MoveMouse({20, 10});
  input.PressButton(PointerButton::LEFT, false);
  EXPECT_THAT(Frame(), ElementsAre("release card", "click card 1"));
  Screen::Set(before);
}

TEST_F(InputTest, ALongFrameLosesNeitherDragNorTap) {
  Place("card", {0, 0, 50, 50}, 1).Add<Dragger>();
  input.MoveMouse({10, 10});
  // Press, move and release all arrive before one Update. Input takes the press in the first frame
  // and leaves the rest for the second, otherwise the drag would have no beginning. The mouse is
  // listed as a touch as well, which shows the same split: BEGAN, then ENDED.
  input.PressButton(PointerButton::LEFT, true);
  input.MoveMouse({110, 10});
  input.PressButton(PointerButton::LEFT, false);
  Frame();
  EXPECT_THAT(input.Touches(), ElementsAre(testing::Field(&Input::Touch::phase, Input::Touch::Phase::BEGAN)));
  EXPECT_THAT(Frame(), ElementsAre("begin card", "drag 100", "end card"));
  EXPECT_THAT(input.Touches(), ElementsAre(testing::Field(&Input::Touch::phase, Input::Touch::Phase::ENDED)));
}

TEST_F(InputTest, ALongFrameKeepsEachPressWhereAndAsShortAsItWas) {
  // Two clicks and a last move wait for one Update, and they come out over three frames with the
  // mouse at 10, 110 and 300. Each press is seen where it happened, and press and release still
  // share a frame.
  for (const float x : {10.0f, 110.0f}) {
    input.MoveMouse({x, 10});
    Click();
  }
  input.MoveMouse({300, 10});
  for (const float x : {10.0f, 110.0f}) {
    Frame();
    EXPECT_TRUE(input.WasButtonPressed(PointerButton::LEFT) && input.WasButtonReleased(PointerButton::LEFT));
    EXPECT_EQ(input.MousePosition().x, x);
  }
  Frame();
  EXPECT_EQ(input.MousePosition().x, 300);

  input.PressButton(PointerButton::LEFT, true);
  Frame();
  // The frame before took in the press, so the time held starts there and only these 0.3 seconds
  // count.
  Frame(0.3);
  EXPECT_NEAR(input.HeldFor(PointerButton::LEFT), 0.3, 1e-6);
  input.PressButton(PointerButton::LEFT, false);
  // The release was queued before these 0.5 seconds passed, so the time stays at 0.3 instead of
  // growing to 0.8. It can be read during the frame of the release and is zero in the next.
  Frame(0.5);
  EXPECT_NEAR(input.HeldFor(PointerButton::LEFT), 0.3, 1e-6);
  Frame();
  EXPECT_EQ(input.HeldFor(PointerButton::LEFT), 0);
}

TEST_F(InputTest, ClicksFarApartAreSingleAndTheMouseCanLeave) {
  SceneObject& map = Place("map", {0, 0, 500, 500}, 1);
  map.Add<Clicker>();
  map.Add<Hoverer>();
  // The clicks are only 0.1 seconds apart, which is quick enough for a double click, but 390 units
  // lie between them, so the second counts as 1 again.
  for (const float x : {10.0f, 400.0f}) {
    input.MoveMouse({x, 10});
    Click();
    EXPECT_THAT(Frame(), testing::Contains("click map 1"));
  }
  EXPECT_TRUE(input.IsPointerInWindow());
  input.LeaveWindow();
  EXPECT_THAT(Frame(), ElementsAre("exit map"));
  EXPECT_FALSE(input.IsPointerInWindow());
}

TEST_F(InputTest, TheSecondClickOfTwoIsNotForWhatTheFirstHasOpened) {
  Place("button", {0, 0, 100, 100}, 1).Add<Clicker>();
  input.MoveMouse({10, 10});
  Click();
  EXPECT_THAT(Frame(), testing::Contains("click button 1"));
  // The question now covers the button, as a dialog opened by the first click would. A second
  // click 0.1 seconds later reaches neither of them. After a pause of 0.3 seconds the question
  // takes clicks, and counts from 1.
  Place("question", {0, 0, 100, 100}, 2).Add<Clicker>();
  Click();
  EXPECT_THAT(Frame(), Not(testing::Contains(testing::StartsWith("click"))));
  Frame(0.3);
  Click();
  EXPECT_THAT(Frame(), testing::Contains("click question 1"));
}

// Things come, go and move by themselves while the player takes aim; a finger wasn't there before.
TEST_F(InputTest, APressIsForWhatLayThereAMomentAgo) {
  for (const bool isFinger : {false, true}) {
    SCOPED_TRACE(isFinger);
    // The objects of the round before stay in the world, but without a place the pointer can't
    // find them.
    places.clear();
    int missed = 0;
    Subscriber listener;
    input.PressMissed.Add(&listener, [&](Vector2) { ++missed; });
    SceneObject &first = Place("first", {0, 100, 100, 50}, 1), &second = Place("second", {0, 50, 100, 50}, 1);
    first.Add<Clicker>();
    second.Add<Clicker>();
    // The mouse has to be moved there first, while a finger appears and goes at the same place.
    const auto tap = [&](Vector2 place) {
      if (isFinger) {
        input.MoveTouch(0, place, true);
        input.MoveTouch(0, place, false);
      } else {
        input.MoveMouse(place);
        Click();
      }
      return Frame();
    };
    // Ten frames make one second, after which whatever lies there counts as having been there all
    // along.
    const auto rest = [this] {
      for (int i = 0; i < 10; ++i) Frame();
    };
    rest();
    places.erase(places.begin());  // the second moves up
    places[0].first = {0, 100, 100, 50};
    first.SetActive(false);
    Frame();
    // The second lay at y 50 to 100 and has just moved to 100 to 150. A tap at 75 hits nothing
    // now, but it was aimed at the old place and still clicks.
    EXPECT_THAT(tap({10, 75}), testing::Contains("click second 1"));
    rest();
    // After a second of rest the old place is forgotten. Nothing lay there lately, so the tap
    // isn't counted as missed either.
    EXPECT_THAT(tap({10, 75}), Not(testing::Contains(testing::StartsWith("click"))));
    EXPECT_EQ(missed, 0);

    rest();
    places.clear();
    second.SetActive(false);
    Frame();
    // What lay here a moment ago is inactive and can't be clicked, so PressMissed tells of the tap
    // instead.
    EXPECT_THAT(tap({10, 125}), ElementsAre());
    EXPECT_EQ(missed, 1);

    rest();
    Place("notice", {0, 0, 200, 200}, 5).Add<Clicker>();
    Frame();
    // The notice is too new to have been aimed at. The tap goes to what was there before, which is
    // nothing, and so it isn't a missed one.
    EXPECT_THAT(tap({10, 10}), ElementsAre()) << "it is for the map";
    EXPECT_EQ(missed, 1);
    rest();
    EXPECT_THAT(tap({10, 10}), testing::Contains("click notice 1"));
    rest();
  }
}

TEST_F(InputTest, TouchesHavePhasesAndTheFirstIsTheMouse) {
  using Phase = Input::Touch::Phase;
  input.MoveTouch(0, {10, 10}, true);
  input.MoveTouch(1, {20, 10}, true);
  Frame();
  ASSERT_EQ(input.Touches().size(), 2u);
  EXPECT_EQ(input.Touches()[1].phase, Phase::BEGAN);
  // Finger 0 also presses the left button, so code that knows only the mouse works with touch.
  EXPECT_TRUE(input.IsButtonDown(PointerButton::LEFT));
  input.MoveTouch(1, {25, 10}, true);
  Frame();
  // Finger 0 sent nothing since the last frame and is STATIONARY. Finger 1 went from 20 to 25,
  // hence the delta of 5.
  EXPECT_EQ(input.Touches()[0].phase, Phase::STATIONARY);
  EXPECT_EQ(input.Touches()[1].delta, Vector2(5, 0));
  input.MoveTouch(0, {10, 10}, false);
  Frame();
  EXPECT_EQ(input.Touches()[0].phase, Phase::ENDED);
  // A touch that ended stays in the list for one frame, so that its end can be seen, and then only
  // finger 1 is left.
  Frame();
  EXPECT_EQ(input.Touches().size(), 1u);
}

TEST_F(InputTest, AStickyModifierCountsForTheNextClick) {
  struct Unit : Component, PointerClickListener {
    void PointerClicked(const PointerEvent&) override {
      heard.push_back(Input::Current().IsControlHeld() ? "add" : "select");
    }
  };
  Place("unit", {0, 0, 50, 50}, 1).Add<Unit>();
  input.MoveMouse({10, 10});
  input.SetStickyModifiers({.control = true});
  for (const bool isHeld : {true, false}) {
    Click();
    // The modifier is taken away before Update handles the click. The click must therefore
    // remember what was set when it was queued: the first round adds, the second selects.
    input.SetStickyModifiers({});
    EXPECT_THAT(Frame(), ElementsAre(isHeld ? "add" : "select"));
    EXPECT_EQ(input.IsControlHeld(), isHeld) << "for those who look later in the frame";
  }
}

TEST_F(InputTest, ATextFieldKeepsTheKeysToItself) {
  Typewriter& field = Place("field", {0, 0, 50, 50}, 1).Add<Typewriter>();
  input.Focus(&field);
  input.PressKey('p', true);
  input.EnterText("p");
  EXPECT_THAT(Frame(), ElementsAre("key 112", "p"));
  // While the field has the keyboard, it alone hears of the key, and others are told it isn't
  // down.
  EXPECT_FALSE(input.IsKeyDown('p'));
  input.MoveMouse({100, 100});
  // A click outside the field takes the keyboard away from it. The key was never released, so now
  // it counts as down for everyone.
  Click();
  EXPECT_THAT(Frame(), ElementsAre("lost"));
  EXPECT_TRUE(input.IsKeyDown('p'));
  field.Object().Destroy();
}

TEST(Keys, LettersOfOtherLanguagesAreKeysToo) {
  std::string names;
  // Only the letter's code is given, without a place on the keyboard, so the name has to come from
  // the letter.
  for (const SDL_Keycode letter : {0xE4, 0xF6, 0xFC, 0xDF}) names += KeyName(KeyFromSdl({.sym = letter}));
  EXPECT_EQ(names, "ÄÖÜß");
}

TEST(Keys, GoByTheirPlaceWhereTheirLetterIsNotLatinOrTheirDigitIsOnShift) {
  struct Case {
    SDL_Keycode letter;
    SDL_Scancode place;
    int key;
  };
  // A Latin letter wins over its place, as with the German z on the Y key. Other scripts go by the
  // place, so the Russian letter on the V key gives v. A sign on the digit row gives the digit,
  // but a digit that is typed directly stays itself. Keys the engine doesn't know give 0.
  for (const Case& one : {Case{0x43C, SDL_SCANCODE_V, 'v'},  // Russian
                          {0x644, SDL_SCANCODE_G, 'g'},      // Arabic
                          {0x436, SDL_SCANCODE_SEMICOLON, ';'},
                          {'z', SDL_SCANCODE_Y, 'z'},  // German
                          {'&', SDL_SCANCODE_1, '1'},  // French
                          {0xE7, SDL_SCANCODE_9, '9'},
                          {0xE0, SDL_SCANCODE_0, 0xE0},  // no group has this key, but an option may
                          {'7', SDL_SCANCODE_1, '7'},    // Dvorak's own order
                          {SDLK_F1, SDL_SCANCODE_F1, keys::F1},
                          {SDLK_VOLUMEUP, SDL_SCANCODE_VOLUMEUP, 0}})
    EXPECT_EQ(KeyFromSdl({.scancode = one.place, .sym = one.letter}), one.key) << one.letter;
}

}  // namespace
}  // namespace engine
