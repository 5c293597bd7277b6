#include "ui/toolkit/lists/listelement.h"

#include "core/audio/buttonassignment.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/toggle.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
namespace {

constexpr float HELD_ALPHA = 0.5f;

}  // namespace

void ListRow::Describe(engine::Members<ListRow>& m) { m.Base<Component>(); }

void ListRow::RequestRefresh() {
  stale_ = true;
  parent_->needRefresh_ = true;
}

void ListRow::RequestSorting() { parent_->UpdateSorting(); }

void ListRow::JoinList(ListView& list) {
  parent_ = &list;
  if (auto* button = Object().Get<engine::Button>())
    ButtonAssignment::Assign(*button, [this] { IsHeld() ? AnswerThatItIsOver() : ButtonAction(); });
}

void ListRow::AnswerThatItIsOver() {
  if (auto* toggle = Object().GetInChildren<engine::Toggle>()) toggle->SetOn(false, engine::Tell::NOBODY);
  engine::Input::Current().PressMissed(engine::Input::Current().MousePosition());
}

void ListRow::Bind() {
  binding_ = std::make_shared<engine::Subscriber>();
  stale_ = false;
  SetAlpha(1);
  WatchItem();
  OnSetupElementData();
  UpdateElementData();
}

void ListRow::Hold() {
  if (IsHeld()) return;
  UpdateElementData();
  binding_.reset();
  SetAlpha(HELD_ALPHA);
}

void ListRow::SetAlpha(float alpha) {
  if (auto* group = Object().Get<engine::CanvasGroup>()) group->SetAlpha(alpha);
}

void ListRow::Release() {
  OnDespawnElementData();
  binding_.reset();
  ForgetItem();
}

}  // namespace corvantis
