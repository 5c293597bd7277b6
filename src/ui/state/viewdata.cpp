#include "ui/state/viewdata.h"

#include <algorithm>

#include "city/district.h"
#include "engine/base/log.h"

namespace corvantis {

void ViewData::ChangeFilter(bool filterSquads, ObjectType filterMode) {
  if (filterMode == ObjectType::DISPATCHER) {
    if (filterMode_ == ObjectType::DISPATCHER)
      engine::LogWarning("preventy squad no select filter");
    else
      filterModeBeforeDispatchers_ = filterMode_;
  }
  filterMode_ = filterMode;
  if (filterSquads) squadFilterMode_ = filterMode;
  FilterUpdated(filterSquads, filterMode_, selectedDistrict_);
}

void ViewData::SetCameraHeight(float height, float greatest) {
  greatestCameraHeight_ = greatest;
  CameraHeightChanged(cameraHeight_ = height);
}

float ViewData::WithinReach(float height) {
  constexpr float SHARE = 0.8f;
  return std::min(height, SHARE * greatestCameraHeight_);
}

void ViewData::SelectDistrict(District* district, bool wasClicked) {
  selectedDistrict_ = district;
  DistrictSelected(district, wasClicked);
  if (wasClicked) return;
  ShopsDismissed();
  ChangeFilter(true, ObjectType::NONE);
}

void ViewData::SelectDistrictStatistic(District* district) {
  statisticDistrict_ = district;
  DistrictSelectedStatisticSelected(district);
}

void ViewData::ChangeLayerVisibility(MapLayer layer, bool isEnabled) {
  layerVisibility_[layer] = isEnabled;
  LayerVisibilityChanged(layer, isEnabled);
}

void ViewData::Clear() {
  filterMode_ = squadFilterMode_ = filterModeBeforeDispatchers_ = ObjectType::NONE;
  selectedDistrict_ = statisticDistrict_ = nullptr;
}

}  // namespace corvantis
