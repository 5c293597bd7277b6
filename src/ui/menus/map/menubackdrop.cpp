#include "ui/menus/map/menubackdrop.h"

#include "city/records/builtincities.h"
#include "city/records/districtsdata.h"
#include "core/geo/mercator.h"
#include "core/geo/vectors.h"
#include "engine/graphics/renderer.h"
#include "engine/jobs/onworker.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/layouts.h"
#include "engine/ui/rectangle.h"
#include "engine/view/lineview.h"
#include "map/data/citydata.h"
#include "map/data/osmroute.h"
#include "map/layers.h"
#include "map/loading/dataloader.h"
#include "map/paths/path.h"
#include "map/paths/pathfinder.h"
#include "map/roads/roadgraph.h"
#include "map/worldcoordinatescreator.h"
#include "ui/menus/map/citypicture.h"
#include "ui/menus/map/viewportcamera.h"
#include "ui/toolkit/fade.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;

constexpr float BACKDROP_SIDE = 13;  // world units that are seen around the middle

// Places count in world units from the middle of the city.
struct ServiceTrips {
  const char* color;
  Vector2 lane;  // keeps the services apart where they share a road
  Vector2 station;
  std::vector<Vector2> targets;
};

const ServiceTrips BACKDROP_TRIPS[] = {
    {"police", {-0.04f, 0.04f}, {0.6f, -5.5f}, {{-3, 0.3f}, {1.6f, 4.6f}, {-0.9f, 3}, {2.4f, 2.2f}, {5.2f, -1}}},
    {"medical", {0, 0}, {7.5f, -1.5f}, {{-5.2f, -0.3f}, {-0.4f, 2.4f}, {0.2f, -4.8f}, {5.6f, -3}}},
    {"fire", {0.04f, -0.04f}, {3.2f, -0.4f}, {{-1.8f, 1.6f}, {2.6f, 6.2f}, {0.6f, 3.2f}, {1.4f, -2.6f}, {7, 1}}},
};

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

engine::LineMesh& AddLines(CityPicture& picture, const engine::Color& color, float softness, Vector2 lane) {
  auto& view = picture.CreateObject("trips").Add<engine::LineView>();
  view.Object().SetLocalPosition(ToVector3WithoutY(lane));
  view.lines = std::make_shared<engine::LineMesh>();
  view.style = {.color = color, .softness = softness};
  view.order = static_cast<int>(view.Object().SiblingIndex());
  return *view.lines;
}

void DrawTrips(CityPicture& picture, const ServiceTrips& service,
               const std::vector<std::shared_ptr<const Path>>& paths) {
  const engine::Color color = StyleColor(service.color);
  engine::LineMesh& routes = AddLines(picture, color.WithAlpha(0.55f), 0, service.lane);
  engine::LineMesh& glows = AddLines(picture, color.WithAlpha(0.45f), 26, service.lane);
  engine::LineMesh& squads = AddLines(picture, engine::WHITE, 0, service.lane);
  for (const auto& path : paths) {
    if (path->vectorPath.size() < 2) continue;
    const std::array dot{path->vectorPath.back(), path->vectorPath.back() + Vector3{0.002f, 0, 0}};
    routes.Add(path->vectorPath, {.pixels = 3});
    glows.Add(dot, {.pixels = 30});
    squads.Add(dot, {.pixels = 8});
  }
}

}  // namespace

void MenuBackdrop::Describe(engine::Members<MenuBackdrop>& m) {
  m.Base<Component>()("cover", &MenuBackdrop::cover_)("focus", &MenuBackdrop::focus_);
}
REGISTER_TYPE(MenuBackdrop);

void MenuBackdrop::Started() {
  if (engine::Renderer::Exists()) StartRoutine(Show());
}

void MenuBackdrop::RectChanged() {
  if (!picture_) return;
  const engine::Rect area = engine::Rect{center_.x, center_.y, 0, 0}.Grown(BACKDROP_SIDE / 2);
  picture_->camera->CenterOn(area, engine::Rectangle::Of(*focus_)->OnScreen());
}

engine::Routine MenuBackdrop::Show() {
  const std::shared_ptr<DistrictsData> city = co_await ReadFirstCity();
  picture_ = &CityPicture::Create(*city, BACKDROP_LAYER);
  center_ = picture_->mapper->toWorldSpace(
      Vector2{MercatorProjection::projLonToMeters(city->lon), MercatorProjection::projLatToMeters(city->lat)});
  RectChanged();
  std::shared_ptr<RoadGraph> roads;
  co_await LoadRoads(roads);
  co_await DrawRoutes(roads);
  while (!picture_->IsComplete()) co_await engine::NextFrame();
  co_await Fade(&cover_->Add<engine::CanvasGroup>(), 0, "sweep");
  cover_->SetActive(false);
}

engine::Routine MenuBackdrop::LoadRoads(std::shared_ptr<RoadGraph>& roads) {
  DataLoader loader(picture_->grid, DataFormat::MSGPACK);
  co_await loader.Load();
  co_await PlaceInWorld(loader.merged, picture_->mapper);
  co_await RoadGraph::Scan(loader.merged->highways, roads);
}

engine::Routine MenuBackdrop::DrawRoutes(std::shared_ptr<RoadGraph> roads) {
  PathFinder finder;
  finder.graphs.push_back(roads);
  for (const ServiceTrips& service : BACKDROP_TRIPS) {
    std::vector<std::shared_ptr<const Path>> paths;
    for (const Vector2 target : service.targets)
      paths.push_back(
          finder.StartPath(ToVector3WithoutY(center_ + service.station), ToVector3WithoutY(center_ + target)));
    for (; !paths.back()->isDone; co_await engine::NextFrame()) finder.Update();
    DrawTrips(*picture_, service, paths);
  }
}

}  // namespace corvantis
