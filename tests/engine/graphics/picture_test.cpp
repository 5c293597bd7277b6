/*
 * Covers encoding and decoding of pictures and packing them into an atlas. Damaged files are made
 * by patching bytes of freshly encoded ones, so that each is wrong in one chosen place. The atlas
 * tests read the texture pages back to find every picture's pixels, and compare the area really
 * taken with what RoomFor announces.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/graphics/atlas.h"
#include "engine/graphics/picturefile.h"

namespace engine {
namespace {

// Makes a picture whose red tells the column and green the row, so shifted or swapped pixels show.
// The values don't wrap up to 52 pixels a side, as 51 * 5 = 255. Alpha varies too.
Picture Sample(int width, int height) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      uint8_t* pixel = picture.At(x, y);
      pixel[0] = static_cast<uint8_t>(x * 5), pixel[1] = static_cast<uint8_t>(y * 5), pixel[2] = 90;
      pixel[3] = static_cast<uint8_t>(255 - x);
    }
  return picture;
}

TEST(PictureFile, PngKeepsEveryPixel) {
  const Picture picture = Sample(37, 21);
  const Picture again = DecodePicture(EncodePng(picture));
  EXPECT_EQ(again.width, 37);
  EXPECT_EQ(again.height, 21);
  EXPECT_EQ(again.pixels, picture.pixels);
}

TEST(PictureFile, JpegKeepsItsLooks) {
  const Picture picture = Sample(40, 24), again = DecodePicture(EncodeJpeg(picture, 95));
  ASSERT_EQ(again.width, 40);
  ASSERT_EQ(again.height, 24);
  EXPECT_NEAR(again.At(30, 12)[0], picture.At(30, 12)[0], 12);
  // JPEG has no alpha, so the 225 of the sample comes back as opaque.
  EXPECT_EQ(again.At(30, 12)[3], 255);
}

TEST(PictureFile, RefusesWhatIsNoPictureOrClaimsTooMuch) {
  std::vector<uint8_t> png = EncodePng(Sample(8, 8));
  EXPECT_THROW(DecodePicture({}), std::runtime_error);
  EXPECT_THROW(DecodePicture(std::vector<uint8_t>{'G', 'I', 'F', '8', '9', 'a'}), std::runtime_error);
  EXPECT_THROW(DecodePicture(std::span(png).first(40)), std::runtime_error);
  // The signature takes 8 bytes and the header chunk 25. What follows announces a chunk of 9 bytes
  // and then breaks off.
  std::vector<uint8_t> cutOff(png.begin(), png.begin() + 33);
  cutOff.insert(cutOff.end(), {0, 0, 0, 9, 'p', 'H', 'Y', 's'});
  EXPECT_THROW(DecodePicture(cutOff), std::runtime_error);
  png[16] = 0x7f;  // the first byte of the width
  EXPECT_THROW(DecodePicture(png), std::runtime_error);

  std::vector<uint8_t> jpeg = EncodeJpeg(Sample(8, 8));
  const uint8_t frame[] = {0xff, 0xc0};
  // From the frame marker, 2 bytes of marker, 2 of length and 1 of precision come before the
  // height and width, 2 bytes each.
  const auto size = std::ranges::search(jpeg, frame).begin() + 5;
  std::fill_n(size, 4, 0xff);
  EXPECT_THROW(DecodePicture(jpeg), std::runtime_error);

  std::vector<uint8_t> scans = EncodeJpeg(Sample(8, 8));
  // Puts 100 scan markers ahead of the two bytes that end the file.
  for (int i = 0; i < 100; ++i) scans.insert(scans.end() - 2, {0xff, 0xda});
  EXPECT_THROW(DecodePicture(scans), std::runtime_error);
}

TEST(PictureFile, AHeaderThatIsNeverDecodedDoesNotCount) {
  std::vector<uint8_t> jpeg = EncodeJpeg(Sample(40, 40));
  const auto length = static_cast<uint16_t>(jpeg.size());
  // The inserted segment's length spans the rest of the real picture. A reader that trusts it
  // skips the true header of 40 x 40 and lands on the small one appended below. The length has to
  // fit 16 bits.
  jpeg.insert(jpeg.begin() + 2, {0xff, 0, static_cast<uint8_t>(length >> 8), static_cast<uint8_t>(length)});
  jpeg.insert(jpeg.end(), {0xff, 0xc0, 0, 17, 8, 0, 1, 0, 1});  // one pixel, it says
  EXPECT_THROW(DecodePicture(jpeg, 16), std::runtime_error);
}

TEST(Atlas, KeepsPicturesApartAndFindsThemByName) {
  Atlas atlas(128);
  std::vector<std::pair<Sprite, int>> added;
  for (int i = 0; i < 60; ++i) {
    Picture picture(9 + i % 17, 7 + i % 23);
    // Every byte is i + 1, so a pixel tells which picture it belongs to and none equals an empty
    // 0.
    std::ranges::fill(picture.pixels, static_cast<uint8_t>(i + 1));
    added.emplace_back(atlas.Add("picture" + std::to_string(i), picture), i);
  }
  EXPECT_GT(atlas.PageCount(), 1u);
  EXPECT_LE(atlas.PageCount(), 3u);
  for (const auto& [sprite, i] : added) {
    EXPECT_EQ(atlas.Find("picture" + std::to_string(i)).uv, sprite.uv);
    // Its own pixels, and the edge around it that smooth drawing may touch.
    const Picture& page = sprite.texture->Pixels();
    // The uv rectangle counts from the bottom and the page's rows from the top, so the top row
    // comes from 1 - Top().
    const int left = RoundToInt(sprite.uv.x * page.width), top = RoundToInt((1 - sprite.uv.Top()) * page.height);
    for (int y = top - 1; y <= top + sprite.size.y; ++y)
      for (int x = left - 1; x <= left + sprite.size.x; ++x) ASSERT_EQ(*page.At(x, y), i + 1) << i;
  }
  EXPECT_FALSE(atlas.Find("other"));
  EXPECT_EQ(atlas.Add(Picture(300, 10)).uv, (Rect{0, 0, 1, 1}));
}

TEST(Atlas, TakesNoMoreRoomThanItTellsAndWastesLittle) {
  constexpr int PAGE = 128;
  for (const Vector2Int size : {Vector2Int{5, 60}, {41, 41}, {62, 62}, {63, 20}, {64, 64}, {126, 1}, {200, 3}}) {
    Atlas atlas(PAGE);
    std::set<const Texture*> textures;
    int64_t taken = 0, told = 0;
    for (int i = 0; i < 100; ++i) {
      const Sprite sprite = atlas.Add(Picture(size.x, size.y));
      // Pictures on the same page share its texture; the set makes each page count once.
      if (textures.insert(sprite.texture.get()).second)
        taken += int64_t{sprite.texture->Width()} * sprite.texture->Height();
      told += Atlas::RoomFor(size.x, size.y, PAGE);
    }
    // One page more is allowed because the last one may be mostly empty. The next check grants
    // each of the 100 pictures one and a half times its area with a pixel of edge all round.
    EXPECT_LE(taken, told + PAGE * PAGE) << size.x << "x" << size.y;
    EXPECT_LE(told, 150 * (size.x + 2) * (size.y + 2)) << size.x << "x" << size.y;
  }
}

}  // namespace
}  // namespace engine
