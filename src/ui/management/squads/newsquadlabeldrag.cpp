/*
 * Lifts a squad's card out of the list's layout while it is dragged and leaves a gap of the same
 * size among the others. Begin notes the other shown cards, and Move compares their middles with
 * the dragged one's to place the gap and choose a number. ScrollListAtEdge runs beside it and
 * calls Move each frame, since the cards can shift under a resting pointer. PutBack undoes the
 * lift, and Drop passes on the number that Move chose last.
 */
#include "ui/management/squads/newsquadlabeldrag.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/rectangle.h"
#include "staff/squad.h"
#include "ui/management/squads/newsquadlabel.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
namespace {

constexpr float EDGE_SPEED = 200, EDGE_ACCELERATION = 600;  // canvas pixels and seconds

}  // namespace

void NewSquadLabelDrag::Describe(engine::Members<NewSquadLabelDrag>& m) {
  m.Base<Component>()("handles", &NewSquadLabelDrag::handles_);
}
REGISTER_TYPE(NewSquadLabelDrag);

NewSquadLabel& NewSquadLabelDrag::Card() const { return *Object().Get<NewSquadLabel>(); }

bool NewSquadLabelDrag::Takes(const engine::PointerEvent& event) const {
  // The place of the press decides, since the pointer may have left the handle by the time the
  // drag is recognised.
  return !IsSideways(event) &&
         std::ranges::any_of(handles_, [&](const auto& handle) { return handle->Contains(event.pressPosition); });
}

void NewSquadLabelDrag::Begin(const engine::PointerEvent& event) {
  others_.clear();
  for (NewSquadLabel* card : Card().Parent().Rows<NewSquadLabel>()) {
    // At this point others_ holds just the shown cards above this one, so its size is the card's
    // own place among them.
    if (card == &Card()) startPlace_ = others_.size();
    if (card != &Card() && card->IsActive()) others_.push_back(card);
  }
  // Sibling index of the topmost shown card. A card at index 5 with 2 shown above it gives 3, and
  // the gap starts at 3 + 2, where the card was.
  firstSibling_ = Object().SiblingIndex() - startPlace_;
  // Keeps the distance between pointer and pivot, so that the card doesn't jump when it is taken.
  grip_ = Object().Position().y - event.pressPosition.y;
  gap_ = &engine::World::Current().Create("gap", Object().Parent());
  engine::Rectangle::For(*gap_).SetSize(engine::Rectangle::Of(Object())->Size());
  Object().Get<engine::LayoutElement>()->SetIgnoresLayout(true);
  // As the last sibling it is drawn over the others and no longer counts among the indexes that
  // the gap moves through.
  Object().SetSiblingIndex(Object().Parent()->Children().size() - 1);
  Card().SetDragState(true);
  pointer_ = event.position;
  StartRoutine(ScrollListAtEdge());
}

// It takes the number of the last card that it has passed.
void NewSquadLabelDrag::Move(engine::Vector2 position) {
  pointer_ = position;
  Object().SetPosition({Object().Position().x, position.y + grip_, 0});
  const float middle = engine::Rectangle::Of(Object())->OnScreen().Center().y;
  const size_t place = std::ranges::count_if(
      others_, [&](const auto& card) { return engine::Rectangle::Of(card->Object())->OnScreen().Center().y > middle; });
  gap_->SetSiblingIndex(firstSibling_ + place);
  // With cards 1 to 4 from the top and 2 dragged, others_ holds 1, 3, 4 and startPlace_ is 1.
  // Below 3 the place is 2, so others_[1] gives 3; at the top the place is 0 and others_[0] gives
  // 1. Unmoved, it keeps its own number, which also keeps the index in range.
  const NewSquadLabel& replaced = place == startPlace_ ? Card() : *others_[place > startPlace_ ? place - 1 : place];
  number_ = replaced.Element()->number;
  Card().ShowNumber(number_);
}

engine::Routine NewSquadLabelDrag::ScrollListAtEdge() {
  auto& list = *Object().GetInParents<engine::ScrollView>();
  for (float speed = EDGE_SPEED; IsDragging();) {
    const engine::Rect view = engine::Rectangle::Of(list.Object())->OnScreen();
    // Gives 1 below the view, -1 above it and 0 inside, where the speed falls back to its start.
    // After one second beyond the edge it is 200 + 600 = 800.
    const int direction = (pointer_.y < view.y) - (pointer_.y > view.Top());
    const float seconds = engine::TheClock().FrameTime();
    speed = direction ? speed + EDGE_ACCELERATION * seconds : EDGE_SPEED;
    list.SetOffset(list.Offset() + engine::Vector2{0, direction * speed * seconds});
    Move(pointer_);  // the wheel may have turned as well
    co_await engine::NextFrame();
  }
}

void NewSquadLabelDrag::PutBack() {
  if (!gap_ || Object().IsDestroyed()) return;
  // Hidden first, so that it takes up no room even if the object itself goes a little later.
  gap_->SetActive(false);
  gap_->Destroy();
  Object().Get<engine::LayoutElement>()->SetIgnoresLayout(false);
  Card().SetDragState(false);
  // Replaces the previewed number with the squad's own and restores the selection frame.
  Card().RequestRefresh();
  Card().Parent().UpdateFilters();  // which puts the rows in their order
}

void NewSquadLabelDrag::Drop(const engine::PointerEvent&) {
  ManagementController::Current().Renumber(Card().Element(), number_);
}

}  // namespace corvantis
