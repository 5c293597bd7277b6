#include "engine/animation/sequence.h"

#include <gmock/gmock.h>

#include "core/text/lxmanager.h"
#include "engine/animation/sequenceplayer.h"
#include "engine/view/cameraview.h"
#include "support/logrecord.h"
#include "support/writtenlayout.h"

namespace engine {
namespace {

class Sequences : public testing::Test, public WrittenLayout {
 protected:
  Sequences() : WrittenLayout(R"(<Text name="label" text="Grüße aus"/>)") { player.otherSet = Shown("label").Parent(); }
  void Play(const std::string& elements) {
    player.Play(Sequence::Read("<sequence>" + elements + "</sequence>", "test.xml"));
  }

  SceneObject& set = application.world.Create("set");
  SceneObject& prop = application.world.Create("prop", &set);
  SequencePlayer& player = set.Add<SequencePlayer>();
};

TEST_F(Sequences, MoveTheirTargetsStandStillWhilePausedAndEndOnce) {
  const CameraView& camera = prop.Add<CameraView>();
  int ends = 0;
  player.Finished.Add(&set, [&] { ++ends; });
  Play(
      R"(<track target="prop" member="position"><key value="0 1 0"/><key time="2" value="4 1 8" smooth="false"/></track>
          <track target="prop" member="CameraView.lens.fieldOfView"><key time="1" value="30"/></track>)");
  EXPECT_EQ(prop.LocalPosition(), (Vector3{0, 1, 0}));
  Wait(1);
  player.SetPaused(true);
  Wait(5);
  EXPECT_NEAR(prop.LocalPosition().z, 4, 0.01);
  EXPECT_NEAR(camera.Lens().fieldOfView, 30, 0.01);
  player.SetPaused(false);
  Wait(3);
  EXPECT_EQ(prop.LocalPosition(), (Vector3{4, 1, 8}));
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Sequences, ActivateAndRemoveObjectsInTheirTime) {
  const Ref<SceneObject> watched = &prop;
  Play(R"(<Activation target="prop" start="2" length="1"/><Activation target="prop" start="1" length="1"/>
          <DestroyObj target="prop" start="4"/><Activation target="prop" start="5" length="1"/>)");
  std::string seen;
  for (Wait(0.5); player.IsPlaying(); Wait(1)) seen += !watched ? '-' : watched->IsActive() ? '1' : '0';
  EXPECT_EQ(seen, "0110--");
}

TEST_F(Sequences, TypeCaptionsByLetters) {
  Play(R"(<DisplayRichText target="label" length="1.8" displayFraction="0.5"/>
          <DisplayRichText target="label" start="2" length="1" lxTextKey="text.descriptions.SKIP_CREDITS"/>
          <DisplayRichText target="label" start="3" clearText="true"/><DisplayRichText target="prop" length="1"/>)");
  Wait(0.4);
  EXPECT_EQ(TextOf("label"), "Grüß");
  Wait(0.5);
  EXPECT_EQ(TextOf("label"), "Grüße aus");
  Wait(1.2);
  player.SetPaused(true);
  EXPECT_EQ(TextOf("label"), corvantis::LXManager::Get("text.descriptions.SKIP_CREDITS"));
  player.SetPaused(false);
  Wait(1);
  EXPECT_EQ(TextOf("label"), "");
}

TEST_F(Sequences, AShakeThatIsStoppedLeavesItsTargetWhereItWas) {
  prop.SetLocalPosition({1, 2, 3});
  Play(
      R"(<ShakeGameCamera target="prop" length="2" strength="0.5"><shakeAmplitude x="1" y="0" z="1"/></ShakeGameCamera>)");
  Wait(1);
  EXPECT_NE(prop.LocalPosition().x, 1);
  EXPECT_NEAR(prop.LocalPosition().x, 1, 0.5);
  EXPECT_EQ(prop.LocalPosition().y, 2);
  player.Stop();
  EXPECT_EQ(prop.LocalPosition(), (Vector3{1, 2, 3}));
}

TEST_F(Sequences, ReportWhatIsWrongAndPlayTheRest) {
  const LogRecord log;
  Play(R"(<Dance/><Activation target="ghost"/><track target="prop" member="colour"/><Call function="Sing"/>
          <track target="prop" member="scale"><key value="2"/></track>)");
  using testing::HasSubstr;
  EXPECT_THAT(log.lines, testing::ElementsAre(HasSubstr("test.xml:1: found Dance"), HasSubstr("colour"),
                                              HasSubstr("ghost"), HasSubstr("Sing")));
  EXPECT_EQ(prop.LocalScale().y, 2);
}

}  // namespace
}  // namespace engine
