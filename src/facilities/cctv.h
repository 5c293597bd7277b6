// A surveillance camera: it holds the countdown of the scenes in its range, and helps to search there.
#pragma once
#include <vector>

#include "engine/base/ref.h"
#include "facilities/facilityobject.h"

namespace corvantis {

class CcTv : public FacilityObject {
 public:
  using FacilityObject::FacilityObject;

  float GetSearchEfficiency() const override;
  void Work(const GameManager& game) override;
  void OnSold() override { Watch({}); }

 private:
  void Watch(std::vector<engine::Ref<Scene>> scenes);

  std::vector<engine::Ref<Scene>> watched_;
};

}  // namespace corvantis
