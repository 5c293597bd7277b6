// Makes a district's area clickable while the management screen shows the districts or their incidents.
#pragma once
#include "ui/ingame/input/clickable.h"

namespace corvantis {

class District;

class DistrictTag final : public Clickable {
 public:
  static bool AreDistrictsTheSubject();  // of the management screen
  void SetDistrict(District& district);

  Order GetOrder() const override { return Order::DISTRICT; }
  bool Covers(engine::Vector2 screen) const override;
  void MouseOver() override;
  void MouseOut() override;
  void LeftMouseButtonClick() override;

 private:
  engine::Ref<District> district_;
};

}  // namespace corvantis
