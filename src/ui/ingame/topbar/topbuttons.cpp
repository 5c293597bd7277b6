// The buttons that lead away from the duty screen.
#include "core/audio/buttonassignment.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "ui/menus/pause/escmenu.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {

struct EscMenuButton final : engine::Component {
  static constexpr const char* typeName = "EscMenuButton";
  static void Describe(engine::Members<EscMenuButton>& m) { m.Base<Component>(); }
  void Created() override { ButtonAssignment::Assign(*Object().Get<engine::Button>(), EscMenu::Toggle); }
};
REGISTER_TYPE(EscMenuButton);

// Opens the management screen to be looked at, where that is allowed.
struct ViewOnlyButton final : engine::Component {
  static constexpr const char* typeName = "ViewOnlyButton";
  static void Describe(engine::Members<ViewOnlyButton>& m) { m.Base<Component>(); }
  void Created() override {
    button = Object().Get<engine::Button>();
    ButtonAssignment::Assign(*button, [] { ManagementController::Current().ChangeViewOnly(true); });
  }
  void Update() override { button->SetInteractable(ManagementController::Current().CanEnterViewOnly()); }

  engine::Ref<engine::Button> button;
};
REGISTER_TYPE(ViewOnlyButton);

}  // namespace corvantis
