// Keeps a tag on the map for each scene and a badge for each district, and takes the camera to scenes that are chosen
// from a list.
#pragma once
#include <map>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

class MergedSceneTag;
class Scene;
class SceneTag;
struct SceneClick;

class SceneMarks final : public engine::Component {
 public:
  static constexpr const char* typeName = "SceneMarks";
  static void Describe(engine::Members<SceneMarks>& members);

  SceneTag* TagOf(const Scene& scene) const;  // null: none

 private:
  void Created() override;
  void Update() override;
  void SpreadTags();
  void SpreadBadges();
  void AddTag(Scene& scene);
  void RemoveTag(Scene& scene);
  void OnSceneClicked(Scene& scene, const SceneClick& click);

  engine::Ref<engine::SceneObject> sceneTag_, districtBadge_, dispatcherFace_;  // templates
  std::map<const Scene*, engine::Ref<SceneTag>> tags_;
  std::vector<engine::Ref<MergedSceneTag>> badges_;
};

}  // namespace corvantis
