// What a step points at: an element of the screen, the mark of a unit or a scene on the map, or nothing.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class Scene;
class Unit;

class TutorialTarget {
 public:
  TutorialTarget() = default;
  // By its path (engine/ui/elementpath.h). The second serves while the first isn't shown, as in portrait.
  TutorialTarget(std::string path, std::string otherwise = {});
  TutorialTarget(const char* path) : TutorialTarget(std::string(path)) {}
  TutorialTarget(const Unit& unit);
  TutorialTarget(const Scene& scene);

  bool IsMark() const { return isMark_; }
  // Of a mark, for as long as it has its unit or scene.
  std::optional<engine::Vector3> PlaceOnMap() const;

  // The part of it that is seen, in pixels of the screen. One in a list is scrolled into view when it is first found.
  // None of a mark below a panel.
  std::optional<engine::Rect> Locate();

 private:
  engine::SceneObject* FindByPath() const;

  std::vector<std::string> paths_;
  engine::Ref<engine::SceneObject> element_, onMap_;
  bool isMark_ = false;
};

}  // namespace corvantis
