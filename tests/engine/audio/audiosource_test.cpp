/*
 * Checks audio sources in two ways. Without a mixer their time follows the clock, which the tests
 * move on. With one, the tests take the mixed samples themselves and measure how long and how loud
 * they are. Changes to a source reach the mixer when the world is updated, so listening begins
 * with an update of no duration.
 */
#include "engine/audio/audiosource.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <utility>
#include <vector>

#include "engine/audio/mixer.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "support/sounds.h"

namespace engine {
namespace {

class AudioSourceTest : public testing::Test {
 protected:
  // Runs after all members are made, so `second` is ready although it is declared further down.
  AudioSourceTest() { source.clip = second; }

  void Pass(double seconds) {
    TheClock().Advance(seconds);
    world.Update();
    world.EndFrame();
  }

  World world;
  // The world owns the source, so it has to be declared before it.
  AudioSource& source = world.Create("radio").Add<AudioSource>();
  const std::shared_ptr<Clip> second = Clip::FromBytes("second", MakeWav(1));
  const std::shared_ptr<Clip> half = Clip::FromBytes("half", MakeWav(0.5f));
};

TEST_F(AudioSourceTest, EndsWithTheClockWhereNothingIsHeard) {
  source.Play();
  Pass(0.9);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_FLOAT_EQ(source.Time(), 0.9f);
  Pass(0.2);
  EXPECT_FALSE(source.IsPlaying());

  source.Play(2);
  Pass(2.5);
  EXPECT_FLOAT_EQ(source.Time(), 0.5f) << "after the delay";
  source.pitch = 4;
  Pass(0.1);
  // At four times the speed 0.1 seconds move it by 0.4, from 0.5 to 0.9. The next 0.1 would reach
  // 1.3, beyond the clip's one second.
  EXPECT_FLOAT_EQ(source.Time(), 0.9f);
  Pass(0.1);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, PausesLoopsAndChangesItsClip) {
  SetClock(nullptr);
  source.loop = true;
  source.Play();
  Pass(1);  // its very end is its start
  Pass(9.25);
  // 1 + 9.25 seconds are ten whole rounds and a quarter.
  EXPECT_FLOAT_EQ(source.Time(), 0.25f);
  source.Pause();
  Pass(5);
  // A paused source still counts as playing; only its time stands still.
  EXPECT_TRUE(source.IsPlaying());
  source.UnPause();
  EXPECT_FLOAT_EQ(source.Time(), 0.25f);
  source.loop = false;
  // 0.25 + 0.8 goes past the end, which is final now that it no longer loops.
  Pass(0.8);
  EXPECT_FALSE(source.IsPlaying());

  source.Play();
  source.clip = nullptr;
  EXPECT_FALSE(source.IsPlaying());
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, OneShotsPlayBesideTheClip) {
  source.Play();
  Pass(0.75);
  source.PlayOneShot(half);
  // Ends the clip but not the shot, which has half a second of its own: it still sounds after 0.4
  // and is over after 0.6.
  source.clip = nullptr;
  Pass(0.4);
  EXPECT_TRUE(source.IsPlaying());
  Pass(0.2);
  EXPECT_FALSE(source.IsPlaying());

  source.PlayOneShot(half);
  source.Object().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
}

class MixerTest : public AudioSourceTest {
 protected:
  // What is heard in the next frame of so many seconds: how long, and how loud at most.
  struct Heard {
    double seconds;
    int level;
  };
  // Samples above 100 count as heard. That measures the time rightly because the WAV clips hold
  // one steady positive level; a wave that swings below zero would seem shorter.
  Heard Listen(double seconds) {
    Pass(0);
    std::vector<int16_t> samples(static_cast<size_t>(seconds * Mixer::RATE) * Mixer::CHANNELS);
    mixer.Mix(samples);
    const auto count = std::count_if(samples.begin(), samples.end(), [](int16_t sample) { return sample > 100; });
    return {static_cast<double>(count) / Mixer::CHANNELS / Mixer::RATE,
            *std::max_element(samples.begin(), samples.end())};
  }

