// Lets the button on its object show and hide a panel: <Toggle UiToggler.target="layersPanel" group="popovers">
// A Toggle is on while the panel is shown. At first that is as the layout has it.
#pragma once
#include <functional>
#include <vector>

#include "engine/input/pointer.h"

namespace corvantis {

class UiToggleGroup;

class UiToggler final : public engine::Component, public engine::PointerEnterListener {
 public:
  static constexpr const char* typeName = "UiToggler";
  static void Describe(engine::Members<UiToggler>& members);

  bool IsToggled() const { return target_->IsActiveSelf(); }
  void SetState(bool shown);
  void ToggleTarget();  // what a click does

  std::function<bool()> toggleCondition;  // clicks count only while it holds
  engine::Event<bool> StateChanged;

  void PointerEntered(const engine::PointerEvent& event) override;

 private:
  void Created() override;
  void Update() override;
  void CloseByEscape(int key);
  bool IsPointerInside() const;
  void ShowState() const;

  engine::Ref<engine::SceneObject> target_;
  std::vector<engine::Ref<engine::SceneObject>> auxTargets_;  // shown with it
  engine::Ref<UiToggleGroup> group_;
  bool hideOnDutyEnd_ = false;
  bool toggleOnHover_ = false;         // open while the pointer is on the button or the panel
  bool closesOnPressOutside_ = false;  // and on Escape: for menus that drop down
};

// Of the togglers that name it, one at most is open.
class UiToggleGroup final : public engine::Component {
 public:
  static constexpr const char* typeName = "UiToggleGroup";
  static void Describe(engine::Members<UiToggleGroup>& members);

  void HideOthers(const UiToggler* open);  // null: all
  engine::Event<> OnToggleChange;

 private:
  friend class UiToggler;
  std::vector<engine::Ref<UiToggler>> togglers_;
  bool allowsNone_ = false;  // a click closes the open one
};

}  // namespace corvantis
