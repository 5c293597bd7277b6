// The page on which the player designs a kit. Below the slots lie the pieces for the one that is chosen, or the
// pictures while the kit's own is.
#pragma once
#include <functional>
#include <optional>

#include "ui/management/geareditor/geardraft.h"
#include "ui/toolkit/lazyview.h"
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace engine {
class Button;
class TextField;
}  // namespace engine

namespace corvantis {

class SkillList;
class TabManager;

class GearEditor final : public LazyView {
 public:
  static constexpr const char* typeName = "GearEditor";
  static void Describe(engine::Members<GearEditor>& members);

 private:
  struct Tile {
    std::string picture;  // empty: the icon for nothing
    TooltipContent tooltip;
    bool isChosen = false, isTaken = false;
    std::function<void()> choose;
  };

  void Created() override;
  void OpenGearEditor(const GearType* model);
  void OnGearTypeChange(int index);
  void CreateCustomGear();

  void Refresh() override;
  void ShowSlots();
  std::vector<Tile> Pieces(size_t slot);
  std::vector<Tile> Pictures();
  void ShowTile(engine::SceneObject& object, const Tile& tile);
  void ShowSum(const GearType& gear);

  engine::Ref<TabManager> gearTypeTabs_;
  engine::Ref<engine::TextField> gearNameInputField_, gearDescriptionInputField_;
  engine::Ref<engine::SceneObject> gearIconButton_, slotTemplate_, optionTemplate_;
  engine::Ref<engine::Button> saveGearButton_, cancelButton_;
  engine::Ref<SkillList> skillList_;

  GearDraft draft_;
  std::optional<size_t> slot_;  // none: the picture
};

}  // namespace corvantis
