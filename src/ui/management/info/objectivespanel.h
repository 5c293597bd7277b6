// The story's objectives, the newest first.
#pragma once
#include "core/update/gameevent.h"
#include "ui/toolkit/lazyview.h"

namespace corvantis {

class TabManager;

class ObjectivesPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "ObjectivesPanel";
  static void Describe(engine::Members<ObjectivesPanel>& members);

  // All that it lists are seen from then on.
  static inline GameEvent<> OnObjectivePanelShown{"OnObjectivePanelShown"};

 private:
  enum Filter { CURRENT, COMPLETED, ALL };  // the tabs

  void Created() override;
  void Enabled() override;
  void Refresh() override;

  engine::Ref<TabManager> filters_;
  engine::Ref<engine::SceneObject> objectiveTemplate_, noObjectives_;
};

}  // namespace corvantis
