// The tip of the day on the loading screen. Its buttons, the arrow keys and swipes page through all of them.
#pragma once
#include "engine/scene/component.h"
#include "ui/menus/loading/tiplibrary.h"

namespace engine {
class CanvasGroup;
class VideoPlayer;
}  // namespace engine

namespace corvantis {

class TipsManager final : public engine::Component {
 public:
  static constexpr const char* typeName = "TipsManager";
  static void Describe(engine::Members<TipsManager>& members);

 private:
  void Started() override;
  void Update() override;
  size_t FirstTip() const;
  void ShowTip(size_t index);
  void NextTip() { Page(1); }
  void PreviousTip() { Page(library_.tips.size() - 1); }
  void Page(size_t by);
  engine::Routine ChangeTip(size_t index);

  engine::Ref<engine::CanvasGroup> tip_;
  engine::Ref<engine::VideoPlayer> videoPlayer_;
  engine::Ref<engine::SceneObject> panelIndicatorTemplate_;
  TipLibrary library_;
  size_t lastTipIdx_ = 0;
  bool isChanging_ = false;
};

}  // namespace corvantis
