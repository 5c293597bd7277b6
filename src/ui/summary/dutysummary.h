// After a duty: how it went, and the way on to the next one, to new districts, or out of a game that is over.
#pragma once
#include <vector>

#include "duty/dutyresult.h"
#include "engine/base/clock.h"
#include "engine/scene/component.h"
#include "ui/summary/figures.h"
#include "ui/summary/reportjournal.h"

namespace corvantis {

class Statistics;
class TabManager;

class DutySummary final : public engine::Component {
 public:
  static constexpr const char* typeName = "DutySummary";
  static void Describe(engine::Members<DutySummary>& members);

  bool IsShown() const;

  engine::Event<> DutySummaryShown, AddDistrictPanelShown;

 private:
  void Created() override;
  void AssignButtons();
  void Show(const DutyResult& result);
  void ShowEnding(const DutyResult& result);
  void SeeSummary();
  void FillHead(const Statistics& duty);
  void FillIncidentList(const Statistics& duty);
  void ShowFigures();
  void ShowPages();
  void ShowAddDistrictPanel();

  engine::Ref<engine::SceneObject> summary_, ending_, figureTemplate_, total_, cardTemplate_, memberTemplate_;
  engine::Ref<TabManager> figureTabs_, pageTabs_;

  DutySummaryState summaryState_ = DutySummaryState::NONE;
  engine::DateTime dutyStart_;
  ReportJournal journal_;
  std::vector<Figure> lastDuty_, general_;
};

}  // namespace corvantis
