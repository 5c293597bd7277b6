// Random clicks, drags and keys. Nothing may crash or log an error.
// SHAKE_ROUNDS and SHAKE_SEED make a long run of it: each round of each opening is 1,000 frames.
// Rounds with an even seed have the tutorials. With SHAKE_DRAWN=1 each frame is drawn as well, and where the
// picture has stayed it must be the one that drawing it anew gives. A rare false alarm: the map's ground has just been
// painted into the pieces it is kept in, which rounds single pixels otherwise.
#include <gmock/gmock.h>

#include <cstdlib>

#include "calendar/timecontroller.h"
#include "engine/app/drawframe.h"
#include "engine/base/chance.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "support/startedgame.h"
#include "tutorials/tutorialmanager.h"

namespace corvantis {
namespace {

using engine::PointerButton;
using engine::Vector2;

// It has dice of its own, so that a round repeats from its seed.
class Monkey {
 public:
  Monkey(PlayedGame& game, uint64_t seed) : game_(game), input_(game.application.input), dice_(seed) {}

  void Play(int frames) {
    struct Habit {
      int weight;
      void (Monkey::*action)();
    };
    constexpr Habit HABITS[] = {{50, &Monkey::ClickControl}, {12, &Monkey::ClickAnywhere}, {10, &Monkey::Drag},
                                {12, &Monkey::TapKey},       {5, &Monkey::TurnWheel},      {3, &Monkey::Type},
                                {3, &Monkey::Pinch},         {4, &Monkey::Rest},           {1, &Monkey::Resize}};
    for (left_ = frames; left_ > 0; Pass(2)) {
      const Habit* habit = HABITS;
      for (int roll = dice_.Below(100); (roll -= habit->weight) >= 0;) ++habit;
      (this->*habit->action)();
    }
  }

  int controlsPressed = 0;

 private:
  void Pass(int frames) {
    left_ -= frames;
    while (frames-- > 0) {
      game_.Frames(1);
      if (engine::Renderer::Exists()) LookAtPicture();
    }
  }
  void LookAtPicture() {
    const auto before = std::exchange(picture_, engine::PhotographScreen().pixels);
    if (picture_ != before) return;
    engine::Renderer::Current()->Redraw();
    EXPECT_TRUE(picture_ == engine::PhotographScreen().pixels);
  }
  auto OneOf(const auto& choices) { return choices[dice_.Below(static_cast<int>(std::size(choices)))]; }
  Vector2 Anywhere() {
    const engine::Vector2Int size = engine::Screen::Current().size;
    return {dice_.Value() * static_cast<float>(size.x), dice_.Value() * static_cast<float>(size.y)};
  }
  static bool IsInFront(const engine::Control& control, Vector2 place) {
    std::vector<engine::PointerHit> hits;
    engine::Canvas::Surface().FindHits(place, hits);
    return !hits.empty() && hits.front().object->IsPartOf(control.Object());
  }
  std::optional<Vector2> AnyControl() {
    std::vector<engine::Control*> controls;
    for (const engine::Canvas* canvas : engine::Canvas::All())
      std::ranges::copy(canvas->Object().GetAllInChildren<engine::Control>(), std::back_inserter(controls));
    for (int tries = 0; tries < 30 && !controls.empty(); ++tries) {
      const engine::Control& control = *OneOf(controls);
      const Vector2 middle = engine::Rectangle::Of(control.Object())->OnScreen().Center();
      if (IsInFront(control, middle)) return middle;
    }
    return std::nullopt;
  }
  void ClickAt(Vector2 place, PointerButton button) {
    input_.MoveMouse(place);
    input_.PressButton(button, true);
    Pass(dice_.Below(40) == 0 ? 70 : dice_.Below(2));  // some buttons must be held
    input_.PressButton(button, false);
  }

