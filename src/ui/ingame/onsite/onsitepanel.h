// The page of a scene on site: its stage, and lists of the squads and of what they have to deal with.
//   <include layout="OnsitePanel" name="onsitePanel"/>
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class ListView;
class OnsiteItemObject;
class OnsiteScene;
class OnsiteView;
class TeamMemberObject;
class WorkLines;

class OnsitePanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsitePanel";
  static void Describe(engine::Members<OnsitePanel>& members);

  void Connect(OnsiteScene& stage);
  void Disconnect();

  // At an item, or at one of its workers: lines lead from them to it, and it stands out on the stage.
  void PointAt(OnsiteItemObject* item, TeamMemberObject* worker = nullptr);

 private:
  void Enabled() override { Arrange(); }
  void RectChanged() override { Arrange(); }
  void Update() override;
  void LateUpdate() override;
  void Arrange();
  float DepthInLists(engine::SceneObject& part) const;
  void Refresh();
  void ShowLines();
  void RefreshSoon() { refreshedAt_ = 0; }

  engine::Ref<OnsiteView> view_;
  engine::Ref<engine::Rectangle> lists_, headSlot_;
  engine::Ref<ListView> squadList_, sceneItemList_;
  engine::Ref<WorkLines> workLines_;
  float minListsWidth_ = 0, maxListsWidth_ = 0;

  engine::Ref<OnsiteScene> stage_;
  engine::Ref<TeamMemberObject> pointedWorker_;
  double refreshedAt_ = 0;  // real time
};

}  // namespace corvantis
