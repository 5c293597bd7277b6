#include "ui/ingame/topbar/maplayerlist.h"

#include "config/cityconfig.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/icon.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

struct LayerOption {
  MapLayer layer;
  const char *icon, *title;
  bool DisplayConfig::*stored;  // null: it isn't
};

namespace {

constexpr LayerOption LAYER_OPTIONS[] = {
    {MapLayer::POIS, "home", "text.descriptions.Stations", &DisplayConfig::stationsEnable},
    {MapLayer::SEARCH_AREAS, "account-search", "text.descriptions.Search Areas", &DisplayConfig::searchAreasEnable},
    {MapLayer::MERGED_SCENES, "vector-polygon", "text.descriptions.Merged Scenes", nullptr},
    {MapLayer::EXTRA_UNIT_INFO, "car", "text.descriptions.Extra Unit Info", &DisplayConfig::extraUnitInfoEnable},
    {MapLayer::FACILITY_RANGE, "video",
     "text.descriptions.Text_Content_Facilities_PanelButtons_Background_TopPanel_LayoutV2_ManagementCanvas",
     &DisplayConfig::facilityRange},
};

}  // namespace

void MapLayerList::Describe(engine::Members<MapLayerList>& m) {
  m.Base<Component>()("layerTemplate", &MapLayerList::layerTemplate_);
}
REGISTER_TYPE(MapLayerList);

void MapLayerList::Created() {
  ViewData::ChangeLayerVisibility(MapLayer::FIRE, true);
  Repeat(*layerTemplate_, LAYER_OPTIONS,
         [this](engine::SceneObject& row, const LayerOption& option) { SetUp(row, option); });
}

void MapLayerList::SetUp(engine::SceneObject& row, const LayerOption& option) {
  Part<engine::Icon>(row, "icon").SetName(option.icon);
  SetText(row, "title", option.title);
  auto& toggle = *row.Get<engine::Toggle>();
  toggle.Changed.Add(this, [&option](bool on) {
    ViewData::ChangeLayerVisibility(option.layer, on);
    Config::instance().SavePlayerConfig();
  });
  ViewData::LayerVisibilityChanged.Add(&toggle, [&toggle, &option](MapLayer layer, bool on) {
    if (layer != option.layer) return;
    toggle.SetOn(on, engine::Tell::NOBODY);
    if (option.stored) Config::instance().playerConfig.display.*option.stored = on;
  });
  const Config& config = Config::instance();
  ViewData::ChangeLayerVisibility(option.layer, option.stored ? config.playerConfig.display.*option.stored
                                                              : config.devConfig.cityGeometry->sceneMergeEnabled);
}

void MapLayerList::ToggleTraffic(bool on) { ViewData::ChangeLayerVisibility(MapLayer::TRAFFIC, on); }
void MapLayerList::ToggleFire(bool on) { ViewData::ChangeLayerVisibility(MapLayer::FIRE, on); }
void MapLayerList::ToggleBuildings(bool on) { Config::instance().playerConfig.display.buildingLayer = on; }

}  // namespace corvantis
