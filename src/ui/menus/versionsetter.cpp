#include "engine/app/application.h"
#include "engine/base/type.h"
#include "engine/ui/text.h"

namespace corvantis {
namespace {

// For layouts, on a Text.
struct VersionSetter final : engine::Component {
  static constexpr const char* typeName = "VersionSetter";
  static void Describe(engine::Members<VersionSetter>& m) { m.Base<Component>(); }
  void Started() override {
    Object().Get<engine::Text>()->SetText("Version " + engine::Application::Current()->Version());
  }
};
REGISTER_TYPE(VersionSetter);

}  // namespace
}  // namespace corvantis
