// One district in the districts view: its name on the canvas, its area and border on the map.
#pragma once
#include "city/choice/districtchoice.h"
#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
class Icon;
class LineView;
class MeshView;
class Text;
}  // namespace engine

namespace corvantis {

class CityPicture;

class DistrictDataTag final : public engine::Component {
 public:
  static constexpr const char* typeName = "DistrictDataTag";
  static void Describe(engine::Members<DistrictDataTag>& members);

  void Init(const DistrictBounds& district, CityPicture& picture);
  const Polygon& Outline() const { return outline_; }

  // Without a cost where the district isn't bought.
  void SetState(DistrictTagState state, bool isHovered, bool showsCost);
  // Fades in after so many seconds.
  void Appear(float delay);
  // Lights it up for a moment: it was refused.
  void Flash(const char* colorName);
  // It is new, and stands out for a while.
  void ShowAddedAnimation();

  // Where names would cover each other, the more important one keeps its place. The pointer changes nothing in that, or
  // they would move under it.
  int Importance() const { return importance_; }
  engine::Rect PlaceOfName() const;
  void SetNameShown(bool shown);

 private:
  engine::Routine Appearing(float delay);
  void ShowPresence(float presence);
  engine::Routine Fade(engine::Color color);
  engine::Routine StandOut();

  Polygon outline_;
  int importance_ = 0, look_ = 0;
  float presence_ = 1;
  engine::Routines::Id flashing_ = 0;
  engine::Ref<engine::MeshView> area_, flash_;
  engine::Ref<engine::LineView> border_;
  engine::Ref<engine::CanvasGroup> label_;
  engine::Ref<engine::Text> name_, cost_;
  engine::Ref<engine::Icon> icon_;
  engine::Ref<engine::SceneObject> badge_;
};

}  // namespace corvantis
