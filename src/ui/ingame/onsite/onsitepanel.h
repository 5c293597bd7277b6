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

class OnsitePanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsitePanel";
  static void Describe(engine::Members<OnsitePanel>& members);

  void Connect(OnsiteScene& stage);
  void Disconnect();

  // The item under the pointer, or that of the member under it: it and its workers stand out everywhere.
  OnsiteItemObject* PointedAt() const;
  void PointAt(OnsiteItemObject* item);

 private:
  void Enabled() override { Arrange(); }
  void RectChanged() override { Arrange(); }
  void Update() override;
  void Arrange();
  void Refresh();
  void RefreshSoon() { refreshedAt_ = 0; }

  engine::Ref<OnsiteView> view_;
  engine::Ref<engine::Rectangle> lists_, headSlot_;
  engine::Ref<ListView> squadList_, sceneItemList_;
  float minListsWidth_ = 0, maxListsWidth_ = 0;

  engine::Ref<OnsiteScene> stage_;
  double refreshedAt_ = 0;  // real time
};

}  // namespace corvantis
