// What a unit's mark shows, and where. What it does for the pointer is in unittagpointer.cpp.
#include "ui/ingame/units/unittag.h"

#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/math/vectors.h"
#include "duty/gamemanager.h"
#include "engine/base/clock.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/graphics/text.h"
#include "incidents/map/scene.h"
#include "model/assets/unitlook.h"
#include "model/level/levelevents.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "ui/ingame/map/mappin.h"
#include "ui/ingame/units/unitbar.h"
#include "ui/ingame/units/unitmarks.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/ingame/units/unitroutes.h"
#include "ui/ingame/units/unitstatuslook.h"
#include "ui/ingame/units/unittooltip.h"
#include "ui/state/scenemerging.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/movement/patroltask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float DISPLACEMENT_LAG = 10;  // of the way to its place in a stack, a real second
constexpr float SPEED = 36;             // pixels a real second
constexpr float DISABLED_ALPHA = 0.4f;
constexpr double STACK_OPENS = 0.5;       // or closes, in real seconds
constexpr double STACK_STAYS_OPEN = 0.6;  // real seconds, while the pointer goes from one mark to the next

// Pointing at it tells little, so that the map around stays in sight.
TooltipContent TooltipOf(const Unit& unit, bool inFull) {
  const TooltipContent all = DescribeUnit(unit);
  return inFull ? all : TooltipContent{.title = all.title, .status = all.status};
}

}  // namespace

void UnitTag::Describe(engine::Members<UnitTag>& m) {
  using U = UnitTag;
  m.Base<Component>()("body", &U::body_)("plateFade", &U::plateFade_)("plate", &U::plate_)("unitBar", &U::unitBar_);
  m("selectionOutline", &U::selectionOutline_)("selectionFrame", &U::selectionFrame_)("sirenLights", &U::sirenLights_);
  m("statusBadge", &U::statusBadge_)("statusIcon", &U::statusIcon_)("number", &U::number_);
  m("numberPlate", &U::numberPlate_)("load", &U::load_)("deployButton", &U::deployButton_);
}
REGISTER_TYPE(UnitTag);

UnitTag* UnitTag::Of(const Unit& unit) { return UnitMarks::instance ? UnitMarks::instance->TagOf(unit) : nullptr; }

void UnitTag::Show(Unit& unit, UnitRoutes& routes) {
  unit_ = &unit, routes_ = &routes, pin_ = Object().Get<MapPin>();
  plate_->Show(*unit.squad);
  unitBar_->SetupCellsForUnit(unit.squad);
  const engine::Shape& shape = *plate_->Object().Get<engine::Shape>();
  for (const auto& around : {selectionOutline_, selectionFrame_, sirenLights_}) around->SetKind(shape.Kind());
  sirenLights_->SetColor(shape.GetColor().WithAlpha(sirenLights_->GetColor().a));
  Object().Get<TooltipTrigger>()->SetSource([this] { return unit_ ? TooltipOf(*unit_, tellsAll_) : TooltipContent(); });

  unit.OnStatusChanged.Add(this, [this](UnitStatusType) { ShowStatus(); });
  unit.GroupsChanged.Add(this, &UnitTag::ShowNumber);
  unit.SelectionChanged.Add(this, [this](bool selected) { selectionOutline_->Object().SetActive(selected); });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer, bool) { ShowStatus(), ShowNumber(); });
  LevelDataHelper::SquadUpdated.Add(this, [this](const auto&) { ShowNumber(); });
  LevelDataHelper::SquadListUpdate.Add(this, [this](const auto&, bool) { ShowNumber(); });
  ShowStatus();
  ShowNumber();
}

// What is in the way always shows; everyday business only with the layer.
void UnitTag::ShowStatus() {
  const bool isDisabled = unit_->IsImmobilized() || unit_->IsDead();
  const bool isBusy = unit_->Status() != UnitStatusType::IDLE && ViewData::IsVisible(MapLayer::EXTRA_UNIT_INFO);
  const std::string badge = unit_->IsImmobilized() ? "attention" : GetIconForStatus(unit_->Status()).color;
  statusBadge_->Object().SetActive(isDisabled || isBusy);
  statusBadge_->SetColor(StyleColor(badge));
  statusIcon_->SetName(UnitStatusLook::Of(*unit_).icon);
  statusIcon_->SetColor(StyleColor(badge == "attention" || badge == "unitInDanger" ? "ink" : "text"));
  plateFade_->SetAlpha(isDisabled ? DISABLED_ALPHA : 1);
}

void UnitTag::ShowNumber() {
  const Squad& squad = *unit_->squad;
  number_->SetText((ViewData::IsVisible(MapLayer::EXTRA_UNIT_INFO) ? squad.Name : UnitNumber(squad)) +
                   unit_->GroupsLabel());
}

