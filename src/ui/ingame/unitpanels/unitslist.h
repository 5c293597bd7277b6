// The side panel with all units, filtered by service and sorted, and with the reinforcements on its second tab.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Toggle;
}  // namespace engine

namespace corvantis {

class ListView;
class TabManager;
class Unit;

class UnitsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "UnitsList";
  static void Describe(engine::Members<UnitsList>& members);

  void ToggleReversedSortingByName();
  void ToggleReversedSortingByPriority();

 private:
  void Created() override;
  void Enabled() override;
  void UpdateList();
  void Filter(int tab);
  void Sort();
  double ScoreOf(const Unit& unit) const;
  bool IsBefore(const Unit& a, const Unit& b) const;
  void OnUnlockedFeatures();

  engine::Ref<ListView> list_;
  engine::Ref<TabManager> tabs_, filters_;
  engine::Ref<engine::Toggle> byName_, byPriority_;
  bool reversedSortingByName_ = false, reversedSortingByPriority_ = false;
};

}  // namespace corvantis
