/*
 * Hands rows to items, and shows, orders and places them. A changed set of rows leads through
 * FinishUpdate to Arrange at once; mere requests only set flags, which LateUpdate passes to Flush
 * after a pause. Rows whose items left wait in spare_ and are taken before a new copy of the
 * template is made.
 */
#include "ui/toolkit/lists/listview.h"

#include <stdexcept>

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/rectangle.h"

namespace corvantis {
void ListView::Describe(engine::Members<ListView>& m) {
  m.Base<Component>()("rowTemplate", &ListView::rowTemplate_).NotSaved("noElements", &ListView::noElements_);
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
  for (ListRow* row : left) {
    if (!row) continue;
    row->Release();
    row->Object().SetActive(false);
    spare_.push_back(row);
  }
  // The same rows in the same order may still show changed items, so filter and order are only due
  // again at the next flush.
  const bool changed = rows != rows_;
  rows_ = std::move(rows);
  if (changed)
    Arrange();
  else
    UpdateFilters();
}

void ListView::Arrange() {
  needArranging_ = false;
  // Only SetFilter and SetOrder set isAsked_, so changed items don't scroll the list.
  if (std::exchange(isAsked_, false)) ShowTop();
  std::vector<ListRow*> shown;
  for (ListRow* row : rows_) {
    const bool isShown = !isShown_ || isShown_(*row);
    row->Object().SetActive(isShown);
    if (isShown) shown.push_back(row);
  }
  if (isBefore_) std::ranges::stable_sort(shown, [&](const ListRow* a, const ListRow* b) { return isBefore_(*a, *b); });
  // With the template at 3 the shown rows get 4, 5, 6 and so on; hidden ones aren't moved.
  size_t place = rowTemplate_->SiblingIndex();
  for (ListRow* row : shown) row->Object().SetSiblingIndex(++place);
  if (noElements_) noElements_->SetActive(Count() == 0);
}

// Who asks for another filter or order looks for what comes first.
void ListView::ShowTop() const {
  if (auto* view = Object().GetInParents<engine::ScrollView>()) view->SetPart(engine::Axis::VERTICAL, 0);
}

void ListView::Flush() {
  lastFlush_ = engine::TheClock().Time();
  // The copy stays valid if a fill changes the list; rows released meanwhile have no binding_ and
  // are skipped.
  if (std::exchange(needRefresh_, false))
    for (ListRow* row : std::vector(rows_))
      if (std::exchange(row->stale_, false) && row->binding_) row->UpdateElementData();
  if (needArranging_) Arrange();
}

void ListView::CenterOnItem(const ListRow& row) {
  Flush();
  auto* view = Object().GetInParents<engine::ScrollView>();
  if (!view) return engine::LogError("ListView without scrollrect");
  engine::Canvas::LayOutAll();
  const engine::Rect all = view->Content()->OnScreen(), place = engine::Rectangle::Of(row.Object())->OnScreen();
  // The first of 20 equal rows gives 0, the last 0.95.
  view->SetPart(engine::Axis::VERTICAL, (all.Top() - place.Top()) / all.height);
  engine::ScrollView::Reveal(row.Object());  // by that alone the last ones would lie below the edge
}

// Makes the wait in LateUpdate count as over, so that a list just shown is brought up to date
// without delay.
void ListView::Enabled() { lastFlush_ = -std::numeric_limits<double>::infinity(); }

void ListView::LateUpdate() {
  if (!needRefresh_ && !needArranging_) return;
  if (engine::TheClock().Time() - lastFlush_ > Config::instance().devConfig.optimizationConfig->listViewAbstract)
    Flush();
}

void ListView::Destroyed() {
  // Spare rows were released when they left.
  for (ListRow* row : std::exchange(rows_, {})) row->Release();
}

}  // namespace corvantis
