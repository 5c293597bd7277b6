#include "ui/ingame/map/citymarks.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/spawnpoints.h"
#include "config/config.h"
#include "duty/gamemanager.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"
#include "engine/view/cameraview.h"
#include "map/imagery/streetnames.h"
#include "map/iobjectonmap.h"
#include "ui/ingame/districts/districttag.h"
#include "ui/ingame/map/deployingmark.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/ingame/map/mappin.h"
#include "ui/ingame/map/poiobject.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/units/unitmarks.h"
#include "units/command/poideployed.h"
#include "units/command/squadspawner.h"

namespace corvantis {
namespace {

const CityGeometryConfig& MarkSettings() { return Config::instance().devConfig.cityGeometry; }

// The layout's size stands for the usual scale.
engine::SceneObject& PinPlace(const engine::SceneObject& original, engine::Vector3 place) {
  engine::SceneObject& mark = MapPin::Copy(original, place);
  const float scale = MarkSettings().poiIconScale / CityGeometryConfig().poiIconScale;
  mark.SetLocalScale({scale, scale, 1});
  return mark;
}

constexpr std::pair<PoiType, const char*> SPAWN_ICONS[] = {
    {PoiType::BANK, "bank"},     {PoiType::COASTLINE, "water"},       {PoiType::RAIL_CROSSING, "train"},
    {PoiType::PARK, "tree"},     {PoiType::RESTAURANT, "silverware"}, {PoiType::SCHOOL, "school"},
    {PoiType::BRIDGE, "bridge"}, {PoiType::AIRPORT, "airplane"},
};

}  // namespace

void CityMarks::Describe(engine::Members<CityMarks>& m) {
  m.Base<Component>()("districtName", &CityMarks::districtName_);
  m("policeStation", &CityMarks::policeStation_)("hospital", &CityMarks::hospital_);
  m("fireStation", &CityMarks::fireStation_)("deploying", &CityMarks::deploying_)("spawnPlace",
                                                                                  &CityMarks::spawnPlace_);
}
REGISTER_TYPE(CityMarks);

void CityMarks::Show(CityArea& city) {
  engine::World::Current().Create("DistrictOutlines").Add<DistrictOutlines>().Show(city);
  for (const auto& district : city.districts) {
    names_.push_back(&MapPin::Copy(*districtName_, district->shape.CenterPoint()));
    names_.back()->Get<engine::Text>()->SetText(district->DistrictName());
    engine::World::Current().Create("districtTag").Add<DistrictTag>().SetDistrict(*district);
  }
  streetNames_ = engine::World::Current().Find<StreetNames>();
  for (const Station& station : city.Stations()) AddMarker(station);
  if (MarkSettings().debugSpawn) ShowSpawnPlaces(city);
  GameManager::instance->sceneMerging.OnToggleMergedScenes.Add(this, [this](bool merged) {
    districtName_->Parent()->SetActive(!merged);  // the badges have the names then
  });
  GameManager::instance->squadSpawner->DeploymentStarted.Add(this, [this](POIDeployed& station) {
    MapPin::Copy(*deploying_, station.Object().Position()).Get<DeployingMark>()->station = &station;
  });
  city.StationAdded.Add(this, &CityMarks::AddMarker);
  city.StationRemoved.Add(this, &CityMarks::RemoveMarker);
}

// For those who write incidents: where these can happen, and where help from outside enters the map.
void CityMarks::ShowSpawnPlaces(const CityArea& city) {
  const auto show = [this](const MapObjects& places, const char* icon) {
    for (const MapObject& place : places) PinPlace(*spawnPlace_, place->GetPoint()).Get<engine::Icon>()->SetName(icon);
  };
  for (const auto& district : city.districts)
    for (const auto& [type, icon] : SPAWN_ICONS) show(district->poi->GetPoisOfType(type), icon);
  show(city.spawnPoints->GetPoisOfType(PoiType::BORDER_ROAD), "map-marker");
}

void CityMarks::AddMarker(const Station& station) {
  const auto& original = station.type == PoiType::POLICE_STATION ? policeStation_
                         : station.type == PoiType::HOSPITAL     ? hospital_
                                                                 : fireStation_;
  markers_.push_back({station, &PinPlace(*original, station.Position())});
  markers_.back().object->Get<POIObject>()->Show(station);
}

void CityMarks::RemoveMarker(const Station& station) {
  const auto marker = std::ranges::find(markers_, station, &Marker::station);
  if (marker == markers_.end()) return;
  marker->object->Destroy();
  markers_.erase(marker);
}

// A name steps aside for what stands still on the map, for the names before it and for panels. From close by the names
// of streets take over.
void CityMarks::Update() {
  const bool isClose = streetNames_ && streetNames_->AreShown(engine::CameraView::Main()->Lens());
  for (const auto& name : names_) name->SetActive(!isClose);
  if (isClose) return;
  FindRoom();
  for (const auto& name : names_) {
    const engine::Vector2 size{name->Get<engine::Text>()->PreferredWidth(), engine::Rectangle::Of(*name)->Height()};
    room_.Place(*name->Get<MapPin>(), engine::Rect::Around({}, size));
  }
}

void CityMarks::FindRoom() {
  room_.Clear();
  for (const Marker& marker : markers_)
    room_.AddObstacle(*marker.object->Get<MapPin>(), engine::Rectangle::Of(*marker.object)->Size());
  if (UnitMarks::instance)
    for (const engine::Rect& unit : UnitMarks::instance->Parked()) room_.AddObstacle(unit);
  if (SceneMarks::instance)
    for (const engine::Rect& disc : SceneMarks::instance->Discs()) room_.AddObstacle(disc);
  room_.AddPanels(*Object().Get<engine::Canvas>());
}

}  // namespace corvantis
