// A switch for each layer of the map. The player's choices last from one run to the next.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

struct LayerOption;

class MapLayerList final : public engine::Component {
 public:
  static constexpr const char* typeName = "MapLayerList";
  static void Describe(engine::Members<MapLayerList>& members);

  // Layers without a row of their own.
  static void ToggleTraffic(bool on);
  static void ToggleFire(bool on);
  static void ToggleBuildings(bool on);  // only remembered

 private:
  void Created() override;
  void SetUp(engine::SceneObject& row, const LayerOption& option);

  engine::Ref<engine::SceneObject> layerTemplate_;
};

}  // namespace corvantis
