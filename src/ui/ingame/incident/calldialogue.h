#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace engine {
class Button;
class ScrollView;
}  // namespace engine

namespace corvantis {

class Conversation;

// What has been said in a call and, while it goes on, what the player can answer.
class CallDialogue final : public engine::Component {
 public:
  static constexpr const char* typeName = "CallDialogue";
  static void Describe(engine::Members<CallDialogue>& members);

  void Show(std::shared_ptr<Conversation> call);

 private:
  void Created() override;
  void Enabled() override { Refresh(); }
  void LateUpdate() override;

  void Refresh();
  void ShowTranscript();
  void ShowAnswers();
  bool IsLive() const;

  std::shared_ptr<Conversation> call_;
  size_t finishedLines_ = 0;  // those that are shown as they will stay
  bool mustScroll_ = false;

  engine::Ref<engine::ScrollView> transcript_;
  engine::Ref<engine::SceneObject> lineTemplate_, answerTemplate_;
  engine::Ref<engine::Button> skipButton_, endCallButton_;
};

}  // namespace corvantis
