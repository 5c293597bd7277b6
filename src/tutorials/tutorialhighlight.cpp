#include "tutorials/tutorialhighlight.h"

#include "config/config.h"
#include "config/storyconfig.h"
#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"

namespace corvantis {
namespace {

constexpr float BLEND_TIME = 1;  // real seconds

// Nothing is darkened then.
bool OnlyFocus() { return Config::instance().devConfig.tutorialConfig->onlyFocus; }

}  // namespace

using engine::Rect;

void TutorialHighlight::Describe(engine::Members<TutorialHighlight>& m) {
  using H = TutorialHighlight;
  m.Base<Graphic>()("frameColor", &H::frameColor_)("margin", &H::margin_)("shadeCatcher", &H::catcher_);
  m("radius", &H::radius_)("frameWidth", &H::frameWidth_)("pulseReach", &H::pulseReach_);
}
REGISTER_TYPE(TutorialHighlight);

TutorialHighlight::DotState TutorialHighlight::DotState::LerpValues(const DotState& from, const DotState& to,
                                                                    float part) {
  using engine::Lerp;
  const Rect &a = from.opening, &b = to.opening;
  return {Rect::FromCorners(Lerp(a.Min(), b.Min(), part), Lerp(a.Max(), b.Max(), part)),
          Lerp(from.radius, to.radius, part), Lerp(from.shade, to.shade, part), Lerp(from.frame, to.frame, part)};
}

void TutorialHighlight::Begin(bool isRound, bool isPress) {
  isRound_ = isRound, isPress_ = isPress;
  StartBlend(true);
}

void TutorialHighlight::ZoomOff() {
  catcher_->SetActive(false);
  StartBlend(false);
}

void TutorialHighlight::UpdateRect(std::optional<Rect> target, bool catchesPointer) {
  target_ = target;
  catcher_->SetActive(catchesPointer);
  CatchPointerAround(target && isPress_ ? OnCanvas(*target) : Rect());
}

void TutorialHighlight::CatchPointerAround(const Rect& opening) {
  const engine::Vector2 size = engine::Rectangle::Of(Object())->Size(), from = opening.Min(), to = opening.Max();
  const Rect around[] = {Rect::FromCorners({}, {from.x, size.y}), Rect::FromCorners({to.x, 0}, size),
                         Rect::FromCorners({from.x, 0}, {to.x, from.y}),
                         Rect::FromCorners({from.x, to.y}, {to.x, size.y})};
  for (size_t i = 0; i < std::size(around); ++i)
    engine::Rectangle::Of(*catcher_->Children().at(i))->SetOffsets(around[i].Min(), around[i].Max());
}

Rect TutorialHighlight::OnCanvas(const Rect& onScreen) const {
  const engine::Rectangle& own = *engine::Rectangle::Of(Object());
  return Rect::FromCorners(own.FromCorner(onScreen.Min()), own.FromCorner(onScreen.Max()));
}

void TutorialHighlight::StartBlend(bool isOn) {
  isOn_ = isOn;
  target_.reset();
  forced_.reset();
  BlendFromHere();
}

void TutorialHighlight::BlendFromHere() {
  base_ = current_;
  animTime_ = 0;
}

void TutorialHighlight::SetShape(float radius, Shape shape, engine::Vector2 interior) {
  const engine::Vector2 half = shape == Shape::RECTANGLE ? interior
                               : shape == Shape::ROUND   ? engine::Vector2{radius, radius}
                                                         : engine::Vector2();
  forced_ = {Rect::Around(TargetDotState().opening.Center(), half * 2), std::min({radius, half.x, half.y}), 1, 1};
  BlendFromHere();
}

TutorialHighlight::DotState TutorialHighlight::TargetDotState() const {
  if (forced_) return *forced_;
  const Rect whole = Rect::FromCorners({}, engine::Rectangle::Of(Object())->Size());
  if (!isOn_ || (!target_ && OnlyFocus())) return {.opening = whole};
  if (!target_) return {.opening = Rect::FromCorners(whole.Center(), whole.Center()), .shade = 1};
  const Rect seen = OnCanvas(*target_);
  if (!isRound_) return {seen.Grown(margin_), radius_, 1, 1};
  const float radius = std::max(seen.width, seen.height) / 2 + 3 * margin_;
  return {Rect::FromCorners(seen.Center(), seen.Center()).Grown(radius), radius, 1, 1};
}

void TutorialHighlight::LateUpdate() {
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  animTime_ += engine::TheClock().FrameTime();
  const float left = 1 - engine::Clamp01(animTime_ / BLEND_TIME);
  Change(current_, DotState::LerpValues(base_, TargetDotState(), 1 - left * left * left));
  Change(pulse_, isOn_ && (isPress_ || OnlyFocus()) ? std::fmod(animTime_ / styles.Seconds("breath"), 1.f) : 0.f);
}

// The shade is the border of a box that is far larger than the screen.
void TutorialHighlight::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  const auto drawAround = [&](float distance, float width, const engine::Color& color, float strength) {
    if (strength <= 0) return;
    list.Box({.rect = current_.opening.Grown(distance + width),
              .radius = current_.radius + distance + width,
              .fill = color.WithAlpha(0),
              .border = width,
              .borderColor = place.Tint(color.WithAlpha(color.a * strength))});
  };
  if (!OnlyFocus()) drawAround(-1, place.rect.Size().Length(), GetColor(), current_.shade);
  drawAround(-1, frameWidth_, frameColor_, current_.frame);
  if (pulse_ > 0) drawAround(pulse_ * pulseReach_, frameWidth_, frameColor_, current_.frame * (1 - pulse_));
}

}  // namespace corvantis
