#include "engine/video/film.h"

#include <gmock/gmock.h>
#include <ogg/ogg.h>

#include "engine/app/application.h"
#include "engine/files/file.h"
#include "engine/graphics/picture.h"
#include "engine/ui/graphics/image.h"
#include "engine/video/videoplayer.h"
#include "support/datafolder.h"
#include "support/logrecord.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

// 40 by 22 pixels, 20 frames in 2 seconds, a key frame every 8. Red is 12 times the frame's number; the upper half
// has 200 of green, the right half 160 of blue.
constexpr const char* RAMP = "tests/engine/video/ramp.ogv";

TEST(Film, GivesAnyFrameUprightAndInItsColours) {
  Film film(ReadFile(RAMP));
  EXPECT_EQ(film.Size(), (Vector2Int{40, 22}));
  EXPECT_FLOAT_EQ(film.Length(), 2);
  Picture picture(40, 22);
  for (const int frame : {0, 1, 2, 13, 13, 19, 5}) {
    film.Decode(frame, picture);
    const auto expect = [&](int x, int y, int green, int blue) {
      const int wanted[] = {12 * frame, green, blue, 255};
      for (int part = 0; part < 4; ++part) EXPECT_NEAR(picture.At(x, y)[part], wanted[part], 6) << frame << " at " << x;
    };
    expect(2, 2, 200, 0);
    expect(39, 21, 0, 160);
  }
}

TEST(Film, RefusesWhatIsNoneAndPlaysWhatIsLeftOfOneCutShort) {
  const std::string bytes = ReadFile(RAMP);
  for (const std::string& broken : {std::string(), std::string(5000, 'x'), bytes.substr(0, 200), bytes.substr(100)})
    EXPECT_THROW(Film{broken}, std::runtime_error);
  EXPECT_THAT(Film(bytes.substr(0, bytes.size() - 10)).Frames(), testing::AllOf(testing::Gt(0), testing::Lt(20)));
}

// Its first picture has a page of the file for itself.
std::string RampThatBeginsWith(const std::string& frame) {
  constexpr size_t PAGE = 3362, HEADER = 28, SIZE = 253;
  std::string bytes = ReadFile(RAMP);
  bytes.replace(PAGE + HEADER, SIZE, frame);
  auto* page = reinterpret_cast<unsigned char*>(&bytes[PAGE]);
  page[HEADER - 1] = static_cast<unsigned char>(frame.size());
  ogg_page changed{page, HEADER, page + HEADER, static_cast<long>(frame.size())};
  ogg_page_checksum_set(&changed);
  return bytes;
}

TEST(Film, RefusesOneWithoutAFirstPicture) {
  EXPECT_NO_THROW(Film{ReadFile(RAMP)});
  for (const char* frame : {"", "\x80 damaged"}) EXPECT_THROW(Film{RampThatBeginsWith(frame)}, std::runtime_error);
}

TEST(VideoPlayer, EndsWithItsFilmUnlessItLoops) {
  const TemporaryFolder folder;
  Application application("Test", "1",
                          {.headless = true, .step = 0.05, .userData = folder.Path(), .data = DataFolder()});
  const auto wait = [&](double seconds) {
    for (int frames = RoundToInt(seconds / 0.05); frames > 0; --frames) application.Frame();
  };
  VideoPlayer& player = application.world.Create("video").Add<Image>().Object().Add<VideoPlayer>();
  player.Play(RAMP);
  wait(1.9);
  EXPECT_TRUE(player.IsPlaying());
  wait(0.2);
  EXPECT_FALSE(player.IsPlaying());

  player.loop = true;
  player.Play(RAMP);
  wait(2.5);
  EXPECT_NEAR(player.Time(), 0.45, 0.01);

  const LogRecord log;
  player.Play("missing.ogv");
  application.Frame();
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::HasSubstr("missing.ogv can't be played")));
}

}  // namespace
}  // namespace engine
