// The game's own kinds of clips, for the files in data/sequences.
#include <random>

#include "catalogue/assets/audiolibrary.h"
#include "core/audio/audiomixer.h"
#include "core/text/lxmanager.h"
#include "engine/animation/sequenceclip.h"
#include "engine/audio/audiosource.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/utf8.h"
#include "engine/ui/graphics/text.h"
#include "ui/toolkit/camera/screenshake.h"

namespace corvantis {
namespace {

// Jitters its target around the place that it had when the clip began.
class ShakeGameCameraClip final : public engine::SequenceClip {
 public:
  static constexpr const char* typeName = "ShakeGameCamera";
  static void Describe(engine::Members<ShakeGameCameraClip>& m) {
    using C = ShakeGameCameraClip;
    m.Base<SequenceClip>()("strength", &C::strength_)("mode", &C::mode_)("shakeAmplitude", &C::shakeAmplitude_);
  }

 private:
  void Entered() override { startingPosition_ = Target().LocalPosition(); }
  void Show(float time) override {
    std::uniform_real_distribution<float> side(-1, 1);
    const engine::Vector3 reach = shakeAmplitude_ * (strength_ * ScreenShake::Envelope(mode_, time / length));
    const engine::Vector3 offset{reach.x * side(dice_), reach.y * side(dice_), reach.z * side(dice_)};
    Target().SetLocalPosition(startingPosition_ + offset);
  }
  void Left() override { Target().SetLocalPosition(startingPosition_); }

  float strength_ = 1;
  ScreenShakeMode mode_ = ScreenShakeMode::CONSTANT;
  engine::Vector3 shakeAmplitude_{1, 1, 1};  // <shakeAmplitude x="1" y="0" z="1"/>
  engine::Vector3 startingPosition_;
  std::minstd_rand dice_;
};
REGISTER_TYPE(ShakeGameCameraClip);

// Types a text into its target's label; without a key, the one that stands there. The text stays afterwards.
class DisplayRichTextClip final : public engine::SequenceClip {
 public:
  static constexpr const char* typeName = "DisplayRichText";
  static void Describe(engine::Members<DisplayRichTextClip>& m) {
    using C = DisplayRichTextClip;
    m.Base<SequenceClip>()("lxTextKey", &C::lxTextKey_)("displayFraction", &C::displayFraction_);
    m("clearText", &C::clearText_);
  }

 private:
  void Entered() override {
    label_ = Target().Get<engine::Text>();
    if (label_ && !clearText_) text_ = lxTextKey_.empty() ? label_->GetText() : LXManager::Get(lxTextKey_);
  }
  void Show(float time) override {
    const float typing = length * displayFraction_;
    Type(time < typing ? time / typing : 1);
  }
  void Paused() override { Type(1); }
  void Left() override { Type(1); }
  void Type(float share) const {
    const int letters = engine::RoundToInt(share * static_cast<float>(engine::Length(text_)));
    if (label_) label_->SetText(std::string(engine::Truncate(text_, letters)));
  }

  std::string lxTextKey_, text_;
  float displayFraction_ = 1;  // the share of the clip that the typing takes
  bool clearText_ = false;
  engine::Ref<engine::Text> label_;
};
REGISTER_TYPE(DisplayRichTextClip);

// A sound of the data folder, such as "Sounds/explosion". Without a length it plays to its own end or the sequence's.
class SoundClip final : public engine::SequenceClip {
 public:
  static constexpr const char* typeName = "Sound";
  static void Describe(engine::Members<SoundClip>& m) {
    m.Base<SequenceClip>()("sound", &SoundClip::sound_)("volume", &SoundClip::volume_)("loop", &SoundClip::loop_);
  }

 private:
  void SequenceStarted() override {
    source_ = &Target().Add<engine::AudioSource>();
    source_->clip = AudioLibrary::GetLazy(sound_);
    source_->loop = loop_;
    if (source_->clip && length == 0) length = source_->clip->Length();
  }
  void Entered() override {
    source_->volume = volume_ * AudioMixer::Effects();
    if (source_->clip) source_->Play();
  }
  void Paused() override { source_->Pause(); }
  void Resumed() override { source_->UnPause(); }
  void Left() override { source_->Stop(); }
  void SequenceStopped() override { source_->Destroy(); }

  std::string sound_;
  float volume_ = 1;
  bool loop_ = false;
  engine::Ref<engine::AudioSource> source_;
};
REGISTER_TYPE(SoundClip);

}  // namespace
}  // namespace corvantis
