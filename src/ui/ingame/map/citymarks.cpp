#include "ui/ingame/map/citymarks.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "duty/gamemanager.h"
#include "engine/scene/world.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/text.h"
#include "engine/view/cameraview.h"
#include "map/imagery/streetnames.h"
#include "ui/ingame/districts/districttag.h"
#include "ui/ingame/map/deployingmark.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/ingame/map/keepclear.h"
#include "ui/ingame/map/mappin.h"
#include "ui/ingame/map/poiobject.h"
#include "units/command/poideployed.h"
#include "units/command/squadspawner.h"

namespace corvantis {

void CityMarks::Describe(engine::Members<CityMarks>& m) {
  m.Base<Component>()("districtName", &CityMarks::districtName_);
  m("policeStation", &CityMarks::policeStation_)("hospital", &CityMarks::hospital_);
  m("fireStation", &CityMarks::fireStation_)("deploying", &CityMarks::deploying_);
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
  city.sceneMerging.OnToggleMergedScenes.Add(this, [this](bool merged) {
    districtName_->Parent()->SetActive(!merged);  // the badges have the names then
  });
  GameManager::instance->squadSpawner->DeploymentStarted.Add(this, [this](POIDeployed& station) {
    MapPin::Copy(*deploying_, station.Object().Position()).Get<DeployingMark>()->station = &station;
  });
  city.StationAdded.Add(this, &CityMarks::AddMarker);
  city.StationRemoved.Add(this, &CityMarks::RemoveMarker);
}

void CityMarks::AddMarker(const Station& station) {
  const auto& original = station.type == PoiType::POLICE_STATION ? policeStation_
                         : station.type == PoiType::HOSPITAL     ? hospital_
                                                                 : fireStation_;
  markers_.push_back({station, &MapPin::Copy(*original, station.Position())});
  markers_.back().object->Get<POIObject>()->Show(station);
}

void CityMarks::RemoveMarker(const Station& station) {
  const auto marker = std::ranges::find(markers_, station, &Marker::station);
  if (marker == markers_.end()) return;
  marker->object->Destroy();
  markers_.erase(marker);
}

// A name steps up or down for stations and for the names before it. From close by the streets' names take over.
void CityMarks::Update() {
  const bool isClose = streetNames_ && streetNames_->AreShown(engine::CameraView::Main()->Lens());
  for (const auto& name : names_) name->SetActive(!isClose);
  if (isClose) return;
  KeepClear room({0, 42});
  for (const Marker& marker : markers_)
    room.AddObstacle(*marker.object->Get<MapPin>(), engine::Rectangle::Of(*marker.object)->Size());
  for (const auto& name : names_)
    room.Place(*name->Get<MapPin>(),
               {name->Get<engine::Text>()->PreferredWidth(), engine::Rectangle::Of(*name)->Height()});
}

}  // namespace corvantis
