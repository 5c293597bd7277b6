#pragma once
#include "devtools/ondemand.h"

namespace corvantis {

// The city's buildings, construction sites, bridges and models in three dimensions, which play never shows.
class CityGeometryView final : public OnDemand<CityGeometryView> {
 public:
  void Toggle();

 private:
  void InitializeSingleton() override;
  void Build();
  // The layer BUILDINGS.
  void ShowBuildings(bool shown);
  engine::Routine BuildBlocks();
  void PlaceModels();

  engine::Ref<engine::SceneObject> root_;
};

}  // namespace corvantis
