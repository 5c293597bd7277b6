// Small components that layouts add by name.
#include "core/audio/buttonassignment.h"
#include "engine/app/application.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace corvantis {
namespace {

using engine::Application;

struct VersionSetter final : engine::Component {
  static constexpr const char* typeName = "VersionSetter";
  static void Describe(engine::Members<VersionSetter>& m) { m.Base<Component>(); }
  void Started() override { Object().Get<engine::Text>()->SetText("Version " + Application::Current()->Version()); }
};

struct QuitButton final : engine::Component {
  static constexpr const char* typeName = "QuitButton";
  static void Describe(engine::Members<QuitButton>& m) { m.Base<Component>(); }
  void Started() override {
    ButtonAssignment::Assign(*Object().Get<engine::Button>(), [] { Application::Current()->Quit(); });
  }
};

REGISTER_TYPE(VersionSetter);
REGISTER_TYPE(QuitButton);

}  // namespace
}  // namespace corvantis
