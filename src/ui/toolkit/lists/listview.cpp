#include "ui/toolkit/lists/listview.h"

#include <stdexcept>

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/scrollview.h"

namespace corvantis {
void ListView::Describe(engine::Members<ListView>& m) {
  m.Base<Component>()("rowTemplate", &ListView::rowTemplate_)("holdsRows", &ListView::holdsRows_);
  m.NotSaved("noElements", &ListView::noElements_);
}
REGISTER_TYPE(ListView);

void ListView::Clear() {
  toCome_ = 0;
  FinishUpdate({}, std::vector(rows_));
}

ListRow& ListView::TakeSpareRow() {
  if (!spare_.empty()) {
    ListRow& row = *spare_.back();
    spare_.pop_back();
    row.Object().SetActive(true);
    engine::Input::Current().sight.Renew(row.Object());
    return row;
  }
  engine::SceneObject& copy = engine::World::Current().Copy(*rowTemplate_, rowTemplate_->Parent());
  copy.name = "row";
  auto* row = copy.Get<ListRow>();
  if (!row) throw std::runtime_error("The rows of " + Object().name + " have no ListElement");
  row->JoinList(*this);
  copy.SetActive(true);
  return *row;
}

void ListView::FinishUpdate(std::vector<ListRow*> rows, const std::vector<ListRow*>& left) {
  RowsToCome::Cancel(*rowTemplate_->Parent());
  const bool holds = HoldsRows();
  for (size_t i = 0; i < left.size(); ++i) {
    if (!left[i]) continue;
    if (!holds) {
      Discard(*left[i]);
      continue;
    }
    left[i]->Hold();
    rows.insert(rows.begin() + std::min(i, rows.size()), left[i]);
    hasHeldRows_ = true;
  }
  const bool changed = rows != rows_;
  rows_ = std::move(rows);
  changed ? Arrange() : UpdateFilters();
}

void ListView::Discard(ListRow& row) {
  row.Release();
  row.Object().SetActive(false);
  spare_.push_back(&row);
}

// A list in a row of another moves the rows below that one, too.
bool ListView::IsInUse() const {
  const ListView* outermost = this;
  while (const auto* around = outermost->Object().Parent()->GetInParents<ListView>()) outermost = around;
  return IsActive() && engine::Input::Current().IsInUse(outermost->Object());
}

bool ListView::HoldsRows() const { return holdsRows_ && IsInUse() && !engine::Input::Current().sight.IsExpected(); }

void ListView::LetGo() {
  hasHeldRows_ = false;
  std::vector<ListRow*> rows;
  for (ListRow* row : std::exchange(rows_, {}))
    if (row->IsHeld())
      Discard(*row);
    else
      rows.push_back(row);
  rows_ = std::move(rows);
  Arrange();
  if (auto* around = Object().Parent()->GetInParents<ListRow>()) around->RequestRefresh();
}

void ListView::Arrange() {
  needArranging_ = false;
  if (std::exchange(isAsked_, false)) ShowTop();
  std::vector<ListRow*> shown;
  for (ListRow* row : rows_) {
    const bool isShown = row->IsHeld() ? row->Object().IsActiveSelf() : !isShown_ || isShown_(*row);
    row->Object().SetActive(isShown);
    if (isShown) shown.push_back(row);
  }
  if (isBefore_) std::ranges::stable_sort(shown, [&](const ListRow* a, const ListRow* b) { return isBefore_(*a, *b); });
  size_t place = rowTemplate_->SiblingIndex();
  for (ListRow* row : shown) row->Object().SetSiblingIndex(++place);
  if (noElements_) noElements_->SetActive(shown.empty() && toCome_ == 0);
}

// Who asks for another filter or order looks for what comes first.
void ListView::ShowTop() const {
  if (auto* view = Object().GetInParents<engine::ScrollView>()) view->SetPart(engine::Axis::VERTICAL, 0);
}

void ListView::Flush() {
  lastFlush_ = engine::TheClock().Time();
  if (std::exchange(needRefresh_, false))
    for (ListRow* row : std::vector(rows_))
      if (std::exchange(row->stale_, false) && row->binding_) row->UpdateElementData();
  // Rows don't change places under the pointer by themselves: nobody could read them.
  const bool holdsStill = isBefore_ && !isAsked_ && engine::Input::Current().IsInUse(Object());
  if (needArranging_ && !holdsStill) Arrange();
}

void ListView::CenterOnItem(const ListRow& row) {
  Flush();
  engine::ScrollView::Reveal(row.Object());
}

void ListView::Enabled() { lastFlush_ = -std::numeric_limits<double>::infinity(); }

void ListView::LateUpdate() {
  if (hasHeldRows_ && !IsInUse()) LetGo();
  if (!needRefresh_ && !needArranging_) return;
  if (engine::TheClock().Time() - lastFlush_ > Config::instance().devConfig.optimizationConfig->listViewAbstract)
    Flush();
}

void ListView::Destroyed() {
  for (ListRow* row : std::exchange(rows_, {})) row->Release();
}

}  // namespace corvantis
