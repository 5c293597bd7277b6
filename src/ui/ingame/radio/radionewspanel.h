// The news on the radio: a headline, and a click on it shows the earlier ones. It isn't seen while there is none.
#pragma once
#include <deque>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Text;
}

namespace corvantis {

class RadioNewsPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "RadioNewsPanel";
  static void Describe(engine::Members<RadioNewsPanel>& members);

  void SpawnNews(std::string message);
  void ClearNewsLabel();  // what was said before stays
  void ChangeNewsPanelState();

 private:
  void Created() override;

  engine::Ref<engine::Text> headline_;
  engine::Ref<engine::SceneObject> newsButton_, newsPanel_, newsTag_;
  std::deque<std::string> history_;
};

}  // namespace corvantis
