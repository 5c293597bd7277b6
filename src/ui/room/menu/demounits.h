// Vehicles that patrol the menu's city. Its element lies over the city's picture, holds their signs and draws their
// ways.
#pragma once
#include <memory>
#include <vector>

#include "engine/ui/graphic.h"

namespace corvantis {

class DemoUnit;
class PathFinder;
class RoadGraph;

class DemoUnits final : public engine::Graphic {
 public:
  static constexpr const char* typeName = "DemoUnits";
  static void Describe(engine::Members<DemoUnits>& members);
  DemoUnits();
  ~DemoUnits() override;

  // `area` is the ground that the picture shows.
  void SetUp(const std::shared_ptr<RoadGraph>& roads, const engine::Rect& area);

  void Draw(engine::DrawList& list, const engine::DrawPlace& place) const override;

 private:
  void Update() override;
  void Stop();
  engine::Vector2 OnPicture(engine::Vector3 position) const;  // from its middle

  engine::Ref<engine::SceneObject> demoUnit_;  // the template
  float lineWidth_ = 1;
  std::vector<engine::Ref<DemoUnit>> units_;
  std::unique_ptr<PathFinder> finder_;
  engine::Rect area_;
};

}  // namespace corvantis
