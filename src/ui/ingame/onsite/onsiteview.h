#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "ui/ingame/onsite/stagecrowd.h"
#include "ui/ingame/onsite/stagepictures.h"
#include "ui/ingame/onsite/stagespace.h"

namespace engine {
class Image;
}

namespace corvantis {

class LogicObject;
class OnsiteItemObject;
class OnsiteScene;
class StageEffects;
struct StageLight;

// The picture of a stage from above, as large as its element. It follows the stage in every frame in which it is seen.
class OnsiteView final : public engine::Component {
 public:
  static constexpr const char* typeName = "OnsiteView";
  static void Describe(engine::Members<OnsiteView>& members);

  // Without a stage, and after its end, the last picture stays until the view closes.
  void SetStage(OnsiteScene* stage);
  engine::Ref<OnsiteItemObject> pointedAt;  // it and its workers stand out

 private:
  void RectChanged() override { LateUpdate(); }  // else it would be drawn once as it fitted before
  void LateUpdate() override;
  void Disabled() override { DropPictures(); }
  void DropPictures();
  void Frame();
  void ShowGround(const StageLight& light);
  void ShowVehicles(const StageLight& light);
  void ShowItems(const std::vector<OnsiteItemObject*>& items);
  void ShowMembers();
  void ShowLabels(std::vector<OnsiteItemObject*> items);
  std::vector<engine::Rect> VehicleRects() const;
  engine::Rect TokenAt(engine::Vector3 place) const;
  void Put(engine::SceneObject& token, const LogicObject& shown) const;

  engine::Ref<engine::Image> ground_, rain_, snow_, lamps_;
  engine::Ref<StageEffects> effects_;
  engine::Ref<engine::SceneObject> propTemplate_, carTemplate_, itemTemplate_, memberTemplate_, labelTemplate_;

  engine::Ref<OnsiteScene> stage_;
  std::shared_ptr<StagePictures> pictures_;
  StageSpace space_;
  StageCrowd crowd_;
  float leftEdge_ = 0;  // of what must be seen
};

}  // namespace corvantis
