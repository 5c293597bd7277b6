// Small components that layouts add by name.
#include "city/records/districtsdata.h"
#include "core/audio/buttonassignment.h"
#include "engine/app/application.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "flow/gameflow.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"

namespace corvantis {
namespace {

using engine::Application;

struct VersionSetter final : engine::Component {
  static constexpr const char* typeName = "VersionSetter";
  static void Describe(engine::Members<VersionSetter>& m) { m.Base<Component>(); }
  void Started() override { Object().Get<engine::Text>()->SetText("Version " + Application::Current()->Version()); }
};

struct CityNameSetter final : engine::Component {
  static constexpr const char* typeName = "CityNameSetter";
  static void Describe(engine::Members<CityNameSetter>& m) { m.Base<Component>(); }
  void Started() override {
    Object().Get<engine::Text>()->SetText(LevelDataHelper::Level().districtsData->LocalizedName());
  }
};

struct QuitButton final : engine::Component {
  static constexpr const char* typeName = "QuitButton";
  static void Describe(engine::Members<QuitButton>& m) { m.Base<Component>(); }
  void Started() override {
    ButtonAssignment::Assign(*Object().Get<engine::Button>(), [] { Application::Current()->Quit(); });
  }
};

struct MenuButton final : engine::Component {
  static constexpr const char* typeName = "MenuButton";
  static void Describe(engine::Members<MenuButton>& m) { m.Base<Component>(); }
  void Started() override {
    ButtonAssignment::Assign(*Object().Get<engine::Button>(), [] { ReturnToMenu(); });
  }
};

REGISTER_TYPE(VersionSetter);
REGISTER_TYPE(CityNameSetter);
REGISTER_TYPE(QuitButton);
REGISTER_TYPE(MenuButton);

}  // namespace
}  // namespace corvantis
