#include "ui/toolkit/controls/tabmanager.h"

#include <algorithm>

#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/toggle.h"

namespace corvantis {

void TabManager::Describe(engine::Members<TabManager>& m) { m.Base<Component>()("pages", &TabManager::pages_); }
REGISTER_TYPE(TabManager);

std::vector<engine::Toggle*> TabManager::Tabs() const { return Object().GetAllInChildren<engine::Toggle>(true); }

void TabManager::Created() {
  const auto tabs = Tabs();
  for (int index = 0; index < std::ssize(tabs); ++index) {
    ButtonAssignment::Assign(*tabs[index], [this, index] { SelectTab(index); });
    if (tabs[index]->IsOn()) selectIndex_ = index;
  }
  SelectTab(selectIndex_, engine::Tell::NOBODY);
}

void TabManager::SelectTab(int index, engine::Tell tell) {
  const bool changed = std::exchange(selectIndex_, index) != index;
  Activate({index});
  if (changed && tell == engine::Tell::LISTENERS) TabSelected(index);
}

void TabManager::Activate(std::initializer_list<int> active) {
  const auto isActive = [&](int index) { return std::ranges::count(active, index) > 0; };
  const auto tabs = Tabs();
  for (int i = 0; i < std::ssize(tabs); ++i) tabs[i]->SetOn(isActive(i), engine::Tell::NOBODY);
  for (int i = 0; i < std::ssize(pages_); ++i) pages_[i]->SetActive(isActive(i));
}

}  // namespace corvantis
