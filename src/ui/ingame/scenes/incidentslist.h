// The side panel with a row for each incident, the oldest first.
#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class ListView;
class Scene;

class IncidentsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "IncidentsList";
  static void Describe(engine::Members<IncidentsList>& members);

 private:
  void Created() override;
  void Update() override;
  void UpdateList();

  engine::Ref<ListView> list_;
  engine::Ref<engine::Text> count_;
  engine::Ref<engine::Button> arrowButton_;
  std::vector<const Scene*> planned_;
};

}  // namespace corvantis
