// The window with a step's text. It stands beside what the step points at, unless that fills the screen.
#pragma once
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine

namespace corvantis {

class TutorialPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "TutorialPanel";
  static void Describe(engine::Members<TutorialPanel>& members);

  static constexpr float CONFIRM_DELAY = 1;  // real seconds, so that a double click doesn't answer two steps

  // Both by their keys. Without the confirm button the step waits for something else.
  void ShowPanel(const std::string& title, const std::string& text, bool showConfirmButton);
  void HidePanel();
  // Each frame of the step, in pixels of the screen. The text may speak of something else, which it leaves in sight.
  void StandBeside(const std::optional<engine::Rect>& target, const std::optional<engine::Rect>& subject = {});

  bool AwaitsReader() const;                                   // with the confirm button
  bool WasConfirmed() const { return wasConfirmed_; }          // since it was last shown
  const std::string& ShownText() const { return shownText_; }  // the key; empty while it is closed

  engine::Event<> SkipPressed;

 private:
  void Created() override;
  engine::Routine Open();
  engine::Routine Close();

  engine::Ref<engine::CanvasGroup> window_;
  engine::Ref<engine::Button> confirmButton_, skipTutorialButton_;
  float gap_ = 0, edge_ = 0;  // to the target and to the rim of the screen

  std::string shownText_;
  bool wasConfirmed_ = false;
  bool hasSettled_ = false;
};

// The lower left corner for a window of this size within the room: on the first side of the subject that has space.
engine::Vector2 PlaceBeside(const engine::Rect& subject, float gap, engine::Vector2 size, const engine::Rect& room);

}  // namespace corvantis
