/*
 * Records frames of a small application as picture files and checks them by count, by pixels and
 * by playing them back. The fixture starts the application anew for each test, with its output in
 * a temporary folder. A test adds recorders, draws frames of a plain red and then looks at what
 * lies in the folder, so a recorder must be there before the frames it is to take.
 */
#include <gmock/gmock.h>

#include "engine/app/application.h"
#include "engine/capture/capturepictures.h"
#include "engine/capture/playvideomanually.h"
#include "engine/files/file.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/texture.h"
#include "engine/ui/graphics/image.h"
#include "engine/view/cameraview.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace engine {
namespace {

class Capture : public testing::Test {
 protected:
  // The try spans the whole body and turns a failure to start the application into a skipped test,
  // so a machine without graphics doesn't count as a failure.
  void SetUp() override try {
    application = std::make_unique<Application>("Test", "1",
                                                ApplicationOptions{.screenshot = folder / "last.png",
                                                                   .size = {40, 20},
                                                                   .frames = 1000,
                                                                   .userData = folder / "user",
                                                                   .data = DataFolder()});
    camera = &application->world.Create("camera").Add<CameraView>();
  } catch (const std::exception& failure) {
    GTEST_SKIP() << "Nothing can be drawn here: " << failure.what();
  }
  template <class T>
  T& AddRecorder(const char* prefix) {
    T& recorder = application->world.Create("recorder").Add<T>();
    recorder.filePrefix = folder / prefix;
    return recorder;
  }
  // The red must be set before the frame is drawn. The wait afterwards matters because tests go on
  // to list and load files that jobs may still be writing.
  void FrameInRed(float red) {
    camera->Lens().background = {red, 0, 0};
    application->Frame();
    application->jobs.WaitForAll();
  }

  TemporaryFolder folder;
  std::unique_ptr<Application> application;
  CameraView* camera = nullptr;
};

TEST_F(Capture, FramesCountAlikeAndCanBePlayedBack) {
  auto& recorder = AddRecorder<CapturePictures>("shot/");
  FrameInRed(1);
  FrameInRed(1);
  recorder.SetEnabled(false);
  recorder.SetEnabled(true);
  // Enabling the recorder again restarts its count, so this frame replaces the first picture and
  // the second stays. Played back, they give 0.2 * 255 = 51 and then 255.
  FrameInRed(0.2f);
  EXPECT_FLOAT_EQ(TheClock().FrameTime(), 1.0f / 20);
  recorder.SetEnabled(false);
  FrameInRed(1);
  EXPECT_FLOAT_EQ(TheClock().FrameTime(), 1.0f / 60);
  EXPECT_THAT(ListFiles(folder / "shot"), testing::SizeIs(2)) << "it began anew";

  const Image& screen = application->world.Create("screen").Add<Image>();
  auto& player = screen.Object().Add<PlayVideoManually>();
  player.filePrefixPath = recorder.filePrefix + "0";
  // Half a picture per update shows each one for two updates, hence 51, 51, 255, 255.
  player.framePerUpdate = 0.5f;
  for (const int red : {51, 51, 255, 255}) {
    application->Frame();
    EXPECT_EQ(screen.GetSprite().texture->Pixels().At(5, 5)[0], red);
  }
}

TEST_F(Capture, CamerasAreTakenInASizeOfTheirOwnWithOrWithoutTheirBackground) {
  AddRecorder<CapturePicturesByCamera>("plain").captureCameras = {camera};
  AddRecorder<CapturePicutesWithTransparency>("clear").captureCameras = {camera};
  FrameInRed(1);
  const Picture plain = LoadPicture(folder / "plain00001.png");
  EXPECT_EQ(plain.width, 640);
  // The two pointers span one pixel of four bytes.
  EXPECT_THAT(std::vector(plain.At(9, 9), plain.At(10, 9)), testing::ElementsAre(255, 0, 0, 255));
  EXPECT_EQ(LoadPicture(folder / "clear00001.png").At(9, 9)[3], 0);
  EXPECT_EQ(CapturePicutesWithTransparency::Matte(plain, plain).pixels, plain.pixels);
}

}  // namespace
}  // namespace engine
