#include "engine/input/sight.h"

#include <algorithm>
#include <ranges>

#include "engine/base/clock.h"

namespace engine {
namespace {

constexpr double INTERVAL = 0.025;    // of what is kept, in real seconds
constexpr double CONSEQUENCES = 0.2;  // what an act sets in motion has come to rest by then
constexpr double REST = 1;            // how long a panel is still meant that has gone from under a resting pointer
constexpr float SAME_PLACE = 32;      // pixels

double Now() { return TheClock().Time(); }

}  // namespace

void Sight::Look(std::span<const PointerSurface* const> surfaces, Vector2 pointer) {
  const double now = Now();
  if (glances_.empty()) actedAt_ = now;
  // The latest is always that of this frame.
  if (glances_.size() > 1 && glances_.back().time - glances_[glances_.size() - 2].time < INTERVAL) glances_.pop_back();
  while (glances_.size() > 1 && glances_[1].time <= now - MOMENT) glances_.pop_front();
  std::erase_if(renewals_, [now](const Renewal& one) { return now - one.time >= MOMENT; });
  Glance& glance = glances_.emplace_back(Glance{now, {}});
  for (const PointerSurface* surface : surfaces) surface->AddSpots(glance.spots);
  LookUnder(pointer);
}

// Watches what lies under a resting pointer. What the player has closed himself, by a key, he doesn't mean any more.
void Sight::LookUnder(Vector2 pointer) {
  constexpr float TREMOR = 8;  // pixels
  if (Distance(rest_.place, pointer) > TREMOR) rest_ = {.place = pointer};
  const PointerSpot* spot = Nearest(glances_.back().spots, pointer);
  const bool isCovered = spot && spot->order != PointerHit::WORLD;
  const bool wasCovered = std::exchange(rest_.isCovered, isCovered);
  if (isCovered) rest_.coveredAt = Now();
  if (wasCovered && !isCovered && IsExpected() && !WasClickedAt(pointer)) rest_.coveredAt = 0;
}

bool Sight::TakeGoneFromRest(Vector2 place) {
  const bool hasGone = Distance(rest_.place, place) < SAME_PLACE && Now() - std::exchange(rest_.coveredAt, 0) < REST;
  wasForGone_ = hasGone || (wasForGone_ && WasClickedAt(place));
  return wasForGone_;
}

void Sight::Act(std::optional<Vector2> place) {
  const double now = Now();
  if (place) {
    const Glance* before = GlanceBefore(*place);
    click_ = {now, before ? before->time : now, *place};
  }
  actedAt_ = now;
}

bool Sight::IsExpected() const { return Now() < actedAt_ + CONSEQUENCES; }

void Sight::Renew(SceneObject& object) { renewals_.push_back({Now(), &object, IsExpected()}); }

const PointerSpot* Sight::Nearest(const Spots& spots, Vector2 place) {
  const PointerSpot* nearest = nullptr;
  for (const PointerSpot& spot : spots)
    if (spot.place.Contains(place) && (!nearest || spot.order >= nearest->order)) nearest = &spot;
  return nearest;
}

bool Sight::WasClickedAt(Vector2 place) const {
  return click_ && Now() - click_->time <= MOMENT && Distance(place, click_->place) < SAME_PLACE;
}

// The second of two clicks is for what the first was for.
const Sight::Glance* Sight::GlanceBefore(Vector2 place) const {
  if (WasClickedAt(place)) {
    const auto seen = std::ranges::find_if(std::views::reverse(glances_),
                                           [this](const Glance& glance) { return glance.time <= click_->seenAt; });
    return seen == glances_.rend() ? &glances_.front() : &*seen;
  }
  const double since = actedAt_ + CONSEQUENCES;
  const auto known = std::ranges::find_if(glances_, [since](const Glance& glance) { return glance.time >= since; });
  return known == glances_.end() ? nullptr : &*known;
}

const Sight::Spots* Sight::Before(Vector2 place) const {
  const Glance* glance = GlanceBefore(place);
  return glance ? &glance->spots : nullptr;
}

bool Sight::IsNew(const SceneObject& object, Vector2 place) const {
  return std::ranges::any_of(
      renewals_, [&](const Renewal& one) { return one.object == &object && (!one.isExpected || WasClickedAt(place)); });
}

bool Sight::IsInReach(const SceneObject& object) const {
  const Spots& spots = glances_.back().spots;
  return std::ranges::any_of(spots, [&](const PointerSpot& spot) {
    if (!spot.object || !spot.object->IsPartOf(object)) return false;
    const PointerSpot* nearest = Nearest(spots, spot.place.Center());
    return nearest->object && nearest->object->IsPartOf(object);
  });
}

}  // namespace engine
