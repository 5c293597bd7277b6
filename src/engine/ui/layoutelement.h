// Overrides how much room an element asks for.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/layoutsizes.h"

namespace engine {

class LayoutElement final : public Component {
 public:
  static constexpr const char* typeName = "LayoutElement";
  static void Describe(Members<LayoutElement>& members);

  static constexpr float UNSET = -1;  // as the content needs

  float Minimum(Axis axis) const { return minimum_[static_cast<int>(axis)]; }
  float Preferred(Axis axis) const { return preferred_[static_cast<int>(axis)]; }
  float Flexible(Axis axis) const { return flexible_[static_cast<int>(axis)]; }
  float Maximum(Axis axis) const { return maximum_[static_cast<int>(axis)]; }
  bool IgnoresLayout() const { return ignoresLayout_; }
  void SetMinimum(Axis axis, float size);
  void SetPreferred(Axis axis, float size);
  void SetFlexible(Axis axis, float share);
  void SetMaximum(Axis axis, float size);  // of the preferred size
  void SetIgnoresLayout(bool ignores);     // stays where its anchors put it

  void Apply(Axis axis, LayoutSizes& sizes) const;

 private:
  void Set(float& member, float value);

  float minimum_[2] = {UNSET, UNSET}, preferred_[2] = {UNSET, UNSET}, flexible_[2] = {UNSET, UNSET},
        maximum_[2] = {UNSET, UNSET};
  bool ignoresLayout_ = false;
};

}  // namespace engine
