// Names what the pointer rests on, beside it.
#pragma once
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Text;
}  // namespace engine

namespace corvantis {

class PointerLabel final : public engine::Component {
 public:
  static constexpr const char* typeName = "PointerLabel";
  static void Describe(engine::Members<PointerLabel>& members);

  void Show(std::string title, std::string details);
  void Hide();

 private:
  void LateUpdate() override;
  engine::Routine FadeIn();

  engine::Ref<engine::Text> title_, details_;
};

}  // namespace corvantis
