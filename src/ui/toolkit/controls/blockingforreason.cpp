#include "ui/toolkit/controls/blockingforreason.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

const std::array<std::string BlockingForReason::*, BlockingForReason::REASONS> BlockingForReason::KEYS{
    &BlockingForReason::progressKey_, &BlockingForReason::onlyViewKey_, &BlockingForReason::situationKey_,
    &BlockingForReason::moneyKey_};

void BlockingForReason::Describe(engine::Members<BlockingForReason>& m) {
  m.Base<Component>()("progressKey", KEYS[0])("onlyViewKey", KEYS[1])("situationKey", KEYS[2])("moneyKey", KEYS[3]);
}
void ButtonInteractableChange::Describe(engine::Members<ButtonInteractableChange>& m) { m.Base<BlockingForReason>(); }
void HiddenWhileBlocked::Describe(engine::Members<HiddenWhileBlocked>& m) { m.Base<BlockingForReason>(); }
void ButtonInteractableChangeActionOnEnabelDisabel::Describe(
    engine::Members<ButtonInteractableChangeActionOnEnabelDisabel>& m) {
  using A = ButtonInteractableChangeActionOnEnabelDisabel;
  m.Base<Component>()("blockingForReason", &A::blockingForReason_);
  m("anchorPositionOnEnabel", &A::anchorPositionOnEnabel_)("sizeDeltaOnEnabel", &A::sizeDeltaOnEnabel_);
  m("anchorPositionOnDisabel", &A::anchorPositionOnDisabel_)("sizeDeltaOnDisabel", &A::sizeDeltaOnDisabel_);
}
REGISTER_TYPE(BlockingForReason);
REGISTER_TYPE(ButtonInteractableChangeActionOnEnabelDisabel);
REGISTER_TYPE(ButtonInteractableChange);
REGISTER_TYPE(HiddenWhileBlocked);

void BlockingForReason::SetBlocking(bool blocking, BlockReason reason, std::string explanation) {
  const bool before = Blocking();
  const auto index = static_cast<size_t>(reason);
  reasons_[index] = blocking;
  if (!explanation.empty()) this->*KEYS[index] = std::move(explanation);
  ShowBlocking();
  if (Blocking() != before) blockingChange();
}

std::string BlockingForReason::Explanation() const {
  for (size_t index = 0; index < REASONS; ++index)
    if (reasons_[index]) return this->*KEYS[index];
  return {};
}

void ButtonInteractableChange::ShowBlocking() {
  Object().Get<engine::Control>()->SetInteractable(!Blocking());
  auto* trigger = Object().Get<TooltipTrigger>();
  if (!trigger && Blocking()) trigger = &Object().Add<TooltipTrigger>();
  if (trigger) trigger->SetBlockedBy(Explanation());
}

void ButtonInteractableChangeActionOnEnabelDisabel::Created() {
  blockingForReason_->blockingChange.Add(this, &ButtonInteractableChangeActionOnEnabelDisabel::Follow);
  Follow();
}

void ButtonInteractableChangeActionOnEnabelDisabel::Follow() {
  engine::Rectangle& place = *engine::Rectangle::Of(Object());
  const bool isBlocked = blockingForReason_->Blocking();
  place.SetSizeDelta(isBlocked ? sizeDeltaOnEnabel_ : sizeDeltaOnDisabel_);
  place.SetPosition(isBlocked ? anchorPositionOnEnabel_ : anchorPositionOnDisabel_);
}

void HiddenWhileBlocked::ShowBlocking() { Object().SetActive(!Blocking()); }

}  // namespace corvantis
