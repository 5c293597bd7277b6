// Keeps a tag on the map for each scene and a badge for each district, and takes the camera to scenes that are chosen
// from a list.
#pragma once
#include <map>
#include <vector>

#include "core/update/scenesingleton.h"
#include "ui/toolkit/map/keepclear.h"

namespace corvantis {

class MergedSceneTag;
class Scene;
class SceneTag;
struct MarkCircle;
struct SceneClick;

class SceneMarks final : public SceneSingleton<SceneMarks> {
 public:
  static constexpr const char* typeName = "SceneMarks";
  static void Describe(engine::Members<SceneMarks>& members);

  SceneTag* TagOf(const Scene& scene) const;  // null: none
  // What the tags cover, on the canvas.
  const std::vector<engine::Rect>& Discs() const { return discs_; }
  const std::vector<engine::Vector2>& Middles() const { return middles_; }
  // Where the discs of standing scenes would be if they had room.
  const std::vector<engine::Vector2>& UprightPlaces() const { return uprightPlaces_; }

 private:
  void InitializeSingleton() override;
  void Update() override;
  void SpreadTags();
  void PlaceTimes(const std::vector<SceneTag*>& tags);
  std::vector<engine::Rect> PlaceNames(const std::vector<SceneTag*>& tags);
  void SpreadBadges();
  void AddTag(Scene& scene);
  void RemoveTag(Scene& scene);
  void OnSceneClicked(Scene& scene, const SceneClick& click);

  engine::Ref<engine::SceneObject> sceneTag_, districtBadge_;  // templates
  engine::Ref<engine::SceneObject> times_;                     // over all tags
  std::map<const Scene*, engine::Ref<SceneTag>> tags_;
  std::vector<engine::Ref<MergedSceneTag>> badges_;
  std::vector<engine::Rect> discs_;
  std::vector<engine::Vector2> middles_, uprightPlaces_;  // of the discs, without the time beside them
  KeepClear roomForBadges_, roomForNames_{{200, 98}, {8, 14}};
};

}  // namespace corvantis
