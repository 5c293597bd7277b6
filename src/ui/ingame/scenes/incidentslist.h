// The side panel with a row for each incident, the oldest first.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class ListView;

class IncidentsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "IncidentsList";
  static void Describe(engine::Members<IncidentsList>& members);

 private:
  void Created() override;
  void UpdateList();

  engine::Ref<ListView> list_;
  engine::Ref<engine::Text> count_;
  engine::Ref<engine::Button> arrowButton_;
};

}  // namespace corvantis
