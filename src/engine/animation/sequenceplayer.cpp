#include "engine/animation/sequenceplayer.h"

#include <algorithm>

#include "engine/animation/sequence.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"

namespace engine {

void SequencePlayer::Describe(Members<SequencePlayer>& m) {
  m.Base<Component>()("sequence", &SequencePlayer::sequence);
}
REGISTER_TYPE(SequencePlayer);

void SequencePlayer::Play() { Play(Sequence::Load(sequence)); }

void SequencePlayer::Play(std::shared_ptr<Sequence> given) {
  Stop();
  playing_ = given;
  if (!playing_) return;
  time_ = 0;
  Bind();
  // A clip that hides the player's own object stops it.
  for (const auto& clip : given->clips)
    if (playing_ == given && clip->target_) clip->SequenceStarted();
  if (playing_ == given) Show();
}

SceneObject* SequencePlayer::FindTarget(const std::string& name) const {
  if (name.empty()) return &Object();
  SceneObject* own = Object().Find(name);
  return own || !otherSet ? own : otherSet->Find(name);
}

void SequencePlayer::Bind() {
  tracks_.clear();
  for (const Track& track : playing_->tracks) {
    if (auto bound = BoundTrack::Bind(track, FindTarget(track.target)))
      tracks_.push_back(std::move(*bound));
    else
      LogError("The sequence " + sequence + " can't move " + track.target + " " + track.member);
  }
  for (const auto& clip : playing_->clips) {
    clip->target_ = FindTarget(clip->target);
    clip->phase_ = SequenceClip::Phase::AHEAD;
    if (!clip->target_) LogError("The sequence " + sequence + " finds no " + clip->target);
  }
}

void SequencePlayer::Stop() {
  paused_ = false;
  const std::shared_ptr<Sequence> stopped = std::exchange(playing_, {});
  if (!stopped) return;
  for (const auto& clip : stopped->clips) {
    if (!clip->target_) continue;
    if (std::exchange(clip->phase_, SequenceClip::Phase::PAST) == SequenceClip::Phase::ACTIVE) clip->Left();
    clip->SequenceStopped();
  }
}

void SequencePlayer::SetPaused(bool paused) {
  if (!playing_ || std::exchange(paused_, paused) == paused) return;
  for (const auto& clip : playing_->clips)
    if (clip->target_ && clip->phase_ == SequenceClip::Phase::ACTIVE) {
      if (paused)
        clip->Paused();
      else
        clip->Resumed();
    }
}

void SequencePlayer::Update() {
  if (!playing_ || paused_) return;
  time_ = std::min(time_ + TheClock().FrameTime(), playing_->length);
  Show();
  if (!playing_ || time_ < playing_->length) return;
  Stop();
  Finished();
}

// What a track or a clip does may stop the sequence, or play another.
void SequencePlayer::Show() {
  const std::shared_ptr<Sequence> shown = playing_;
  for (size_t i = 0; playing_ == shown && i < tracks_.size(); ++i) tracks_[i].Show(time_);
  // Those that end come first: the next clip on the same target has the last word.
  for (const bool ending : {true, false})
    for (const auto& clip : shown->clips)
      if (playing_ == shown && (time_ >= clip->start + clip->length) == ending) Advance(*clip);
}

void SequencePlayer::Advance(SequenceClip& clip) const {
  using enum SequenceClip::Phase;
  if (!clip.target_ || clip.phase_ == PAST || time_ < clip.start) return;
  if (std::exchange(clip.phase_, ACTIVE) == AHEAD) clip.Entered();
  if (clip.phase_ != ACTIVE) return;  // it stopped the sequence, and has been left
  if (time_ < clip.start + clip.length) return clip.Show(time_ - clip.start);
  clip.phase_ = PAST;
  clip.Left();
}

}  // namespace engine
