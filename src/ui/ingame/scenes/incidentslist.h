// The side panel with a row for each incident, the oldest first.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class Conversation;
class ListView;

class IncidentsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "IncidentsList";
  static void Describe(engine::Members<IncidentsList>& members);

  // The row of a call whose caller is not yet on the map.
  static inline engine::Event<const std::shared_ptr<Conversation>&> CallClicked;

 private:
  void Created() override;
  void UpdateList();

  engine::Ref<ListView> list_;
  engine::Ref<engine::Text> count_;
  engine::Ref<engine::Button> arrowButton_;
};

}  // namespace corvantis