  // Neither a gap nor a step within what follows a change; then silence.
  void ExpectToFade(const char* how) {
    Pass(0);
    std::vector<int16_t> samples(Mixer::RATE / 50 * Mixer::CHANNELS);
    mixer.Mix(samples);
    EXPECT_GT(samples.front(), 9000) << how;
    EXPECT_EQ(samples.back(), 0) << how;
    for (size_t i = Mixer::CHANNELS; i < samples.size(); ++i)
      ASSERT_LE(std::abs(samples[i] - samples[i - Mixer::CHANNELS]), 100) << how << ", at " << i;
  }

  // Belongs to the derived fixture, so it is made after the world and its source and goes before
  // them.
  Mixer mixer;
};

TEST_F(MixerTest, SoundsAsItIsToldTo) {
  constexpr double LITTLE = 0.01;
  constexpr int LEVEL = 10000;
  source.volume = 0.5f;
  source.Play(0.25f);
  Heard heard = Listen(2);
  // The delay of 0.25 leaves room for the whole clip within the two seconds.
  EXPECT_NEAR(heard.seconds, 1, LITTLE);
  EXPECT_NEAR(heard.level, LEVEL / 2, LEVEL / 8);

  source.volume = 1;
  source.pitch = 2;
  source.Play();
  source.PlayOneShot(half);
  heard = Listen(2);
  EXPECT_NEAR(heard.seconds, 0.5, LITTLE);
  // Clip and shot sound at once, and their levels add up to 20000.
  EXPECT_NEAR(heard.level, LEVEL * 2, LEVEL / 4);

  source.pitch = 1;
  source.loop = true;
  source.Play();
  EXPECT_NEAR(Listen(3).seconds, 3, LITTLE);
  source.muted = true;
  // Lets the short fade after the change pass, so that the next stretch can be wholly silent.
  Listen(0.01);
  EXPECT_EQ(Listen(0.1).level, 0);
  source.muted = false;
  source.Pause();
  Listen(0.01);
  EXPECT_EQ(Listen(0.1).level, 0);
  source.UnPause();
  EXPECT_GT(Listen(0.1).level, 0);
  source.Pause();
  source.Stop();
  Listen(0.01);
  EXPECT_EQ(Listen(0.1).level, 0);
  source.PlayOneShot(source.clip);
  EXPECT_GT(Listen(0.1).level, 0) << "a stop ends the pause";
}

TEST_F(MixerTest, NothingEndsWithAJump) {
  // "all held" has to come last: it pauses the mixer itself, which the loop does not undo, and any
  // later round would start in silence.
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"muted", [&] { source.muted = true; }},    {"paused", [&] { source.Pause(); }},
      {"stopped", [&] { source.Stop(); }},        {"replaced", [&] { source.clip = nullptr; }},
      {"all held", [&] { mixer.paused = true; }},
  };
  source.loop = true;
  for (const auto& [how, end] : ends) {
    source.clip = second;
    source.muted = false;
    source.Play();
    Listen(0.1);
    end();
    ExpectToFade(how);
  }
  mixer.paused = false;
  Listen(0.01);
  // The source was never stopped, only the mixer, so no new Play is needed.
  EXPECT_GT(Listen(0.1).level, 9000) << "it goes on";
}

TEST_F(MixerTest, PlaysCompressedSoundsAgainAndAgain) {
  source.clip = Clip::FromBytes("tone", MakeOgg(0.25f));
  source.loop = true;
  source.Play();
  // 1.6 seconds are more than six rounds of the clip, so every stretch has to be loud across its
  // restarts. The wide margin allows for lossy compression.
  for (int i = 0; i < 8; ++i) EXPECT_NEAR(Listen(0.2).level, 16000, 3000);
}

}  // namespace
}  // namespace engine
