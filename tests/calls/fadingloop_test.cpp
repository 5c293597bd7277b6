/*
 * Steps a fake clock through the fades of a background loop. The expected volumes fit a fade of
 * half a second: after 0.2 seconds 1 has fallen to 0.6.
 */
#include "calls/audio/fadingloop.h"

#include <gtest/gtest.h>

#include "engine/audio/audiosource.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "support/sounds.h"

namespace corvantis {
namespace {

TEST(FadingLoop, FadesOutAndInAgainUnlessItWasSilent) {
  engine::World world;
  auto& loop = world.Create("sound").Add<FadingLoop>();
  const auto& source = *loop.Object().Get<engine::AudioSource>();
  const auto clip = engine::Clip::FromBytes("wind", MakeWav(1));
  // Gives -1 once the source has stopped, which no volume can be mistaken for.
  const auto volumeAfter = [&](double seconds) {
    engine::TheClock().Advance(seconds);
    world.Update();
    world.EndFrame();
    return source.IsPlaying() ? source.volume : -1;
  };
  loop.Play(clip);
  EXPECT_EQ(volumeAfter(0.1), 1);
  loop.CrossFadeTo(nullptr);
  EXPECT_NEAR(volumeAfter(0.2), 0.6, 0.01);
  EXPECT_EQ(volumeAfter(0.4), -1);
  loop.CrossFadeTo(clip);
  EXPECT_EQ(volumeAfter(0.1), 1) << "after silence";
  loop.CrossFadeTo(engine::Clip::FromBytes("rain", MakeWav(1)));
  EXPECT_NEAR(volumeAfter(0.2), 0.6, 0.01);
  // Ends the fade-out of the wind; 0.2 seconds later the rain has risen to 0.4.
  volumeAfter(0.4);
  EXPECT_NEAR(volumeAfter(0.2), 0.4, 0.01);
}

}  // namespace
}  // namespace corvantis
