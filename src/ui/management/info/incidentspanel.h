// The incidents of the game so far by category, in the city or one district. A category opens on its types.
#pragma once
#include <cstdint>
#include <optional>

#include "ui/toolkit/lazyview.h"

namespace corvantis {

class IncidentsPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "IncidentsPanel";
  static void Describe(engine::Members<IncidentsPanel>& members);

 private:
  void Created() override;
  void Enabled() override;
  void UpdateIncidentStatsList(std::optional<int64_t> districtId);
  void Refresh() override;

  std::optional<int64_t> districtId_;  // none: the whole city
  engine::Ref<engine::SceneObject> categoryTemplate_;
};

}  // namespace corvantis
