// Makes the marks on its canvas smaller where the map shows much, so that they leave it in sight.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class MarkScale final : public engine::Component {
 public:
  static constexpr const char* typeName = "MarkScale";
  static void Describe(engine::Members<MarkScale>& members);

  // Of the interface's scale, as the main camera stands.
  static float Share();

 private:
  void LateUpdate() override;
};

}  // namespace corvantis
