#include "ui/ingame/map/citymarks.h"

#include <ranges>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/records/districtbounds.h"
#include "core/text/lxmanager.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/text.h"
#include "flow/cameramanager.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/ingame/map/mappin.h"
#include "ui/ingame/map/pointerlabel.h"
#include "ui/toolkit/camera/gamecamera.h"

namespace corvantis {
namespace {

engine::SceneObject& Pin(const engine::SceneObject& original, engine::Vector3 place) {
  engine::SceneObject& copy = engine::World::Current().Copy(original, original.Parent());
  copy.Get<MapPin>()->place = {place.x, 0, place.z};
  copy.SetActive(true);
  return copy;
}

// By the outline that the player sees; the rules go by a coarser one.
District* DrawnAt(const CityArea& city, engine::Vector2 ground) {
  for (const auto& district : city.districts)
    if (district->shape.RenderedArea().Contains(ground)) return district.get();
  return nullptr;
}

std::string DetailsOf(const DistrictBounds& district) {
  std::string details = LXManager::GetFormat("text.descriptions.districtArea", district.sqrKm);
  if (district.population)
    details += "\n" + LXManager::GetFormat("text.descriptions.districtPopulation", *district.population);
  return details + "\n" + LXManager::Get("text.descriptions.DistrictType") + ": " + district.DistrictType();
}

}  // namespace

void CityMarks::Describe(engine::Members<CityMarks>& m) {
  m.Base<Component>()("districtName", &CityMarks::districtName_)("label", &CityMarks::label_);
  m("policeStation", &CityMarks::policeStation_)("hospital", &CityMarks::hospital_);
  m("fireStation", &CityMarks::fireStation_);
}
REGISTER_TYPE(CityMarks);

void CityMarks::Show(CityArea& city) {
  city_ = &city;
  outlines_ = &engine::World::Current().Create("DistrictOutlines").Add<DistrictOutlines>();
  outlines_->Show(city);
  for (const auto& district : city.districts) {
    names_.push_back(&Pin(*districtName_, district->shape.CenterPoint()));
    names_.back()->Get<engine::Text>()->SetText(district->DistrictName());
  }
  for (const Station& station : city.Stations()) AddMarker(station);
  city.StationAdded.Add(this, &CityMarks::AddMarker);
  city.StationRemoved.Add(this, &CityMarks::RemoveMarker);
}

void CityMarks::AddMarker(const Station& station) {
  const auto& original = station.type == PoiType::POLICE_STATION ? policeStation_
                         : station.type == PoiType::HOSPITAL     ? hospital_
                                                                 : fireStation_;
  markers_.push_back({station, &Pin(*original, station.Position())});
}

void CityMarks::RemoveMarker(const Station& station) {
  const auto marker = std::ranges::find(markers_, station, &Marker::station);
  if (marker == markers_.end()) return;
  marker->object->Destroy();
  markers_.erase(marker);
}

// Markers don't catch the pointer, so that the map can be dragged and zoomed over them.
const CityMarks::Marker* CityMarks::MarkerAt(engine::Vector2 screen) const {
  for (const Marker& marker : markers_ | std::views::reverse)
    if (engine::Rectangle::Of(*marker.object)->Contains(screen)) return &marker;
  return nullptr;
}

// A name steps aside for stations and for the names before it.
void CityMarks::KeepNamesClear() {
  constexpr float STEPS[] = {0, -14, 14, -28, 28, -42, 42}, PIXELS_A_SECOND = 160;
  const auto around = [](engine::Vector2 middle, engine::Vector2 size) {
    return engine::Rect::FromCorners(middle - size / 2, middle + size / 2);
  };
  std::vector<engine::Rect> taken;
  for (const Marker& marker : markers_)
    taken.push_back(around(marker.object->Get<MapPin>()->OnCanvas(), engine::Rectangle::Of(*marker.object)->Size()));
  for (const auto& name : names_) {
    MapPin& pin = *name->Get<MapPin>();
    const engine::Vector2 size{name->Get<engine::Text>()->PreferredWidth(), engine::Rectangle::Of(*name)->Height()};
    const auto placeAt = [&, middle = pin.OnCanvas()](float step) { return around({middle.x, middle.y + step}, size); };
    const auto free = std::ranges::find_if(STEPS, [&](float step) {
      return std::ranges::none_of(taken, [&](const engine::Rect& other) { return other.Overlaps(placeAt(step)); });
    });
    const float step = free == std::end(STEPS) ? 0 : *free;
    pin.offset.y = engine::MoveTowards(pin.offset.y, step, PIXELS_A_SECOND * engine::TheClock().FrameTime());
    taken.push_back(placeAt(step));
  }
}

void CityMarks::Update() {
  if (!city_) return;
  KeepNamesClear();
  const engine::Input& input = engine::Input::Current();
  if (GameCamera::IsPointerOverInterface()) return Point(nullptr, nullptr);
  const engine::Vector3 ground = CameraManager::instance->gameCamera->GetMousePosition();
  Point(MarkerAt(input.MousePosition()), DrawnAt(*city_, {ground.x, ground.z}));
}

void CityMarks::Point(const Marker* marker, District* district) {
  engine::SceneObject* object = marker ? marker->object.Get() : nullptr;
  if (pointedMarker_ == object && pointedDistrict_ == district) return;
  if (pointedDistrict_ != district) outlines_->Highlight(district);
  pointedMarker_ = object;
  pointedDistrict_ = district;
  if (marker)
    label_->Show(marker->station.Name(), district ? district->DistrictName() : "");
  else if (district)
    label_->Show(district->DistrictName(), DetailsOf(*district->bounds));
  else
    label_->Hide();
}

}  // namespace corvantis
