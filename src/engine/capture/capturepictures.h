// The kinds of recorders. Each records while it is enabled.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "engine/capture/recorder.h"

namespace engine {

class CameraView;
class Texture;

// The whole screen. Each time it is enabled it begins anew.
class CapturePictures final : public Recorder {
 public:
  static constexpr const char* typeName = "CapturePictures";
  static void Describe(Members<CapturePictures>& members);

 private:
  void Enabled() override;
  Picture Take() override;
};

// What some cameras see, in a size of its own and without the canvases.
class CapturePicturesByCamera : public Recorder {
 public:
  static constexpr const char* typeName = "CapturePicturesByCamera";
  static void Describe(Members<CapturePicturesByCamera>& members);
  CapturePicturesByCamera() { filePrefix = "capture-", fileNo = 1; }

  std::vector<Ref<CameraView>> captureCameras;
  int resWidth = 640, resHeight = 320;

 protected:
  Picture Take() override { return Render({}); }
  Picture Render(std::optional<Color> background);

 private:
  std::shared_ptr<Texture> target_;
};

// The same, with the background left transparent.
class CapturePicutesWithTransparency final : public CapturePicturesByCamera {
 public:
  static constexpr const char* typeName = "CapturePicutesWithTransparency";
  static void Describe(Members<CapturePicutesWithTransparency>& members);

  // Of the same view before white and before black: what differs lets the background through.
  static Picture Matte(Picture white, const Picture& black);

 private:
  Picture Take() override;
};

// A texture that a camera draws into.
class SaveTextureSequence final : public Recorder {
 public:
  SaveTextureSequence() { fileNo = 100000, framerate = 25; }

  std::shared_ptr<Texture> texture;

 private:
  Picture Take() override;
};

}  // namespace engine
