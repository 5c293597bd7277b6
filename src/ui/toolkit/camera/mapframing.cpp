#include "ui/toolkit/camera/mapframing.h"

namespace corvantis {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

namespace {

Vector2 Least(Vector2 one, Vector2 other) { return {std::min(one.x, other.x), std::min(one.y, other.y)}; }
Vector2 Most(Vector2 one, Vector2 other) { return {std::max(one.x, other.x), std::max(one.y, other.y)}; }

}  // namespace

MapParts MapParts::WithRoom(const Rect& screen) const {
  constexpr float LEAST_HOME = 0.1f;  // of the screen
  const auto orAll = [&](const Rect& part, float least) {
    return part.width > least * screen.width && part.height > least * screen.height ? part : screen;
  };
  return {orAll(home, LEAST_HOME), orAll(free, 0), orAll(seen, 0)};
}

Rect MapFraming::Under(const Rect& part, Vector3 camera) const {
  const Vector2 below{camera.x, camera.z}, middle = screen.Center();
  const float unit = camera.y / scale;
  return Rect::FromCorners(below + (part.Min() - middle) * unit, below + (part.Max() - middle) * unit);
}

Rect MapFraming::WithMarks(const Rect& area, float height) const { return area.Grown(markRadius * height / scale); }

Vector2 MapFraming::Fill(const Rect& part, const Rect& area, Vector2 place, float height, float spare) const {
  const Rect seen = Under(part, {0, height, 0});
  const Vector2 first = area.Min() - seen.Min(), last = area.Max() - seen.Max(), more = seen.Size() * spare;
  return Most(Least(first - more, last), Least(place, Most(first, last + more)));
}

float MapFraming::HomeHeight() const {
  return std::max(ground.centre.width / parts.home.width, ground.centre.height / parts.home.height) * scale;
}

Vector3 MapFraming::OverCentre(float height) const {
  const Rect home = Under(parts.home, {0, height, 0}), &centre = ground.centre;
  const Vector2 middle = centre.Center() - home.Center(), upper{middle.x, centre.Top() - home.Top()};
  const Vector2 place = Fill(parts.home, WithMarks(ground.land, height), abovePanels ? upper : middle, height);
  return {place.x, height, place.y};
}

float MapFraming::GreatestHeight() const {
  const float wide = grid.width / screen.width, deep = grid.height / screen.height;
  const float own = besidePanels ? std::min(2 * grid.Right() / screen.width, deep) : std::max(wide, deep);
  return std::max(own * scale, HomeHeight());
}

Vector2 MapFraming::KeepToCity(Vector2 place, float height) const {
  constexpr float MOST_BESIDE = 0.25f;
  const Vector2 overCity = Fill(parts.free, ground.city, place, height, MOST_BESIDE);
  return Fill(parts.free, WithMarks(ground.land, height), overCity, height);
}

Vector2 MapFraming::Limit(Vector2 place, float height, Vector3 before) const {
  const Vector2 last{before.x, before.z}, near = KeepToCity(place, height);
  const Vector2 beyond = (last - KeepToCity(last, before.y)) * std::min(height / before.y, 1.0f);
  return Most(Least(near, near + beyond), Least(place, Most(near, near + beyond)));
}

Vector2 MapFraming::PlaceToShow(Vector2 point, float height) const {
  const Rect mark = WithMarks({point.x, point.y, 0, 0}, height), &centre = ground.centre;
  const Rect both = Rect::FromCorners(Least(centre.Min(), mark.Min()), Most(centre.Max(), mark.Max()));
  const Vector2 middle = point - Under(parts.free, {0, height, 0}).Center();
  const Vector2 withCentre = Fill(parts.free, both, middle, height);
  return Fill(parts.free, mark, Fill(parts.seen, ground.land, withCentre, height), height);
}

}  // namespace corvantis
