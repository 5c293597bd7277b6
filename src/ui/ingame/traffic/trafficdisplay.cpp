#include "ui/ingame/traffic/trafficdisplay.h"

#include "core/geo/vectors.h"
#include "duty/viewdata.h"
#include "engine/scene/world.h"
#include "engine/ui/layouts.h"
#include "engine/view/lineview.h"
#include "map/layers.h"
#include "map/roads/navconnection.h"
#include "map/roads/navigation.h"
#include "simulation/traffic/roadblockjamcontroller.h"
#include "simulation/traffic/trafficcongestionupdater.h"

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

}  // namespace

void TrafficDisplay::Show(RoadblockJamController& jams) {
  lines_ = std::make_shared<engine::LineMesh>();
  int order = 0;
  for (const engine::LineStyle& style : {JAM_GLOW, engine::LineStyle{}}) {
    auto& view = engine::World::Current().Create("jams", &Object()).Add<engine::LineView>();
    view.lines = lines_;
    view.style = style;
    view.sortingLayer = TRAFFIC_SORTING_LAYER;
    view.order = order++;
  }
  jams.CongestionChanged.Add(this, [this, &jams] { UpdateDisplay(jams); });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer layer, bool isEnabled) {
    if (layer == MapLayer::TRAFFIC) Object().SetActive(isEnabled);
  });
  Object().SetActive(ViewData::IsVisible(MapLayer::TRAFFIC));
}

void TrafficDisplay::UpdateDisplay(const RoadblockJamController& jams) {
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  const engine::Color slow = styles.GetColor("slowTraffic"), standing = styles.GetColor("standingTraffic");
  lines_->Clear();
  for (const NavConnection* road : jams.JammedRoads())
    lines_->Add(GroundLineOf(*road), JAM_WIDTH, TrafficCongestionUpdater::IsFull(*road) ? standing : slow);
}

}  // namespace corvantis
