// Makes one of many out of the person below its object. Solids take the colour of their tag; of the parts that are
// there for all, a person shows those that are named.
#pragma once
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class Costume final : public engine::Component {
 public:
  static constexpr const char* typeName = "Costume";
  static void Describe(engine::Members<Costume>& members);

 private:
  void Started() override;

  engine::Color shirt_, trousers_, skin_, hair_;
  std::vector<std::string> clothes_, looks_;  // the service's, and the person's: hair, pose
};

}  // namespace corvantis
