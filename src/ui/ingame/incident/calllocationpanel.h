#pragma once
#include <memory>

#include "engine/base/chance.h"
#include "engine/base/ref.h"
#include "engine/scene/component.h"

namespace engine {
class Bar;
}

namespace corvantis {

class Conversation;
class Scene;

// Where a scene is, also while it moves. For a caller it first shows the search, with coordinates that close in on the
// place.
class CallLocationPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "CallLocationPanel";
  static void Describe(engine::Members<CallLocationPanel>& members);

  // The scene, or else the search for the caller.
  void Show(const Scene* scene, std::shared_ptr<Conversation> call);

 private:
  void Update() override;
  void ShowPlace();
  void ShowSearch();
  void ShowCoordinates(engine::Vector3 position, float offByDegrees);

  engine::Ref<const Scene> scene_;
  engine::Vector3 shownAt_;
  std::shared_ptr<Conversation> call_;  // none once its scene is on the map
  engine::SeededRandom jitter_;         // its own: a duty must run the same without this view
  engine::Ref<engine::Bar> progressBar_;
};

}  // namespace corvantis
