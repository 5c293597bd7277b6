#include "ui/toolkit/lists/listelement.h"

#include <utility>

#include "core/audio/buttonassignment.h"
#include "engine/base/type.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/toggle.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
namespace {

constexpr float ALPHA_WHEN_OVER = 0.5f;

}  // namespace

// Beside a row's button, which does nothing once its item is over.
class OverAnswer final : public engine::Component, public engine::PointerClickListener {
 public:
  static constexpr const char* typeName = "OverAnswer";
  static void Describe(engine::Members<OverAnswer>& m) { m.Base<Component>(); }

 private:
  void PointerClicked(const engine::PointerEvent&) override {
    if (auto* row = Object().GetInParents<ListRow>(); row->isOver_) row->AnswerThatItIsOver();
  }
};
REGISTER_TYPE(OverAnswer);

void ListRow::Describe(engine::Members<ListRow>& m) { m.Base<Component>(); }

void ListRow::RequestRefresh() {
  stale_ = true;
  parent_->needRefresh_ = true;
}

void ListRow::RequestSorting() { parent_->UpdateSorting(); }

void ListRow::JoinList(ListView& list) {
  parent_ = &list;
  if (auto* button = Object().Get<engine::Button>()) ButtonAssignment::Assign(*button, [this] { ButtonAction(); });
  if (auto* button = Object().GetInChildren<engine::Button>(); button && list.holdsRows_)
    button->Object().Add<OverAnswer>();
}

void ListRow::AnswerThatItIsOver() {
  if (auto* toggle = Object().GetInChildren<engine::Toggle>()) toggle->SetOn(false, engine::Tell::NOBODY);
  engine::Input::Current().PressMissed(engine::Input::Current().MousePosition());
}

void ListRow::Bind() {
  binding_ = std::make_shared<engine::Subscriber>();
  stale_ = false;
  SetOver(false);
  WatchItem();
  OnSetupElementData();
  UpdateElementData();
}

void ListRow::Hold() {
  if (IsHeld()) return;
  UpdateElementData();
  binding_.reset();
  SetOver(true);
}

void ListRow::SetOver(bool isOver) {
  if (std::exchange(isOver_, isOver) == isOver) return;
  auto& group = *Object().Get<engine::CanvasGroup>();
  group.SetAlpha(isOver ? ALPHA_WHEN_OVER : 1);
  group.SetInteractable(!isOver);
}

void ListRow::Release() {
  OnDespawnElementData();
  binding_.reset();
  ForgetItem();
}

}  // namespace corvantis
