#include "ui/toolkit/lists/rowstocome.h"

#include <algorithm>

#include "engine/scene/world.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/rectangle.h"

namespace corvantis {
namespace {

constexpr size_t ROWS_A_FRAME = 2;

// Asks for the same room as the first row.
struct StandIn final : engine::Component, engine::Measured {
  // Without the row it falls back to default sizes.
  engine::LayoutSizes Measure(engine::Axis axis, float) const override {
    return row ? row->Measure(axis) : engine::LayoutSizes();
  }
  engine::Ref<engine::Rectangle> row;
};

}  // namespace

void RowsToCome::Await(engine::SceneObject& holder, const engine::SceneObject& firstRow, size_t count, MakeRows make) {
  Cancel(holder);
  RowsToCome* existing = holder.Get<RowsToCome>();
  RowsToCome& rest = existing ? *existing : holder.Add<RowsToCome>();
  rest.make_ = std::move(make);
  for (; count > 0; --count) {
    engine::SceneObject& standIn = engine::World::Current().Create("rowToCome", &holder);
    engine::Rectangle::For(standIn);
    standIn.Add<StandIn>().row = engine::Rectangle::Of(firstRow);
    rest.standIns_.push_back(&standIn);
  }
}

void RowsToCome::Cancel(engine::SceneObject& holder) {
  if (auto* rest = holder.Get<RowsToCome>()) rest->Clear(rest->standIns_.size());
}

void RowsToCome::Finish(engine::SceneObject& holder) {
  if (auto* rest = holder.Get<RowsToCome>()) rest->Make(rest->standIns_.size());
}

void RowsToCome::Created() {
  engine::ElementsMissed().Add(this, [this] {
    // At an inactive holder the rows go on waiting.
    if (IsActive()) Make(standIns_.size());
  });
}

void RowsToCome::LateUpdate() { Make(std::max(CountInView(), ROWS_A_FRAME)); }

// With all before the last one that is seen.
size_t RowsToCome::CountInView() const {
  const auto* view = Object().GetInParents<engine::ScrollView>();
  if (!view) return standIns_.size();
  const engine::Rect window = engine::Rectangle::Of(view->Object())->OnScreen();
  const auto isSeen = [&](const engine::SceneObject* standIn) {
    const engine::Rect place = engine::Rectangle::Of(*standIn)->OnScreen();
    return place.height > 0 && place.Overlaps(window);
  };
  // If the 3rd to 5th of 10 are in view, the search from the end stops at the 5th and base()
  // points behind it, so the result is 5; with none in view it is 0.
  return static_cast<size_t>(std::find_if(standIns_.rbegin(), standIns_.rend(), isSeen).base() - standIns_.begin());
}

void RowsToCome::Make(size_t count) {
  // Callbacks rely on this limit: they index their items without a check, and ListView subtracts
  // the number from toCome_.
  count = std::min(count, standIns_.size());
  if (count == 0) return;
  Clear(count);
  make_(count);
}

void RowsToCome::Clear(size_t count) {
  for (; count > 0; --count) {
    standIns_.back()->SetActive(false);
    standIns_.back()->Destroy();
    standIns_.pop_back();
  }
}

}  // namespace corvantis
