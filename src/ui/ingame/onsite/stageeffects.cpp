#include "ui/ingame/onsite/stageeffects.h"

#include <array>

#include "calendar/timecontroller.h"
#include "catalogue/gear/equipmenttype.h"
#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitelogic.h"
#include "onsite/onsitescene.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/onsitebackground.h"
#include "ui/ingame/onsite/stagecrowd.h"

namespace corvantis {
namespace {

constexpr float BLAST_SECONDS = 0.7f;
constexpr float CLOSE_RANGE = 1.5f;  // blows leave no trail
constexpr float GOLDEN_ANGLE = 2.39996f;

engine::Vector3 Direction(float radians) { return {std::cos(radians), 0, std::sin(radians)}; }

std::vector<OnsiteItemObject*> FiresOn(const OnsiteScene& stage) {
  auto fires = OnsiteLogic::GetWorkableOnsiteItems(stage, OnsiteLogic::Is<OnsiteItemType::FIRE>);
  std::erase_if(fires, [](const OnsiteItemObject* fire) { return !fire->IsShown(); });
  return fires;
}

}  // namespace

// Draws in the units of the stage.
class StageEffects::Painter {
 public:
  Painter(engine::DrawList& list, const engine::DrawPlace& place, const StageSpace& space)
      : list_(list), place_(place), space_(space) {}

  void Disc(engine::Vector3 middle, float radius, const engine::Color& color, float softness = 0.01f) const {
    const engine::Vector2 at = At(middle);
    list_.Box({.rect = engine::Rect{at.x, at.y}.Grown(radius * space_.scale),
               .radius = radius * space_.scale,
               .fill = place_.Tint(color),
               .softness = softness * space_.scale});
  }
  void Hexagon(engine::Vector3 middle, float radius, const engine::Color& color) const {
    std::array<engine::Vector2, 6> corners;
    for (size_t i = 0; i < corners.size(); ++i)
      corners[i] = At(middle + Direction((i + 0.5f) * engine::PI / 3) * radius);
    list_.Polygon({.points = corners, .radius = radius * space_.scale / 5, .fill = place_.Tint(color)});
  }
  void Line(engine::Vector3 from, engine::Vector3 to, float width, const engine::Color& color) const {
    list_.Line(At(from), At(to), std::max(1.f, width * space_.scale), place_.Tint(color));
  }

 private:
  engine::Vector2 At(engine::Vector3 place) const { return place_.rect.Center() + space_.ToView(place); }

  engine::DrawList& list_;
  const engine::DrawPlace& place_;
  const StageSpace& space_;
};

void StageEffects::Describe(engine::Members<StageEffects>& m) {
  using E = StageEffects;
  m.Base<Graphic>()("flame", &E::flame_)("flameCore", &E::flameCore_)("water", &E::water_);
}
REGISTER_TYPE(StageEffects);

void StageEffects::Show(OnsiteScene& stage, const StageSpace& space, const StageCrowd& crowd) {
  if (stage_ != &stage) {
    if (stage_) stage_->BombExploded.RemoveAll(this);
    stage.BombExploded.Add(this, &StageEffects::OnBombExploded);
    stage_ = &stage;
    blast_.reset();
  }
  space_ = space;
  crowd_ = &crowd;
  if (!TimeController::Paused()) time_ += engine::TheClock().FrameTime();
  if (blast_ && time_ - blast_->at > BLAST_SECONDS) blast_.reset();
  if (std::exchange(wasMoving_, IsAnythingMoving()) || wasMoving_) Redraw();
}

bool StageEffects::IsAnythingMoving() const {
  return blast_ || !stage_->bullets.InFlight().empty() || !FiresOn(*stage_).empty() ||
         std::ranges::any_of(stage_->teamMembers,
                             [](const TeamMemberObject* one) { return one->walkingTo.has_value(); });
}

void StageEffects::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  if (!stage_) return;
  const Painter painter(list, place, space_);
  for (const OnsiteItemObject* fire : FiresOn(*stage_)) DrawFire(painter, *fire);
  for (const TeamMemberObject* member : stage_->teamMembers) {
    if (member->walkingTo) DrawWay(painter, *member);
    if (member->status == OnsiteStatusType::EXTINGUISHING_FIRE && member->WorkingOn())
      DrawWater(painter, crowd_->PlaceOf(*member), member->WorkingOn()->Position());
  }
  DrawBullets(painter);
  if (blast_) DrawBlast(painter);
}

