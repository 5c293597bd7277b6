#include "ui/ingame/traffic/trafficdisplay.h"

#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/math/vectors.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "map/layers.h"
#include "map/roads/navconnection.h"
#include "map/roads/navigation.h"
#include "map/roads/roadgraph.h"
#include "map/roads/trafficcongestionupdater.h"
#include "simulation/traffic/roadblockjamcontroller.h"
#include "ui/ingame/fire/firevaluesview.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr engine::LineWidth JAM_WIDTH{.units = 0.016f, .pixels = 1.5f};
const engine::LineStyle JAM_GLOW{.color = {1, 1, 1, 0.08f}, .widen = 7, .softness = 5};

std::vector<engine::Vector3> GroundLineOf(const NavConnection& road) {
  std::vector<engine::Vector3> line;
  for (const CityPointNode* node : Navigation::FollowConnection(road))
    line.push_back(ToVector3WithoutY(node->position));
  return line;
}

// The modes for developers show what the roads are, instead of their jams. None: the road isn't drawn.
std::optional<engine::Color> DebugColorOf(const NavConnection& road, WayCongestionDisplayMode mode) {
  using enum WayCongestionDisplayMode;
  if (mode == WORLD_BOUNDARY) return engine::Color{road.boundary ? 1.0f : 0.0f, 1, 0, 1};
  if (mode == ROAD_CLASS) return HeatmapColor(std::max(static_cast<float>(road.roadClass) / 50, 0.0f), 1);
  if (mode == NONE || mode == DEBUG || mode == REVEAL || mode == TEXTURE) return engine::WHITE;
  return std::nullopt;
}

}  // namespace

void TrafficDisplay::Show(RoadblockJamController& jams, RoadGraph& roads) {
  lines_ = std::make_shared<engine::LineMesh>();
  int order = 0;
  for (const engine::LineStyle& style : {JAM_GLOW, engine::LineStyle{}}) {
    auto& view = engine::World::Current().Create("jams", &Object()).Add<engine::LineView>();
    view.lines = lines_;
    view.style = style;
    view.sortingLayer = TRAFFIC_SORTING_LAYER;
    view.order = order++;
  }
  if (const auto mode = Config::instance().devConfig.trafficConfig->DisplayMode;
      mode != WayCongestionDisplayMode::LIT_JAMS)
    DrawAllRoads(roads, mode);
  else
    jams.CongestionChanged.Add(this, [this, &jams] { UpdateDisplay(jams); });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer layer, bool isEnabled) {
    if (layer == MapLayer::TRAFFIC) Object().SetActive(isEnabled);
  });
  Object().SetActive(ViewData::IsVisible(MapLayer::TRAFFIC));
}

void TrafficDisplay::DrawAllRoads(RoadGraph& roads, WayCongestionDisplayMode mode) {
  for (const NavConnection& road : roads.GetNavConnections())
    if (const auto color = DebugColorOf(road, mode); color && !road.isReverse && !road.ignoreForTraffic)
      lines_->Add(GroundLineOf(road), JAM_WIDTH, *color);
}

void TrafficDisplay::UpdateDisplay(const RoadblockJamController& jams) {
  const engine::Color slow = StyleColor("slowTraffic"), standing = StyleColor("standingTraffic");
  lines_->Clear();
  for (const NavConnection* road : jams.JammedRoads())
    lines_->Add(GroundLineOf(*road), JAM_WIDTH, TrafficCongestionUpdater::IsFull(*road) ? standing : slow);
}

}  // namespace corvantis
