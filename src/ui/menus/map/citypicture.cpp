#include "ui/menus/map/citypicture.h"

#include "city/records/districtsdata.h"
#include "core/geo/mercator.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/world.h"
#include "flow/cameramanager.h"
#include "map/imagery/tilegrid.h"
#include "ui/menus/map/viewportcamera.h"

namespace corvantis {
namespace {

// Of a city from the servers, where each tile is a request.
constexpr int COARSE_ZOOM = 11;

void SetLayerBelow(engine::SceneObject& object) {
  for (const auto& child : object.Children()) {
    child->layer = object.layer;
    SetLayerBelow(*child);
  }
}

}  // namespace

CityPicture& CityPicture::Create(const DistrictsData& city, int layer) {
  const MapGrid grid = MapGrid::Covering(city.areas);
  CityPicture& picture = engine::World::Current().Create("CityPicture").Add<CityPicture>();
  picture.Object().layer = layer;
  picture.grid = grid;
  picture.mapper = std::make_shared<WebMercatorMapper>(grid.Mapper());
  picture.camera = &picture.CreateObject("camera").Add<ViewportCamera>();
  picture.camera->Init({0, -grid.WorldSize().y, grid.WorldSize().x, grid.WorldSize().y}, layer);
  picture.cameraBefore_ = CameraManager::instance->MainCamera();
  CameraManager::instance->SetMainCamera(picture.camera);
  if (engine::Renderer::Exists()) picture.LayOutTiles();
  return picture;
}

void CityPicture::Close() {
  if (CameraManager::instance) CameraManager::instance->SetMainCamera(cameraBefore_);
  Object().SetActive(false);
  Object().Destroy();
}

engine::SceneObject& CityPicture::CreateObject(std::string name) {
  engine::SceneObject& object = engine::World::Current().Create(std::move(name), &Object());
  object.layer = Object().layer;
  return object;
}

bool CityPicture::IsComplete() const { return !tiles_ || tiles_->GridComplete(); }

void CityPicture::LayOutTiles() {
  tiles_ = &CreateObject("tileGrid").Add<TileGrid>();
  tiles_->city = grid.city;
  tiles_->namesStreets = false;
  tiles_->zoom = grid.city.empty() ? COARSE_ZOOM : MapGrid::ZOOM;
  if (grid.city.empty()) tiles_->tileStyle = TileStyle::Corvantis_Shader;
  const int merged = 1 << (MapGrid::ZOOM - tiles_->zoom);  // the grid's tiles along the side of one of these
  const float side = grid.WorldSize().x / static_cast<float>(grid.gridSpanW);
  const int column = static_cast<int>(grid.topLeft.tx % merged), row = static_cast<int>(grid.topLeft.ty % merged);
  tiles_->startTx = grid.topLeft.tx / merged;
  tiles_->startTy = grid.topLeft.ty / merged;
  tiles_->w = (column + grid.gridSpanW + merged - 1) / merged;
  tiles_->h = (row + grid.gridSpanH + merged - 1) / merged;
  tiles_->quadSize = side * static_cast<float>(merged);
  tiles_->Object().SetLocalPosition({-side * static_cast<float>(column), 0, side * static_cast<float>(row)});
  tiles_->UpdateGrid();
  StartRoutine(KeepOnLayer());
}

// The grid makes its objects bit by bit.
engine::Routine CityPicture::KeepOnLayer() {
  for (; !IsComplete(); co_await engine::NextFrame()) SetLayerBelow(Object());
  SetLayerBelow(Object());
}

}  // namespace corvantis
