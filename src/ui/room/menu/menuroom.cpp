#include "ui/room/menu/menuroom.h"

#include "city/worldcoordinatescreator.h"
#include "core/geo/mercator.h"
#include "engine/jobs/onworker.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/rectangle.h"
#include "engine/view/cameraview.h"
#include "engine/view/view.h"
#include "map/data/citydata.h"
#include "map/data/osmroute.h"
#include "map/layers.h"
#include "map/loading/dataloader.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "map/roads/roadgraph.h"
#include "ui/menus/map/citypicture.h"
#include "ui/room/camera/mainmenuroomcamera.h"
#include "ui/room/globe/earthcanvas.h"
#include "ui/room/globe/menuearth.h"
#include "ui/room/menu/demounits.h"
#include "ui/toolkit/fade.h"

namespace corvantis {
namespace {

constexpr float PIXELS_PER_CITY_UNIT = 120;

auto ReadFirstCity() {
  return engine::OnWorker([](std::stop_token) { return BuiltinCities::ReadDistricts(BuiltinCities::FIRST); });
}

auto PlaceInWorld(std::shared_ptr<CityData> data, std::shared_ptr<const WebMercatorMapper> mapper) {
  return engine::OnWorker([=](std::stop_token) {
    WorldCoordinatesCreator::createWorldCoordinates(*data, *mapper, 1);
    for (const auto& road : data->highways)
      if (road->roadClass > 0) road->districtId = 0;  // side streets are linked only inside a district
  });
}

engine::Routine LoadRoads(const CityPicture& picture, std::shared_ptr<RoadGraph>& roads) {
  DataLoader loader(picture.grid, DataFormat::MSGPACK);
  co_await loader.Load();
  co_await PlaceInWorld(loader.merged, picture.mapper);
  co_await RoadGraph::Scan(loader.merged->highways, roads);
}

engine::Rect AroundTheMiddle(const DistrictsData& city, const WebMercatorMapper& mapper, engine::Vector2 size) {
  const engine::Vector2 middle = mapper.toWorldSpace(
      engine::Vector2{MercatorProjection::projLonToMeters(city.lon), MercatorProjection::projLatToMeters(city.lat)});
  return engine::Rect::Around(middle, size);
}

}  // namespace

void MenuRoom::Describe(engine::Members<MenuRoom>& m) {
  using R = MenuRoom;
  m.Base<Component>()("roomCamera", &R::roomCamera_)("earthCanvas", &R::earthCanvas_)("demoUnits", &R::demoUnits_);
  m("cityImage", &R::cityImage_)("operatorScreen", &R::operatorScreen_);
}
REGISTER_TYPE(MenuRoom);

void MenuRoom::Show(MenuView view) {
  roomCamera_->Object().Get<engine::CameraView>()->SetEnabled(view != MenuView::NOTHING);
  MenuEarth::instance->SetIdleState();
  if (view == MenuView::GLOBE)
    earthCanvas_->ShowEarth();
  else
    earthCanvas_->HideEarth();
  if (view == MenuView::ROOM)
    roomCamera_->MakeIdle();
  else
    roomCamera_->CenterOnScreen();
}

engine::Routine MenuRoom::ShowCity() {
  const std::shared_ptr<DistrictsData> city = co_await ReadFirstCity();
  engine::View::SetLayerShown(BACKDROP_LAYER, false);
  CityPicture& picture = CityPicture::CreateUnseen(*city, BACKDROP_LAYER);
  std::shared_ptr<RoadGraph> roads;
  co_await LoadRoads(picture, roads);
  while (!picture.IsComplete()) co_await engine::NextFrame();

  const engine::Vector2 pixels = engine::Rectangle::Of(cityImage_->Object())->Size();
  const engine::Rect area = AroundTheMiddle(*city, *picture.mapper, pixels / PIXELS_PER_CITY_UNIT);
  cityImage_->SetSprite(picture.Photograph(area, pixels));
  operatorScreen_->SetSprite(cityImage_->GetSprite());
  picture.Close();
  demoUnits_->SetUp(roads, area);
  co_await Fade(cityImage_->Object().Get<engine::CanvasGroup>(), 1, "sweep");
}

}  // namespace corvantis
