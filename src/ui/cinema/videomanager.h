// Shows the story's films over the game, with their subtitles. Holding a key, the mouse button or a finger skips them.
#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "core/update/scenesingleton.h"

namespace engine {
class Ring;
class Text;
class VideoPlayer;
}  // namespace engine

namespace corvantis {

class VideoManager final : public SceneSingleton<VideoManager> {
 public:
  static constexpr const char* typeName = "VideoManager";
  static void Describe(engine::Members<VideoManager>& members);

  // `onVideoEnd` runs exactly once, before the game goes on; at once where there is no such film. It takes the place of
  // a film that still runs, and waits for the end of a call.
  void PlayVideo(const std::string& videoName, std::function<void()> onVideoEnd = {});

 private:
  void InitializeSingleton() override;
  engine::Routine WaitForVideoToEnd(std::string name, std::filesystem::path film);
  void ShowSubtitle(const std::string& key);
  void UpdateSkipImage();

  engine::Ref<engine::SceneObject> videoContainer_;
  engine::Ref<engine::VideoPlayer> videoPlayer_;
  engine::Ref<engine::Ring> skipImage_;
  engine::Ref<engine::Text> subtitle_;
  std::function<void()> onVideoEnd_;
  std::string subtitleKey_;
  int lastKey_ = 0;
};

}  // namespace corvantis
