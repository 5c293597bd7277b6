#include "map/imagery/streetnames.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/drawlist.h"
#include "engine/jobs/onworker.h"
#include "engine/text/fonts.h"
#include "map/imagery/ground.h"
#include "map/imagery/maplook.h"
#include "map/layers.h"

namespace corvantis {
namespace {

using engine::Vector2;

constexpr size_t NAMES_A_FRAME = 200;
constexpr float OVERSAMPLING = 2;  // letters that are turned stay sharp when they are drawn larger
constexpr float MARGIN = 280;      // pixels around the screen in which a name's middle may be while its end is seen

engine::TextStyle StyleOf(MapFeature feature) {
  return {.weight = engine::FontWeight::MEDIUM,
          .size = feature >= MapFeature::TERTIARY ? 12.0f : 11.0f,
          .letterSpacing = 0.2f,
          .color = MapLook::NAME,
          .outline = 2,
          .outlineColor = MapLook::CASING,
          .markup = false,
          .wrap = false};
}

// Lays a text on the ground, never upside down for a camera whose right side points there.
engine::Matrix4 PlaceOf(const StreetLabel& label, float scale, engine::Vector3 cameraRight) {
  const bool isTurned = Dot(label.direction, {cameraRight.x, cameraRight.z}) < 0;
  const Vector2 right = label.direction / (isTurned ? -scale : scale);
  return {{right.x, 0, right.y, 0, -right.y, 0, right.x, 0, 0, -1 / scale, 0, 0, label.center.x, 0, label.center.y, 1}};
}

auto PlaceLater(std::vector<Street> streets, float unitsPerMeter) {
  return engine::OnWorker([streets = std::move(streets), unitsPerMeter](std::stop_token) {
    return PlaceStreetLabels(streets, unitsPerMeter);
  });
}

}  // namespace

engine::Routine StreetNames::Set(std::vector<Street> streets, float unitsPerMeter) {
  sortingLayer = STREET_NAMES_SORTING_LAYER;
  labels_.clear();
  names_.clear();
  for (Street& street : streets) {
    names_.push_back({engine::TextLayout(engine::Fonts::Current(), street.name, StyleOf(street.feature))});
    names_.back().layout.Fit({});
    street.nameWidth = names_.back().layout.Size().x;
    if (names_.size() % NAMES_A_FRAME == 0) co_await engine::NextFrame();
  }
  labels_ = co_await PlaceLater(std::move(streets), unitsPerMeter);
}

const std::shared_ptr<const engine::DrawList>& StreetNames::Name::DrawingFor(float wantedDensity) const {
  if (std::exchange(density, wantedDensity) != wantedDensity) {
    const auto list = std::make_shared<engine::DrawList>();
    layout.Draw(*list, -layout.Size() / 2, density * OVERSAMPLING);
    drawing = list;
  }
  return drawing;
}

bool StreetNames::AreShown(const engine::Camera& camera) const {
  return !labels_.empty() && labels_.front().fromScale < GroundScale(camera);
}

void StreetNames::Show(engine::RenderQueue& queue, const engine::Camera& camera) const {
  const engine::Placement own = Place();
  const float scale = GroundScale(camera);
  const engine::Vector3 cameraRight = camera.rotation * engine::Vector3{1, 0, 0};
  const engine::Vector3 origin = own.transform.TransformPoint({});
  const engine::Rect seen = GroundSeen(camera).Grown(MARGIN / scale);
  for (const StreetLabel& label : labels_) {
    if (label.fromScale >= scale) break;
    if (!seen.Contains(label.center + Vector2{origin.x, origin.z})) continue;
    engine::Placement placement = own;
    placement.transform = own.transform * PlaceOf(label, scale, cameraRight);
    queue.Add(placement, names_[label.street].DrawingFor(camera.density));
  }
}

}  // namespace corvantis
