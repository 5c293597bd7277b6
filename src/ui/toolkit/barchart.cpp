#include "ui/toolkit/barchart.h"

#include <algorithm>

#include "engine/ui/graphics/icon.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

void ShowBar(engine::SceneObject& column, const ChartBar& bar, float fill, bool showsPointer) {
  Part<engine::Rectangle>(column, "fill").SetAnchors({0, 0}, {1, fill});
  const engine::Color color = StyleColor(bar.isCurrent ? "paper" : showsPointer ? "secondText" : "chartBar");
  Part<engine::Graphic>(column, "fill").SetColor(color.WithAlpha(showsPointer ? 0 : 1));
  Part(column, "pointer").SetActive(showsPointer);
  Part<engine::Graphic>(column, "pointer").SetColor(color);
  SetText(column, "value", bar.valueText);
  SetText(column, "label", bar.label);
  auto& icon = Part<engine::Icon>(column, "icon");
  icon.Object().SetActive(!bar.icon.empty());
  icon.SetName(bar.icon);
  icon.SetSize(bar.iconSize);
  icon.Object().SetLocalRotation(engine::Quaternion::Euler({0, 0, -bar.iconDegrees}));
}

}  // namespace

void BarChart::Describe(engine::Members<BarChart>& m) {
  m.Base<Component>()("barTemplate", &BarChart::barTemplate_)("startFromZero", &BarChart::startFromZero_);
  m("minFill", &BarChart::minFill_)("showsPointer", &BarChart::showsPointer_);
}
REGISTER_TYPE(BarChart);

void BarChart::UpdateGraph(const std::vector<ChartBar>& bars) {
  float low = startFromZero_ || bars.empty() ? 0 : bars.front().value, high = low;
  for (const ChartBar& bar : bars) low = std::min(low, bar.value), high = std::max(high, bar.value);
  const float range = std::max(showsPointer_ ? 0.01f : 1.0f, high - low);
  Repeat(*barTemplate_, bars, [&](engine::SceneObject& column, const ChartBar& bar) {
    ShowBar(column, bar, engine::Lerp(minFill_, 1.0f, (bar.value - low) / range), showsPointer_);
  });
}

}  // namespace corvantis
