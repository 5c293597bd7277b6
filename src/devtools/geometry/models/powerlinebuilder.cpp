/*
 * Sets a tower on every point of each powerline among the city's points of interest.
 */
#include "devtools/geometry/models/powerlinebuilder.h"

#include "devtools/geometry/models/models.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "map/data/citydata.h"
#include "map/data/osmpoi.h"

namespace corvantis {

void PowerLineBuilder::BuildPowerTowers(const CityData& cityData, engine::SceneObject& parent) {
  for (const auto& poi : cityData.poi) {
    if (poi->type != "powerline") continue;
    // The index counts points, not towers, so a tower that couldn't be placed leaves a gap in the
    // names.
    for (size_t i = 0; i < poi->worldCoordinates.size(); ++i)
      if (engine::SceneObject* tower = Models::Place(Models::POWER_TOWER, poi->worldCoordinates[i], parent))
        tower->name = engine::Format("powertower-{0}-{1}", poi->id, i);
  }
}

}  // namespace corvantis