std::optional<StackedTag> UnitTag::Follow(double patience) {
  const bool holdsStill = std::isinf(patience);
  pin_->place = ToVector3WithoutY(unit_->Position());
  FadeAway();
  if (gone_ == 1) return std::nullopt;
  const double now = engine::TheClock().Time();
  if (isHovered_) keepsStackOpenUntil_ = now + STACK_STAYS_OPEN;
  ownPosition_ = pin_->OnCanvas();
  const auto place = ToVector2WithoutY(unit_->Position());
  if (const auto way = place - std::exchange(lastPlace_, place); way != engine::Vector2())
    heading_ = way / way.Length();
  StackedTag tag{.position = ownPosition_,
                 .isParked = IsParked(holdsStill),
                 .opensStack = unit_->isSelected || now < keepsStackOpenUntil_ || (holdsStill && placed_.isInOpenStack),
                 .pointedAt = now < keepsStackOpenUntil_ ? keepsStackOpenUntil_ : 0,
                 .heading = heading_,
                 .aside = patience > 0 ? placed_.aside : engine::Vector2(),
                 .shownAt = ownPosition_ + pin_->offset,
                 .hidesNumber = patience > 0 && placed_.hidesNumber};
  if (const Scene* scene = unit_->atOnsite && gone_ == 0 ? unit_->atOnsite->sceneMarker.Get() : nullptr) {
    tag.position = pin_->OnCanvas(scene->Position());
    tag.scene = scene;
  }
  return tag;
}

// Whoever gets an order in a pause sets out when it ends. One that stops gives way to those who stand already, so it
// comes behind them first.
bool UnitTag::IsParked(bool holdsStill) {
  if (holdsStill) return placed_.isParked;
  const TaskExecuter& executer = unit_->GetTaskExecuter();
  const bool stands = !executer.move && !executer.Current<PatrolTask>(), stood = std::exchange(stands_, stands);
  if (stands && !stood) Object().SetSiblingIndex(Object().Parent()->Children().size() - 1);
  return stands && stood;
}

void UnitTag::FadeAway() {
  const auto district = SceneMerging::instance->ScenesMerged() ? unit_->GetDistrict() : nullptr;
  const float step = engine::TheClock().FrameTime() / Config::instance().devConfig.game->TAG_MOVE_DURATION;
  const float before =
      std::exchange(gone_, engine::MoveTowards(gone_, district || unit_->State() == UnitState::HIDE, step));
  if (const auto own = unit_->GetDistrict(); own && gone_ > 0 && unit_->State() != UnitState::HIDE)
    pin_->place = Lerp(pin_->place, own->shape.CenterPoint(), gone_ * gone_);
  if (gone_ == before) return;
  body_->SetAlpha(1 - gone_ * gone_);
  body_->Object().SetActive(gone_ < 1);
}

bool UnitTag::StaysPut(const StackedTag& stacked) const {
  return stacked.position == placed_.position && stacked.isParked == placed_.isParked &&
         stacked.isInOpenStack == placed_.isInOpenStack && stacked.stackSize <= placed_.stackSize;
}

void UnitTag::Place(StackedTag& stacked, double patience) {
  if (std::isinf(patience) && StaysPut(stacked)) stacked.shownAt = placed_.shownAt;
  const double now = engine::TheClock().Time();
  const bool isNew = placed_.stackSize == 0;
  // Only the player opens a crowd and lets it close. When others come or go, nobody hurries.
  const bool isSameCrowd = stacked.stackSize > 1 && stacked.stackSize == placed_.stackSize;
  if (isSameCrowd && stacked.isInOpenStack != placed_.isInOpenStack) opensUntil_ = now + STACK_OPENS;
  if (std::exchange(placed_, stacked).Drives() != stacked.Drives()) ShowInOrder();
  if (isNew)
    pin_->offset = stacked.shownAt - ownPosition_;
  else if (const bool opens = now < opensUntil_; !isHovered_ && (opens || !std::isinf(patience)))
    MoveTo(stacked.shownAt - ownPosition_, patience == 0 || opens);
  ShowWhatChangesUnannounced(stacked.hidesNumber);
}

// A player who has taken aim still hits one that doesn't hurry.
void UnitTag::MoveTo(engine::Vector2 offset, bool hurries) {
  const engine::Vector2 way = offset - pin_->offset;
  const float time = engine::TheClock().FrameTime();
  const float step = way.Length() * (1 - std::exp(-DISPLACEMENT_LAG * time)), most = hurries ? step : SPEED * time;
  pin_->offset = way.Length() < 0.5f ? offset : pin_->offset + way * (std::min(step, most) / way.Length());
}

// Who drives passes below those who stand, and who stops comes to lie on top of them.
void UnitTag::ShowInOrder() {
  Object().SetSiblingIndex(placed_.Drives() ? 0 : Object().Parent()->Children().size() - 1);
}

void UnitTag::ShowWhatChangesUnannounced(bool hidesNumber) {
  const Squad& squad = *unit_->squad;
  sirenLights_->Object().SetActive(unit_->sirenOn);
  numberPlate_->SetActive(!hidesNumber);
  load_->SetActive(!hidesNumber &&
                   (!squad.Passengers().empty() || (squad.Type() == ObjectType::FIRE && !squad.IsTankFull())));
  deployButton_->SetActive(unit_->isSelected && unit_->CanDeploy());
}

}  // namespace corvantis
