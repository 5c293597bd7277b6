// Gives several labels one size: the largest at which the widest of them stands on one line.
//   <Column add="AutoSizeTextGroup" textObjects="first second" minSize="10" maxSize="12">
#include <algorithm>

#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/component.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"

namespace corvantis {
namespace {

struct AutoSizeTextGroup final : engine::Component {
  static constexpr const char* typeName = "AutoSizeTextGroup";
  static void Describe(engine::Members<AutoSizeTextGroup>& m) {
    m.Base<Component>()("textObjects", &AutoSizeTextGroup::textObjects);
    m("minSize", &AutoSizeTextGroup::minSize)("maxSize", &AutoSizeTextGroup::maxSize);
  }

  void Created() override {
    LXManager::OnLanguageChanged.Add(this, [this] {
      if (IsActive()) Enabled();
    });
  }
  void Enabled() override { StartRoutine(UpdateLater()); }
  engine::Routine UpdateLater() {
    co_await engine::NextFrame();
    TriggerUpdate();
  }
  void TriggerUpdate() {
    if (textObjects.empty()) return;
    engine::Rectangle::Of(Object())->LayOut();
    const auto widest =
        std::ranges::max_element(textObjects, {}, [](const auto& text) { return text->PreferredWidth(); });
    const float size = SizeOnOneLine(**widest);
    for (engine::Text* text : textObjects) text->SetSize(size);
  }
  float SizeOnOneLine(engine::Text& text) const {
    const engine::TextStyle before = text.Style();
    engine::TextStyle fitting = before;
    fitting.wrap = false;
    fitting.minSize = minSize;
    fitting.maxSize = maxSize;
    text.SetStyle(fitting);
    const float size = text.Layout().FontSize();
    text.SetStyle(before);
    return std::clamp(size, minSize, maxSize);
  }

  std::vector<engine::Ref<engine::Text>> textObjects;
  float minSize = 10, maxSize = 14;
};

}  // namespace

REGISTER_TYPE(AutoSizeTextGroup);

}  // namespace corvantis
