#include "ui/cinema/commoncutscene.h"

#include "core/audio/buttonassignment.h"
#include "engine/animation/sequenceplayer.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "ui/cinema/audience.h"
#include "ui/cinema/cutsceneset.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void CommonCutscene::Describe(engine::Members<CommonCutscene>& m) {
  m.Base<Component>()("subtitleText", &CommonCutscene::subtitleText_)("skipButton", &CommonCutscene::skipButton_);
  m("gameBefore", &CommonCutscene::gameBefore_);
}
REGISTER_TYPE(CommonCutscene);

void CommonCutscene::FadeOut(const std::shared_ptr<engine::Texture>& game) {
  if (!game) return;
  gameBefore_->SetSprite(engine::Sprite{.texture = game});
  auto& group = *gameBefore_->Object().Get<engine::CanvasGroup>();
  group.SetAlpha(1);
  StartRoutine(Fade(&group, 0, "curtain"));
}

void CommonCutscene::InitCutscene(const std::string& name, std::shared_ptr<engine::Texture> screen) {
  parked_.emplace(Object().Get<engine::Canvas>()->Order());
  subtitleText_->SetActive(Audience::WantsCaptions());
  FadeOut(screen);
  set_ = &engine::World::Current().Create(name);
  BuildCutsceneSet(*set_, std::move(screen));
  player_ = &set_->Add<engine::SequencePlayer>();
  player_->sequence = name;
  player_->otherSet = &Object();
  player_->Play();
  ButtonAssignment::Assign(*skipButton_, [this] { player_->Stop(); });
}

bool CommonCutscene::IsPlaying() const { return player_ && player_->IsPlaying(); }

void CommonCutscene::Disabled() {
  if (set_) {
    set_->SetActive(false);
    set_->Destroy();
  }
  parked_.reset();
}

}  // namespace corvantis
