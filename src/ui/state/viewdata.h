// What the screens and the map share of the player's view: the filter, the selected district, the layers shown.
#pragma once
#include <map>

#include "catalogue/objecttype.h"
#include "core/update/gameevent.h"
#include "engine/base/ref.h"

namespace corvantis {

class District;

enum class MapLayer { TRAFFIC, BUILDINGS, POIS, FIRE, SEARCH_AREAS, EXTRA_UNIT_INFO, MERGED_SCENES, FACILITY_RANGE };

// A null district stands for all of them.
class ViewData {
 public:
  static ObjectType CurrentFilterMode() { return filterMode_; }
  static ObjectType FilterModeWithFilterSquad() { return squadFilterMode_; }
  static ObjectType FilterModeBeforeDispatchers() { return filterModeBeforeDispatchers_; }
  static void ChangeFilter(bool filterSquads, ObjectType filterMode);

  static District* SelectedDistrict() { return selectedDistrict_; }
  // Unless it was clicked on the map, that also closes the shops and lifts the filter.
  static void SelectDistrict(District* district, bool wasClicked);
  static District* SelectedDistrictStatistic() { return statisticDistrict_; }
  static void SelectDistrictStatistic(District* district);
  static void DistrictTagMouseOver(District* district) { DistrictTagMouseOverEvent(district, false); }

  static bool IsVisible(MapLayer layer) { return layerVisibility_[layer]; }
  static void ChangeLayerVisibility(MapLayer layer, bool isEnabled);

  // The map's camera tells it, and the greatest that the map allows.
  static float CameraHeight() { return cameraHeight_; }
  static void SetCameraHeight(float height, float greatest);
  // That height, or what stands for it over a map too small for it.
  static float WithinReach(float height);

  // On leaving a game. The layers stay as they are.
  static void Clear();

  static inline GameEvent<bool /*filterSquads*/, ObjectType, District*> FilterUpdated{"FilterUpdated"};
  static inline GameEvent<District*, bool /*wasClicked*/> DistrictSelected{"DistrictSelected"},
      DistrictTagMouseOverEvent{"DistrictTagMouseOverEvent"};
  static inline GameEvent<District*> DistrictSelectedStatisticSelected{"DistrictSelectedStatisticSelected"};
  static inline GameEvent<MapLayer, bool> LayerVisibilityChanged{"LayerVisibilityChanged"};
  static inline GameEvent<> ShopsDismissed{"ShopsDismissed"};
  static inline GameEvent<float> CameraHeightChanged{"CameraHeightChanged"};

 private:
  static inline float cameraHeight_ = 0, greatestCameraHeight_ = 0;
  static inline ObjectType filterMode_{}, squadFilterMode_{}, filterModeBeforeDispatchers_{};
  static inline engine::Ref<District> selectedDistrict_, statisticDistrict_;
  static inline std::map<MapLayer, bool> layerVisibility_ = {{MapLayer::TRAFFIC, true},
                                                             {MapLayer::POIS, true},
                                                             {MapLayer::FIRE, true},
                                                             {MapLayer::SEARCH_AREAS, true},
                                                             {MapLayer::EXTRA_UNIT_INFO, true}};
};

}  // namespace corvantis
