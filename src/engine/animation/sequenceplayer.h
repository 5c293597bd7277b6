// Plays a sequence on the objects below its own. Its time is the clock's, so it runs the same without a window.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/boundtrack.h"
#include "engine/scene/component.h"

namespace engine {

class SequenceClip;
struct Sequence;

class SequencePlayer final : public Component {
 public:
  static constexpr const char* typeName = "SequencePlayer";
  static void Describe(Members<SequencePlayer>& members);

  std::string sequence;       // a file's name, for Play()
  Ref<SceneObject> otherSet;  // where targets are looked for that aren't below its own object

  // From the start, whose picture stands at once. Targets that are missing are logged and left out.
  void Play();
  void Play(std::shared_ptr<Sequence> given);
  void Stop();
  void SetPaused(bool paused);

  bool IsPlaying() const { return playing_ != nullptr; }  // also while paused
  float Time() const { return time_; }

  Event<> Finished;  // at its end, not when it is stopped

 private:
  void Update() override;
  void Disabled() override { Stop(); }
  SceneObject* FindTarget(const std::string& name) const;
  void Bind();
  void Show();
  void Advance(SequenceClip& clip) const;

  std::shared_ptr<Sequence> playing_;
  std::vector<BoundTrack> tracks_;
  float time_ = 0;
  bool paused_ = false;
};

}  // namespace engine
