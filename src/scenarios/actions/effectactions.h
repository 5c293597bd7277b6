// The actions that stage an event: sounds, films, cut-scenes and the shaking screen. The rules only ask for them.
#pragma once
#include <optional>
#include <string>

#include "config/eventconfig.h"
#include "scenarios/actions/ieventaction.h"

namespace corvantis {

// Audio/Radio/Scenarios/<id>, on the radio or behind it. It never holds the queue.
class PlaySoundEventAction final : public IEventAction {
 public:
  explicit PlaySoundEventAction(std::string soundId) : soundId_(std::move(soundId)) {}
  engine::Routine Execute() override;
  // Outside any queue, so that they outlast their event.
  static void PlayAtOnce(const std::string& soundId);
  static void PlayAsOneShoot(std::string soundId);

  bool playAsOneShoot = false;                        // on the radio, and never into a call
  std::optional<ActionDelay> whenToStopPlayingSound;  // it loops until then, or until the event is stopped

 private:
  std::string soundId_;
};

// It lets a conversation come to its end first.
class PlayVideoEventAction final : public IEventAction {
 public:
  explicit PlayVideoEventAction(std::string videoName, bool waitForFinish = true)
      : IEventAction(waitForFinish), videoName_(std::move(videoName)) {}
  engine::Routine Execute() override;

  std::function<bool()> isOutdated;  // by then what it announces may have happened

 private:
  std::string videoName_;
};

// It waits for a conversation as well.
class PlayCutsceneEventAction final : public IEventAction {
 public:
  explicit PlayCutsceneEventAction(std::string cutsceneName, bool waitForEnd = true)
      : IEventAction(waitForEnd), cutsceneName_(std::move(cutsceneName)) {}
  engine::Routine Execute() override;

  std::function<void()> afterCutsceneEnd;

 private:
  std::string cutsceneName_;
};

// It lasts real seconds, whether anybody sees it or not.
class ScreenShakeEventAction final : public IEventAction {
 public:
  explicit ScreenShakeEventAction(const ShakeConfig& shake, bool waitForFinish = true)
      : IEventAction(waitForFinish), shake_(shake) {}
  engine::Routine Execute() override;

 private:
  ShakeConfig shake_;
};

}  // namespace corvantis
