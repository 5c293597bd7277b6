// Shows one page for each of the toggles below it, in their order:
//   <Row name="tabs" style="tabs" TabManager.pages="unitsPage reinforcementsPage"><Toggle style="tabButton"> …
// Without pages it only tells which one is chosen. The first is, unless the layout turns another one on.
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/tell.h"

namespace engine {
class Toggle;
}

namespace corvantis {

class TabManager final : public engine::Component {
 public:
  static constexpr const char* typeName = "TabManager";
  static void Describe(engine::Members<TabManager>& members);

  int SelectedIndex() const { return selectIndex_; }
  void SelectTab(int index, engine::Tell tell = engine::Tell::LISTENERS);
  engine::Toggle& Tab(int index) const { return *Tabs().at(index); }
  engine::Event<int> TabSelected;
  // The first two pages together, whichever is selected, and back.
  void ForDispatcherShow() { Activate({0, 1}); }
  void ForDispatcherHide() { Activate({selectIndex_}); }

 private:
  void Created() override;
  std::vector<engine::Toggle*> Tabs() const;
  void Activate(std::initializer_list<int> active);

  std::vector<engine::Ref<engine::SceneObject>> pages_;
  int selectIndex_ = 0;
};

}  // namespace corvantis
