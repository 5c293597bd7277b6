// The clickable part of a place on the map. It lights up under the pointer, and for as long as anybody asks for it.
#pragma once
#include <set>

#include "ui/ingame/input/clickable.h"

namespace corvantis {

class POIHighlighter : public Clickable {
 public:
  static constexpr const char* typeName = "POIHighlighter";
  static void Describe(engine::Members<POIHighlighter>& members);

  engine::Event<> LeftClick, RightClick;

  // How far a click may miss the icon, for those that are made from now on.
  static inline float multiPlayerSizePoiClick = 3;

  // A dimmed one has its full colour only under the pointer.
  void SetDimmed(bool dimmed);
  void ShowHighlightObj(const void* by);
  void HideHighlightObj(const void* by);

  Order GetOrder() const override { return Order::PLACE; }
  bool Covers(engine::Vector2 screen) const override;
  void MouseOver() override;
  void MouseOut() override;
  void LeftMouseButtonClick() override { LeftClick(); }
  void RightMouseButtonClick() override { RightClick(); }

 protected:
  void Disabled() override;

 private:
  void Show();

  engine::Ref<engine::SceneObject> highlight_;
  float dimmedAlpha_ = 0.35f;
  const float clickSize_ = multiPlayerSizePoiClick;
  std::set<const void*> forcedShowing_;
  bool isDimmed_ = false, isMouseOver_ = false;
};

}  // namespace corvantis
