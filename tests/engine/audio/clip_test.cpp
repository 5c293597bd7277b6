/*
 * Checks how clips are read from bytes and files: their name and length, what is refused, and how
 * much may be held at once. Broken or oversized sounds have to fail when the clip is made; damage
 * that shows only in playing must silence the clip without an exception.
 */
#include "engine/audio/clip.h"

#include <gtest/gtest.h>

#include "engine/files/file.h"
#include "support/logrecord.h"
#include "support/sounds.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

TEST(ClipTest, LengthIsKnownWithoutADevice) {
  const TemporaryFolder folder;
  WriteFile(folder / "c_1.ogg", MakeOgg(0.25f));
  const auto clip = Clip::Load(folder / "c_1.ogg");
  // The name is the file's, without folder and ending.
  EXPECT_EQ(clip->name, "c_1");
  EXPECT_FLOAT_EQ(clip->Length(), 0.25f);
  EXPECT_FLOAT_EQ(Clip::FromBytes("ring", MakeWav(0.5f))->Length(), 0.5f);
}

TEST(ClipTest, RefusesWhatIsNoSound) {
  const std::string ogg = MakeOgg(0.1f), wav = MakeWav(0.1f);
  std::string silent = wav;
  silent.replace(24, 4, std::string(4, '\0'));  // a rate of 0
  // Besides what is empty, foreign or cut off within its headers, two Ogg streams in a row are
  // refused.
  for (const std::string& bytes :
       {std::string(), std::string("<html>"), ogg.substr(0, 100), ogg + ogg, wav.substr(0, 30), silent})
    EXPECT_ANY_THROW(Clip::FromBytes("broken", bytes)) << bytes.size();
  // A file cut off later is played as far as it goes.
  EXPECT_NO_THROW(Clip::FromBytes("short", ogg.substr(0, ogg.size() - 10)));
}

TEST(ClipTest, HoursOfSilenceAreRefusedBeforeTheyAreUnpacked) {
  const std::string minutes = MakeWav(300);
  std::vector<std::shared_ptr<Clip>> held;
  // A thousand of these would be over 80 hours. The limit is on all clips held together, so a
  // single one of them passes.
  const auto hold = [&] {
    while (held.size() < 1000) held.push_back(Clip::FromBytes("long", minutes));
  };
  EXPECT_THROW(hold(), std::invalid_argument);
  EXPECT_GT(held.size(), 10u);
  held.clear();
  // Each clip is dropped at once and must give its room back; if it did not, the rounds would use
  // it up.
  for (int times = 0; times < 50; ++times)
    ASSERT_NO_THROW(Clip::FromBytes("long", minutes)) << "after " << times << " there is no room";
  const TemporaryFolder folder;
  // A valid sound with 33 MiB of zeros behind it is too large as a file, however little of it is
  // heard.
  WriteFile(folder / "huge.wav", MakeWav(0.1f) + std::string(33 << 20, '\0'));
  EXPECT_ANY_THROW(Clip::Load(folder / "huge.wav"));
}

TEST(ClipTest, ACodebookThatTheDecoderCouldNotHoldIsRefused) {
  for (const char* sound : {"tests/sounds/codebook.ogg", "tests/sounds/sumofcodebooks.ogg"})
    EXPECT_THROW(Clip::Load(sound), std::invalid_argument) << sound;
}

TEST(ClipTest, ADamagedSoundIsNamedOnceAndSilentForGood) {
  const LogRecord log;
  const auto clip = Clip::Load("tests/sounds/damaged.ogg");
  // The second round opens a new reader on the same clip. That it logs nothing more shows that the
  // clip, not the reader, remembers the damage.
  for (int time = 0; time < 2; ++time) {
    const auto reader = clip->Open();
    char samples[4096];
    while (reader->Read(samples, sizeof samples)) continue;
    reader->Rewind();
    EXPECT_EQ(reader->Read(samples, sizeof samples), 0u);
  }
  EXPECT_EQ(log.lines, std::vector<std::string>{"tests/sounds/damaged.ogg is damaged, and silent from now on"});
}

}  // namespace
}  // namespace engine
