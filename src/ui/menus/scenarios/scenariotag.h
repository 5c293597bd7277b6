// A scenario in the list.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

struct ScenarioData;
struct ScenarioMedal;
struct ScenariosProgress;

class ScenarioTag final : public engine::Component {
 public:
  static constexpr const char* typeName = "ScenarioTag";
  static void Describe(engine::Members<ScenarioTag>& members);

  void Init(const ScenarioData& data, const ScenariosProgress& progress);

 private:
  void SetMedal(const ScenarioMedal* medal);
};

}  // namespace corvantis
