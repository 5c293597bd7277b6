// All views below are drawn together, at the group's place in the order: the parts of a marker never mix with those
// of its neighbour. Among themselves they keep their own sorting layer and order.
#pragma once
#include <cstdint>

#include "engine/scene/component.h"

namespace engine {

struct Placement;

class SortingGroup final : public Component {
 public:
  static constexpr const char* typeName = "SortingGroup";
  static void Describe(Members<SortingGroup>& members);
  SortingGroup();

  int16_t sortingLayer = 0;
  int32_t order = 0;

  void Join(Placement& placement) const;

 private:
  void Enabled() override { TellViews(); }
  void Disabled() override { TellViews(); }
  void TellViews();

  uint32_t id_;
};

}  // namespace engine
