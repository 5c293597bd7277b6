// The duty from left to right, with a mark for each incident: above the line if it was resolved, else below.
#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

class IncidentInstance;

class OutcomeLine final : public engine::Component {
 public:
  static constexpr const char* typeName = "OutcomeLine";
  static void Describe(engine::Members<OutcomeLine>& members);

  void Show(const std::vector<std::shared_ptr<const IncidentInstance>>& incidents);

 private:
  engine::Ref<engine::SceneObject> markTemplate_;
};

}  // namespace corvantis
