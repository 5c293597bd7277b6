// What the cards of all shops do alike. Their button takes the thing, bought or from the reserve, and so does dropping
// the card on its place; a second button, or the card's trash, gives it up.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/component.h"
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace engine {
class Button;
struct PointerEvent;
}  // namespace engine

namespace corvantis {

struct ShopItem {
  std::string name;
  std::function<TooltipContent()> describe;
  std::optional<int> price;  // none: it is the player's already
  std::string priceTitle;    // before it on the button
  std::string obstacle;      // why the button is of no use now; a drag may still find a place
  std::function<bool()> take;
  std::function<bool(const engine::PointerEvent&)> aim;  // selects the place of a drop; none: no dragging
  std::function<engine::SceneObject*(const engine::PointerEvent&)> frameOfPlace;  // that a drop would fill
  std::function<void()> giveUp;
  std::string giveUpText;
};

class ShopCard final : public engine::Component {
 public:
  static constexpr const char* typeName = "ShopCard";
  static void Describe(engine::Members<ShopCard>& members);

  void Show(ShopItem item);
  // The caption of a button that sells something of this price.
  static std::string SellText(int price);

 private:
  void Created() override;
  void WireDrag();
  void ShowTakeButton();
  std::string PriceText() const;
  void ShowGiveUpButton();
  bool IsAffordable() const;
  void Take();
  void GiveUp();

  engine::Ref<engine::Button> takeButton_, giveUpButton_;
  engine::Ref<engine::SceneObject> trash_;
  ShopItem item_;
};

}  // namespace corvantis
