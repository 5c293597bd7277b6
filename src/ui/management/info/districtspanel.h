// The player's districts, with their units and dispatchers.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class ListView;

class DistrictsPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "DistrictsPanel";
  static void Describe(engine::Members<DistrictsPanel>& members);

 private:
  void Enabled() override;

  engine::Ref<ListView> list_;
};

}  // namespace corvantis
