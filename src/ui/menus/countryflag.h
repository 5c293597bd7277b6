// <include layout="CountryFlag" name="country"/>
#pragma once
#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace corvantis {

class CountryFlag final : public engine::Component {
 public:
  static constexpr const char* typeName = "CountryFlag";
  static void Describe(engine::Members<CountryFlag>& members);

  // A globe for a code that has no flag.
  void Show(std::string_view iso);

 private:
  engine::Ref<engine::Image> flagIcon_;
  engine::Ref<engine::SceneObject> defaultFlag_;
};

}  // namespace corvantis
