#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/text.h"
#include "services/version.h"

namespace corvantis {
namespace {

// For layouts, on a Text.
struct VersionSetter final : engine::Component {
  static constexpr const char* typeName = "VersionSetter";
  static void Describe(engine::Members<VersionSetter>& m) { m.Base<Component>(); }
  void Started() override { Object().Get<engine::Text>()->SetText(Version::GetBuildVersion()); }
};
REGISTER_TYPE(VersionSetter);

}  // namespace
}  // namespace corvantis
