#include "ui/cinema/videomanager.h"

#include "calls/callwindow.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/ui/graphics/ring.h"
#include "engine/ui/graphics/text.h"
#include "engine/video/videoplayer.h"
#include "game/gamemanager.h"
#include "scenarios/dutystory.h"
#include "ui/cinema/audience.h"
#include "ui/cinema/intermission.h"
#include "ui/cinema/screenfilm.h"
#include "ui/cinema/subtitles.h"

namespace corvantis {

constexpr float SECONDS_TO_SKIP = 2;

void VideoManager::Describe(engine::Members<VideoManager>& m) {
  using V = VideoManager;
  m.Base<Component>()("videoContainer", &V::videoContainer_)("videoPlayer", &V::videoPlayer_);
  m("skipImage", &V::skipImage_)("subtitle", &V::subtitle_);
}
REGISTER_TYPE(VideoManager);

void VideoManager::InitializeSingleton() {
  engine::Input::Current().KeyLeft.Add(this, [this](int key) { lastKey_ = key; });
  if (!GameManager::instance) return;
  Screening& wanted = GameManager::instance->story->films;
  wanted.Requested.Add(this, [this, &wanted](const std::string& name) {
    if (Audience::WantsFilms())
      PlayVideo(name, [&wanted] { wanted.End(); });
    else
      wanted.End();
  });
}

void VideoManager::PlayVideo(const std::string& videoName, std::function<void()> onVideoEnd) {
  const std::filesystem::path film = FindFilm(videoName);
  if (film.empty()) return onVideoEnd ? onVideoEnd() : void();
  StopRoutines();
  const auto replaced = std::exchange(onVideoEnd_, std::move(onVideoEnd));
  StartRoutine(WaitForVideoToEnd(videoName, film));
  if (replaced) replaced();
}

engine::Routine VideoManager::WaitForVideoToEnd(std::string name, std::filesystem::path film) {
  while (GameManager::instance->callWindow->IsRollingConversation()) co_await engine::NextFrame();
  const Intermission intermission;
  const auto subtitles = Audience::WantsCaptions() ? SubtitleDataToCutscene::Of(name) : SubtitleDataToCutscene();
  videoContainer_->SetActive(true);
  skipImage_->SetFilled(0);
  ShowSubtitle({});
  co_await StartFilm(*videoPlayer_, film);
  const auto isOver = [this] {
    return !videoPlayer_->IsPlaying() || skipImage_->Filled() >= 1 || Intermission::IsEnding();
  };
  for (; !isOver(); co_await engine::NextFrame()) {
    ShowSubtitle(subtitles.KeyAt(videoPlayer_->Time()));
    UpdateSkipImage();
  }
  videoContainer_->SetActive(false);
  if (const auto ended = std::exchange(onVideoEnd_, {})) ended();
}

void VideoManager::ShowSubtitle(const std::string& key) {
  if (std::exchange(subtitleKey_, key) != key) subtitle_->SetKey(key);
  subtitle_->Object().SetActive(!key.empty());
}

void VideoManager::UpdateSkipImage() {
  const engine::Input& input = engine::Input::Current();
  const bool isHeld = !input.Touches().empty() || input.IsHeld(lastKey_);
  const float step = engine::TheClock().FrameTime() / SECONDS_TO_SKIP;
  skipImage_->SetFilled(engine::MoveTowards(skipImage_->Filled(), isHeld, step));
}

}  // namespace corvantis