// Flames stand in a spiral, the hottest in the middle; a larger fire has more of them.
void StageEffects::DrawFire(const Painter& painter, const OnsiteItemObject& fire) const {
  const float radius = FlameRadius(fire);
  painter.Disc(fire.Position(), radius + 0.6f, flame_.WithAlpha(0.26f + 0.04f * std::sin(time_ * 5)), 0.7f);
  const int flames = static_cast<int>(engine::Lerp(5, 34, fire.onsiteWork->Progress()));
  for (int i = flames - 1; i >= 0; --i) {
    const float outwards = std::sqrt(static_cast<float>(i) / flames);
    const float flicker = std::sin(time_ * (5 + i % 4) + i * 1.7f);
    const engine::Color color = engine::Lerp(flameCore_, flame_, outwards * 1.2f + 0.2f * flicker);
    painter.Hexagon(fire.Position() + Direction(i * GOLDEN_ANGLE) * (outwards * radius),
                    0.36f - 0.12f * outwards + 0.05f * flicker, color.WithAlpha(1 - 0.35f * outwards));
  }
}

void StageEffects::DrawWater(const Painter& painter, engine::Vector3 from, engine::Vector3 to) const {
  constexpr int DROPS = 14;
  const engine::Vector3 across = engine::Cross(to - from, engine::UP).Normalized();
  for (int i = 0; i < DROPS; ++i) {
    const float way = std::fmod(time_ * 1.6f + static_cast<float>(i) / DROPS, 1.f);
    const engine::Vector3 spread = across * (0.3f * way * std::sin(i * GOLDEN_ANGLE));
    painter.Disc(engine::Lerp(from, to, 0.3f + 0.7f * way) + spread, 0.05f + 0.04f * way,
                 water_.WithAlpha(1 - 0.4f * way));
  }
}

// The dashes count from the goal, so that they stay where they are.
void StageEffects::DrawWay(const Painter& painter, const TeamMemberObject& member) const {
  constexpr float DASH = 0.08f, STEP = 0.24f;
  std::vector<engine::Vector3> points = member.WayAhead();
  if (!points.empty()) points.front() = crowd_->PlaceOf(member);
  for (size_t i = 1; i < points.size(); ++i) {
    const engine::Vector3 back = (points[i - 1] - points[i]).Normalized();
    for (float done = 0; done + DASH < engine::Distance(points[i - 1], points[i]); done += STEP)
      painter.Line(points[i] + back * done, points[i] + back * (done + DASH), 0.036f, GetColor());
  }
}

void StageEffects::DrawBullets(const Painter& painter) const {
  for (Bullets::Bullet bullet : stage_->bullets.InFlight()) {
    bullet.start += crowd_->ShiftOf(bullet.attacker->Body());
    if (bullet.target) bullet.end += crowd_->ShiftOf(bullet.target->Body());
    const engine::Color color = bullet.weapon->BulletColor();
    if (bullet.weapon->range > CLOSE_RANGE)
      painter.Line(engine::MoveTowards(bullet.Position(), bullet.start, 0.9f), bullet.Position(), 0.05f,
                   color.WithAlpha(0.5f));
    painter.Disc(bullet.Position(), 0.08f, color);
  }
}

void StageEffects::DrawBlast(const Painter& painter) const {
  const float age = (time_ - blast_->at) / BLAST_SECONDS, radius = blast_->radius * std::sqrt(age);
  painter.Disc(blast_->middle, radius, flame_.WithAlpha(0.7f * (1 - age)), 0.5f);
  painter.Disc(blast_->middle, radius / 2, flameCore_.WithAlpha(1 - age), 0.5f);
}

}  // namespace corvantis
