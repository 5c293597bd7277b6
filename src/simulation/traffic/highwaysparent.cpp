/*
 * Switches its object on or off with the TRAFFIC layer: once from the stored visibility at
 * creation, then whenever that layer changes.
 */
#include "simulation/traffic/highwaysparent.h"

#include "duty/viewdata.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

void HighwaysParent::Created() {
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer layer, bool isEnabled) {
    if (layer == MapLayer::TRAFFIC) Object().SetActive(isEnabled);
  });
  // The player's choice outlives a map.
  Object().SetActive(ViewData::IsVisible(MapLayer::TRAFFIC));
}

}  // namespace corvantis
