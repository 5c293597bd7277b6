// Small components that layouts add by name.
#include "config/config.h"
#include "engine/base/log.h"
#include "engine/input/pointer.h"
#include "engine/net/address.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"

namespace corvantis {
namespace {

// A click on a <link="…"> of its Text, which must catch the pointer, opens that page in the browser.
struct OpenLink final : engine::Component, engine::PointerClickListener {
  static constexpr const char* typeName = "OpenLink";
  static void Describe(engine::Members<OpenLink>& m) { m.Base<Component>(); }

  void PointerClicked(const engine::PointerEvent& event) override {
    const engine::Vector2 point = engine::Rectangle::Of(Object())->FromCorner(event.position);
    const std::string address(Object().Get<engine::Text>()->Layout().LinkAt(point));
    if (!address.empty() && !engine::OpenInBrowser(address)) engine::LogWarning("Can't open the link " + address);
  }
};

// Keeps an element that fills its canvas to where no notch hides it.
struct SafeArea final : engine::Component {
  static constexpr const char* typeName = "SafeArea";
  static void Describe(engine::Members<SafeArea>& m) { m.Base<Component>(); }

  void Created() override {
    engine::Screen::Changed().Add(this, &SafeArea::Fit);
    Fit();
  }
  void Fit() {
    const engine::Screen& screen = engine::Screen::Current();
    const DevConfig& config = Config::instance().devConfig;
    const engine::Rect safe = config.notchTesting ? config.GetNotchSafeArea(screen.IsPortrait()) : screen.SafeArea();
    const auto part = [&](engine::Vector2 point) {
      return engine::Vector2{std::min(point.x / screen.size.x, 1.0f), std::min(point.y / screen.size.y, 1.0f)};
    };
    engine::Rectangle::Of(Object())->SetAnchors(part(safe.Min()), part(safe.Max()));
  }
};

}  // namespace

REGISTER_TYPE(OpenLink);
REGISTER_TYPE(SafeArea);

}  // namespace corvantis
