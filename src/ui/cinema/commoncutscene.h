// One cut-scene while it plays: the captions and the skip button in front, its set behind them.
#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/scene/component.h"
#include "ui/cinema/parkedscreens.h"

namespace engine {
class Button;
class Image;
class SequencePlayer;
class Texture;
}  // namespace engine

namespace corvantis {

class CommonCutscene final : public engine::Component {
 public:
  static constexpr const char* typeName = "CommonCutscene";
  static void Describe(engine::Members<CommonCutscene>& members);

  // Plays the sequence of this name in place of the game's screens, until the object becomes inactive.
  void InitCutscene(const std::string& name, std::shared_ptr<engine::Texture> screen);
  bool IsPlaying() const;  // false once it has ended or was skipped

 private:
  void Disabled() override;
  void FadeOut(const std::shared_ptr<engine::Texture>& game);

  engine::Ref<engine::SceneObject> subtitleText_, set_;
  engine::Ref<engine::Button> skipButton_;
  engine::Ref<engine::Image> gameBefore_;
  engine::Ref<engine::SequencePlayer> player_;
  std::optional<ParkedScreens> parked_;
};

}  // namespace corvantis
