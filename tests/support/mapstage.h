// A shipped city's ground under the game's camera, drawn off-screen.
#pragma once
#include <string>

#include "core/geo/geotiling.h"
#include "core/geo/mercator.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/jobs/jobs.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "flow/cameramanager.h"
#include "flow/districtbounds.h"
#include "flow/districtsdata.h"
#include "map/imagery/tilegrid.h"
#include "support/temporaryfolder.h"
#include "ui/toolkit/camera/gamecamera.h"

class MapStage {
 public:
  // Throws where nothing can be drawn.
  MapStage(const std::string& city, engine::Vector2Int size) : window_({.size = size, .offscreen = true}) {
    using namespace corvantis;
    engine::SetGameFolders({.data = DATA_FOLDER, .user = user_ / "user"});
    engine::Screen::Set({.size = size});
    const Bbox box =
        engine::ReadRecord<DistrictsData>(engine::ReadFile(DATA_FOLDER "/BuiltinMaps/DistrictsData/" + city + ".json"))
            ->bbox;
    const auto tileAt = [](float x, float y) {
      return GeoTiling::tileForLatLon(MercatorProjection::metersToLat(y), MercatorProjection::metersToLon(x), 14);
    };
    const GeoTile first = tileAt(box.xMin, box.yMax), last = tileAt(box.xMax, box.yMin);
    grid = &world_.Create("tileGrid").Add<TileGrid>();
    grid->startTx = first.tx;
    grid->startTy = first.ty;
    grid->w = static_cast<int>(last.tx - first.tx + 1);
    grid->h = static_cast<int>(last.ty - first.ty + 1);
    grid->UpdateGrid();
    while (!grid->GridComplete()) {
      jobs_.WaitForAll();
      world_.Update();
    }
    camera = CameraManager::Create().gameCamera;
    camera->Init(grid->w, grid->h);
    CameraManager::instance->SetMainCamera(camera);
    camera->SetDutyClamp(true, false);
  }
  ~MapStage() {
    engine::SetGameFolders(folders_);
    engine::Screen::Set(screen_);
  }

  void Draw() {
    renderer.Begin();
    engine::CameraView::DrawAll(renderer);
    renderer.Present();
  }

 private:
  const engine::Folders folders_ = engine::GameFolders();
  const engine::Screen screen_ = engine::Screen::Current();
  const TemporaryFolder user_;
  engine::Window window_;
  engine::Fonts fonts_{DATA_FOLDER "/Fonts"};
  engine::Jobs jobs_;
  engine::Input input_;
  engine::World world_;

 public:
  engine::Renderer renderer{window_, window_.DrawsInSoftware() ? 1 : 4};
  corvantis::TileGrid* grid = nullptr;
  corvantis::GameCamera* camera = nullptr;
};
