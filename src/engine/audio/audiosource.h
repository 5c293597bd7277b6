// A scene object that sounds. Its time is the clock's: it plays and ends the same where nothing is heard.
#pragma once
#include <memory>
#include <vector>

#include "engine/audio/clip.h"
#include "engine/scene/component.h"

namespace engine {

class Voice;

class AudioSource : public Component {
 public:
  static constexpr const char* typeName = "AudioSource";
  static void Describe(Members<AudioSource>& members);

  std::shared_ptr<Clip> clip;  // another one in its place ends what Play began
  float volume = 1;            // 0 to 1
  float pitch = 1;             // the speed, and with it the height
  bool loop = false;
  bool muted = false;  // goes on unheard

  AudioSource() = default;
  ~AudioSource() override { Stop(); }
  AudioSource(const AudioSource&) = delete;
  AudioSource& operator=(const AudioSource&) = delete;

  // The clip from its start, after some seconds.
  void Play(float delay = 0);
  // Once, beside all that plays already.
  void PlayOneShot(std::shared_ptr<Clip> clip, float volume = 1);
  void Stop();
  void Pause();
  void UnPause();

  // Until the last sound has ended, also while paused.
  bool IsPlaying() const;
  // Seconds into the clip.
  float Time() const;

  void Update() override;
  void Disabled() override { Stop(); }

 private:
  struct Sound {
    std::shared_ptr<Clip> clip;
    double position;  // seconds into it at `since_`; below 0 while it is delayed
    float volume;
    bool oneShot;
    std::shared_ptr<Voice> voice;  // null where nothing is heard

    void Silence() const;
  };
  void Start(Sound sound, double delay);
  void Advance();
  void Steer(const Sound& sound) const;
  double PositionOf(const Sound& sound) const;
  bool IsReplaced(const Sound& sound) const { return !sound.oneShot && sound.clip != clip; }
  bool HasEnded(const Sound& sound) const;

  std::vector<Sound> sounds_;
  double since_ = 0;  // the clock's time up to which the positions hold
  bool paused_ = false;
};

}  // namespace engine
