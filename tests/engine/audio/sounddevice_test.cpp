/*
 * Checks that sources can play, and be stopped, whether or not a sound device could be opened.
 */
#include "engine/audio/sounddevice.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/audio/audiosource.h"
#include "engine/audio/mixer.h"
#include "engine/base/log.h"
#include "support/sounds.h"

namespace engine {
namespace {

TEST(SoundDeviceTest, GameGoesOnWithoutOne) {
  int said = 0;
  const LogListener listener = ListenToLog([&](const LogMessage&) { ++said; });
  AudioSource source;
  source.clip = Clip::FromBytes("ring", MakeWav(1));

  // SDL reads this when audio is opened, so it has to be set before the device is made. No driver
  // has such a name.
  setenv("SDL_AUDIODRIVER", "none at all", 1);
  {
    const SoundDevice missing;
    EXPECT_EQ(Mixer::Current(), nullptr);
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
  }
  EXPECT_EQ(said, 1);

  setenv("SDL_AUDIODRIVER", "dummy", 1);
  {
    const SoundDevice silent;
    EXPECT_NE(Mixer::Current(), nullptr);
    source.Play();
  }
  // The source outlives the device it played on, and stopping it must still work.
  source.Stop();
  EXPECT_EQ(said, 1);
  unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
}  // namespace engine
