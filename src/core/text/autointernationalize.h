#pragma once
#include <string>

#include "engine/scene/component.h"

namespace corvantis {

// Beside a text: shows, from its creation on, the text whose key is the object's place in the tree. "Title" in "Panel"
// in "Menu (1)" has the key "Menu1.Panel.Title".
class AutoInternationalize final : public engine::Component {
 public:
  static constexpr const char* typeName = "AutoInternationalize";
  static void Describe(engine::Members<AutoInternationalize>& members);

  static std::string GetKey(const engine::SceneObject& object);

 private:
  void Created() override;
};

}  // namespace corvantis
