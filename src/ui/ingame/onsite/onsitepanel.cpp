#include "ui/ingame/onsite/onsitepanel.h"

#include "engine/base/clock.h"
#include "engine/ui/rectangle.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "ui/ingame/onsite/onsiteview.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
namespace {

constexpr double LISTS_INTERVAL = 0.25;  // progress goes on without an event
constexpr float STAGE_ASPECT = OnsiteScene::ONSITE_W / OnsiteScene::ONSITE_H;
constexpr float MAX_SHARE_ABOVE_LISTS = 0.66f;

void Cover(engine::Rectangle& part, engine::Vector2 from, engine::Vector2 to) {
  part.SetAnchors({}, {});
  part.SetOffsets(from, to);
}

}  // namespace

void OnsitePanel::Describe(engine::Members<OnsitePanel>& m) {
  using P = OnsitePanel;
  m.Base<Component>()("view", &P::view_)("lists", &P::lists_)("squadList", &P::squadList_);
  m("sceneItemList", &P::sceneItemList_)("minListsWidth", &P::minListsWidth_)("maxListsWidth", &P::maxListsWidth_);
}
REGISTER_TYPE(OnsitePanel);

void OnsitePanel::Connect(OnsiteScene& stage) {
  if (stage_ == &stage) return;
  Disconnect();
  stage_ = &stage;
  stage.OnOnsiteStatusUpdated.Add(this, &OnsitePanel::RefreshSoon);
  view_->SetStage(&stage);
  Refresh();
}

void OnsitePanel::Disconnect() {
  if (stage_) stage_->OnOnsiteStatusUpdated.RemoveAll(this);
  stage_ = nullptr;
  view_->SetStage(nullptr);
  view_->pointedAt = nullptr;
  squadList_->Clear();
  sceneItemList_->Clear();
}

OnsiteItemObject* OnsitePanel::PointedAt() const { return view_->pointedAt; }

void OnsitePanel::PointAt(OnsiteItemObject* item) {
  view_->pointedAt = item;
  RefreshSoon();
}

// The lists stand beside the stage where there is room, and else below it.
void OnsitePanel::Arrange() {
  if (!view_) return;
  const engine::Vector2 size = engine::Rectangle::Of(Object())->Size();
  engine::Rectangle& picture = *engine::Rectangle::Of(view_->Object());
  if (size.x >= 2 * minListsWidth_) {
    const float split =
        size.x - engine::Round(std::clamp(size.x - size.y * STAGE_ASPECT, minListsWidth_, maxListsWidth_));
    Cover(picture, {}, {split, size.y});
    Cover(*lists_, {split, 0}, size);
  } else {
    const float split = size.y - engine::Round(std::min(size.x / STAGE_ASPECT, size.y * MAX_SHARE_ABOVE_LISTS));
    Cover(picture, {0, split}, size);
    Cover(*lists_, {}, {size.x, split});
  }
}

void OnsitePanel::Update() {
  if (engine::TheClock().Time() - refreshedAt_ >= LISTS_INTERVAL) Refresh();
}

void OnsitePanel::Refresh() {
  refreshedAt_ = engine::TheClock().Time();
  std::vector<engine::Ref<SquadObject>> squads;
  std::vector<engine::Ref<OnsiteItemObject>> items;
  if (stage_) {
    std::ranges::copy_if(stage_->squadsMade, std::back_inserter(squads), &SquadObject::Active);
    std::ranges::copy_if(stage_->onsiteItems, std::back_inserter(items), &OnsiteItemObject::IsShown);
  }
  std::ranges::stable_partition(items, [](const OnsiteItemObject* item) { return !item->IsBlocked(); });
  squadList_->UpdateList(squads);
  sceneItemList_->UpdateList(items);
}

}  // namespace corvantis
