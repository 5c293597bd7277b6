#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "devtools/ondemand.h"

namespace corvantis {

class District;

// What commands draw on the map. It keeps its size on the screen, at any height of the camera.
class DebugMarks final : public OnDemand<DebugMarks> {
 public:
  void Mark(engine::Vector3 place, const std::string& label);
  // It moves and ends with the object.
  void AddGizmoSphere(engine::SceneObject& around, float radius);
  // In place of the last one.
  void ShowRoute(std::span<const engine::Vector3> points);
  void Tint(const District& district, std::optional<engine::Color> color);
  void Clear();

 private:
  void LateUpdate() override;
  engine::SceneObject& NewMark(std::string name, engine::SceneObject& parent);

  std::vector<engine::Ref<engine::SceneObject>> marks_, labels_;
  engine::Ref<engine::SceneObject> route_;
  std::map<int64_t, engine::Ref<engine::SceneObject>> tints_;  // by district
};

}  // namespace corvantis