  void ClickControl() {
    const auto place = AnyControl();
    controlsPressed += place.has_value();
    ClickAt(place.value_or(Anywhere()), PointerButton::LEFT);
  }
  void ClickAnywhere() { ClickAt(Anywhere(), dice_.Below(2) ? PointerButton::LEFT : PointerButton::RIGHT); }
  void Drag() {
    const PointerButton button = dice_.Below(5) ? PointerButton::LEFT : PointerButton::RIGHT;
    input_.MoveMouse(AnyControl().value_or(Anywhere()));
    input_.PressButton(button, true);
    for (const Vector2 place : {Anywhere(), AnyControl().value_or(Anywhere())}) {
      Pass(1);
      input_.MoveMouse(place);
    }
    if (dice_.Below(6) == 0) TapKey();
    Pass(1);
    input_.PressButton(button, false);
  }
  void TapKey() {
    using namespace engine::keys;
    constexpr int KEYS[] = {ESCAPE, TAB, RETURN, SPACE, BACKSPACE, DELETE, UP,  DOWN, LEFT, RIGHT, F1,         F1 + 3,
                            '1',    '2', '3',    'w',   'p',       'b',    'v', 'n',  'm',  'f',   KEYPAD_PLUS};
    const int key = OneOf(KEYS), modifier = OneOf(std::array{0, 0, 0, 0, LEFT_SHIFT, LEFT_CONTROL});
    for (const bool down : {true, false}) {
      if (modifier) input_.PressKey(modifier, down);
      input_.PressKey(key, down);
      Pass(1);
    }
  }
  void TurnWheel() {
    input_.MoveMouse(Anywhere());
    input_.TurnWheel({0, dice_.Value() * 12 - 6});
  }
  void Type() { input_.EnterText(OneOf(std::array{"a", "Aachen", "../x", "<b>{0", "-1e99", "\u00df\U0001F691"})); }
  void Pinch() {
    for (const bool down : {true, true, false}) {
      for (const int finger : {0, 1}) input_.MoveTouch(finger, Anywhere(), down);
      Pass(1);
    }
  }
  void Rest() {
    input_.MoveMouse(AnyControl().value_or(Anywhere()));
    Pass(30);
  }
  void Resize() {
    constexpr engine::Vector2Int SIZES[] = {{1920, 1080}, {1280, 720}, {540, 960}};
    engine::Screen screen = engine::Screen::Current();
    screen.size = OneOf(SIZES);
    engine::Screen::Set(screen);
  }

  PlayedGame& game_;
  engine::Input& input_;
  engine::SeededRandom dice_;
  int left_ = 0;
  std::vector<uint8_t> picture_;
};

enum class Opening { MENU, MANAGEMENT, DUTY, SUMMARY };

void Open(StartedGame& game, Opening opening) {
  if (opening == Opening::MENU) return;
  for (int feature = 1; feature <= static_cast<int>(ProgressUnlocks::Robot); feature *= 2)
    GameManager::instance->levelData->progressData->Unlock(static_cast<ProgressUnlocks>(feature));
  LevelDataHelper::PopulateShops();
  LevelDataHelper::AddMoney(500'000);
  if (opening == Opening::MANAGEMENT) return;
  StartDuty();
  TimeController::SetTimeSpeed4();
  game.RunUntil([] { return GameManager::instance->sceneList.size() >= 2; });
  if (opening == Opening::DUTY) return;
  GameManager::instance->ForceFinishDuty(ForceFinishType::SOLVE_ALL);
  game.RunUntil([] { return !GameManager::instance->IsOnDuty(); });
}

int FromEnvironment(const char* name, int otherwise) {
  const char* text = std::getenv(name);
  return text ? std::stoi(text) : otherwise;
}

struct Stage {
  engine::Window window{{.offscreen = true}};
  engine::Renderer renderer{window, 1};
};

struct Shaken : testing::TestWithParam<Opening> {};

TEST_P(Shaken, TheGameStands) {
  const int first = FromEnvironment("SHAKE_SEED", 1);
  for (int seed = first; seed < first + FromEnvironment("SHAKE_ROUNDS", 1); ++seed) {
    SCOPED_TRACE("seed " + std::to_string(seed));
    const auto stage = FromEnvironment("SHAKE_DRAWN", 0) ? std::make_unique<Stage>() : nullptr;
    StartedGame game(GetParam() == Opening::MENU ? "" : "oswego", Screens::ALL, seed);
    Open(game, GetParam());
    Monkey monkey(game, seed);
    TutorialManager::hearsSignals = seed % 2 == 0;
    monkey.Play(1000);
    TutorialManager::hearsSignals = false;
    EXPECT_THAT(game.errors, testing::IsEmpty());
    EXPECT_GT(monkey.controlsPressed, 0);
  }
}

INSTANTIATE_TEST_SUITE_P(, Shaken,
                         testing::Values(Opening::MENU, Opening::MANAGEMENT, Opening::DUTY, Opening::SUMMARY));

}  // namespace
}  // namespace corvantis
