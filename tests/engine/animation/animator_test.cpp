/*
 * Reads animators from XML, drives them frame by frame with a clock that the tests move on, and
 * checks states, tracks, triggers and events. The fixture builds a panel with an animator on it
 * and collects the calls that the animator announces; each frame hands over what was collected.
 * Curves are checked by themselves at the end.
 */
#include "engine/animation/animator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animation/curve.h"
#include "engine/base/clock.h"
#include "engine/data/xml.h"
#include "engine/scene/world.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/layout/layouts.h"

namespace engine {
namespace {

using testing::ElementsAre;

class AnimatorTest : public testing::Test, public Subscriber {
 protected:
  // Must run before a test uses `group`, which it points at the new panel's canvas group. A
  // problem in the XML fails the test but does not stop it.
  Animator& Make(const char* xml) {
    XmlFile file(xml, "test.xml");
    SceneObject& object = world.Create("panel");
    group = &object.Add<CanvasGroup>();
    Animator& animator = object.Add<Animator>();
    animator.SetController(ReadXml<AnimatorController>(file));
    EXPECT_TRUE(file.problems.empty()) << ToText(file.problems);
    animator.Happened.Add(this, [this](const std::string& call) { happened.push_back(call); });
    return animator;
  }
  // The clock moves first, so that the update sees the new time. The list is emptied as it is
  // returned, so each result holds just the calls since the one before.
  std::vector<std::string> Frame(double seconds) {
    TheClock().Advance(seconds);
    world.Update();
    world.EndFrame();
    return std::exchange(happened, {});
  }

  World world;
  Layouts layouts{"no layouts"};
  CanvasGroup* group = nullptr;
  std::vector<std::string> happened;
};

// The fades have a single key at 0.2 and none at 0, so they start from whatever alpha is when the
// state is entered. A condition of two words, as in "Flash IsShown", needs both.
constexpr const char* PANEL = R"(<animator>
  <parameter name="IsShown"/>
  <parameter name="Flash" type="TRIGGER"/>
  <state name="Hidden"><track member="CanvasGroup.alpha"><key time="0.2" value="0" smooth="false"/></track></state>
  <state name="Shown">
    <track member="CanvasGroup.alpha"><key time="0.2" value="1" smooth="false"/></track>
    <event time="0.2" call="ShownCompletely"/>
  </state>
  <state name="Flashing"><event time="0" call="Flash"/><event time="0.1" call="Dark"/></state>
  <transition from="Hidden" to="Shown" when="IsShown"/>
  <transition from="Shown" to="Hidden" when="!IsShown"/>
  <transition from="Shown" to="Flashing" when="Flash IsShown"/>
  <transition from="Flashing" to="Shown" atEnd="true"/>
</animator>)";

TEST_F(AnimatorTest, ParametersLeadFromStateToStateAndMoveMembers) {
  Animator& animator = Make(PANEL);
  Frame(0.3);
  EXPECT_FLOAT_EQ(group->Alpha(), 0);
  animator.SetBool("IsShown", true);
  EXPECT_THAT(Frame(0.1), ElementsAre());
  EXPECT_FLOAT_EQ(group->Alpha(), 0.5f);
  // Turned round half-way it goes on from where it is.
  animator.SetBool("IsShown", false);
  Frame(0.1);
  // Down from 0.5 to 0 within 0.2 seconds: half of that time leaves 0.25.
  EXPECT_FLOAT_EQ(group->Alpha(), 0.25f);
  animator.SetBool("IsShown", true);
  EXPECT_THAT(Frame(1), ElementsAre("ShownCompletely"));
  EXPECT_THAT(Frame(1), ElementsAre());
  EXPECT_TRUE(animator.IsIn("Shown") && animator.HasEnded());
}

TEST_F(AnimatorTest, ATriggerIsUsedUpAndEventsComeOnce) {
  Animator& animator = Make(PANEL);
  animator.SetBool("IsShown", true);
  Frame(1);
  animator.SetTrigger("Flash");
  EXPECT_THAT(Frame(0.05), ElementsAre("Flash"));
  // Taking the transition uses the trigger up; otherwise Shown would lead straight back to
  // Flashing.
  EXPECT_FALSE(animator.GetBool("Flash"));
  EXPECT_THAT(Frame(0.1), ElementsAre("Dark"));
  // Shown is entered anew, so its event is due a second time.
  EXPECT_THAT(Frame(0.2), ElementsAre("ShownCompletely"));
}

TEST_F(AnimatorTest, LoopsGiveEachRoundsEvents) {
  Make(R"(<animator><state name="Blink" loop="true" length="1"><event time="0.5" call="Blink"/></state></animator>)");
  EXPECT_THAT(Frame(0.4), ElementsAre());
  // 0.4 + 2.2 = 2.6 seconds pass 0.5, 1.5 and 2.5, so one long frame has to give three calls.
  EXPECT_THAT(Frame(2.2), ElementsAre("Blink", "Blink", "Blink"));
}

TEST_F(AnimatorTest, WhatIsSwitchedHearsOnlyOfChanges) {
  struct Lamp : Component {
    void Enabled() override { ++lit; }
    int lit = 0;
  };
  // The first state is the one an animator starts in. Rest has no tracks and leaves the lamp alone
  // until Play.
  Animator& animator = Make(R"(<animator><state name="Rest"/><state name="Blink" length="1">
    <track target="lamp" member="active"><key time="0" value="false"/><key time="0.15" value="true"/></track>
  </state></animator>)");
  const Lamp& lamp = world.Create("lamp", &animator.Object()).Add<Lamp>();
  animator.Play("Blink");
  for (int i = 0; i < 5; ++i) Frame(0.1);
  // Once when it is added and once at the key of 0.15. The later frames write the same value and
  // must not count.
  EXPECT_EQ(lamp.lit, 2);
}

TEST_F(AnimatorTest, AComponentThatIsSwitchedOffStopsWorking) {
  Make(R"(<animator><state name="Off" length="1">
    <track member="CanvasGroup.enabled"><key time="0" value="false"/></track>
  </state></animator>)");
  Frame(0.1);
  EXPECT_FALSE(group->IsActive());
}

TEST(Curve, GoesSmoothlyThroughItsKeys) {
  const Curve curve = Curve::EaseInOut(1, 10, 3, 20);
  // At 1.5 a quarter of the time is gone: 3 * 0.25² - 2 * 0.25³ = 0.15625, and 10 + 10 * 0.15625 =
  // 11.5625. Before the first key and after the last one their values hold.
  for (auto [time, value] : {std::pair{0.0f, 10.0f}, {1, 10}, {1.5f, 11.5625f}, {2, 15}, {3, 20}, {9, 20}})
    EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
  EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 4, 2).Evaluate(1), 0.5f);
  EXPECT_EQ(Curve().Evaluate(1), 0);
}

}  // namespace
}  // namespace engine
