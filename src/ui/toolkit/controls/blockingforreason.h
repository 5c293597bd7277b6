// A control can be unavailable for several reasons at once. Each caller sets or clears only its own:
//   <Button style="button" add="ButtonInteractableChange" situationKey="text.descriptions.NoSavingNow">
//   buy_->SetBlocking(money < price, BlockReason::MONEY);
#pragma once
#include <array>
#include <bitset>
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

// Of several, the first is told to the player.
enum class BlockReason { PROGRESS, ONLY_VIEW, SITUATION, MONEY };

class BlockingForReason : public engine::Component {
 public:
  static constexpr const char* typeName = "BlockingForReason";
  static void Describe(engine::Members<BlockingForReason>& members);

  // The explanation, a key or a text, stands in for the layout's from now on.
  void SetBlocking(bool blocking, BlockReason reason, std::string explanation = {});
  bool Blocking() const { return reasons_.any(); }
  engine::Event<> blockingChange;  // between blocked and free

 protected:
  virtual void ShowBlocking() {}
  std::string Explanation() const;  // empty while it is free

 private:
  static constexpr size_t REASONS = 4;
  static const std::array<std::string BlockingForReason::*, REASONS> KEYS;

  std::bitset<REASONS> reasons_;
  std::string progressKey_ = "text.toolkit.blocked.progress", onlyViewKey_ = "text.toolkit.blocked.onlyView";
  std::string situationKey_, moneyKey_ = "text.toolkit.blocked.money";
};

// Disables the control on its object, whose tooltip then says why.
class ButtonInteractableChange final : public BlockingForReason {
 public:
  static constexpr const char* typeName = "ButtonInteractableChange";
  static void Describe(engine::Members<ButtonInteractableChange>& members);

 private:
  void ShowBlocking() override;
};

// Moves and resizes its element, as another one is blocked or free.
class ButtonInteractableChangeActionOnEnabelDisabel final : public engine::Component {
 public:
  static constexpr const char* typeName = "ButtonInteractableChangeActionOnEnabelDisabel";
  static void Describe(engine::Members<ButtonInteractableChangeActionOnEnabelDisabel>& members);

 private:
  void Created() override;
  void Follow();

  engine::Ref<BlockingForReason> blockingForReason_;
  engine::Vector2 anchorPositionOnEnabel_, sizeDeltaOnEnabel_;  // while blocked
  engine::Vector2 anchorPositionOnDisabel_{0, -51.815f}, sizeDeltaOnDisabel_{0, -14.83f};
};

// Hides its object.
class HiddenWhileBlocked final : public BlockingForReason {
 public:
  static constexpr const char* typeName = "HiddenWhileBlocked";
  static void Describe(engine::Members<HiddenWhileBlocked>& members);

 private:
  void ShowBlocking() override;
};

}  // namespace corvantis
