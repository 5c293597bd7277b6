// The map of the districts view. Dragging moves it, the wheel and two fingers zoom, a click chooses a district.
#pragma once
#include <optional>
#include <vector>

#include "engine/input/pointer.h"
#include "engine/scene/component.h"

namespace corvantis {

class CityPicture;
class DistrictChoice;
class DistrictDataTag;

class DistrictsViewport final : public engine::Component,
                                public engine::PointerEnterListener,
                                public engine::PointerClickListener,
                                public engine::DragListener,
                                public engine::ScrollListener {
 public:
  static constexpr const char* typeName = "DistrictsViewport";
  static void Describe(engine::Members<DistrictsViewport>& members);

  engine::Event<size_t> DistrictClicked;
  engine::Event<> HoveredChanged;

  // The choice must live until DestroyAreas.
  void SpawnAreas(const DistrictChoice& choice);
  void DestroyAreas();
  void ShowStates();
  void CenterOnDistrict(size_t district);
  DistrictDataTag& Tag(size_t district) const { return *tags_.at(district); }
  std::optional<size_t> Hovered() const { return hovered_; }

  void PointerEntered(const engine::PointerEvent&) override { isMouseOver_ = true; }
  void PointerExited(const engine::PointerEvent&) override { isMouseOver_ = false; }
  void PointerClicked(const engine::PointerEvent& event) override;
  void Dragged(const engine::PointerEvent& event) override;
  void Scrolled(const engine::PointerEvent& event) override;

 private:
  void Update() override;
  void RectChanged() override { isCentered_ = false; }

  engine::Rect BoundsOfDistricts() const;
  void LetDistrictsAppear() const;
  void CenterOnDistricts();
  void Pinch();
  void PlaceNames();
  std::optional<size_t> GetAreaOnCursor(engine::Vector2 position) const;

  const DistrictChoice* choice_ = nullptr;
  engine::Ref<CityPicture> picture_;
  std::vector<engine::Ref<DistrictDataTag>> tags_;
  std::optional<size_t> hovered_;
  bool isMouseOver_ = false, isCentered_ = false;
  engine::Rect knownGround_;
  engine::Ref<engine::SceneObject> tag_;       // the template
  engine::Ref<engine::SceneObject> freeArea_;  // what no panel covers
};

}  // namespace corvantis
