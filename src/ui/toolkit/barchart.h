// A bar for each value, with the value above and a label and an icon below: <include layout="BarChart" name="rain"/>
#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

struct ChartBar {
  float value = 0;
  std::string valueText, label, icon;
  float iconDegrees = 0;  // clockwise
  float iconSize = 18;
  bool isCurrent = false;
};

class BarChart final : public engine::Component {
 public:
  static constexpr const char* typeName = "BarChart";
  static void Describe(engine::Members<BarChart>& members);

  void UpdateGraph(const std::vector<ChartBar>& bars);

 private:
  engine::Ref<engine::SceneObject> barTemplate_;
  bool startFromZero_ = true;  // otherwise from the smallest value
  float minFill_ = 0.04f;      // so that the smallest one is still seen
  bool showsPointer_ = false;  // a mark at the value's height instead of a bar
};

}  // namespace corvantis
