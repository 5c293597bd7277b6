#include "ui/ingame/map/poiobject.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "game/gamemanager.h"
#include "ui/ingame/facilities/sellfacilitybutton.h"
#include "ui/ingame/map/poihighlighter.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"
#include "units/command/unitorders.h"

namespace corvantis {
namespace {

// None for stations of neighbouring towns. Units don't choose these by themselves.
std::shared_ptr<District> DistrictOf(const Station& station) {
  return GameManager::instance->cityArea->GetDistrictForPoint(ToVector2WithoutY(station.Position()));
}

}  // namespace

void POIObject::Describe(engine::Members<POIObject>& m) { m.Base<Component>(); }
REGISTER_TYPE(POIObject);

void POIObject::Show(const Station& station) {
  station_ = station;
  POIHighlighter& highlighter = *Object().Get<POIHighlighter>();
  highlighter.RightClick.Add(this, &POIObject::SendUnitsToPOI);
  highlighter.LeftClick.Add(this, [this] {
    if (Config::instance().playerConfig.HasClassicControls())
      return engine::Log("blocking SendUnitsToPOI Config.instance.playerConfig.preferredControlsType ");
    SendUnitsToPOI();
  });
  Object().Get<TooltipTrigger>()->SetSource([this] {
    const auto district = DistrictOf(station_);
    return TooltipContent{.title = station_.Name(),
                          .text = district ? "" : LXManager::Get("text.dutyMap.stationOutside"),
                          .status = district ? district->DistrictName() : ""};
  });
  if (station.origin == Station::Origin::BOUGHT)
    Part<SellFacilityButton>(Object(), "sellButton").Offer(FacilityLabelTemplate::Of(station.type), [station] {
      FacilitiesManager::instance->Sell(station);
    });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer, bool) { FollowLayer(); });
  FollowLayer();
}

void POIObject::FollowLayer() {
  const bool isShown = ViewData::IsVisible(MapLayer::POIS) || station_.origin == Station::Origin::DEPLOYED;
  Object().Get<POIHighlighter>()->SetDimmed(!isShown);
}

void POIObject::SendUnitsToPOI() {
  if (ManagementController::Current().ViewOnly()) return;
  GameManager::instance->unitOrders->SendSelectedUnits(station_, engine::Input::Current().IsShiftHeld());
}

const Station* POIObject::StationOf(const Clickable* mark) {
  const POIObject* station = mark ? mark->Object().Get<POIObject>() : nullptr;
  return station ? &station->station_ : nullptr;
}

}  // namespace corvantis
