// At the mark of a facility or a bought station, while the facilities' panel is open.
#pragma once
#include <functional>

#include "ui/ingame/input/clickable.h"

namespace corvantis {

enum class InfoType;
struct FacilityLabelTemplate;

class SellFacilityButton final : public Clickable {
 public:
  static constexpr const char* typeName = "SellFacilityButton";
  static void Describe(engine::Members<SellFacilityButton>& members);

  // Without it the button never shows.
  void Offer(const FacilityLabelTemplate& kind, std::function<void()> sell);
  static std::string Caption(const FacilityLabelTemplate& kind);

  Order GetOrder() const override { return Order::BUTTON; }
  void MouseOver() override;
  void MouseOut() override;
  void LeftMouseButtonClick() override;

 private:
  void ToggleSellButton(InfoType panel);

  engine::Ref<engine::SceneObject> hovered_;
  std::function<void()> sell_;
};

}  // namespace corvantis
