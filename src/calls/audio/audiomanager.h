// What is heard in a game beside a call's own voices: the phone, the radio, the weather, the office. It takes nothing
// from the game's chance, so a duty runs the same without it.
#pragma once
#include <bitset>
#include <memory>
#include <random>
#include <string>

#include "calls/audio/radioqueue.h"
#include "core/update/scenesingleton.h"
#include "engine/base/enumerators.h"

namespace engine {
class AudioSource;
class Clip;
}  // namespace engine

namespace corvantis {

class FadingLoop;
struct RadioReport;

enum class MuteReason { MANAGEMENT_UI, CALL, TUTORIAL, ESC_MENU, CUTSCENE };
ENUMERATORS(MuteReason, MANAGEMENT_UI, CALL, TUTORIAL, ESC_MENU, CUTSCENE)
// ON_RADIO cuts short what is being said there. ONCE and LOOP play in the background.
enum class SoundManner { ON_RADIO, ONCE, LOOP };

class AudioManager final : public SceneSingleton<AudioManager> {
 public:
  // The duty's sounds are heard while no reason is set.
  void Mute(MuteReason reason) { SetMuted(reason, true); }
  void UnMute(MuteReason reason) { SetMuted(reason, false); }
  bool IsMutedBy(MuteReason reason) const { return muted_[static_cast<size_t>(reason)]; }

  // One of the variants of Audio/Radio/<folder>/<id>. False where there is none.
  bool PlaySound(const std::string& id, const std::string& folder, SoundManner manner);
  void StopPlayingSoundBackgroundEvent(const std::string& id);  // unless another has taken its place
  bool IsCallPlaying() const;                                   // the phone rings
  bool IsRvoicePlaying() const;

 private:
  using Clip = std::shared_ptr<engine::Clip>;

  void InitializeSingleton() override;
  void Subscribe();
  void Update() override;
  void SetMuted(MuteReason reason, bool muted);
  void ApplyVolumes();
  void UpdateWeatherSound(int slot);
  void Say(const RadioReport& report);
  void SayNext();
  void PlayOnRadio(Clip clip);
  void Chat();
  std::string AnyKey(const std::string& prefix);  // empty where there is none
  // With 1, 2 or 3 after it. Only the one that is drawn is loaded; null where there is none.
  Clip AnyVariant(const std::string& key);

  engine::Ref<FadingLoop> background_, backgroundEvent_, management_;
  engine::Ref<engine::AudioSource> callAudio_, rvoice_, chatter_;
  RadioQueue reports_;
  std::bitset<5> muted_;
  std::string weatherSound_, eventSound_, lastChatter_;
  double nextChatter_ = 0;  // real time
  std::minstd_rand dice_;
};

}  // namespace corvantis
