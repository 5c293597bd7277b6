// The spotlight: a shade over the screen, with a framed opening that glides from one target to the next. The shade
// catches the pointer; where the player is to press something, the opening lets it through.
#pragma once
#include <optional>

#include "engine/ui/graphic.h"

namespace corvantis {

class TutorialHighlight final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "TutorialHighlight";
  static void Describe(engine::Members<TutorialHighlight>& members);
  TutorialHighlight() : Graphic(false) {}

  // For a new step.
  void Begin(bool isRound, bool isPress);
  // Each frame of the step, in pixels of the screen.
  void UpdateRect(std::optional<engine::Rect> target, bool catchesPointer);
  // Lifts the shade.
  void ZoomOff();

  // For developers, until the next step: where the opening is, it takes this form.
  enum class Shape { NONE = 0, ROUND = 2, RECTANGLE = 4 };
  void SetShape(float radius, Shape shape, engine::Vector2 interior);  // half the size of a rectangle

  const std::optional<engine::Rect>& Target() const { return target_; }

  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  struct DotState {
    engine::Rect opening;
    float radius = 0;
    float shade = 0, frame = 0;  // how strongly each is drawn

    static DotState LerpValues(const DotState& from, const DotState& to, float part);
    bool operator==(const DotState&) const = default;
  };

  void LateUpdate() override;
  engine::Rect OnCanvas(const engine::Rect& onScreen) const;
  void CatchPointerAround(const engine::Rect& opening);
  void StartBlend(bool isOn);
  void BlendFromHere();
  DotState TargetDotState() const;

  engine::Color frameColor_;
  float margin_ = 0, radius_ = 0, frameWidth_ = 0, pulseReach_ = 0;

  engine::Ref<engine::SceneObject> catcher_;  // its four children lie around the opening
  std::optional<engine::Rect> target_;
  bool isOn_ = false, isRound_ = false, isPress_ = false;
  DotState base_, current_;
  std::optional<DotState> forced_;
  float animTime_ = 0;  // real seconds since the blend began
  float pulse_ = 0;     // how far its ring has spread
};

}  // namespace corvantis
