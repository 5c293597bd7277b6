#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class IPosMapper;
struct GeoTile;

struct BuiltinModel {
  static constexpr const char* typeName = "BuiltinModel";
  static void Describe(engine::Members<BuiltinModel>& members);

  std::string modelName;
  float lat = 0, lon = 0;
};

// Places single buildings that were modelled by hand.
class BuiltinModelsSpawner {
 public:
  static constexpr const char* typeName = "BuiltinModelsSpawner";
  static void Describe(engine::Members<BuiltinModelsSpawner>& members);

  // With the list of the data folder.
  static BuiltinModelsSpawner Load();

  // Those inside the map. `endTile` lies diagonally beyond its last tile.
  void Spawn(const GeoTile& startTile, const GeoTile& endTile, engine::SceneObject& parent,
             const IPosMapper& posMapper) const;

  std::vector<BuiltinModel> models;
};

}  // namespace corvantis
