// Gives the lines of the Text on its object more room in languages that need it.
#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {
namespace {

struct LineOffset final : engine::Component {
  static constexpr const char* typeName = "LineOffset";
  static void Describe(engine::Members<LineOffset>& m) { m.Base<Component>(); }

  void Enabled() override {
    constexpr float OFFSET = 6;
    const std::string& language = Config::instance().playerConfig.preferredLanguage;
    const float wanted = language == "zh-CN" || language == "ko-KO" ? OFFSET : 0;
    auto& text = *Object().Get<engine::Text>();
    engine::TextStyle style = text.Style();
    style.lineHeight += wanted - std::exchange(offset, wanted);
    text.SetStyle(style);
  }

  float offset = 0;
};

}  // namespace

REGISTER_TYPE(LineOffset);

}  // namespace corvantis
