// Shows a film in the Image of its object. Its time is the clock's: it plays and ends the same where nothing is drawn.
#pragma once
#include <filesystem>
#include <memory>

#include "engine/jobs/job.h"
#include "engine/scene/component.h"

namespace engine {

class AudioSource;
class Clip;
class Film;
class Texture;
struct Picture;

class VideoPlayer final : public Component {
 public:
  static constexpr const char* typeName = "VideoPlayer";
  static void Describe(Members<VideoPlayer>& members);

  bool loop = false;
  float volume = 1;

  // Reads the file on a worker and plays it then. One that can't be read is logged, and is over.
  void Play(const std::filesystem::path& file, std::shared_ptr<Clip> sound = {});
  void Stop();  // the last picture stays

  bool IsPlaying() const { return IsPreparing() || film_; }
  bool IsPreparing() const { return preparing_.IsRunning(); }
  float Time() const { return time_; }

 private:
  void Update() override;
  void Disabled() override { Stop(); }
  void Begin(std::shared_ptr<Film> film, std::shared_ptr<Clip> sound);
  void ShowFrame();
  void DecodeAhead(int frame);

  Job preparing_, decoding_;
  std::shared_ptr<Film> film_;
  std::shared_ptr<Texture> texture_;
  std::shared_ptr<Picture> ahead_;  // the next one to be shown; the worker's while it decodes
  Ref<AudioSource> sound_;
  float time_ = 0;
  int shownFrame_ = -1;
};

}  // namespace engine
