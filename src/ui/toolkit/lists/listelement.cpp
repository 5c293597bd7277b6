/*
 * Ties a row to its list and to one item at a time: Bind subscribes and fills it, Release undoes
 * that before the row is used again.
 */
#include "ui/toolkit/lists/listelement.h"

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {
void ListRow::Describe(engine::Members<ListRow>& m) { m.Base<Component>(); }

void ListRow::RequestRefresh() {
  stale_ = true;
  // Flush looks at the rows' own flags only if this one is set.
  parent_->needRefresh_ = true;
}

void ListRow::RequestSorting() { parent_->UpdateSorting(); }

void ListRow::JoinList(ListView& list) {
  parent_ = &list;
  if (auto* button = Object().Get<engine::Button>()) ButtonAssignment::Assign(*button, [this] { ButtonAction(); });
}

void ListRow::Bind() {
  binding_ = std::make_shared<engine::Subscriber>();
  stale_ = false;
  RefreshOn(LXManager::OnLanguageChanged);
  WatchItem();
  OnSetupElementData();
  UpdateElementData();
}

void ListRow::Release() {
  // The hook comes first, while Element() still gives the old item.
  OnDespawnElementData();
  binding_.reset();
  ForgetItem();
}

}  // namespace corvantis
