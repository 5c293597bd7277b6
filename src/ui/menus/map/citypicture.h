// The map of a city to look at, without a game on it. It lies on a layer of its own, and its camera is the main one
// until it is closed; so it can be shown in the menu as well as over a running game.
#pragma once
#include <memory>

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "map/data/mapgrid.h"

namespace corvantis {

class CameraBase;
class DistrictsData;
class TileGrid;
class ViewportCamera;

class CityPicture final : public engine::Component {
 public:
  // Throws where the districts make no map.
  static CityPicture& Create(const DistrictsData& city, int layer);
  // Without a camera, to be photographed.
  static CityPicture& CreateUnseen(const DistrictsData& city, int layer);

  MapGrid grid;
  std::shared_ptr<const WebMercatorMapper> mapper;
  engine::Ref<ViewportCamera> camera;

  // For something that is shown on the map, and ends with it.
  engine::SceneObject& CreateObject(std::string name);
  bool IsComplete() const;
  engine::Rect KnownGround() const;  // as the tile grid tells it, a few frames later
  // That part of the ground, from above; empty where nothing is drawn.
  engine::Sprite Photograph(const engine::Rect& area, engine::Vector2 pixels) const;
  // Gives the screen back to the camera that had it, and is gone.
  void Close();

 private:
  void LayOutTiles();
  engine::Routine KeepOnLayer();

  engine::Ref<TileGrid> tiles_;
  engine::Ref<CameraBase> cameraBefore_;
};

}  // namespace corvantis
