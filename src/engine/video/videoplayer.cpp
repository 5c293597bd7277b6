#include "engine/video/videoplayer.h"

#include "engine/audio/audiosource.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/jobs/jobs.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/image.h"
#include "engine/video/film.h"

namespace engine {

void VideoPlayer::Describe(Members<VideoPlayer>& m) { m.Base<Component>()("loop", &VideoPlayer::loop); }
REGISTER_TYPE(VideoPlayer);

void VideoPlayer::Play(const std::filesystem::path& file, std::shared_ptr<Clip> sound) {
  Stop();
  time_ = 0;
  Object().Get<Image>()->SetSprite(Sprite());
  const auto read = [file](std::stop_token) { return std::make_shared<Film>(ReadFile(file, LARGEST_FILE)); };
  const auto begin = [this, file, sound](std::future<std::shared_ptr<Film>> film) {
    try {
      Begin(film.get(), sound);
    } catch (const std::runtime_error& failure) {
      LogError("The film " + file.filename().string() + " can't be played: " + failure.what());
    }
  };
  preparing_ = Jobs::Current().Run(read, begin, JobKind::WAITING);
}

void VideoPlayer::Begin(std::shared_ptr<Film> film, std::shared_ptr<Clip> sound) {
  film_ = std::move(film);
  shownFrame_ = -1;
  if (Renderer::Exists()) {
    const auto [width, height] = film_->Size();
    texture_ = std::make_shared<Texture>(Picture(width, height));
    ahead_ = std::make_shared<Picture>(width, height);
    Object().Get<Image>()->SetSprite({.texture = texture_, .size = {1.0f * width, 1.0f * height}});
    DecodeAhead(0);
  }
  if (!sound) return;
  if (!sound_) sound_ = &Object().Add<AudioSource>();
  sound_->clip = std::move(sound);
  sound_->volume = volume;
  sound_->Play();
}

void VideoPlayer::Stop() {
  preparing_.Stop();
  decoding_.Stop();
  film_.reset();
  if (sound_) sound_->Stop();
}

void VideoPlayer::Update() {
  if (!film_) return;
  if (shownFrame_ >= 0) time_ += TheClock().FrameTime();
  if (loop) time_ = std::fmod(time_, film_->Length());
  if (time_ < film_->Length())
    ShowFrame();
  else
    Stop();
}

void VideoPlayer::ShowFrame() {
  const auto frame = static_cast<int>(std::min(time_ * film_->FramesASecond(), static_cast<float>(film_->Frames())));
  if (decoding_.IsRunning() || std::exchange(shownFrame_, frame) == frame || !texture_) return;
  std::swap(texture_->Change(0, texture_->Height()), *ahead_);
  DecodeAhead((frame + 1) % film_->Frames());
}

// A large picture takes longer than a frame of the screen.
void VideoPlayer::DecodeAhead(int frame) {
  const auto decode = [film = film_, picture = ahead_, frame](std::stop_token) { film->Decode(frame, *picture); };
  decoding_ = Jobs::Current().Run(decode, [](std::future<void> done) { done.get(); });
}

}  // namespace engine
